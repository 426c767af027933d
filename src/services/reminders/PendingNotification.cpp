/*
 * Moves between Unix seconds and the player's local clock, and turns reminders into text and back.
 * The constructor limits each date and shifts it out of the night, and since Deserialize builds
 * its result through it, a stored reminder obeys the same rule. Dates are stored as local time
 * without a zone.
 */
#include "services/reminders/PendingNotification.h"

#include "engine/data/JsonText.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <utility>

namespace Quendel
{
namespace
{
// Both writing and parsing use this format, so fractions of a second are lost.
constexpr auto dateFormat = "%Y-%m-%dT%H:%M:%S";
constexpr int morning = 8, night = 23;
constexpr double latestDate = 2e11; // within the years that have four digits

tm ToLocal(double time)
{
    const auto seconds = static_cast<time_t>(std::floor(time));
    tm local{};
    // Takes over the current time zone, since localtime_r isn't bound to do so itself.
    tzset();
    localtime_r(&seconds, &local);
    return local;
}

/// Its fields may run over, and summer time may have begun or ended by then.
double FromLocal(tm local)
{
    // A negative value makes mktime find out by itself whether summer time applies.
    local.tm_isdst = -1;
    return static_cast<double>(mktime(&local));
}

double OutOfTheNight(double date)
{
    tm local = ToLocal(date);
    if (local.tm_hour >= morning && local.tm_hour < night)
        return date;
    // From 23:40 it goes to 8:40 of the next day, from 3:15 to 8:15 of the same day. A day past
    // the month's end is carried over by mktime.
    local.tm_mday += local.tm_hour >= night ? 1 : 0;
    local.tm_hour = morning;
    return FromLocal(local);
}

std::optional<double> ParseDate(const std::string& text)
{
    tm local{};
    const char* end = strptime(text.c_str(), dateFormat, &local);
    // Text left over after the date makes it invalid.
    return end && !*end ? std::optional(FromLocal(local)) : std::nullopt;
}
} // namespace

double LocalHourOfDay(double time, int daysLater, int hour)
{
    const tm day = ToLocal(time);
    // Minutes and seconds are left at zero. Three days after the 30th of April gives day 33, which
    // mktime turns into the 3rd of May.
    return FromLocal(
        {.tm_hour = hour, .tm_mday = day.tm_mday + daysLater, .tm_mon = day.tm_mon, .tm_year = day.tm_year});
}

std::string LocalTimeText(double time, const char* format)
{
    const tm local = ToLocal(time);
    char text[64];
    // A result that doesn't fit into the buffer gives a length of 0, and so an empty string.
    return {text, strftime(text, sizeof text, format, &local)};
}

PendingNotification::PendingNotification(
    std::string title, std::string subTitle, std::string tickerText, std::string trackingType, double date)
    : title(std::move(title)),
      subTitle(std::move(subTitle)),
      tickerText(std::move(tickerText)),
      trackingType(std::move(trackingType)),
      date(OutOfTheNight(std::clamp(date, 0., latestDate)))
{}

std::string PendingNotification::Serialize() const
{
    // The id is written as text too, because Deserialize reads its members as text.
    return JsonValue(JsonValue::Members{{"title", title}, {"subTitle", subTitle}, {"tickerText", tickerText},
                         {"date", LocalTimeText(date, dateFormat)}, {"dictionaryId", std::to_string(dictionaryId)}})
        .Dump();
}

std::optional<PendingNotification> PendingNotification::Deserialize(std::string_view text)
try
{
    const JsonValue json = JsonValue::Parse(text);
    const auto member = [&](std::string_view key) { return TextUnder(json, key); };
    // This check comes first because the members are dereferenced below. trackingType isn't among
    // them and may be absent.
    if (!std::ranges::all_of(std::array{"title", "subTitle", "tickerText", "date", "dictionaryId"}, member))
        return std::nullopt;
    const std::optional<double> date = ParseDate(*member("date"));
    const std::optional<int64_t> id = ParseInteger(*member("dictionaryId"));
    // The id is parsed with 64 bits, so one too large for an int is refused and not cut.
    if (!date || !id || !std::in_range<int>(*id))
        return std::nullopt;
    const std::string* trackingType = member("trackingType");
    PendingNotification read(
        *member("title"), *member("subTitle"), *member("tickerText"), trackingType ? *trackingType : "", *date);
    read.dictionaryId = static_cast<int>(*id);
    read.isInDictionary = true;
    return read;
}
catch (const JsonError&)
{
    return std::nullopt;
}
} // namespace Quendel
