#pragma once

#include <optional>
#include <string>

namespace Quendel
{
/// A reminder and its time.
struct PendingNotification
{
    /// Nobody is woken: a date from 23:00 to 07:59 on the player's clock moves to eight, with the same minutes.
    PendingNotification(
        std::string title, std::string subTitle, std::string tickerText, std::string trackingType, double date);

    std::string title;
    std::string subTitle; // its text
    std::string tickerText; // a desktop has no place for it
    std::string trackingType;
    double date; // Unix seconds
    int dictionaryId = -1; // in the list that is kept between runs
    bool isInDictionary = false;

    /// As it is kept, without its tracking type.
    std::string Serialize() const;
    /// None if it lacks a member, or its date or id can't be read.
    static std::optional<PendingNotification> Deserialize(std::string_view text);
};

/// That full hour on the player's clock, so many calendar days after the time. Both times are Unix seconds.
double LocalHourOfDay(double time, int daysLater, int hour);
/// In local time, by the rules of strftime.
std::string LocalTimeText(double time, const char* format);
} // namespace Quendel
