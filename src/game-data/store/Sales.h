#pragma once

#include <memory>
#include <string>

namespace Quendel
{
class Fields;
struct InAppStaticModel;

/// An offer of a pack for a limited time.
struct SaleDynamicModel
{
    std::string id;
    std::string in_app;
    int start_time = 0;
    int end_time = 0;
    std::string sale_description;

    void Describe(Fields& fields);
};

/// An offer whose price grows with each purchase.
struct IncrementalSaleDynamicModel
{
    std::string id;
    std::string prize;
    std::string type;
    int amount = 0;
    int limit = 0;
    std::string resource;
    int base_price = 0;
    int by_purchase_multiplier = 0;
    int times_purchased = 0;
    int end_time = 0;

    void Describe(Fields& fields);
};

/// A sale with the pack that it offers.
struct Sale
{
    std::shared_ptr<SaleDynamicModel> Data;
    const InAppStaticModel* InApp = nullptr; // none until a warehouse has linked it: it then costs and fills nothing

    float Price() const;
    bool IsWarehouseFilled(std::string_view resourceName) const;
};
} // namespace Quendel
