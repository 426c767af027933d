#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class CurrencyService;
class EnergyLimitWidget;
class EnergyMenuController;
class EnergyOverviewWidget;
class EnergyRows;
class EnergyService;

/// The energy in use, what each step over the limit costs, and the price of a higher limit.
class EnergyMenu : public MenuView<EnergyMenuController>
{
public:
    void SetData(const EnergyService& energy, double money);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;

    Ref<EnergyOverviewWidget> _energyOverviewWidget;
    Ref<EnergyRows> _energyRows;
    Ref<EnergyLimitWidget> _energyLimitWidget;
};

class EnergyMenuController : public MenuController<EnergyMenu>
{
public:
    void OnBuyEnergyCapacityButtonClicked();

private:
    void Inject(Container& container) override;
    void PreShow() override { Refresh(); }
    void SubscribeToEventsInternal() override;
    void Refresh();

    CurrencyService* _currencyService = nullptr;
    EnergyService* _energyService = nullptr;
};
} // namespace Quendel
