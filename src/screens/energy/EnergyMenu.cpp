/*
 * Joins the energy widgets to the energy and currency services. The view only passes data on to
 * its three widgets, and the controller decides when. A click on the level-up button goes from the
 * view to the controller, which buys and then redraws everything.
 */
#include "screens/energy/EnergyMenu.h"

#include "campus/energy/Energy.h"
#include "campus/money/CurrencyService.h"
#include "screens/energy/EnergyWidgets.h"
#include "screens/widgets/BuyButton.h"

namespace Quendel
{
const Registered<EnergyMenu> energyMenu;

void EnergyMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("overview", _energyOverviewWidget)("energyRows", _energyRows)("limit", _energyLimitWidget);
}

void EnergyMenu::SubscribeToEventsInternal()
{
    Listen(_energyLimitWidget->LevelUpButton().onClick, &Controller(),
        &EnergyMenuController::OnBuyEnergyCapacityButtonClicked);
}

void EnergyMenu::SetData(const EnergyService& energy, double money)
{
    _energyRows->Refresh(energy);
    _energyOverviewWidget->Refresh(energy);
    _energyLimitWidget->Refresh(energy, money);
}

void EnergyMenuController::Inject(Container& container)
{
    container.Fill(_currencyService, _energyService);
}

/// Hours are booked and constructions end while it is open.
void EnergyMenuController::SubscribeToEventsInternal()
{
    // Takes and ignores whatever arguments an event carries, so one handler serves all four. Money
    // matters too, since the shortfall depends on it.
    const auto refresh = [this](auto&&...) { Refresh(); };
    Listen(_currencyService->OnAmountAdded(), refresh);
    Listen(_currencyService->OnAmountSpent(), refresh);
    Listen(_energyService->onEnergyValueChanged, refresh);
    Listen(_energyService->onEnergyCostValueChanged, refresh);
}

void EnergyMenuController::Refresh()
{
    View().SetData(*_energyService, _currencyService->MoneyAmount());
}

void EnergyMenuController::OnBuyEnergyCapacityButtonClicked()
{
    // A purchase that fails changes nothing on the screen.
    if (_energyService->BuyLevel())
        Refresh();
}
} // namespace Quendel
