/*
 * Checks the game clock for its events, schedules, sums and written forms. The fixture acts as the
 * player's country and gathers the events in one string, in the order they come, while each
 * Lantern notes the times at which it is switched. Play runs the clock through engine frames; Set
 * and direct ticks put it at exact points. At the default rate a real second is four game minutes,
 * so a day takes 360 s.
 */
#include "core-runtime/time/TimeService.h"

#include "engine/TestEngine.h"
#include "engine/data/Text.h"
#include "engine/look/ShaderGlobals.h"

namespace Quendel
{
namespace
{
struct Lantern : Referable, ITimeScheduled
{
    const std::vector<TimeSchedule>& Schedule() const override { return windows; }
    // An odd number of switches means lit, so the record is also the state.
    bool IsOnSchedule() const override { return switches.size() % 2 == 1; }
    void OnTimeScheduleStart(int time) override
    {
        // Noted first, so the lantern already counts as lit while `whenLit` runs.
        switches.push_back(time);
        whenLit();
    }
    void OnTimeScheduleFinish(int time) override { switches.push_back(time); }

    std::vector<TimeSchedule> windows{{800, 1000}};
    std::vector<int> switches;
    std::function<void()> whenLit = [] {};
};

struct TimeServiceTest : testing::Test, Referable, IPlayerCountry
{
    TimeServiceTest()
    {
        // Has to be bound before the clock is made, which looks the country up once, when it is
        // injected.
        engine.services.BindInstance<IPlayerCountry>(*this);
        engine.services.Bind<TimeService>();
        engine.services.Fill(time);
        time->onGameMinuteElapsed.Call(this, [this](int at) { events += " m" + std::to_string(at); });
        time->onGameHourElapsed.Call(this, [this](int at) { events += " h" + std::to_string(at); });
        time->onGameDayElapsed.Call(this, [this](int at) { events += " d" + std::to_string(at); });
    }

    std::string CountryCode() const override { return country; }

    void Play(double seconds)
    {
        engine.frames.On(Frames::Components, time, [this](float frame) { time->Tick(frame); });
        engine.frames.Play(seconds);
    }
    // The tick of no length brings the counters up to the new time. It can fire events itself, so
    // a test that compares them clears the string afterwards.
    void Set(int unifiedTime)
    {
        time->SetGameTime(unifiedTime);
        time->Tick(0);
    }

    TestEngine engine{{.content = "none"}};
    TimeService* time = nullptr;
    std::string events;
    std::string country;
};
} // namespace

TEST_F(TimeServiceTest, SixMinutesAndASecondOfPlayAreTwentyFourHoursAndOneDay)
{
    // 361 s are 1,444 game minutes, four more than a day. The count of minutes holds only while a
    // frame is shorter than the quarter second a game minute lasts; a longer one would merge two.
    Play(361);
    EXPECT_EQ(std::ranges::count(events, 'h'), 24);
    EXPECT_EQ(std::ranges::count(events, 'd'), 1);
    EXPECT_EQ(std::ranges::count(events, 'm'), 24 * 60 + 4);
    EXPECT_EQ(time->Day(), 1);
}

TEST_F(TimeServiceTest, ATickTellsAtMostOneEventOfEachKind)
{
    // The minute stays 0 from midnight to noon and is told all the same, because the hour is new.
    Set(1200);
    EXPECT_EQ(events, " h1200 m1200");

    // 0.2 s is 48 game seconds, short of a minute, and 0.25 s is exactly one. 50 s are 200
    // minutes, from 1000 to 1320, told once. 360 s bring back the same hour and minute a day
    // later, and all three events still come.
    const struct
    {
        int from;
        float seconds;
        const char* events;
    } cases[] = {{1000, 0.2f, ""}, {1000, 0.25f, " m1001"}, {1000, 15, " h1100 m1100"}, {1000, 50, " h1320 m1320"},
        {2359, 0.25f, " d0 h0 m0"}, {730, 360, " d730 h730 m730"}};
    for (const auto& test : cases)
    {
        Set(test.from);
        events.clear();
        time->Tick(test.seconds);
        EXPECT_EQ(events, test.events) << test.seconds << " s from " << test.from;
    }
}

TEST_F(TimeServiceTest, AdvancingLosesNoMinuteAtAnyRateAndReachesTheShaders)
{
    // An hour doesn't divide evenly by 7, but AdvanceGameTime counts in game minutes and never
    // uses the rate.
    engine.settings.Get<TimeSettings>().realSecondsForGameHour = 7;
    for (int minute = 1; minute <= 360; ++minute)
    {
        time->AdvanceGameTime(1);
        ASSERT_EQ(time->Hour() * 60 + time->Minutes(), minute);
    }
    // The full day on top of six hours must not show in the position: it stays 21,600 of 86,400.
    time->AdvanceGameTime(24 * 60);
    EXPECT_EQ(engine.services.Get<ShaderGlobals>().GetFloat("_CyclePosition"), 0.25f);
}

TEST_F(TimeServiceTest, ScheduledElementsSwitchInsideTheirWindowsAndMayComeAndGoMeanwhile)
{
    Lantern steady, evicted, evicting, added;
    // It ends before it starts, so no time lies inside and it adds no switch.
    steady.windows.push_back({2200, 600});
    auto destroyed = std::make_unique<Lantern>();
    // The check goes from the back, so `evicting`, registered last, is lit first and changes the
    // list before the others have their turn. Registering `steady` twice must not switch it twice.
    for (Lantern* lantern : {&steady, &steady, &evicted, destroyed.get(), &evicting})
        time->Register(lantern);
    evicting.whenLit = [&] {
        time->Unregister(&evicting);
        time->Unregister(&evicted);
        destroyed.reset();
        time->Register(&added);
    };
    Play(360);
    // Both ends are outside the window: 801 is the first minute inside, 1000 the first one outside
    // again.
    EXPECT_EQ(steady.switches, (std::vector{801, 1000}));
    EXPECT_EQ(evicting.switches, (std::vector{801}));
    EXPECT_TRUE(evicted.switches.empty());
    // Registered during the check at 801, it is first looked at a minute later.
    EXPECT_EQ(added.switches, (std::vector{802, 1000}));
}

TEST_F(TimeServiceTest, UnifiedTimesAddUp)
{
    using T = TimeService;
    // A time wraps at midnight and a duration doesn't: 2350 plus 20 gives 10, but 2345 plus 30
    // gives 2415. Of the real durations, 100 s are 400 game minutes, so 640.
    const std::pair<int, int> cases[] = {{T::CalculateDuration(2300, 100), 200}, {T::CalculateDuration(845, 930), 45},
        {T::CalculateDuration(900, 900), 0}, {T::AddUnifiedDurationToTime(2350, 20), 10},
        {T::AddUnifiedDurationToTime(1200, 5000), 1400}, {T::SubstractDurationToTime(3, 5), 2358},
        {T::SubstractDurationToTime(730, 2400), 730}, {T::SubstractDurationToDuration(45, 130), 0},
        {T::SubstractDurationToDuration(2530, 45), 2445}, {T::AddDurationToDuration(2345, 30), 2415},
        {T::ConvertToUnifiedTime(25, 5), 105}, {time->ConvertFromRealDurationToUnifiedDuration(1), 4},
        {time->ConvertFromRealDurationToUnifiedDuration(100), 640},
        {time->ConvertFromRealDurationToUnifiedDuration(382.5f), 2530},
        {time->ConvertFromRealDurationToSeparateUnits(382.5f).hours, 1}};
    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(cases[i].first, cases[i].second) << "case " << i;
    EXPECT_EQ(time->ConvertUnifiedDurationToRealSeconds(2530), 382.5f);
}

TEST_F(TimeServiceTest, TheTimeReadsAsThePlayersCountryWritesIt)
{
    engine.settings.Get<TimeSettings>().countryCodesWithAMPMFormat = {"US"};
    const std::tuple<const char*, int, const char*> cases[] = {{"", 905, "09:05"}, {"us", 2359, "23:59"},
        {"US", 5, "12:05 AM"}, {"US", 1130, "11:30 AM"}, {"US", 1200, "12:00 PM"}, {"US", 1300, "01:00 PM"}};
    for (const auto& [code, at, text] : cases)
    {
        // The clock asks for the code at each call, so a change here counts at once.
        country = code;
        EXPECT_EQ(time->ToReadableGameTime(at), text);
    }
    EXPECT_EQ(TimeService::HourToAMPM(23), "11 PM");
}
} // namespace Quendel
