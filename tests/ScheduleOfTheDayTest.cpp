// What the clock brings to the whole campus: bells, meals, the player's own day, and the end of the year.

#include "TestGame.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/research/ScheduleUnlocks.h"
#include "campus/schedule/Schedule.h"
#include "campus/schedule/ScheduleSources.h"
#include "campus/zones/CanteenController.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Text.h"
#include "engine/sound/TestSpeaker.h"
#include "world/queues/Queue.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;

// Plays a grown campus to chosen times of day and checks what changes when the clock passes them.
// GrownAt makes the save, CanteenOf reaches the canteen, and PlayTo runs frames until the time is
// met. Times are hours and minutes in one number, so 1359 is followed by 1400 and 2359 by 0. Where
// a state has to last, one game quits and a second one starts on the same profile folder.
TestSave GrownAt(int time)
{
    TestSave save("grown");
    save.gameTime = time;
    return save.WithStudents(12);
}

// The time must be met exactly, so a frame must not jump over a minute. A time already reached
// returns at once, and an earlier one is met after midnight. A failed ASSERT leaves only this
// helper, and the test goes on.
void PlayTo(TestGame& game, int time)
{
    game.clock.frame = 0.2;
    ASSERT_TRUE(game.PlayUntil([&] { return game.Get<TimeService>().GameTime() == time; }, 400));
}

CanteenController& CanteenOf(TestGame& game)
{
    return game.Zone<CanteenController>("T_CANTEEN");
}

TEST(ScheduleOfTheDayTest, EachActivityStartsWithItsBellAndTheCanteenKeepsItsHours)
{
    TestSpeaker speaker;
    TestFolder profile;
    TestGame game(profile);
    // Bound before the start, so that the campus already plays its sounds into this speaker.
    game.services.RebindInstance<ISpeaker>(speaker);
    game.Start(GrownAt(1150));
    const QueueController& queue = *CanteenOf(game).Queue().Controller();

    PlayTo(game, 1359);
    EXPECT_TRUE(queue.IsOpen());
    // Some food has to be left over, or the 0 after closing would prove nothing.
    CanteenOf(game).Consumable().Set(7);
    PlayTo(game, 1400);
    EXPECT_FALSE(queue.IsOpen());
    EXPECT_EQ(CanteenOf(game).Consumable().Amount(), 0);

    PlayTo(game, 2201);
    std::erase_if(speaker.sounds, [](const std::string& name) { return !name.starts_with("bell_"); });
    EXPECT_THAT(speaker.sounds, ElementsAre("bell_study", "bell_eat", "bell_study", "bell_free", "bell_sleep"));
}

TEST(ScheduleOfTheDayTest, AnEditSurvivesQuittingBeginsAtMidnightAndItsLateDinnerEnds)
{
    TestFolder profile;
    {
        TestGame first(profile);
        first.Start(GrownAt(2250));
        // The four parts cover the day from 0 to 2400 without a gap. The last one ends exactly at
        // midnight, where the day changes too.
        first.Get<UserDefinedScheduleModelsService>().SetScheduleModification(
            {{"a", {"", "sleep", {0, 800}, ""}}, {"b", {"", "study", {800, 1600}, ""}},
                {"c", {"", "free", {1600, 2300}, ""}}, {"d", {"", "eat", {2300, 2400}, ""}}});
        first.Quit();
    }
    TestGame game(profile);
    game.Start();
    // The edit would have "eat" at 2330. Sleep shows that the old day is still being played out.
    PlayTo(game, 2330);
    EXPECT_EQ(game.Get<TavrinScheduleService>().CurrentActivies().at(0)->type, eScheduleType::sleep);

    // Passing midnight first is needed: the clock already stands at 2330, so the next call would
    // return without playing.
    PlayTo(game, 1);
    PlayTo(game, 2330);
    EXPECT_TRUE(CanteenOf(game).Queue().Controller()->IsOpen());
    PlayTo(game, 0);
    EXPECT_FALSE(CanteenOf(game).Queue().Controller()->IsOpen());
}

TEST(ScheduleOfTheDayTest, TheYearEndsAfterItsLastDayAndTheDayIsSaved)
{
    const struct
    {
        // A year has two days here, 0 and 1. A day beyond the last ends the year like the last
        // one, and a negative day counts as the first.
        int savedDay, nextDay, yearsEnded;
    } cases[]{{0, 1, 0}, {1, 0, 1}, {INT32_MAX, 0, 1}, {-5, 1, 0}};
    for (const auto& [savedDay, nextDay, yearsEnded] : cases)
    {
        TestFolder profile;
        {
            TestSave save = GrownAt(2355);
            save.City().calendarPersistentModel.CurrentDay = savedDay;
            TestGame first(profile);
            first.Start(save);
            int ended = 0;
            first.Get<CalendarService>().onAcademicYearFinish.Call(&first.scenes, [&] { ++ended; });
            PlayTo(first, 100);
            EXPECT_EQ(ended, yearsEnded) << savedDay;
            first.Quit();
        }
        TestGame game(profile);
        game.Start();
        // The clock was left at 100, one hour into the day. With nextDay 1 that is 25 of 48 hours,
        // with nextDay 0 it is 1 of 48.
        EXPECT_FLOAT_EQ(game.Get<CalendarService>().YearProgress(), (1 + nextDay * 24) / 48.f) << savedDay;

        // The bonus of 1.5 counts as 2 whole years on top of 3.
        game.Get<BonusRuntimeModel>().AcademicYearsBonus.AddBonus("longer studies", 1.5);
        EXPECT_EQ(game.Get<CalendarService>().Model().CareerDurationInYearsWithBonus(), 3 + 2);
    }
}

TEST(ScheduleOfTheDayTest, ExtraTimeNeedsALibrary)
{
    for (const int level : {0, 1})
    {
        TestFolder profile;
        TestGame game(profile);
        game.Start(GrownAt(1200).WithLevel("T_LIBRARY", level));
        const auto& unlocked = game.Get<TavrinScheduleUnlockedProvider>();
        EXPECT_EQ(unlocked.IsScheduleUnlocked(eScheduleType::extra), level == 1);
        EXPECT_TRUE(unlocked.IsScheduleUnlocked(eScheduleType::eat));
    }
}

TEST(ScheduleOfTheDayTest, ASceneMayShowOneThingByDayAndAnotherByNight)
{
    TestFolder profile;
    TestGame game(profile);
    // The scene must be changed before the start that loads it. "Day" is inactive in the file, so
    // only the schedule can show it.
    game.files.Write("scenes/City01.xml", Replace(game.files.Read("scenes/City01.xml"), "</CityView>", R"(
        <TavrinTimeScheduled schedule="1205 1210">
          <Object id="activeObject" name="Day" active="false"/> <Object id="unactiveObject" name="Night"/>
        </TavrinTimeScheduled>
      </CityView>)"));
    game.Start();
    for (const auto& [time, shown, hidden] : {std::tuple{1207, "Day", "Night"}, {1212, "Night", "Day"}})
    {
        PlayTo(game, time);
        EXPECT_TRUE(game.scenes.Root().FindNamed(shown)) << time;
        EXPECT_FALSE(game.scenes.Root().FindNamed(hidden)) << time;
    }
}
} // namespace
} // namespace Quendel
