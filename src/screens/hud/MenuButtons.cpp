#include "screens/hud/MenuButtonWidget.h"
#include "screens/options/OptionsMenu.h"

namespace Quendel
{
namespace
{
struct SettingsButtonWidget : MenuButtonWidget<OptionsMenuController>
{};
const Registered<SettingsButtonWidget> settingsButtonWidget;
} // namespace
} // namespace Quendel
