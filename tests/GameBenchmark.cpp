#include "TestGame.h"

#include "campus/away/AwaySimulator.h"

#include <benchmark/benchmark.h>

#include <ctime>

namespace Quendel
{
namespace
{
/// A whole day of the grown campus at sixty frames a second, without drawing. Without a window it should run at least
/// 1,000 times faster than real time, and four times the people should cost at most five times as much. With one, their
/// figures also dodge each other, which costs more the fuller the paths are.
void WholeDay(benchmark::State& state)
{
    constexpr int staff = 18;
    constexpr double day = 24 * 15; // seconds
    TestFolder profile;
    TestGame game(profile, {.headless = state.range(1) == 0});
    game.clock.frame = 1 / 60.;
    game.Start(TestSave("grown").WithStudents(state.range(0) - staff));
    for (auto _ : state)
        game.Wait(day);
    state.counters["timesRealTime"] = benchmark::Counter(day, benchmark::Counter::kIsRate);
}

/// So many real days away from the grown campus: under 0.2 s for a month, and ten years at most twice that month.
void TimeAway(benchmark::State& state)
{
    TestFolder profile;
    TestGame game(profile);
    ImportSave(game.services, TestSave("grown").WithStudents(144));
    const auto isLoaded = [&] { return game.application.Game() && game.application.Game()->IsInitialized(); };
    if (!game.PlayUntil(isLoaded))
        return state.SkipWithError("the campus did not load");
    for (auto _ : state)
        game.Get<TavrinAwaySimulatorService>().SimulateGame(state.range(0) * 86400);
}

/// By how many milliseconds of computing, on all cores together, the longest frame exceeds the usual one while a menu
/// opens for the first time: by a button of the HUD, by a building, or by a room of one that is open already. None may
/// hold up the game for a tenth of a second.
void FirstOpening(benchmark::State& state, const char* target, const char* open = nullptr)
{
    TestFolder profile;
    TestGame game(profile);
    game.screen.size = {540, 960};
    game.Start(TestSave("grown"));
    game.Wait(1.5); // the first contests come with the first second
    if (open)
        game.TapBuilding(open);
    const vec2 place = game.player.Find(target) ? game.player.PlaceOf(target) : game.PixelOf(target, 1);
    const auto milliseconds = [&] {
        const std::clock_t start = std::clock();
        game.frames.RunOne();
        game.services.Get<Display>().TakeSnapshot();
        return 1000. * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    };
    double usual = 0, longest = 0;
    for (int frame = 0; frame < 10; ++frame)
        usual = milliseconds();
    for (auto _ : state)
    {
        game.player.SendClick(place);
        for (int frame = 0; frame < 45; ++frame)
            longest = std::max(longest, milliseconds());
    }
    state.counters["stall"] = longest - usual;
    state.SetLabel(game.OpenMenus());
}
} // namespace

BENCHMARK_CAPTURE(FirstOpening, teachers, "TeachersMenu")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, staff, "EmployeesButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, campus, "ManagementButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, research, "InvestigationsButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, shop, "ShopButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, schedule, "ScheduleButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, quests, "QuestsButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, advice, "BuildAdviceButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, options, "SettingsButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, energy, "EnergyPlusButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, contests, "CompetitionButton")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, building, "T_FACULTY_PHILOSOPHY")->Iterations(1);
BENCHMARK_CAPTURE(FirstOpening, room, "T_CLASSROOM_THEORY_PHILOSOPHY_1", "T_FACULTY_PHILOSOPHY")->Iterations(1);

BENCHMARK(TimeAway)->ArgName("days")->Arg(30)->Arg(3650)->Iterations(1)->Repetitions(5)->ReportAggregatesOnly()->Unit(
    benchmark::kMillisecond);

// One day each: the second would end the year, and send a third of the students home.
BENCHMARK(WholeDay)
    ->ArgNames({"people", "window"})
    ->ArgsProduct({{162, 4 * 162}, {0, 1}})
    ->Iterations(1)
    ->Repetitions(5)
    ->ReportAggregatesOnly()
    ->Unit(benchmark::kMillisecond);
} // namespace Quendel
