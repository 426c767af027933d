#pragma once

#include "base-game/Warehouses.h"
#include "services/purchases/InAppSystem.h"

namespace Quendel
{
/// A reply that leaves the sales out doesn't touch them, so it says when there are none.
template <class Base, CommandText command>
struct WithSales : WithCommand<Base, command>
{
    bool noSales = false;

    void Describe(Fields& fields) override { Base::Describe(fields("noSales", noSales)); }
};

using CallRefreshSales = WithSales<PlayerCall, "Sales/Refresh">;

struct CallPurchaseSale : WithSales<CallInApp, "Sales/Purchase">
{
    void SetSaleId(const std::string& id) { AddParameter("saleId", id); }
};

/// A reply that says there are none empties the player's incremental sales, and their warehouse.
class CallIncrementalSales : public PlayerCall
{
public:
    using PlayerCall::PlayerCall;

    bool noIncrementalSales = false;

    void Describe(Fields& fields) override { PlayerCall::Describe(fields("noIncrementalSales", noIncrementalSales)); }

private:
    void Inject(Container& container) override;
    void OnTerminatedOk() override;

    GameDynamicModel* _player = nullptr;
    IncrementalSalesWarehouse* _warehouse = nullptr;
};

using CallRefreshIncrementalSales = WithCommand<CallIncrementalSales, "IncrementalSales/Refresh">;

struct CallPurchaseIncrementalSale : CallIncrementalSales
{
    CallPurchaseIncrementalSale() : CallIncrementalSales("IncrementalSales/Purchase") {}

    void SetIncrementalSaleId(const std::string& id) { AddParameter("incrementalSaleId", id); }

    OrderedMap<std::string, std::string> characters_created;
    OrderedMap<std::string, std::string> items_created;

    void Describe(Fields& fields) override
    {
        CallIncrementalSales::Describe(
            fields("characters_created", characters_created)("items_created", items_created));
    }
};
} // namespace Quendel
