#include "TestGame.h"

#include <benchmark/benchmark.h>

namespace Quendel
{
namespace
{
/// One frame of the whole game, without drawing, with so many students.
void WholeGameFrame(benchmark::State& state)
{
    TestFolder profile;
    TestGame game(profile);
    game.Start(TestSave("grown").WithStudents(state.range(0)));
    for (auto _ : state)
        game.frames.RunOne();
    state.counters["timesRealTime"] =
        benchmark::Counter(static_cast<double>(state.iterations()) * game.clock.frame, benchmark::Counter::kIsRate);
}
} // namespace

BENCHMARK(WholeGameFrame)->Arg(100)->Arg(300)->UseRealTime()->Unit(benchmark::kMicrosecond);
} // namespace Quendel
