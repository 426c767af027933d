/*
 * Amounts and definitions live in two separate maps, so a resource can have an amount without a
 * definition. Spending and storing check their input and then go through Set, which accepts any
 * value. The conversion to the premium resource looks up a definition and reads its table of
 * points, either in steps or along straight lines between the points. Both ways search for the
 * points around the amount with the helpers below, which need a table that isn't empty.
 */
#include "rules/resources/ResourcesWarehouse.h"

#include "engine/data/Log.h"
#include "rules/Numbers.h"

#include <cmath>

namespace Quendel
{
namespace
{
/// The largest point that is not above the amount; of equal ones, the later.
size_t PointBelow(int amount, const DynamicList& ranges, std::optional<size_t> except = std::nullopt)
{
    // The search starts from the first point without checking it, so callers must make sure that
    // it isn't above the amount.
    size_t found = 0;
    for (size_t k = 0; k < ranges.size(); ++k)
        if (k != except && ranges.IntegerAt(k) <= amount && ranges.IntegerAt(k) >= ranges.IntegerAt(found))
            found = k;
    return found;
}

/// The smallest point above the amount, or else the last.
size_t PointAbove(int amount, const DynamicList& ranges)
{
    // Beyond the table no point is above the amount, and the last one stays. The line through the
    // last two points is then continued.
    size_t found = ranges.size() - 1;
    for (size_t k = 0; k < ranges.size(); ++k)
        if (ranges.IntegerAt(k) > amount && ranges.IntegerAt(k) < ranges.IntegerAt(found))
            found = k;
    return found;
}

struct ConversionPoint
{
    double amount = 0;
    double value = 0;
};

int Interpolate(int amount, ConversionPoint lower, ConversionPoint upper)
{
    // Two points at the same amount would divide by zero below. The upper one counts.
    if (lower.amount == upper.amount)
        return SaturatedInt(upper.value);
    // Between (10, 1) and (20, 3), an amount of 15 gives t = 0.5 and a value of 2. At 30, t is 2
    // and the line goes on to 5.
    const double t = (amount - lower.amount) / (upper.amount - lower.amount);
    return SaturatedInt(std::ceil(t * upper.value + lower.value * (1 - t)));
}
} // namespace

void ResourceStaticModel::Describe(Fields& fields)
{
    fields("id", id)("resource", resource)("is_worker", is_worker)("initial", initial);
    fields("premium", premium)("is_primary", is_primary)("interpolate_conversion", interpolate_conversion);
    fields("premium_conversion_range", premium_conversion_range);
    fields("premium_conversion_value", premium_conversion_value);
    fields("icon", icon)("min_warehouse_capacity", min_warehouse_capacity);
}

void ResourcesWarehouse::Init(std::string_view json)
{
    std::vector<ResourceStaticModel> read;
    FromJson(json, read);
    InitWithArray(read);
}

void ResourcesWarehouse::InitWithArray(const std::vector<ResourceStaticModel>& resourcesDefinitions)
{
    for (const ResourceStaticModel& definition : resourcesDefinitions)
    {
        definitions[definition.id] = definition;
        // An amount that is already there is overwritten, so registering a resource again resets
        // it.
        Set(definition.id, definition.initial);
    }
}

void ResourcesWarehouse::Set(const std::string& resource, int amount)
{
    resources[resource] = amount;
}

int ResourcesWarehouse::Get(const std::string& resource) const
{
    const int* amount = resources.Find(resource);
    return amount ? *amount : 0;
}

const ResourceStaticModel* ResourcesWarehouse::GetDefinition(const std::string& resource) const
{
    return definitions.Find(resource);
}

bool ResourcesWarehouse::Spend(const std::string& resource, int amount)
{
    if (amount < 0 || Get(resource) < amount)
        return false;
    // Spending 0 of an unknown resource succeeds and enters it with an amount of 0.
    Set(resource, Get(resource) - amount);
    return true;
}

bool ResourcesWarehouse::Store(const std::string& resource, int amount)
{
    if (amount < 0)
        return false;
    // The sum is made as a double, which holds any sum of two ints exactly. What exceeds the
    // largest int is lost, instead of wrapping round to a negative amount.
    Set(resource, SaturatedInt(static_cast<double>(Get(resource)) + amount));
    return true;
}

int ResourcesWarehouse::GetPremium() const
{
    const std::string id = GetPremiumId();
    return id.empty() ? 0 : Get(id);
}

std::string ResourcesWarehouse::GetPremiumId() const
{
    std::string found;
    // The loop doesn't stop at the first match, so that a later definition wins.
    for (const auto& [id, definition] : definitions)
        if (definition.premium)
            found = id;
    return found;
}

int ResourcesWarehouse::CalculateConversionToPremium(const std::string& resource, int amount) const
{
    // "none" is answered before the lookup, because it has no definition and would be logged as an
    // error.
    if (amount < 0 || resource == noResource)
        return 0;
    const ResourceStaticModel* definition = GetDefinition(resource);
    if (!definition)
    {
        LogError("#Resources# \"" + resource + "\" has no premium price: add it to the resources of the static data.");
        return 0;
    }
    const DynamicList& ranges = definition->premium_conversion_range;
    const DynamicList& values = definition->premium_conversion_value;
    return definition->interpolate_conversion ? InterpolatedValueByRange(amount, ranges, values)
                                              : ValueByRange(amount, ranges, values);
}

int ResourcesWarehouse::ValueByRange(int amount, const DynamicList& ranges, const DynamicList& values) const
{
    if (ranges.empty() || amount < ranges.IntegerAt(0))
        return 0;
    // With points at 10, 20 and 20 worth 1, 2 and 3, an amount of 15 gives 1, and 25 gives 3, from
    // the later of the equal points.
    return values.IntegerAt(PointBelow(amount, ranges));
}

int ResourcesWarehouse::InterpolatedValueByRange(int amount, const DynamicList& ranges, const DynamicList& values) const
{
    if (ranges.empty())
        return 0;
    const auto point = [&](size_t k) { return ConversionPoint(ranges.IntegerAt(k), values.IntegerAt(k)); };
    // Below the first point, and for a table of only one, the line starts at (0, 0). A single
    // point of 10 worth 2 makes 30 worth 6.
    if (amount < ranges.IntegerAt(0) || ranges.size() == 1)
        return Interpolate(amount, ConversionPoint(), point(0));
    const size_t upper = PointAbove(amount, ranges);
    // The upper point is left out of the search for the lower one. Beyond the table both would
    // otherwise be the last point, and the value would stop growing there.
    return Interpolate(amount, point(PointBelow(amount, ranges, upper)), point(upper));
}
} // namespace Quendel
