/*
 * Names the fields of the store's records, and gives a pack's three numbered pairs of resource and
 * amount as if they were lists. A prize keeps its type as text and converts it on request.
 */
#include "game-data/store/StoreRecords.h"

#include "core-runtime/formats/TextConversions.h"
#include "engine/data/Fields.h"
#include "game-data/EntryOr.h"

#include <algorithm>

namespace Quendel
{
int InAppStaticModel::GetResourcesCount() const
{
    // Counts down from the end, so a gap before the last resource is included: "-", "builder", "-"
    // gives 2, and a caller still meets the "-" at index 0. An empty name is not "-" and counts.
    int count = 3;
    while (count > 0 && GetResourceType(count - 1) == "-")
        --count;
    return count;
}

std::string InAppStaticModel::GetResourceType(int index) const
{
    // Past the third entry the name is empty, not "-", so a loop has to stop at
    // GetResourcesCount() and not look for "-".
    return EntryOr(std::vector{resource1, resource2, resource3}, index);
}

int InAppStaticModel::GetResourceAmount(int index) const
{
    return EntryOr(std::vector{amount1, amount2, amount3}, index);
}

bool InAppStaticModel::IsWarehouseFilled(std::string_view resourceName) const
{
    return std::ranges::count(fill_warehouses, resourceName) > 0;
}

void InAppStaticModel::Describe(Fields& fields)
{
    fields("id", id)("pseudoprice", pseudoprice)("code", code)("sku", sku);
    fields("resource1", resource1)("amount1", amount1);
    fields("resource2", resource2)("amount2", amount2);
    fields("resource3", resource3)("amount3", amount3);
    fields("gacha", gacha)("event_name", event_name)("show_in_shop", show_in_shop)("fill_warehouses", fill_warehouses);
}

void InGameStaticModel::Describe(Fields& fields)
{
    fields("id", id)("code", code)("resource", resource)("amount", amount);
    fields("result_resource", result_resource)("amount_result", amount_result);
    fields("gacha", gacha)("event_name", event_name);
}

void GachaSpinStaticModel::Describe(Fields& fields)
{
    fields("id", id)("active", active)("show_timer", show_timer);
    fields("store_location", store_location)("store_highlighted", store_highlighted);
    fields("start_date", start_date)("end_date", end_date);
    fields("gacha", gacha)("resource", resource)("amount", amount);
}

GachaType GachaPrizesModel::Type() const
{
    // The text itself is left alone, so a type that is unknown here keeps its name when the prize
    // is written again.
    return ToEnum(type, GachaType::NONE);
}

void GachaPrizesModel::SetType(GachaType kind)
{
    type = NameOf(kind);
}

void GachaPrizesModel::Describe(Fields& fields)
{
    fields("type", type)("json", json)("value", value)("highlight", highlight);
    fields("items_created", items_created)("characters_created", characters_created);
}
} // namespace Quendel
