/*
 * Registers a HUD button that opens the management menu; the tap is handled in MenuButtonWidget.
 */
#include "screens/hud/MenuButtonWidget.h"
#include "screens/management/ManagementMenu.h"

namespace Quendel
{
namespace
{
struct ManagementButtonWidget : MenuButtonWidget<ManagementMenuController>
{};
const Registered<ManagementButtonWidget> managementButtonWidget;
} // namespace
} // namespace Quendel
