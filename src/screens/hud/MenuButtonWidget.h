#pragma once

#include "engine/canvas/Button.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
/// A button of the HUD that does nothing but open a menu. A name for the template is all that it needs:
///
///     struct SettingsButtonWidget : MenuButtonWidget<OptionsMenuController> {};
///     const Registered<SettingsButtonWidget> settingsButtonWidget;
template <class Controller>
class MenuButtonWidget : public BaseWidget
{
    void SubscribeToEventsInternal() override
    {
        Listen(object.Get<Button>().onClick, [this] { object.Services().template Get<Controller>().ShowMenu(); });
    }
};
} // namespace Quendel
