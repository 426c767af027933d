/*
 * Builds modifiers from factory arguments or from texts of the static data, and holds the
 * arithmetic they share. Shares are taken of the tier below, and the amount goes to the modifier's
 * own tier through InternalSetValue, which leaves the tiers above to the stat. A text that can't
 * be read ends as one shared modifier without effect.
 */
#include "rules/stats/StatModifier.h"

#include "engine/data/Text.h"
#include "rules/stats/Stat.h"

#include <cmath>
#include <limits>

namespace Quendel::RPG
{
namespace
{
class NoChange final : public StatModifier
{
public:
    NoChange() : StatModifier(StatType::NONE, "null modifier", 0, false, EStatValueType::Modified) {}

    void ApplyTo(Stat&) override {}
    void UnApplyFrom(Stat&) override {}
};

/// With a decimal point in any language, since every player gets the same data. Commas may group the whole part.
std::optional<float> ReadNumber(std::string_view text)
{
    text = Trim(text);
    // "+-5" keeps its plus, so that it fails as a number instead of passing as -5.
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    // Only the part before the point or exponent loses its commas: "1,000.5" is split into "1,000"
    // and ".5" and read as 1000.5. Without either, the whole text is that part.
    const size_t wholePart = std::min(text.find_first_of(".eE"), text.size());
    const auto number = ParseNumber(Replace(std::string(text.substr(0, wholePart)), ",", "").append(text, wholePart));
    // NaN, infinities and magnitudes beyond float, such as 1e99, count as no number, so none of
    // them gets into a stat's sums.
    if (!number || std::isnan(*number) || std::abs(*number) > std::numeric_limits<float>::max())
        return std::nullopt;
    return static_cast<float>(*number);
}
} // namespace

StatModifier::StatModifier(StatType type, std::string id, float value, bool permanent, EStatValueType valueType)
    : type(type), value(value), ID(std::move(id)), valueType(valueType), IsPermanent(permanent)
{}

const std::shared_ptr<StatModifier>& StatModifier::NullModifier()
{
    // One instance serves all callers, so a result can be compared with it by pointer.
    static const std::shared_ptr<StatModifier> shared = std::make_shared<NoChange>();
    return shared;
}

void StatModifier::AddToTier(Stat& stat, float amount) const
{
    stat.InternalSetValue(valueType, stat.GetValue(valueType) + amount);
}

float StatModifier::TierBelow(const Stat& stat) const
{
    // The character tier has none below it, so a share there is of that tier itself: 0.5 turns 100
    // into 150.
    return stat.GetValue(valueType == EStatValueType::Modified ? EStatValueType::Equipped : EStatValueType::Character);
}

void RoundedPercentageStatModifier::ApplyTo(Stat& stat)
{
    // Stored because the tier below may have changed by the time this is taken back.
    _appliedValue = std::nearbyint(TierBelow(stat) * percentageValue);
    AddToTier(stat, _appliedValue);
}

namespace StatModifierFactory
{
std::shared_ptr<StatModifier> CreateAddModifier(
    StatType type, std::string id, float value, bool permanent, EStatValueType valueType)
{
    return std::make_shared<AddStatModifier>(type, std::move(id), value, permanent, valueType);
}

std::shared_ptr<StatModifier> CreateMultModifier(
    StatType type, std::string id, float value, bool permanent, EStatValueType valueType)
{
    return std::make_shared<MultiplyStatModifier>(type, std::move(id), value, permanent, valueType);
}

std::shared_ptr<StatModifier> CreateSubModifier(
    StatType type, std::string id, float value, bool permanent, EStatValueType valueType)
{
    return CreateAddModifier(type, std::move(id), -value, permanent, valueType);
}

std::shared_ptr<StatModifier> CreateSubMultModifier(
    StatType type, std::string id, float value, bool permanent, EStatValueType valueType)
{
    return CreateMultModifier(type, std::move(id), -value, permanent, valueType);
}

std::shared_ptr<StatModifier> Parse(
    std::string_view text, StatType type, bool permanent, bool round, EStatValueType valueType)
{
    const bool isPercentage = text.starts_with('%');
    const bool isShare = text.starts_with('*');
    // One mark is cut off, and only from the very start, so " *2 " and "%*2" still hold a star
    // here and fail.
    const std::optional<float> value = ReadNumber(text.substr(isPercentage || isShare ? 1 : 0));
    if (!value)
        return StatModifier::NullModifier();
    if (isShare)
        return CreateMultModifier(type, "", *value, permanent, valueType);
    if (!isPercentage)
        return CreateAddModifier(type, "", *value, permanent, valueType);
    if (round)
        return std::make_shared<RoundedPercentageStatModifier>(type, "", *value, permanent, EStatValueType::Modified);
    return std::make_shared<PercentageStatModifier>(type, "", *value, permanent, EStatValueType::Modified);
}
} // namespace StatModifierFactory
} // namespace Quendel::RPG
