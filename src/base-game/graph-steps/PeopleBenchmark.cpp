#include "world/people/TestPeople.h"

#include <benchmark/benchmark.h>

#include <chrono>

namespace Quendel
{
namespace
{
constexpr int walkers = UnitWalkSystem::MAX_SIMULATENOUS_PEOPLE;
constexpr float frame = 1 / 60.f;

/// One frame of 2,500 people who walk to and fro. The counters are shares of a frame at 60 a second: `movement%` is all
/// but the graphs' ticks (placing, turning, path finding, the graphs' answers to arrivals), `graphs%` those ticks.
void WalkingPeople(benchmark::State& state)
{
    TestPeople game(R"(
        <State id="Start"><Wait seconds="0" upTo="20"/><On event="FINISHED" to="There"/></State>
        <State id="There"><PeopleMoveToPoint worldPoint="40 0 10"/><Wait seconds="99"/><On event="NAVIGATION_COMPLETED" to="Back"/></State>
        <State id="Back"><PeopleMoveToPoint worldPoint="10 0 0"/><Wait seconds="99"/><On event="NAVIGATION_COMPLETED" to="There"/></State>)");
    game.walk->personalSpace = 1.6f;
    for (int i = 0; i < walkers; ++i)
        game.Enter();

    using Time = std::chrono::steady_clock;
    std::chrono::duration<double> movement{0}, graphs{0};
    const auto play = [&] {
        const auto start = Time::now();
        game.frames.RunOne();
        game.walk->Tick(frame);
        const auto moved = Time::now();
        game.people->Tick(frame);
        movement += moved - start;
        graphs += Time::now() - moved;
    };
    while (game.frames.Seconds() < 21)
        play();
    movement = graphs = {};
    for (auto _ : state)
        play();
    const double percent = 100. / frame / static_cast<double>(state.iterations());
    state.counters["movement%"] = movement.count() * percent;
    state.counters["graphs%"] = graphs.count() * percent;
    state.counters["walking"] = game.walk->WalkingCount();
}
BENCHMARK(WalkingPeople)->Unit(benchmark::kMicrosecond)->Iterations(3600);

void WalkingPeoplePlainLoop(benchmark::State& state)
{
    std::vector<vec3> places(walkers), speeds(walkers, vec3(2, 0, 1));
    for (auto _ : state)
    {
        for (size_t i = 0; i < places.size(); ++i)
            places[i] += speeds[i] * frame;
        benchmark::DoNotOptimize(places.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(WalkingPeoplePlainLoop)->Unit(benchmark::kMicrosecond);
} // namespace
} // namespace Quendel
