/*
 * Looks up the player's bag and equipment by template id before the menu is shown, and hands each
 * to its grid, which then makes the slots.
 */
#include "base-game/items/InventoryMenu.h"

#include "base-game/items/InventoryWidgets.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/items/Item.h"

namespace Quendel
{
namespace
{
const Registered<InventoryMenu> inventoryMenu;
}

void InventoryMenu::Describe(Fields& fields)
{
    Menu::Describe(fields);
    fields("inventoryWidget", _inventoryWidget)("equipmentWidget", _equipmentWidget);
}

void InventoryMenu::PreShow()
{
    Fill(*_inventoryWidget, "PLAYERBASE");
    Fill(*_equipmentWidget, "EQUIPMENT");
}

void InventoryMenu::Fill(InventoryWidget& grid, std::string_view templateId)
{
    const InventoryDynamicModel* record =
        object.Services().Get<GameDynamicModel>().GetInventoryByTemplateId(templateId);
    // Without a record the grid gets null, which also clears slots left from an earlier showing.
    grid.Show(record ? object.Services().Get<InventoryWarehouse>().Find(record->id) : nullptr);
}
} // namespace Quendel
