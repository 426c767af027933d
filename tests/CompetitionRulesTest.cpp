// Who graduates, what competitions come and go, and what they score and pay.

#include "TestContests.h"

#include "campus/calendar/Calendar.h"
#include "campus/competitions/CompetitionFactory.h"
#include "campus/competitions/CompetitionService.h"
#include "campus/competitions/overlay/CompetitionsShortcuts.h"
#include "campus/prestige/Prestige.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "core-runtime/bus/MessageBus.h"
#include "server-client/ServerTimeController.h"

namespace Quendel
{
namespace
{
using enum eStatType;
using testing::ElementsAre;

// Plays contests by the rules, without the screens for most of it. The tests give each contest a
// duration of its own, so that Durations can tell which are left and in what order. In Roll a star
// marks a graduate whom a contest holds.
struct CompetitionRulesTest : TestContests
{
    std::vector<int> Durations()
    {
        std::vector<int> durations;
        for (const CompetitionController* competition : System().Competitions())
            durations.push_back(competition->Model().duration);
        return durations;
    }
};

TEST_F(CompetitionRulesTest, TheBestOfAYearTakeThePlacesOfThoseWhoDontCompete)
{
    for (const char* id : {"idle", "ada", "bob"})
        AddGraduate(id, 100);
    AddStarted(600, 500, {"ada", "bob"});
    save.City().peoplePersistentModel.studentPersistentModels.resize(9);
    game->settings.Get<GraduateSettings>().graduateCap = 5;
    Start();
    const std::vector<StudentController*> students = game->Get<StudentSystem>().Students();
    const auto endYear = [&] { game->Get<CalendarService>().onAcademicYearFinish(); };
    endYear();
    EXPECT_EQ(Roll(), "idle ada* bob*"); // nobody has finished

    // The nine students get 10, 20 and so on up to 90, and are one year short of finishing, so the
    // next end of a year completes them.
    for (int knowledge = 10; StudentController * student : students)
    {
        student->Model().CompletedAcademicYears = student->Calendar().GetCareerDurationInYearsWithBonus() - 1;
        for (const eStatType subject : GetAcademicStats())
            student->Stats().SetStat(subject, knowledge);
        knowledge += 10;
    }
    // The best of them, with 90, gives up and must not graduate, which leaves eight with 10 to 80.
    students.back()->GiveUp();
    endYear();

    std::vector<int> science;
    for (const GraduatePtr& graduate : Graduates().GetGraduatesSortedByStat(Science))
        science.push_back(graduate->GetStatValue(Science));
    // Of five places ada and bob keep two because they compete. The idle graduate has 100 as well
    // but loses the place, and the remaining three go to 80, 70 and 60.
    EXPECT_THAT(science, ElementsAre(100, 100, 80, 70, 60));
    EXPECT_EQ(
        Graduates().GetStudentsSortedByAcademicAverage().front()->Model().visualId, students[7]->Model().visualId);
    EXPECT_EQ(Statistics().GetGraduatedStudents(), 8);
    EXPECT_EQ(Statistics().GetGraduatedStudentsThisYear(), 8);

    const std::string roll = Roll();
    Restart(1);
    EXPECT_EQ(Roll(), roll);
    System().RemoveCompetition(eCompetitionType::local, *System().Competitions().front());
    // Those who were in the removed contest leave the roll with it, and the others stay as they
    // were.
    EXPECT_EQ("ada* bob* " + Roll(), roll);
}

TEST_F(CompetitionRulesTest, ARoundRenewsWhatNobodyHasEnteredOrIsLookingAt)
{
    AddGraduate("ada", 100);
    AddGraduate("bob", 100);
    AddStarted(1200, 1000, {"ada"});
    AddOpen(181).competitors = {"bob"};
    AddOpen(480);
    Start();
    // Stands for a player who has this contest open; without it the round would replace it.
    System().Competitions().back()->PreventDelete = true;
    auto& service = game->Get<CompetitionService>();
    auto& clock = game->Get<ServerTimeController>();
    // Moves the last round into the past and then reports a second by hand, so the limit can be
    // tested to the second without playing ten minutes.
    const auto secondAfter = [&](int sinceLastRound) {
        service.LastGenerationTimestamp = clock.Time() - sinceLastRound;
        game->Get<MessageBus>().Notify(ServerTimeController::SecondElapsedEvent{});
    };

    secondAfter(600);
    EXPECT_THAT(Durations(), ElementsAre(1200, 181, 480));
    secondAfter(601);
    // 600 seconds were not enough, 601 are. The running contest and the one being looked at stay,
    // and the one of 181 goes although bob was entered, for it hadn't started. No new contest
    // lasts 181 seconds, so it can't be mistaken for a new one.
    EXPECT_THAT(Durations(), ElementsAre(1200, 480, testing::AnyOf(180, 240)));
    EXPECT_EQ(Roll(), "ada* bob");
    EXPECT_EQ(service.TimeRemainingForNextGeneration(), 600);

    const CompetitionModel& drawn = System().Competitions().back()->Model();
    // With 180 seconds and a prestige of 10 the cost would be 1800 to the power of 0.72, about
    // 220.7, and the prize 2.4 times that, about 529.7.
    const double cost = std::pow(drawn.duration * game->Get<PrestigeProvider>().GetCurrentPrestige(), 0.72);
    EXPECT_NEAR(drawn.cost, cost, 0.1);
    EXPECT_NEAR(drawn.prize, 2.4 * cost, 0.3);
    EXPECT_EQ(drawn.highScore, drawn.competitors.at(CompetitionFactory::CPU_COMPETITOR_ID)->Model().score);
}

TEST_F(CompetitionRulesTest, ANewCampusIsOfferedThreeInTheSubjectOfItsOneFaculty)
{
    game->Start();
    game->Wait(1.5);
    using testing::AnyOf;
    // One is drawn from each of three lengths, in whatever order.
    EXPECT_THAT(Durations(), testing::UnorderedElementsAre(AnyOf(180, 240), AnyOf(480, 600), AnyOf(900, 1200)));
    for (const CompetitionController* competition : System().Competitions())
        EXPECT_THAT(competition->Model().mainStats, ElementsAre(Letters));
    EXPECT_FALSE(game->player.Find("CompetitionButton")); // until somebody graduates
}

TEST_F(CompetitionRulesTest, AScoreReachesTheTierAtWhoseThresholdItLies)
{
    AddOpen(180).highScore = 200; // the tiers begin at 190, 160 and 120
    Start();
    CompetitionController& competition = *System().Competitions().front();
    const struct
    {
        int science, arts, motivation, score, position;
        // For 200 points the tiers begin at 95, 80 and 60 percent. Science alone scores one more
        // than its value, so 118 gives 119, which misses the last tier and its prize. The order
        // matters: 300 raises the high score to 301 and with it the tiers, so the same 190 that
        // came first at the start is in the third one at the end, which begins at 180.6.
        double prize;
    } cases[] = {{189, 0, 99, 190, 0, 2000}, {188, 3, 0, 189, 1, 1200}, {100, 176, 100, 160, 1, 1200},
        {89, 0, 200, 120, 2, 600}, {118, 0, 0, 119, 2, 0}, {300, 0, 0, 301, 0, 2000}, {189, 0, 0, 190, 2, 600}};
    for (const auto& [science, arts, motivation, score, position, prize] : cases)
    {
        SCOPED_TRACE(science);
        const auto ada =
            GraduateSystem::CreateFromStats("ada", {{Science, science}, {Arts, arts}, {Motivation, motivation}});
        competition.AddCompetitor(ada);
        EXPECT_EQ(ada->Model().score, score);
        // This position stays 0 throughout, even where the virtual one, which follows the tiers,
        // is 1 or 2.
        EXPECT_EQ(ada->Model().position, 0);
        EXPECT_EQ(competition.GetVirtualPosition(*ada), position);
        EXPECT_NEAR(competition.GetPrizeForCompetitor("ada"), prize, 0.01);
        competition.PopCompetitor("ada"); // the high score stays
    }
}

TEST_F(CompetitionRulesTest, ItStartsOnlyFullAndAffordableAndEachPrizeIsClaimedOnceAfterItsEnd)
{
    for (const char* id : {"ada", "bob", "cy", "busy"})
        AddGraduate(id, 100);
    // Three seconds are short enough to play through to the end.
    AddOpen(3, {"Science", "Arts"});
    AddStarted(600, 500, {"busy"});
    Start();
    CompetitionController& competition = *System().Competitions().front();
    const auto starts = [&](double cost) {
        competition.Model().cost = cost;
        return competition.StartCompetition();
    };
    competition.AddCompetitor(Graduate("ada"));
    competition.AddCompetitor(Graduate("busy"));
    // The contest has two subjects and so needs two graduates. Busy was turned away, being held by
    // the other contest, and ada alone is too few even at no cost.
    EXPECT_FALSE(starts(0));
    competition.AddCompetitor(Graduate("bob"));
    competition.AddCompetitor(Graduate("cy"));
    // The places were full when cy came, so there is no star.
    EXPECT_EQ(Roll(), "ada* bob* cy busy*");
    EXPECT_FALSE(starts(game->Money() + 1));
    // A cost of exactly what the campus has is still affordable; one more was not.
    EXPECT_TRUE(starts(game->Money()));

    const auto& clock = game->Get<ServerTimeController>();
    ASSERT_TRUE(game->PlayUntil([&] { return clock.Time() == competition.Model().endTimestamp; }));
    // In the very second of the end it is too early to claim; the contest has to be over.
    EXPECT_FALSE(competition.ClaimPrize("ada"));
    game->Wait(1);
    // Takes the computer's entry out, so that no one but bob is left to keep the contest alive
    // once ada has been paid.
    competition.PopCompetitor(CompetitionFactory::CPU_COMPETITOR_ID);
    EXPECT_EQ(competition.ClaimPrize("ada"), 2000);
    EXPECT_FALSE(competition.ClaimPrize("ada"));
    EXPECT_EQ(competition.ClaimPrize("bob"), 2000); // the last one isn't dropped
    EXPECT_EQ(Roll(), "ada bob cy busy*");
}

TEST_F(CompetitionRulesTest, NoRivalThatAStartDrawsMovesTheBarOfAContestThatRuns)
{
    for (const int science : {683, 684, 685})
        AddGraduate(std::to_string(science), science);
    AddOpen(180);
    AddOpen(480);
    CompetitionPersistentModel& hard = AddOpen(900, {"Science", "Arts", "Techs"});
    hard.userPrestige = 1000;
    hard.difficulty = 1;
    Start();
    // Looked up at each call, because the contest of the game before is gone after a new start.
    const auto contest = [&]() -> CompetitionController& { return *System().Competitions().back(); };
    const auto result = [&] {
        return std::tuple(contest().Model().highScore, contest().OwnPosition(), contest().OwnPrize());
    };
    ASSERT_TRUE(contest().Enter({Graduate("683"), Graduate("684"), Graduate("685")}));
    const auto atEntry = result();
    // Rivals are drawn at random, so a single start might leave the result alone by luck; eight
    // make a change much likelier to show.
    for (int start = 0; start < 8; ++start)
    {
        game->PutAway(61);
        game->Start();
        EXPECT_EQ(result(), atEntry) << start;
    }
}

TEST_F(CompetitionRulesTest, AClockThatWasSetBackHoldsNoGraduateForLongerThanTheContestTakes)
{
    constexpr int year = 365 * 86400;
    AddGraduate("ada", 100);
    // Its end lies a year ahead, as if the clock had been set back after the start. The time left
    // has to be cut to the 600 seconds that it lasts.
    AddStarted(600, year + 500, {"ada"});
    Start();
    EXPECT_THAT(System().Competitions().front()->SecondsLeft(), testing::AllOf(testing::Gt(590), testing::Le(600)));
    EXPECT_EQ(Roll(), "ada*");
}

TEST_F(CompetitionRulesTest, WhatASaveHoldsTooMuchOrNamesInVainIsLeftOutAndBindsNobody)
{
    for (const char* id : {"ada", "bob", "cy"})
        AddGraduate(id, 100).visualId = 999;
    AddStarted(100, 50, {"gone"}).type = "";
    AddOpen(200).type = "galactic";
    AddStarted(300, 50, {"ada"});
    AddOpen(400);
    AddStarted(500, 50, {"bob"});
    game->settings.Get<GraduateSettings>().graduateCap = 2;
    Start();
    // The unknown type drops the contest of 200, while a competitor who doesn't exist leaves that
    // of 100 in place. With three kept, that of 500 is one too many.
    EXPECT_THAT(Durations(), ElementsAre(100, 300, 400));
    // Two graduates fit under the cap, so cy is left out. The contest that held bob is gone, and
    // bob is free.
    EXPECT_EQ(Roll(), "ada* bob");
    game->Tap("CompetitionButton");
    game->Tap("GraduatesTabButton"); // an unknown look would be an error
}

TEST_F(CompetitionRulesTest, AShortcutThatCannotFillOneGivesNoMoneyAway)
{
    AddOpen(180, {"Science", "Arts", "Techs", "Letters"});
    Start();
    const double money = game->Money();
    game->GameServices().Create<CompetitionsShortcuts>()->StartFirstCompetitionWithGeneratedCompetitors();
    EXPECT_FALSE(System().Competitions().front()->HasStarted());
    EXPECT_EQ(game->Money(), money);
}

TEST_F(CompetitionRulesTest, TheDevelopersShortcutsFillAndStartThem)
{
    AddOpen(180, {"Science", "Arts"});
    AddOpen(480, {"Science", "Arts", "Techs"});
    Start();
    const auto shortcuts = game->GameServices().Create<CompetitionsShortcuts>();
    const CompetitionController& first = *System().Competitions().front();
    shortcuts->ModifyCurrentCompetitionStats();
    // A third subject is drawn from the four that the contest didn't have yet, and just the first
    // contest is cut to 30 seconds.
    EXPECT_THAT(first.Model().mainStats, ElementsAre(Science, Arts, testing::AnyOf(Techs, Letters, Socials, Sports)));
    EXPECT_THAT(Durations(), ElementsAre(30, 480));

    const double money = game->Money();
    shortcuts->StartFirstCompetitionWithGeneratedCompetitors();
    // The first contest runs already, so a second call must neither add competitors nor change the
    // money.
    shortcuts->StartFirstCompetitionWithGeneratedCompetitors();
    EXPECT_TRUE(first.HasStarted());
    EXPECT_EQ(Roll(), "COMPETITOR_00* COMPETITOR_11* COMPETITOR_22*");
    EXPECT_EQ(game->Money(), money);

    shortcuts->CreateRandomGraduates();
    EXPECT_THAT(Roll(), testing::EndsWith("COMPETITOR_310 COMPETITOR_311")); // twelve in all
    shortcuts->ModifyCurrentCompetitionsEntryCost();
    EXPECT_EQ(System().Competitions().back()->Model().cost, 10);
}
} // namespace
} // namespace Quendel
