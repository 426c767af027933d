/*
 * Shows the energy consumed against the capacity, and turns the consumed part to another colour
 * when it exceeds the limit. The services are filled in first, since both the first refresh and
 * the listeners use them. After that each change event reads both figures anew and rewrites the
 * whole label.
 */
#include "campus/energy/Energy.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Text.h"
#include "screens/energy/EnergyMenu.h"
#include "ui/UITools.h"
#include "ui/menus/UISystem.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// The energy in use, and its limit. A tap opens the energy menu.
class EnergyWidget : public BaseWidget
{
    void Describe(Fields& fields) override
    {
        fields("energyLabel", _energyLabel);
        UI::DescribeColor(*this, fields, "overchargeColor", _energyOverchargeColor);
        UI::DescribeColor(*this, fields, "noOverchargeColor", _energyNoOverchargeColor);
    }

    void InitializeInternal() override
    {
        object.Services().Fill(_energy, _format, _menu);
        RefreshEnergy();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_energy->onEnergyValueChanged, [this](int) { RefreshEnergy(); });
        Listen(object.Get<Button>().onClick, _menu, &EnergyMenuController::ShowOrReturnTo);
    }

    void RefreshEnergy()
    {
        const int consumed = _energy->EnergyConsumed();
        const int capacity = _energy->EnergyCapacity();
        // Using exactly the capacity is no overcharge: 100 of 100 keeps the normal colour, 101 of
        // 100 doesn't. The capacity after the slash is never coloured.
        const Color color = capacity < consumed ? _energyOverchargeColor : _energyNoOverchargeColor;
        _energyLabel->SetText(
            UI::Colored(_format->ToDotSeparated(consumed), color) + "/" + _format->ToDotSeparated(capacity));
    }

    EnergyService* _energy = nullptr;
    NumberFormat* _format = nullptr;
    EnergyMenuController* _menu = nullptr;
    Ref<Text> _energyLabel;
    Color _energyOverchargeColor;
    Color _energyNoOverchargeColor;
};

const Registered<EnergyWidget> energyWidget;
} // namespace
} // namespace Quendel
