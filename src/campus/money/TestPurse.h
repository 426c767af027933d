#pragma once

#include "campus/money/CurrencyService.h"
#include "core-runtime/logging/AssertionSystem.h"
#include "engine/objects/Container.h"
#include "game-data/currency/GemsController.h"
#include "server-client/ServerClient.h"

namespace Quendel
{
/// A purse for a test without a whole game, with a vault that is never full. It needs the message bus.
class TestPurse : public ICurrencyCapacityProvider
{
public:
    explicit TestPurse(Container& services) : _services(services)
    {
        services.Rebind<AssertionSystem>(); // the gems' calls need it
        InstallServerClient(services);
        services.BindInstance<ICurrencyCapacityProvider>(*this);
        services.Bind<GemsController>();
        services.Bind<CurrencyService>();
    }

    CurrencyService& operator*() { return _services.Get<CurrencyService>(); }
    void Hold(double money) { (**this).Load({CurrencyService::MONEY_CURRENCY, money}); }

private:
    double CurrencyCapacity() const override { return 1e12; }
    double NextCurrencyCapacity() const override { return 0; }

    Container& _services;
};
} // namespace Quendel
