#include "TestGame.h"

#include <benchmark/benchmark.h>

namespace Quendel
{
namespace
{
/// A whole day of the grown campus at sixty frames a second, without drawing, with so many people. It should run at
/// least 1,000 times faster than real time, and four times the people should cost at most five times as much.
void WholeDay(benchmark::State& state)
{
    constexpr int staff = 18;
    constexpr double day = 24 * 15; // seconds
    TestFolder profile;
    TestGame game(profile);
    game.clock.frame = 1 / 60.;
    game.Start(TestSave("grown").WithStudents(state.range(0) - staff));
    for (auto _ : state)
        game.Wait(day);
    state.counters["timesRealTime"] = benchmark::Counter(day, benchmark::Counter::kIsRate);
}
} // namespace

// One day each: the second would end the year, and send a third of the students home.
BENCHMARK(WholeDay)->Arg(162)->Arg(4 * 162)->Iterations(1)->Repetitions(3)->Unit(benchmark::kMillisecond);
} // namespace Quendel
