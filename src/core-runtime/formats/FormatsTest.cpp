/*
 * Checks conversions of numbers, durations, texts and dates against the exact results expected.
 * The larger tests are tables of rows, and the fixture gives the tests that use it an engine with
 * the core services installed. NumberFormat reads the locale once, when it wakes, so these tests
 * set numberLocale first and create a new NumberFormat afterwards.
 */
#include "core-runtime/CoreRuntime.h"
#include "core-runtime/formats/Dates.h"
#include "core-runtime/formats/DurationFormat.h"
#include "core-runtime/formats/NumberFormat.h"
#include "core-runtime/formats/TextConversions.h"
#include "engine/TestEngine.h"

#include <cmath>
#include <source_location>

namespace Quendel
{
namespace
{
// The enumerators differ in their capitals, so the lookups of "medium" and "LARGE" below succeed
// only if case is ignored.
enum class Size
{
    Small,
    MEDIUM,
    large,
};

// Listed in the order of the enumerators. The parameter has no name, as just its type counts, to
// select this overload.
std::vector<std::string_view> Names(Size)
{
    return {"Small", "MEDIUM", "large"};
}

struct Case
{
    // A default argument is evaluated where the constructor is called, so line is that of the
    // table row, and a failure can point to it.
    Case(std::string text, const char* expected, std::source_location at = std::source_location::current())
        : text(std::move(text)), expected(expected), line(at.line())
    {}
    // Hands its own location on; otherwise the line would be the one of this delegating call. The
    // bar shows where the number ends, so an empty unit is visible too: "50.00|".
    Case(const NumberWithUnit& text, const char* expected, std::source_location at = std::source_location::current())
        : Case(text.number + "|" + text.unit, expected, at)
    {}

    std::string text;
    const char* expected;
    unsigned line;
};

struct FormatsTest : testing::Test
{
    // The engine is built before this body runs. GoogleTest makes a new fixture for every test, so
    // each of them starts with its own engine.
    FormatsTest() { InstallCoreRuntime(engine.services); }

    TestEngine engine;
};
} // namespace

TEST_F(FormatsTest, EveryNumberAndDurationReadsAsItShould)
{
    using enum TIME_UNIT;
    // Spanish gets only these two texts, so rows that expect "million" or "hours" also show that
    // other texts stay English. The file has to exist before the switch to the language.
    engine.files.Write("texts/es.json", R"({"COMMON": {"CM_BILLION": "billón", "CM_BILLIONS": "billones"}})");
    Localization& texts = engine.services.Get<Localization>();
    ASSERT_TRUE(texts.SwitchLanguage("ES"));
    const auto numbersOf = [&](const char* locale) {
        texts.numberLocale = locale;
        // A new object for each locale: numbers keeps its American separators although a row below
        // sets numberLocale to de_DE.
        return engine.services.Create<NumberFormat>();
    };
    const auto numbers = numbersOf("en_US");
    const DurationFormat& durations = engine.services.Get<DurationFormat>();

    // Some rows sit right at a limit. 999'999'999 is 999.999999 million, short of the step to the
    // next unit, and rounds to "1,000.000"; with .995 more it is near enough to 1000 to become
    // "1.000" billion. -2e9 is below the first scaled value, so it is written in full, with the
    // decimals of small numbers. 9.99e122 is 999 of the last named unit, and 1e123 is beyond it.
    // 176'525 seconds are 2 days, 1 hour, 2 minutes and 5 seconds, of which a limit of 3 drops the
    // last.
    const Case cases[] = {
        {numbers->ToDotSeparated(0), "0"},
        {numbers->ToDotSeparated(-123456), "-123,456"},
        {numbers->ToDotSeparated(999.5), "1,000"},
        {numbers->ToDotSeparated(2.5), "3"},
        {numbers->ToDotSeparated(-0.5), "-1"},
        {numbers->ToDotSeparated(-0.04), "0"},
        {numbers->ToDotSeparated(2.675, "N2"), "2.68"},
        {numbers->ToDotSeparated(1.005f, "N2"), "1.01"},
        {numbers->ToDotSeparated(0.0496, "N1"), "0.0"},
        {numbers->ToDotSeparated(123456789.f), "123,456,800"},
        {numbers->ToDotSeparated(1234567890123456789.), "1,234,567,890,123,460,000"},
        {numbers->ToDotSeparated(7, "00"), "07"},
        {numbers->ToDotSeparated(1234, "#0"), "1234"},
        {numbers->ToDotSeparated(0.25, "#.0###"), ".25"},
        {numbers->ToDotSeparated(NAN), "NaN"},
        {ToSpaceSeparated(1234567.891, "N2"), "1 234 567.89"},
        {numbersOf("de_DE")->ToShortUnit(1.5e9), "1,500|B"},

        {numbers->ToShortUnit(50), "50.00|"},
        {numbers->ToShortUnit(100), "100|"},
        {numbers->ToShortUnit(99'999'999), "99,999,999|"},
        {numbers->ToShortUnit(1e8), "100.000|M"},
        {numbers->ToShortUnit(999'999'999), "1,000.000|M"},
        {numbers->ToShortUnit(999'999'999.995), "1.000|B"},
        {numbers->ToShortUnit(-2e9), "-2,000,000,000.00|"},
        {numbers->ToShortUnit(1e15), "1.000|q"},
        {numbers->ToShortUnit(1e18), "1.000|Q"},
        {numbers->ToShortUnit(9.99e122), "999.000|Nt"},
        {numbers->ToShortUnit(1e123), "A whole lot|"},
        {numbers->ToPerSecondUnit(INFINITY), "A whole lot|"},
        {numbers->ToShortUnitWithUnits(1.5e12), "1.500T"},
        {numbers->ToShortNoDecimalsUnit(50), "50|"},
        {numbers->ToShortNoDecimalsUnit(1.5e9), "2|B"},
        {numbers->ToShortNoDecimalsInUnit(50), "50.00|"},
        {numbers->ToShortNoDecimalsInUnit(123'456'789), "123|M"},
        {numbers->ToShortNeverDecimalsInUnit(50), "50|"},
        {numbers->ToShortNeverDecimalsInUnit(123'456'789), "123|M"},
        {numbers->ToPerSecondUnit(5), "5.00|/sec"},
        {numbers->ToPerSecondUnit(3e9), "3.000|B/sec"},
        {numbers->ToNoDecimalsPerMinuteUnit(5), "5|/min"},
        {numbers->ToNoDecimalsPerMinuteUnit(3e9), "3|B/min"},
        {numbers->ToLongUnit(5), "5.00|"},
        {numbers->ToLongUnit(1e9), "1.000|billón"},
        {numbers->ToLongUnit(2e9), "2.000|billones"},
        {numbers->ToLongNoDecimalsUnit(5), "5|"},
        {numbers->ToLongNoDecimalsUnit(2e8), "200|million"},
        {numbers->ToNoDecimalsNoUnit(2e8), "200"},

        {durations.ToShortReadableTime(3725), "1h 2m 5s"},
        {durations.ToShortReadableTime(3605, 2), "1h 5s"},
        {durations.ToShortReadableTime(90061, 2), "1d 1h"},
        {durations.ToShortReadableTime(90061, 0), "1d"},
        {durations.ToShortReadableTime(0, 2), "0s"},
        {durations.ToShortReadableTime(59.9f), "59s"},
        {durations.ToShortReadableTime(-0.5f), "-1s"},
        {durations.ToShortReadableTime(59, -1, MINUTE, HOUR), "0m"},
        {durations.ToShortReadableTime(360'059, -1, MINUTE, HOUR), "100h"},
        {durations.ToShortReadableTime(100, -1, HOUR, MINUTE), ""},
        {durations.ToLongReadableTime(61, -1, SECOND, MINUTE), "1 minute 1 second"},
        {durations.ToLongReadableTime(176'525, 3), "2 days 1 hour 2 minutes"},
        {durations.ToLongReadableTime(0), "0 seconds"},
        {durations.ToCronometer(3725), "1:02:05"},
        {durations.ToCronometer(3725, SECOND, MINUTE), "62:05"},
        {durations.ToCronometer(59), "0:00:59"},
        {NumberText(durations.GetTotalTimeLapsed(5400, HOUR)), "1.5"},
        {std::to_string(durations.GetTimeLapsed(5400, MINUTE)), "30"},

        {ToDashSeparated("LevelUp"), "Level_Up"},
        {ToDashSeparated("Build Zone now"), "Build_Zone_now"},
        {ToDashSeparated("ABC"), "ABC"},
        {ToDashSeparated("abC"), "abC"},
        {ToDashSeparated(" a "), " a "},
        {ToReadableString(ToIntegersArray({"3", " -4"}), ", "), "3, -4"},
        {ToReadableString(ToFloatArray({"0.1"}), ", "), "0.1"},
        {ToReadableString(std::vector<int>(), ", "), ""},
    };
    for (const Case& test : cases)
        EXPECT_EQ(test.text, test.expected) << "line " << test.line;
}

TEST_F(FormatsTest, EverybodyReadsNumbersAsAtHome)
{
    // Besides plain locales there are the fallbacks: "de_XX" keeps the German of an unknown
    // country, "nds_DE" ends up with Germany's main language, and "xx_YY", "C" and the empty
    // locale get English. "ar_EG" expects the digits 0 to 9, and "fr_FR" the wider space in place
    // of ICU's narrow one.
    const std::pair<const char*, const char*> cases[] = {{"da_DK", "1.234.567,50"}, {"cs_CZ", "1\u00A0234\u00A0567,50"},
        {"fr_FR", "1\u00A0234\u00A0567,50"}, {"de_CH", "1’234’567.50"}, {"de_AT", "1\u00A0234\u00A0567,50"},
        {"es_MX", "1,234,567.50"}, {"en_IN", "12,34,567.50"}, {"ar_EG", "1,234,567.50"}, {"de", "1.234.567,50"},
        {"ks_IN", "12,34,567.50"}, {"de_XX", "1.234.567,50"}, {"nds_DE", "1.234.567,50"}, {"xx_YY", "1,234,567.50"},
        {"C", "1,234,567.50"}, {"", "1,234,567.50"}};
    for (const auto& [locale, text] : cases)
    {
        engine.services.Get<Localization>().numberLocale = locale;
        const auto numbers = engine.services.Create<NumberFormat>();
        EXPECT_EQ(numbers->ToDotSeparated(1234567.5, "N2"), text) << locale;
        // Without decimals the text must be the beginning of the one with two, so the whole part
        // needs no column of its own.
        EXPECT_THAT(text, testing::StartsWith(numbers->ToDotSeparated(1234567))) << locale;
    }
}

TEST_F(FormatsTest, EveryUnitHasItsTexts)
{
    const NumberFormat& numbers = engine.services.Get<NumberFormat>();
    // A_LOT is left out, since its text, "A whole lot", is no such number name. The amounts 1 and
    // 2 ask for the singular and the plural key.
    for (int unit = NumberFormat::MILLION; unit < NumberFormat::A_LOT; ++unit)
        for (const double amount : {1, 2})
            EXPECT_TRUE(numbers.GetUnitLongName(amount, unit).ends_with("illion")) << unit;
}

TEST(TextConversionsTest, WhatIsNoNumberThrowsAndWhatIsNoMemberIsTheDefault)
{
    EXPECT_THROW(ToIntegersArray({"1", "x"}), std::invalid_argument);
    // Digits only, but more than the 2,147,483,647 that an int can hold.
    EXPECT_THROW(ToIntegersArray({"3000000000"}), std::invalid_argument);
    EXPECT_THROW(ToFloatArray({""}), std::invalid_argument);
    EXPECT_THROW(Culture().Format(1, "X2"), std::invalid_argument);
    EXPECT_EQ(ToEnum("huge", Size::large), Size::large);
    const std::vector<std::string> names = {"medium", "LARGE", "huge"};
    // Without a given default, the unknown "huge" becomes the first enumerator.
    EXPECT_EQ(ToEnum<Size>(names), (std::vector{Size::MEDIUM, Size::large, Size::Small}));
}

TEST(DatesTest, AWeekStartsAtTheLastSuchMidnight)
{
    using namespace std::chrono;
    const DateTime monday = sys_days(2024y / January / 1);
    EXPECT_EQ(ToTimestamp(monday), 1'704'067'200);
    // Six days and 23 hours later it is Sunday, an hour before the next week, so the same Monday
    // is found. With weeks from Tuesday, Monday is the last day of its week, and the start lies
    // six days back.
    EXPECT_EQ(StartOfWeek(ToDateTime(1'704'067'200) + days(6) + 23h, Monday), monday);
    EXPECT_EQ(StartOfWeek(monday + 5h, Monday), monday);
    EXPECT_EQ(StartOfWeek(monday, Tuesday), monday - days(6));
}
} // namespace Quendel
