// Who applies and when, what an offer does, and what is left of it after a restart.

#include "TestGame.h"

#include "campus/draft/DraftService.h"
#include "campus/draft/DraftSystem.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "core-runtime/bus/MessageBus.h"
#include "server-client/ServerTimeController.h"

#include <set>

namespace Quendel
{
namespace
{
// Boots whole games and plays the teacher draft through its services, without touching the screen.
// Time reaches the draft through DraftGame's SecondAt, so hours and midnights pass in one call,
// and a list is rolled anew only when such a second arrives, a video is watched or a refresh is
// asked for. The tests then look at the candidates, the countdowns, the hired teachers and the
// saved text. Since a roll throws the old candidates away, a test that must know whether somebody
// is still there holds a Ref, which turns false with its candidate.
constexpr auto teacher = eTavrinPeopleType::Teacher;
// The draft keeps its times and video counts in maps, and 2 is the key of the teachers' entry both
// in LastRollsTime and in a save.
constexpr int teacherKey = 2, hour = 3600, draftDay = 24 * hour;

struct DraftGame : TestGame
{
    explicit DraftGame(const TestFolder& profile) : TestGame(profile) { clock.frame = 0.1; }

    /// Also waits for the server's first second.
    void Play(const auto&... save)
    {
        Start(save...);
        Wait(1.2);
    }
    TavrinDraftService& Draft() { return Get<TavrinDraftService>(); }
    // The pointers last only until the next roll, so take the list again after each step that may
    // roll.
    std::vector<DraftCandidateController*> Candidates() { return Get<DraftSystem>().GetCandidates(teacher); }
    // Text of the candidates alone: one comparison covers their stats and answers, and the roll
    // times beside them cannot disturb it.
    std::string SavedCandidates()
    {
        return ToJsonValue(Get<DraftPersistentGeneratorService>().Save())["candidates"].Dump();
    }
    /// Puts the server's clock there, and lets that second pass.
    void SecondAt(int time)
    {
        // The reference goes first, so that whoever hears the event and asks for the time gets the
        // second that the event carries.
        Get<ServerTimeController>().SetServerReferenceTime(time);
        Get<MessageBus>().Notify(ServerTimeController::SecondElapsedEvent{time});
    }
};

struct DraftTest : testing::Test
{
    // Midnight and the change to summer time depend on the zone, so the tests bring their own:
    // UTC+1, and UTC+2 from the last Sunday in March to the last in October. The fixture is built
    // before the test's body, so the zone holds before a game starts.
    DraftTest() { setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1); }
    ~DraftTest() override { unsetenv("TZ"); }

    TestFolder profile;
};

// The hour must be over, not just reached: with a roll at 10,000 the countdown shows 0 at 13,600,
// but the new list comes at 13,601, and the countdown is back at 3,600.
TEST_F(DraftTest, NewCandidatesComeAtOnceAndThenASecondAfterEachHour)
{
    DraftGame game(profile);
    game.Play();
    ASSERT_EQ(game.Candidates().size(), 8);
    const Ref<DraftCandidateController> first = game.Candidates().front();
    // An answered candidate goes with the others; an offer keeps nobody on the list.
    first->MakeOffer(0);
    const int rolled = game.Draft().LastRollsTime.at(teacherKey);

    game.SecondAt(rolled + hour);
    EXPECT_TRUE(first);
    EXPECT_EQ(game.Draft().SecondsLeftForNextAutoReroll(teacher), 0);
    game.SecondAt(rolled + hour + 1);
    EXPECT_FALSE(first);
    EXPECT_EQ(game.Candidates().size(), 8);
    EXPECT_EQ(game.Draft().SecondsLeftForNextAutoReroll(teacher), hour);
}

TEST_F(DraftTest, NobodyInAListHasANamesake)
{
    DraftGame game(profile);
    game.Play();
    // One list could be free of namesakes by luck, so thirty rolls are looked at.
    for (int roll = 0; roll < 30; ++roll)
    {
        std::set<int> names;
        for (const DraftCandidateController* candidate : game.Candidates())
            names.insert(candidate->Model.nameId);
        EXPECT_EQ(names.size(), 8);
        game.Draft().RefreshCandidates(teacher);
    }
    // When the names run out, the length of the list matters more than the rule: it must neither
    // come up short nor search for ever.
    game.Get<DraftSystem>().GenerateCandidates(25, teacher, ""); // more than there are names
    EXPECT_EQ(game.Candidates().size(), 25);
}

TEST_F(DraftTest, VideosComeBackAtMidnightAsTheCountdownSaysAndLeaveTheClockAlone)
{
    DraftGame game(profile);
    game.Play();
    TavrinDraftService& draft = game.Draft();
    constexpr int halfPastMidnight = 1774740600; // as summer time is about to begin
    // The first round is an ordinary day, the second the short one. Both must find five videos,
    // although the round before used them up.
    for (const int now : {game.clock.Timestamp() + 600, halfPastMidnight})
    {
        game.SecondAt(now);
        const int wait = draft.SecondsLeftForNextAutoReroll(teacher);
        for (int video = 0; video < 5; ++video)
        {
            EXPECT_TRUE(draft.CanRefreshCandidatesManual(teacher));
            draft.OnVideoWatched(teacher);
        }
        // A video rolls the list but doesn't move the hourly roll, or watching would put off the
        // free candidates.
        EXPECT_EQ(draft.SecondsLeftForNextAutoReroll(teacher), wait);

        const int midnight = now + draft.SecondsLeftForNextManualReroll();
        game.SecondAt(midnight - 1); // rolls too
        EXPECT_FALSE(draft.CanRefreshCandidatesManual(teacher));
        game.SecondAt(midnight);
        EXPECT_EQ(draft.VideoRerollsLeft(teacher), 5);
    }
    // The clock goes from 2:00 to 3:00 that night, so the day has 23 hours and 22.5 are left at
    // 0:30. A countdown that took each day for 24 hours would end an hour late.
    EXPECT_EQ(game.Get<ServerTimeController>().Time(), halfPastMidnight + 22 * hour + hour / 2);
}

TEST_F(DraftTest, TimesThatAWrongClockLeftInTheFutureBlockNothing)
{
    DraftGame game(profile);
    const int future = game.clock.Timestamp() + 400 * draftDay;
    TestSave save = TestSave("grown").WithStudents(0);
    // Both times lie 400 days ahead. Taken at their word, they would hold back new candidates and
    // videos for more than a year.
    save.draft = {{}, {{teacherKey, future}}, {{teacherKey, 5}}, future};
    game.Play(save);
    EXPECT_EQ(game.Candidates().size(), 8);
    EXPECT_EQ(game.Draft().VideoRerollsLeft(teacher), 5);

    // A clock that is only a little behind doesn't undo the answers, nor make the wait longer.
    const Ref<DraftCandidateController> first = game.Candidates().front();
    const int earlier = game.Draft().LastRollsTime.at(teacherKey) - 600;
    game.SecondAt(earlier);
    EXPECT_TRUE(first);
    // The wait now counts from the earlier time. With a roll at 10,000 the clock falls back to
    // 9,400, and the list goes at 13,001, not only after 13,600.
    game.SecondAt(earlier + hour + 1);
    EXPECT_FALSE(first);
}

TEST_F(DraftTest, WhoAcceptsJoinsTheStaffAsTheyAppliedAndNobodyTakesASecondOffer)
{
    DraftGame game(profile);
    game.Play();
    // Both stay in the list after their answers, so the references hold until the end of the test.
    DraftCandidateController &insulted = *game.Candidates()[0], &flattered = *game.Candidates()[1];
    EXPECT_FALSE(insulted.MakeOffer(0));
    EXPECT_FALSE(insulted.MakeOffer(5000));
    // The first offer stays on record; the 5,000 that came too late leaves no trace.
    EXPECT_EQ(insulted.offerReceivedAmount, 0);
    EXPECT_TRUE(flattered.MakeOffer(5000));
    EXPECT_FALSE(flattered.MakeOffer(6000));

    const auto teachers = game.Get<WorkersSystem>().Teachers();
    ASSERT_EQ(teachers.size(), 1);
    EXPECT_EQ(teachers[0]->Stats().GetStat(eStatType::Salary), 5000);
    EXPECT_EQ(teachers[0]->Model().visualId, flattered.Model.visualId);
    EXPECT_EQ(teachers[0]->Model().nameId, flattered.Model.nameId);
    for (const auto& [id, stat] : flattered.Model.Stats)
    {
        EXPECT_EQ(teachers[0]->Stats().GetStat(ToStat(id)), stat.value) << id;
        // A stat without delta points must arrive as 0 on the teacher.
        EXPECT_EQ(teachers[0]->Stats().GetDeltaPointsForSubject(ToStat(id)), stat.deltaPoints.value_or(0)) << id;
    }
}

TEST_F(DraftTest, TheCandidatesTheirAnswersAndTheUsedVideosOutlastARestart)
{
    // Filled inside the block, because the first game must be gone before the second opens the
    // same folder.
    std::string before;
    {
        DraftGame game(profile);
        game.Play();
        game.Draft().OnVideoWatched(teacher);
        game.Candidates()[2]->MakeOffer(1);
        game.Candidates()[5]->MakeOffer(5000);
        before = game.SavedCandidates();
        game.Quit();
    }
    DraftGame game(profile);
    // Half a minute is far inside the hour, so no automatic roll replaces the list that is
    // compared.
    game.clock.unixTime += 30;
    game.Play();
    EXPECT_EQ(game.SavedCandidates(), before);
    EXPECT_FALSE(game.Candidates()[2]->MakeOffer(5000));
    EXPECT_EQ(game.Draft().VideoRerollsLeft(teacher), 4);
}

TEST_F(DraftTest, OfTwoEqualSubjectsTheLookFollowsTheUsualOrderAndTheCardTheCandidatesOwn)
{
    DraftGame game(profile);
    game.Start();
    // Prestige is the highest value but no subject, so neither getter may name it. Arts and techs
    // tie at 30, and each getter breaks the tie in its own way.
    const StatModels stats{{"prestige", {.value = 90}}, {"arts", {.value = 30}}, {"techs", {.value = 30}}};
    const DraftCandidateController candidate(game.GameServices(), teacher, "", stats);
    EXPECT_EQ(candidate.GetMainStat(), eStatType::Techs);
    EXPECT_EQ(candidate.GetMainAcademicStat(), eStatType::Arts);
}
} // namespace
} // namespace Quendel
