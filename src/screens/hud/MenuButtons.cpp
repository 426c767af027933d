/*
 * Registers HUD buttons that differ just in the menu they open. Each struct gives one instance of
 * the template a name to register, and inherits the handling of the tap, which looks up the
 * controller at that moment.
 */
#include "screens/hud/MenuButtonWidget.h"
#include "screens/management/ManagementMenu.h"
#include "screens/options/OptionsMenu.h"
#include "screens/shop/ShopMenu.h"
#include "screens/teachers/TeachersMenu.h"
#include "screens/workers/WorkerMenu.h"

namespace Quendel
{
namespace
{
struct TeachersButtonWidget : MenuButtonWidget<TeachersMenuController>
{};
const Registered<TeachersButtonWidget> teachersButtonWidget;

// The names differ here: employees on the button, workers in the menu.
struct EmployeesButtonWidget : MenuButtonWidget<WorkerMenuController>
{};
const Registered<EmployeesButtonWidget> employeesButtonWidget;

struct SettingsButtonWidget : MenuButtonWidget<OptionsMenuController>
{};
const Registered<SettingsButtonWidget> settingsButtonWidget;

struct ShopButtonWidget : MenuButtonWidget<ShopMenuController>
{};
const Registered<ShopButtonWidget> shopButtonWidget;

struct ManagementButtonWidget : MenuButtonWidget<ManagementMenuController>
{};
const Registered<ManagementButtonWidget> managementButtonWidget;
} // namespace
} // namespace Quendel
