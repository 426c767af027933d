/*
 * Runs the reminders against a simulated device with a set clock, and reads back what the device
 * would show. A test starts a game, pauses or quits it so that the reminders are scheduled, and
 * may then start another on the same saved folder to see what was kept. Times are compared as
 * local text, so the time zone is fixed and the dates lie around the change to summer time.
 */
#include "services/reminders/LocalPushNotificationApi.h"

#include "core-runtime/logging/Debug.h"
#include "engine/data/Json.h"
#include "engine/outside/notifications/LocalNotifications.h"
#include "engine/platform/Preferences.h"
#include "server-client/UserModel.h"
#include "services/TestBoot.h"
#include "services/reminders/PushNotificationProvider.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;

constexpr double hour = 3600, day = 24 * hour;
constexpr double noon = 1'711'710'000; // 29 March 2024 in the test's zone; summer time begins on the 31st

// It is Referable so that a test can register itself as the owner of a listener.
class RemindersTest : public testing::Test, public Referable
{
protected:
    // The zone is set by its rule, so the expected texts don't depend on the machine. In this
    // notation CET-1 means one hour ahead of UTC, and M3.5.0 is the last Sunday of March.
    RemindersTest() { setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1); }
    ~RemindersTest() override
    {
        unsetenv("TZ");
        // The flag is static and would otherwise stay changed for later tests in the same process.
        Debug::isDebugBuild = _wasDebugBuild;
    }

    /// A new run of the game, without the reminders of the settings unless they are asked for.
    LocalPushNotificationApi& Start(double time = noon, bool withSettings = false)
    {
        // The previous game is destroyed before the new one is built, so references taken from it,
        // the returned one included, are dead after the next Start. The folder stays the same,
        // which is how preferences pass from run to run.
        game.emplace(TestSetup{.saved = saved.path});
        game->clock.unixTime = time;
        if (!withSettings)
            game->settings.Get<ReminderSettings>() = {};
        return *game->Load("<LocalPushNotificationApi/>").FindBelow<LocalPushNotificationApi>();
    }

    /// "id day time text", as the device holds them.
    std::vector<std::string> Scheduled()
    {
        std::vector<std::string> lines;
        for (const auto& entry : game->services.Get<LocalNotifications>().Scheduled())
            lines.push_back(std::to_string(entry.id) + LocalTimeText(entry.due, " %d.%m. %R ") + entry.text);
        return lines;
    }
    Preferences& Kept() { return game->services.Get<Preferences>(); }

    TestFolder saved;
    std::optional<TestBoot> game;

private:
    // Read while the fixture is being built, before a test body can change it.
    bool _wasDebugBuild = Debug::isDebugBuild;
};

// Night runs from 23:00 until 08:00. A time within it moves to the next 08:00 hour and keeps its
// minutes: 02:10 becomes 08:10, and 07:59 becomes 08:59. In the last case 23:40 becomes 08:40 on
// the day the clocks go forward, where simply adding nine hours would give 09:40.
TEST_F(RemindersTest, NoneComesAtNight)
{
    const std::pair<double, const char*> cases[] = {{11 * hour - 60, "29 22:59"}, {11 * hour, "30 08:00"},
        {14 * hour + 600, "30 08:10"}, {20 * hour - 60, "30 08:59"}, {20 * hour, "30 08:00"},
        {day + 11 * hour + 2400, "31 08:40"}};
    for (const auto& [seconds, shown] : cases)
        EXPECT_EQ(LocalTimeText(PendingNotification("", "", "", "", noon + seconds).date, "%d %R"), shown);
}

TEST_F(RemindersTest, APauseSchedulesThemOnceByDateAndTheReturnCancelsThem)
{
    Debug::isDebugBuild = false;
    Start(noon, true).CreateNotification("Title", "kept", "", "", 3 * hour);
    game->services.Get<UserModel>().first_session = static_cast<int>(noon - day); // its first morning is over
    // The pause schedules them and the quitting that follows must not do it again, so five entries
    // are expected and not ten.
    game->frames.SetPaused(true);
    game->frames.quitting();
    // Ids follow the dates. Two full days after noon on the 29th is 13:00 on the 31st, because
    // summer time has begun in between.
    EXPECT_THAT(Scheduled(),
        ElementsAre("0 29.03. 15:00 kept", testing::StartsWith("1 31.03. 13:00 The vault has been busy"),
            testing::StartsWith("2 31.03. 18:00 A new year"), testing::StartsWith("3 05.04."),
            testing::StartsWith("4 19.04.")));
    EXPECT_EQ(game->services.Get<LocalNotifications>().Scheduled()[1].title, "Campus");
    // The ids are stored as well, and the key is gone again once the return has cancelled them.
    EXPECT_THAT(Kept().GetInts("PlayNotificationIds"), ElementsAre(0, 1, 2, 3, 4));

    // A badge is set first, so that the zero expected below shows that the return clears it.
    game->services.Get<LocalNotifications>().SetBadge(2);
    game->frames.SetPaused(false);
    EXPECT_THAT(Scheduled(), ElementsAre());
    EXPECT_EQ(game->services.Get<LocalNotifications>().Badge(), 0);
    EXPECT_FALSE(Kept().HasKey("PlayNotificationIds"));

    game->services.Get<UserModel>().first_session = 0;
    // Quitting schedules them too when no pause came before it.
    game->frames.quitting();
    EXPECT_EQ(Scheduled().size(), 4u);
    Start(noon + 30 * day);
    EXPECT_THAT(Scheduled(), ElementsAre()); // what fell due while the game was closed doesn't come late
}

TEST_F(RemindersTest, ThoseThatWereAskedForAreKeptUntilTheirTimeHasPassed)
{
    LocalPushNotificationApi& first = Start();
    // The first pair is written out because the braced ones take their type from it. The ids run
    // from 0 in this order, so "no" has 2 and "late" has 3.
    for (const auto& [text, seconds] : {std::pair("soon", 30), {R"(a "quoted\" one)", 600}, {"no", 9}, {"late", 900}})
        first.CreateNotification("Title", text, "Ticker", "TYPE", seconds);
    first.RemoveNotification(2);
    // An id that nobody holds is ignored.
    first.RemoveNotification(77);
    // The lowest free id is given out again: 0, 1 and 3 are taken, so 2 comes next.
    EXPECT_EQ(first.GetNextNotificationId(), 2);
    // Each entry is itself JSON text stored as a string, hence the doubled escaping. The date is
    // local time without a zone, here 30 seconds after noon.
    EXPECT_THAT(Kept().GetString("PendingNotifications"),
        testing::StartsWith(R"({"0":"{\"title\":\"Title\",\"subTitle\":\"soon\",\"tickerText\":\"Ticker\",)"
                            R"(\"date\":\"2024-03-29T12:00:30\",\"dictionaryId\":\"0\"}","1":)"));

    // At this start "soon" still has 20 seconds to go. The 60 added below let its time pass while
    // the game runs, so the pause leaves it out.
    LocalPushNotificationApi& second = Start(noon + 10);
    game->clock.unixTime += 60;
    game->frames.SetPaused(true);
    EXPECT_THAT(Scheduled(), ElementsAre(R"(0 29.03. 12:10 a "quoted\" one)", "1 29.03. 12:15 late"));
    // The device numbers what it is given from 0 by date, apart from the ids of the list. There 0
    // is free, since "soon" no longer holds it.
    EXPECT_EQ(second.GetNextNotificationId(), 0);
}

TEST_F(RemindersTest, WhatCannotBeReadIsDroppedAlone)
{
    const auto entry = [](const std::string& rest) { return R"({"title":"T","subTitle":"S","tickerText":"",)" + rest; };
    // In turn: a date that is no date, an id that is no number, no date at all, broken JSON, and a
    // number in place of text. The last entry is sound, and its 03:25 moves out of the night to
    // 08:25.
    const JsonValue list(JsonValue::Members{{"0", entry(R"("date":"soon","dictionaryId":"0"})")},
        {"1", entry(R"("date":"2024-03-30T03:25:00","dictionaryId":"one"})")}, {"2", entry(R"("dictionaryId":"2"})")},
        {"3", "{"}, {"4", 4}, {"5", entry(R"("date":"2024-03-30T03:25:00","dictionaryId":"5"})")}});
    // The other two texts fail as a whole, one as broken JSON and one as a list where an object is
    // expected. Nothing is scheduled from them.
    for (const std::string& text : {list.Dump(), std::string("[1"), std::string("[]")})
    {
        // This start is there to give access to the preferences. The one after the write reads the
        // text.
        Start();
        Kept().SetString("PendingNotifications", text);
        Start();
        game->frames.SetPaused(true);
        EXPECT_EQ(Scheduled(),
            text == list.Dump() ? std::vector<std::string>{"0 30.03. 08:25 S"} : std::vector<std::string>());
    }
}

TEST_F(RemindersTest, TheProviderSchedulesSingleOnesOnceItIsInitialised)
{
    Start();
    auto& provider = game->services.Get<RERirirodevaviVirarodi>();
    std::string received;
    provider.onNotificationReceived.Call(this, [&](const std::string& title) { received += title; });
    // It would fall due within the three seconds played below, so it would be heard if it had been
    // scheduled after all.
    EXPECT_EQ(provider.ScheduleNotification({.Title = "early", .Date = noon + 1}), -1);
    provider.Initialize();
    provider.ScheduleNotification({.Title = "due", .Date = noon + 2});
    provider.CancelNotification(provider.ScheduleNotification({.Title = "cancelled", .Date = noon + 1}));
    game->frames.Play(3);
    // Titles are appended, so a second delivery or one of the other two would show up here.
    EXPECT_EQ(received, "due");
}
} // namespace
} // namespace Quendel
