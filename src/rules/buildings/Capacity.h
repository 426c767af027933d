#pragma once

#include "rules/buildings/BuildingsController.h"

// The game and its server must cut a refund alike.
namespace Quendel
{
/// What the stores hold, but no less than the resource's own least capacity.
inline int WarehouseCapacity(const BuildingsController& rules, const std::string& resource)
{
    const ResourceStaticModel* definition = rules.resources->GetDefinition(resource);
    return std::max(rules.CalculateMaxCapacity(resource), definition ? definition->min_warehouse_capacity : 0);
}

/// As much of it as there is room for. A balance above the capacity stays.
inline int RefundThatFits(const BuildingsController& rules, const std::string& resource, int refund, int balance)
{
    const int64_t room = int64_t{WarehouseCapacity(rules, resource)} - balance;
    return static_cast<int>(std::max<int64_t>(0, std::min<int64_t>(refund, room)));
}
} // namespace Quendel
