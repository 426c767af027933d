/*
 * Names the fields of sales and answers for a sale from the pack it points to. The sale doesn't
 * own that pack, which has to outlive it.
 */
#include "game-data/store/Sales.h"

#include "engine/data/Fields.h"
#include "game-data/store/StoreRecords.h"

namespace Quendel
{
void SaleDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("in_app", in_app)("start_time", start_time)("end_time", end_time);
    fields("sale_description", sale_description);
}

void IncrementalSaleDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("prize", prize)("type", type)("amount", amount)("limit", limit);
    fields("resource", resource)("base_price", base_price)("by_purchase_multiplier", by_purchase_multiplier);
    fields("times_purchased", times_purchased)("end_time", end_time);
}

float Sale::Price() const
{
    // The sale's own record has no price; the pack's whole number is used.
    return InApp ? static_cast<float>(InApp->pseudoprice) : 0;
}

bool Sale::IsWarehouseFilled(std::string_view resourceName) const
{
    return InApp && InApp->IsWarehouseFilled(resourceName);
}
} // namespace Quendel
