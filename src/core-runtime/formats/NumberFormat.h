#pragma once

#include "core-runtime/formats/Culture.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class Localization;

/// The caller places the unit, which may be empty.
struct NumberWithUnit
{
    std::string number;
    std::string unit;

    /// "123M"
    std::string Joined() const { return number + unit; }
};

/// Writes numbers for the player, as the player's device is set to.
class NumberFormat : public Service
{
public:
    /// Unit i stands for 10^(6 + 3i); A_LOT is whatever lies beyond the last.
    static constexpr int MILLION = 0, A_LOT = 39;

    /// Culture explains the formats.
    template <class Number>
    std::string ToDotSeparated(Number value, std::string_view format = "N0") const
    {
        return _culture.Format(value, format);
    }

    // From 100,000,000 on these count in millions, billions and so on. The comments show 50 and 123,456,789.

    /// "50.00", "123.457" "M"
    NumberWithUnit ToShortUnit(double value) const { return Scale(value, {"N2", "N3"}); }
    std::string ToShortUnitWithUnits(double value) const { return ToShortUnit(value).Joined(); }
    /// "50.00", "123" "M"
    NumberWithUnit ToShortNoDecimalsInUnit(double value) const { return Scale(value, {"N2", "N0"}); }
    /// "50", "123" "M"
    NumberWithUnit ToShortNoDecimalsUnit(double value) const { return Scale(value, {"N0", "N0"}); }
    NumberWithUnit ToShortNeverDecimalsInUnit(double value) const { return ToShortNoDecimalsUnit(value); }
    /// "50", "123"
    std::string ToNoDecimalsNoUnit(double value) const { return ToShortNoDecimalsUnit(value).number; }
    /// "50.00" "/sec", "123.457" "M/sec"
    NumberWithUnit ToPerSecondUnit(double value) const { return Scale(value, {"N2", "N3", "/sec"}); }
    /// "50" "/min", "123" "M/min"
    NumberWithUnit ToNoDecimalsPerMinuteUnit(double value) const { return Scale(value, {"N0", "N0", "/min"}); }
    /// "50.00", "123.457" "million"
    NumberWithUnit ToLongUnit(double value) const { return Scale(value, {"N2", "N3", "", true}); }
    /// "50", "123" "million"
    NumberWithUnit ToLongNoDecimalsUnit(double value) const { return Scale(value, {"N0", "N0", "", true}); }

    static std::string GetUnitShortName(int unit);
    std::string GetUnitLongName(double unitValue, int unit) const;

private:
    struct Style
    {
        const char* smallFormat; // below 100
        const char* scaledFormat;
        const char* suffix = "";
        bool longName = false;
    };

    void Inject(Container& container) override;
    void Awake() override;
    NumberWithUnit Scale(double value, const Style& style) const;

    Localization* _texts = nullptr;
    Culture _culture;
};
} // namespace Quendel
