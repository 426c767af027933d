/*
 * Works out the lines that describe a campus zone: what it gives now, and what building or
 * upgrading it would change. The providers read their numbers afresh when asked and turn them into
 * text, with an empty string for zero. ThoseWithValues creates a chosen set of them and drops
 * those without values; the two generators choose the set by menu and kind of zone. For values
 * that go by level the next amount is the step to the following level, to which some providers add
 * the whole first construction.
 */
#include "screens/stat-lines/ZoneStatProviders.h"

#include "campus/money/CurrencyService.h"
#include "campus/zones/TavrinZoneController.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/platform/Localization.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
using namespace TavrinZonesConstants;

/// A change, given as a number and as its text: "+4", "-4", or nothing.
std::string Signed(double change, const std::string& text)
{
    // The text of a negative number brings its own minus, so a sign is added just for gains: 4
    // with "4" gives "+4", and -4 with "-4" stays as it is.
    return change == 0 ? "" : change > 0 ? "+" + text : text;
}

std::string UnlessZero(double amount, const std::string& text)
{
    return amount == 0 ? "" : text;
}

// Holds the zone and the two building blocks of a next amount, Step and WhenBuilt. No amounts are
// cached, so a line follows the zone's level without being made again.
class ZoneStatProvider : public StatProvider
{
public:
    /// With `showWhenBuilt` the next amount is all that the first construction brings.
    explicit ZoneStatProvider(TavrinZoneController& zone, bool showWhenBuilt = false)
        : _zone(&zone), _showWhenBuilt(showWhenBuilt)
    {}

protected:
    ZoneStatsSubController Stats() const { return _zone->Stats(); }

    /// What the next level adds to a value that each level has.
    template <class Source, class Value>
    Value Step(const Source& source, Value (Source::*ofLevel)(int) const) const
    {
        // With 10 at the present level and 14 at the next this gives 4. Stats and Model both serve
        // as the source, as long as the method takes a level.
        return (source.*ofLevel)(_zone->Level() + 1) - (source.*ofLevel)(_zone->Level());
    }
    template <class Value>
    Value WhenBuilt(Value amount) const
    {
        // Zero leaves the sum with Step unchanged. With the flag set, a step of 4 and 10 from
        // construction make the line read "+14".
        return _showWhenBuilt ? amount : 0;
    }

    std::string Whole(double number) const { return _numbers->ToDotSeparated(number, "N0"); }
    std::string Tenths(double number) const { return _numbers->ToDotSeparated(number, "N1"); }

    Ref<TavrinZoneController> _zone;

private:
    bool _showWhenBuilt;
};

class ZoneTotalExtraStatProvider : public ZoneStatProvider
{
    using ZoneStatProvider::ZoneStatProvider;

    // A main stat of "Science" gives `icon_knowledge_limit_science`; the lower case comes from
    // GetMainStat.
    std::string GetIconPath() const override { return "icon_knowledge_limit_" + GetMainStat(); }
    std::string GetName() const override
    {
        return _texts->Get(IsInsideFaculty() ? "UI_STAT_LEARNING_LIMIT" : "UI_STAT_LEARNING");
    }
    eStatType GetStatType() const override { return ToStat(GetMainStat()); }

    std::string GetAmount() const override
    {
        const double total = Stats().TotalExtraStatWithBonus();
        return UnlessZero(total, Whole(total));
    }
    std::string GetNextAmount() const override
    {
        const double change = Step(Stats(), &ZoneStatsSubController::ExtraStatWithBonus) +
            WhenBuilt(Stats().TotalExtraStatWhenBuiltWithBonus());
        return Signed(change, Whole(change));
    }

    /// The faculty that it is in, or else its building.
    const TavrinZoneController& Owner() const
    {
        const TavrinZoneController* owner = _zone;
        // Climbs until it meets a faculty, the zone itself included, or has no parent left. A room
        // in a faculty thus takes the faculty's main stat; a building without a parent answers
        // with its own.
        while (owner->HasParent() && owner->Model().row.controllerType != FACULTY_TYPE)
            owner = owner->Parent();
        return *owner;
    }
    // Needs its own check, since Owner also returns the topmost zone when there is no faculty.
    bool IsInsideFaculty() const { return Owner().Model().row.controllerType == FACULTY_TYPE; }
    std::string GetMainStat() const { return ToLower(Owner().Model().row.mainStat); }
};

class ZoneTotalExtraIncomeStatProvider : public ZoneStatProvider
{
    using ZoneStatProvider::ZoneStatProvider;

    std::string GetIconPath() const override { return "icon_money"; }
    std::string GetName() const override { return _texts->Get("UI_TUITION_BONUS"); }

    std::string GetAmount() const override
    {
        const double total = Stats().TotalExtraIncomeWithBonus();
        return UnlessZero(total, ReadableMoney(total));
    }
    std::string GetNextAmount() const override
    {
        const double change = Step(Stats(), &ZoneStatsSubController::ExtraIncomeWithBonus) +
            WhenBuilt(Stats().TotalExtraIncomeWhenBuiltWithBonus());
        return Signed(change, ReadableMoney(change));
    }
};

class ZoneTotalEnergyCostStatProvider : public ZoneStatProvider
{
    using ZoneStatProvider::ZoneStatProvider;

    std::string GetIconPath() const override { return "icon_energy"; }
    std::string GetName() const override { return _texts->Get("UI_ENERGY_COST"); }
    eStatType GetStatType() const override { return eStatType::Energy; }

    std::string GetAmount() const override
    {
        const int total = Stats().TotalEnergyCost();
        return UnlessZero(total, Whole(total));
    }
    std::string GetNextAmount() const override
    {
        const int change =
            Step(_zone->Model(), &TavrinZoneModel::GetEnergyConsumed) + WhenBuilt(Stats().TotalEnergyCostWhenBuilt());
        const std::string text = Signed(change, std::to_string(change));
        // More consumption is the bad direction, so a rise is red; a fall keeps its plain minus
        // and zero stays empty.
        return change > 0 ? InRed(text) : text;
    }
};

class ZoneTotalMotivationStatProvider : public ZoneStatProvider
{
    using ZoneStatProvider::ZoneStatProvider;

    std::string GetIconPath() const override { return "icon_motivation"; }
    std::string GetName() const override { return _texts->Get("UI_MOTIVATION_STAT"); }

    std::string GetAmount() const override
    {
        // Rounded before the zero test: 0.4 becomes 0 and the line has no amount, where the
        // unrounded value would give one.
        const float total = std::nearbyint(Stats().TotalMotivationWithBonus());
        return UnlessZero(total, Tenths(total) + "%");
    }
    std::string GetNextAmount() const override
    {
        // No WhenBuilt here or in the energy line below: the building lists leave both out, and
        // the zone list passes false.
        const float change = Step(Stats(), &ZoneStatsSubController::MotivationWithBonus);
        return Signed(change, Tenths(change));
    }
};

class ZoneTotalEnergyStatProvider : public ZoneStatProvider
{
    using ZoneStatProvider::ZoneStatProvider;

    std::string GetIconPath() const override { return "icon_stamina_orange"; }
    std::string GetName() const override { return _texts->Get("UI_ENERGY_STAT"); }

    std::string GetAmount() const override
    {
        const float total = Stats().TotalEnergyStatWithBonus();
        return UnlessZero(total, Tenths(total) + "%");
    }
    std::string GetNextAmount() const override
    {
        const float change = Step(Stats(), &ZoneStatsSubController::EnergyStatWithBonus);
        const std::string text = Signed(change, Tenths(change));
        // The reverse of the energy cost: here a loss is the bad direction.
        return change < 0 ? InRed(text) : text;
    }
};

class ZoneTotalCapacityStatProvider : public ZoneStatProvider
{
    using ZoneStatProvider::ZoneStatProvider;

    std::string GetIconPath() const override { return "icon_people"; }
    std::string GetName() const override { return _texts->Get("UI_MANAGEMENT_CAPACITY"); }

    std::string GetAmount() const override
    {
        const int total = Stats().TotalCapacity();
        return UnlessZero(total, std::to_string(total));
    }
    std::string GetNextAmount() const override
    {
        // Capacity takes no step by level here: an unbuilt zone announces all of it, a built one
        // nothing.
        const int change = _zone->IsBuilt() ? 0 : _zone->Model().GetCapacity();
        return Signed(change, std::to_string(change));
    }
};

class ResidenceCapacityStatProvider : public ZoneStatProvider
{
    using ZoneStatProvider::ZoneStatProvider;

    std::string GetIconPath() const override { return "icon_people_purple"; }
    std::string GetName() const override { return _texts->Get("UI_STAT_CAPACITY"); }

    std::string GetAmount() const override
    {
        const double total = Stats().TotalResidenceCapacityWithBonus();
        return UnlessZero(total, Whole(total));
    }
    std::string GetNextAmount() const override
    {
        const double change = Step(Stats(), &ZoneStatsSubController::ResidenceCapacityWithBonus) +
            WhenBuilt(Stats().TotalResidenceCapacityWithBonus());
        return Signed(change, Whole(change));
    }
};

/// The vault is the whole campus's.
class ZoneTotalVaultCapacityStatProvider : public ZoneStatProvider
{
    using ZoneStatProvider::ZoneStatProvider;

    std::string GetIconPath() const override { return "icon_money_cap"; }
    std::string GetName() const override { return _texts->Get("UI_VAULT_CAPACITY"); }
    eStatType GetStatType() const override { return eStatType::Vault; }

    std::string GetAmount() const override
    {
        return UnlessZero(Purse().MaxCurrency(), ReadableMoney(Purse().MaxCurrency()));
    }
    std::string GetNextAmount() const override
    {
        // With a maximum of 1000 now and 1500 next, the change is 500. With the flag set, 1000 is
        // added back, which leaves the full 1500.
        const double change = Purse().NextMaxCurrency() - Purse().MaxCurrency() + WhenBuilt(Purse().MaxCurrency());
        // A maximum that would stay or fall gives no text.
        return change > 0 ? Signed(change, ReadableMoney(change)) : "";
    }

    const CurrencyService& Purse() const { return _zone->Services().Get<CurrencyService>(); }
};

template <class... Lines>
StatProviders ThoseWithValues(TavrinZoneController& zone, bool showWhenBuilt)
{
    // The braces create the providers from left to right and erase_if keeps that order, so the
    // template arguments set the order of the lines.
    StatProviders lines{zone.Services().Create<Lines>(zone, showWhenBuilt)...};
    std::erase_if(lines, [](const auto& line) { return !line->HasValues(); });
    return lines;
}
} // namespace

StatProviders BuildingsStatProviderGenerator::GenerateBuildingStats(TavrinZoneController& zone)
{
    using Income = ZoneTotalExtraIncomeStatProvider;
    using EnergyCost = ZoneTotalEnergyCostStatProvider;

    // This and the rectorate are tested before HasParent, so they get their lines even inside
    // another zone.
    if (zone.Model().row.controllerType == FACULTY_TYPE)
        return ThoseWithValues<Income, ZoneTotalExtraStatProvider, EnergyCost>(zone, !zone.IsBuilt());
    if (zone.ZoneType() == RECTORATE_TYPE)
        return ThoseWithValues<ZoneTotalVaultCapacityStatProvider, EnergyCost>(zone, !zone.IsBuilt());
    // Other zones inside a parent have no lines in the build menu.
    if (zone.HasParent())
        return {};
    // While the zone is unbuilt the next amounts include the construction; afterwards they shrink
    // to the step.
    return ThoseWithValues<Income, EnergyCost, ResidenceCapacityStatProvider>(zone, !zone.IsBuilt());
}

StatProviders StatsProviderGenerator::GenerateZoneStats(TavrinZoneController& zone)
{
    // The flag is false even for an unbuilt zone, so WhenBuilt adds nothing to these lines.
    const StatProviders lines = ThoseWithValues<ZoneTotalExtraStatProvider, ZoneTotalExtraIncomeStatProvider,
        ZoneTotalEnergyCostStatProvider, ZoneTotalMotivationStatProvider, ZoneTotalEnergyStatProvider,
        ZoneTotalCapacityStatProvider, ResidenceCapacityStatProvider>(zone, false);
    // This just logs: the list goes back whole, and a StatsDisplayerWidget shows its first three.
    // Four lines warn, three do not.
    if (lines.size() > 3)
    {
        std::string warning = "TO MUCH STATS - La zona " + zone.Name() + " tiene mas de 3 stats. ";
        for (const auto& line : lines)
            warning += line->GetName() + " - ";
        LogWarning(warning);
    }
    return lines;
}

std::shared_ptr<StatProvider> StatsProviderGenerator::CreateZoneTotalExtraIncomeStatProvider(
    TavrinZoneController& faculty)
{
    // Here and in the two functions below the HasValues filter is skipped, so the caller may hold
    // a line whose amounts are both empty. The flag keeps its default, so WhenBuilt adds nothing.
    return faculty.Services().Create<ZoneTotalExtraIncomeStatProvider>(faculty);
}

std::shared_ptr<StatProvider> StatsProviderGenerator::CreateZoneTotalExtraStatProvider(TavrinZoneController& faculty)
{
    return faculty.Services().Create<ZoneTotalExtraStatProvider>(faculty);
}

std::shared_ptr<StatProvider> StatsProviderGenerator::CreateZoneTotalCapacityStatProvider(TavrinZoneController& faculty)
{
    return faculty.Services().Create<ZoneTotalCapacityStatProvider>(faculty);
}
} // namespace Quendel
