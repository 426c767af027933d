#pragma once

#include "engine/data/OrderedMap.h"
#include "rules/DynamicList.h"

namespace Quendel
{
/// The id that stands for no resource: it costs nothing and is worth nothing.
inline const std::string noResource = "none";
/// The id under which seconds are converted to the premium resource.
inline const std::string timeResource = "time";

/// A resource's row of the static data.
struct ResourceStaticModel
{
    std::string id;
    std::string resource;
    bool is_worker = false;
    int initial = 0;
    bool premium = false;
    bool is_primary = false;
    bool interpolate_conversion = false; // else the conversion goes in steps
    DynamicList premium_conversion_range; // amounts, ascending
    DynamicList premium_conversion_value; // what each of them is worth in the premium resource
    std::string icon;
    int min_warehouse_capacity = 0;

    void Describe(Fields& fields);
};

/// How much there is of each resource, and what an amount is worth in the premium resource. It knows no capacity.
class ResourcesWarehouse
{
public:
    virtual ~ResourcesWarehouse() = default;

    /// From a JSON array of definitions.
    virtual void Init(std::string_view json);
    /// Registers each definition, and sets its amount to the initial one.
    virtual void InitWithArray(const std::vector<ResourceStaticModel>& resourcesDefinitions);

    virtual void Set(const std::string& resource, int amount);
    /// 0 for an unknown resource.
    virtual int Get(const std::string& resource) const;
    /// None for an unknown resource. Valid until more definitions are registered.
    virtual const ResourceStaticModel* GetDefinition(const std::string& resource) const;

    /// False, with nothing changed, if the amount is negative or more than there is.
    virtual bool Spend(const std::string& resource, int amount);
    /// False, with nothing changed, if the amount is negative.
    virtual bool Store(const std::string& resource, int amount);

    virtual int GetPremium() const;
    /// Empty if no definition is the premium one; of several, the last registered.
    virtual std::string GetPremiumId() const;

    /// 0 for a negative amount and for "none". A resource without a definition is logged as an error, and gives 0.
    virtual int CalculateConversionToPremium(const std::string& resource, int amount) const;
    /// The value of the largest point that is not above the amount; 0 below the first.
    virtual int ValueByRange(int amount, const DynamicList& ranges, const DynamicList& values) const;
    /// Rounded up, on the line through the points. It starts at (0, 0), and its last piece goes on for ever.
    virtual int InterpolatedValueByRange(int amount, const DynamicList& ranges, const DynamicList& values) const;

    OrderedMap<std::string, int> resources;
    OrderedMap<std::string, ResourceStaticModel> definitions;
};
} // namespace Quendel
