#pragma once

#include "TestGame.h"

#include "campus/competitions/CompetitionSystem.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/statistics/TavrinStatisticsFacade.h"

namespace Quendel
{
/// The grown campus without students and teachers, and with just the graduates and competitions that the test adds
/// before Start.
struct TestContests : testing::Test
{
    TestContests()
    {
        NewGame(0);
        save.WithMoney(5000).WithStudents(0).City().peoplePersistentModel.teacherPersistentModels.clear();
        save.graduates.emplace();
        save.competitions = {{}, Now()};
    }

    /// It knows only Science and Arts. Its motivation scores nothing.
    GraduatePersistentModel& AddGraduate(const std::string& id, int science, int arts = 0)
    {
        auto& graduates = save.graduates->graduates;
        const int number = static_cast<int>(graduates.size()) + 1;
        graduates.push_back({id, {{"Science", science}, {"Arts", arts}, {"Motivation", 99}}, false, number, number});
        return graduates.back();
    }
    /// An open one for 1,000, with a prize of 2,000. Its rival knows nothing, so the high score is the bar.
    CompetitionPersistentModel& AddOpen(int duration, const std::vector<std::string>& subjects = {"Science"})
    {
        auto& competitions = save.competitions->competitions;
        const int places = static_cast<int>(subjects.size()) + 1;
        competitions.push_back({0, 0, duration, "local", subjects, 1000, 2000, 0.5f, 0, places, {}, 0});
        return competitions.back();
    }
    CompetitionPersistentModel& AddStarted(int duration, int secondsLeft, const std::vector<std::string>& competitors)
    {
        CompetitionPersistentModel& started =
            AddOpen(duration, std::vector<std::string>(competitors.size(), "Science"));
        started.endTimestamp = Now() + secondsLeft;
        started.startTimestamp = started.endTimestamp - duration;
        started.competitors = competitors;
        return started;
    }

    void Start() { game->Start(save); }
    /// Quits, and starts again so many seconds later.
    void Restart(double secondsAway)
    {
        game->Quit();
        KillAndStart(secondsAway);
    }
    /// The same without a last save.
    void KillAndStart(double secondsAway)
    {
        NewGame(game->clock.unixTime + secondsAway);
        game->Start();
    }

    int Now() const { return static_cast<int>(game->clock.unixTime); }
    CompetitionSystem& System() { return game->Get<CompetitionSystem>(); }
    GraduateSystem& Graduates() { return game->Get<GraduateSystem>(); }
    TavrinStatisticsFacade& Statistics() { return game->Get<TavrinStatisticsFacade>(); }
    const GraduatePtr& Graduate(const std::string& id) { return Graduates().Graduates().at(id); }
    /// "ada bob*": the star marks who competes.
    std::string Roll()
    {
        std::vector<std::string> ids;
        for (const auto& [id, graduate] : Graduates().Graduates())
            ids.push_back(id + (graduate->Model().competition ? "*" : ""));
        return Join(ids, " ");
    }

    TestFolder profile;
    TestSave save{"grown"};
    std::optional<TestGame> game;

private:
    void NewGame(double unixTime)
    {
        game.emplace(profile);
        game->clock.frame = 0.1;
        game->clock.unixTime = std::max<double>(unixTime, game->clock.unixTime);
    }
};
} // namespace Quendel
