/*
 * Checks the schedule services together, on the game's own static schedules: events, margins,
 * edits, saves, the validator and the converter. A day is written as 24 letters, which HoursOf
 * turns into hours and RowsOf into rows. The fixture binds the services and listens to both
 * events, and Tick plays chosen minutes and returns what was heard as text, such as "+study800 ".
 */
#include "campus/schedule/Schedule.h"

#include "campus/schedule/ScheduleEditing.h"
#include "campus/schedule/ScheduleSources.h"
#include "campus/schedule/ScheduleValidator.h"
#include "core-runtime/time/TimeService.h"
#include "engine/TestEngine.h"
#include "engine/data/Json.h"
#include "game-data/GameStaticModel.h"

#include <gmock/gmock.h>

#include <climits>

namespace Quendel
{
namespace
{
using testing::ElementsAre;
using Type = eScheduleType;

// Sleep until 700, free until 800, study until 1200, eat until 1400, study until 1700, free until
// 2200, then sleep. The tests expect the static data to give this same day.
constexpr auto DEFAULT_DAY = "zzzzzzzfSSSSeeSSSfffffzz";
// Eating takes the last hour, 2300 to 2400, so its end falls on midnight.
constexpr auto LATE_DINNER = "zzzzzzzzSSSSSSSSfffffffe";

/// One letter an hour: Study, zzz, free, eat, extra, or a dot for nothing.
ScheduleConverter::Hours HoursOf(std::string_view day)
{
    ScheduleConverter::Hours hours{};
    // The place of a letter in the string is the value of its type, with the dot as unknown at 0.
    // The string has to follow the order of eScheduleType.
    for (size_t hour = 0; hour < day.size(); ++hour)
        hours[hour] = static_cast<Type>(std::string_view(".Szfex").find(day[hour]));
    return hours;
}

ScheduleRows RowsOf(std::string_view day)
{
    ScheduleRows rows = ScheduleConverter::ConvertFromEditorToPersistentModel(HoursOf(day));
    // Dots are a run like any other and would leave a row of their own.
    rows.erase("unknown");
    return rows;
}

ScheduleConverter::Hours HoursOf(const ScheduleModels& entries)
{
    return ScheduleConverter::ConverToScheduleEditorType(ScheduleConverter::ConvertToSortedScheduleByTime(entries));
}

class Schedule : public testing::Test, public Referable
{
protected:
    Schedule()
    {
        engine.services.Bind<GameStaticModel>();
        engine.services.Bind<TimeService>();
        InstallSchedule(engine.services);
        FromJson("{\"schedules\": " + engine.files.Read("static-data/schedules.json") + "}", Get<GameStaticModel>());
        // An empty save has no valid player's schedule, so this builds the entries from the
        // default rows. It needs the static data to be there already.
        Get<SchedulePersistenceService>().Load({});
        Service().onScheduleStarts.Call(this, [this](Type type) { Note('+', type); });
        Service().onScheduleEnds.Call(this, [this](Type type) { Note('-', type); });
    }

    void Note(char sign, Type type) { heard += sign + ConvertScheduleTypeToString(type) + std::to_string(now) + " "; }

    /// Ticks these minutes as the game does, and returns what was heard.
    std::string Tick(const std::vector<int>& times)
    {
        for (const int time : times)
        {
            // Note adds this time to each event, so it is set before the service is called.
            now = time;
            // The order at midnight matters: first the new rows, then the day, the hour and the
            // minute. The hour is the first to settle the ends that are owed.
            if (time == 0 && User().ApplyLastModification())
                Service().Initialize();
            if (time == 0)
                Service().OnGameDayElapsed(time);
            if (time % 100 == 0)
                Service().OnGameHourElapsed(time);
            Service().OnGameMinuteElapsed(time);
        }
        // Empties what was heard, so that each call returns just its own events.
        return std::exchange(heard, "");
    }

    template <class T>
    T& Get()
    {
        return engine.services.Get<T>();
    }
    TavrinScheduleService& Service() { return Get<TavrinScheduleService>(); }
    UserDefinedScheduleModelsService& User() { return Get<UserDefinedScheduleModelsService>(); }

    TestEngine engine;
    int now = 0;
    std::string heard;
};

TEST_F(Schedule, EachStartAndEndIsToldOnceInTheOrderOfTheTypes)
{
    // 1159 and 1201 add nothing. At 1400 study is told before the end of eat, as it comes first
    // among the types.
    EXPECT_EQ(Tick({759, 800, 1159, 1200, 1201, 1400}),
        "+free759 +study800 -free800 -study1200 +eat1200 +study1400 -eat1400 ");
    // The jump from 1400 to 2359 passes over the free time, which is therefore not told, and study
    // ends late. Sleep is on at both sides of midnight and starts again without an end.
    EXPECT_EQ(Tick({2359, 0, 1}), "-study2359 +sleep2359 +sleep0 ");
}

TEST_F(Schedule, WhatLastsUntilMidnightEndsAlsoWhenTheNewDayLacksIt)
{
    User().SetScheduleModification(RowsOf(LATE_DINNER));
    Tick({0, 2300});
    // The day starts sleep before the hour ends eat, hence this order.
    EXPECT_EQ(Tick({0, 1}), "+sleep0 -eat0 ");

    User().SetScheduleModification(RowsOf("zzzzzzzzSSSSSSSSeffffffx"));
    Tick({0, 2300});
    User().SetScheduleModification(RowsOf(DEFAULT_DAY));
    // The default day has no entry for extra at all. Its end is still told, because the service
    // remembers the type and not the entry.
    EXPECT_EQ(Tick({0, 1}), "+sleep0 -extra0 ");
}

TEST_F(Schedule, MarginsWidenAWindowButNotAcrossMidnight)
{
    const struct
    {
        Type type;
        int time, before, after;
        // Eat lasts from 1200 to 1400, so 15 minutes before it reach back to 1145 and not to 1144.
        // Eight hours before 700 stop at 0 and don't come round to 2330. Extra is not in this day,
        // and no margin makes it active.
        bool isActive;
    } cases[]{{Type::eat, 1200, 0, 0, true}, {Type::eat, 1400, 0, 0, false}, {Type::eat, 1145, 15, 0, true},
        {Type::eat, 1144, 15, 0, false}, {Type::eat, 1429, 0, 30, true}, {Type::eat, 1430, 0, 30, false},
        {Type::free, 0, 800, 0, true}, {Type::free, 2330, 800, 0, false}, {Type::extra, 1200, 900, 900, false}};
    for (const auto& [type, time, before, after, isActive] : cases)
        EXPECT_EQ(Service().IsScheduleEventActive(type, time, before, after), isActive) << time << " " << before;
    EXPECT_THAT(Service().ActivitiesInGameTime(1400), ElementsAre(Service().GetScheduleModel(Type::study)));
}

TEST_F(Schedule, TheLastValidEditWaitsForMidnightAlsoThroughASave)
{
    User().SetScheduleModification(RowsOf("zzzzzzzzSSSSSSSSefffffff"));
    User().SetScheduleModification(RowsOf(LATE_DINNER));
    // Nothing but study breaks the rules, so the edit before it goes on waiting.
    User().SetScheduleModification(RowsOf("SSSSSSSSSSSSSSSSSSSSSSSS"));
    const TavrinSchedulePersistentModel saved = Get<SchedulePersistenceService>().Save();
    EXPECT_THAT(saved.cachedSchedule.at("CACHED_EAT").scheduleTimes, ElementsAre(2300, 2400));

    // Clears the edit first, so that only the saved rows can bring it back.
    Get<SchedulePersistenceService>().Load({});
    Get<SchedulePersistenceService>().Load(saved);
    EXPECT_TRUE(User().IsCachedValid());
    EXPECT_EQ(HoursOf(Service().ScheduleEntries()), HoursOf(DEFAULT_DAY));
    Tick({0});
    EXPECT_EQ(HoursOf(Service().ScheduleEntries()), HoursOf(LATE_DINNER));
    // Midnight has used up the edit, and there is none to apply again.
    EXPECT_FALSE(User().IsCachedValid() || User().ApplyLastModification());

    User().SetScheduleModification(Get<ScheduleConverter>().GetDefaultScheduleAsPersistentModel());
    Tick({0});
    EXPECT_EQ(HoursOf(Service().ScheduleEntries()), HoursOf(DEFAULT_DAY));
    // The day equals the default one, but the ids show that it is now the player's schedule that
    // is in force.
    EXPECT_THAT(Get<ScheduleStaticModelsService>().ScheduleIds(),
        ElementsAre("USER_STUDY", "USER_SLEEP", "USER_FREE", "USER_EAT"));
}

TEST_F(Schedule, ASavedScheduleThatBreaksTheRulesIsKeptButNotUsed)
{
    TavrinSchedulePersistentModel saved{RowsOf(LATE_DINNER), {}};
    // Load limits these to 0 and the end of the day, so study lies over all the other rows. Such a
    // schedule is not used, yet its four rows are still there for the next save.
    saved.userSchedule["study"].scheduleTimes = {INT_MIN, INT_MAX};
    Get<SchedulePersistenceService>().Load(saved);
    EXPECT_EQ(HoursOf(Service().ScheduleEntries()), HoursOf(DEFAULT_DAY));
    EXPECT_EQ(Get<SchedulePersistenceService>().Save().userSchedule.size(), 4u);
}

TEST_F(Schedule, TheValidatorNamesMissingHoursFirstAndThenEachBrokenRule)
{
    const auto unmet = [&](const ScheduleRows& rows) {
        std::string names;
        for (const auto& rule : Get<TavrinScheduleValidatorService>().GetUnfulfilledRestrictions(rows))
            names += ConvertScheduleTypeToString(rule.type) + std::to_string(rule.minDuration) + " ";
        return names;
    };
    EXPECT_EQ(unmet(RowsOf(DEFAULT_DAY)), "");
    // The number is the rule's minimum in unified time. For missing hours it is how much is
    // missing, here the whole day.
    EXPECT_EQ(unmet({}), "unknown2400 study400 sleep600 eat100 free100 ");
    // The dot leaves one hour open, study has three hours of its four, and the five hours of extra
    // break a rule without a minimum.
    EXPECT_EQ(unmet(RowsOf("zzzzzzzzSSS.effffffxxxxx")), "unknown100 study400 extra0 ");
    // Sleep lasts eleven hours here, so the 600 only tells which rule is broken, not that time is
    // lacking.
    EXPECT_EQ(unmet(RowsOf("zzzzzzzzzzzSSSSeeeeffffx")), "sleep600 ");

    ScheduleRows rows = RowsOf(LATE_DINNER);
    // The half hour from 800 to 830 is open and counts as a whole missing hour.
    rows["study"].scheduleTimes = {830, 1600};
    EXPECT_EQ(unmet(rows), "unknown100 ");
    // Two windows that meet within an hour leave no gap.
    rows["study"].scheduleTimes = {800, 1130, 1130, 1600};
    EXPECT_EQ(unmet(rows), "");
    // A time without a partner makes the validator discount the whole row, eight hours of study,
    // while ScheduleModel would drop just the last time.
    rows["study"].scheduleTimes = {800, 1600, 1700};
    EXPECT_EQ(unmet(rows), "unknown800 study400 ");
}

TEST(ScheduleConverter, HoursBecomeOneRowForEachTypeAndBack)
{
    ScheduleRows rows = RowsOf("zzzzzzzSSSSSeSSSSfffffzz");
    EXPECT_EQ(rows.at("sleep"), (TavrinScheduleStaticModel{"sleep", "sleep", {0, 700, 2200, 2400}, "icon_sleep"}));
    EXPECT_THAT(rows.at("study").scheduleTimes, ElementsAre(700, 1200, 1300, 1700));

    // Would fill the whole day with study if it counted, but the row "study" comes first.
    rows["second"] = {"second", "study", {0, 2400}, ""};
    // Hour 16 stays with study, whose window starts earlier, so the first pair gets 17 and 18. The
    // second gets just 21, and the third, at hour 24, none. That leaves 19 and 20 open.
    rows["free"].scheduleTimes = {1630, 1900, 2100, 600, 2400, 2400};
    EXPECT_EQ(HoursOf(ScheduleConverter::ConvertFromPersistentModelToScheduleMenu(rows)),
        HoursOf("zzzzzzzSSSSSeSSSSff..fzz"));
}
} // namespace
} // namespace Quendel
