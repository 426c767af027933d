#include "app/Application.h"
#include "campus/people/CampusPopulation.h"
#include "engine/TestEngine.h"

#include <benchmark/benchmark.h>

namespace Quendel
{
namespace
{
/// One frame of the whole game, without drawing, with so many people.
void WholeGameFrame(benchmark::State& state)
{
    TestEngine engine;
    engine.settings.Get<PopulationSettings>().people = static_cast<int>(state.range(0));
    Application application(engine, {});
    application.PlayUntilPlayable();
    for (auto _ : state)
        engine.frames.RunOne();
    state.counters["timesRealTime"] =
        benchmark::Counter(static_cast<double>(state.iterations()) * engine.clock.frame, benchmark::Counter::kIsRate);
}
} // namespace

BENCHMARK(WholeGameFrame)->Arg(100)->Arg(300)->UseRealTime()->Unit(benchmark::kMicrosecond);
} // namespace Quendel
