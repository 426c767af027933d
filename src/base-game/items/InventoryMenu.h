#pragma once

#include "base-game/InstantMenu.h"

namespace Quendel
{
class InventoryWidget;

/// The player's bag and equipment. An item is dragged to another slot or into the bin, and a click tells what it is.
class InventoryMenu : public InstantMenu
{
    void Describe(Fields& fields) override;
    void PreShow() override;
    void Fill(InventoryWidget& grid, std::string_view templateId);

    Ref<InventoryWidget> _inventoryWidget;
    Ref<InventoryWidget> _equipmentWidget;
};
} // namespace Quendel
