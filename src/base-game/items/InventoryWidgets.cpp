/*
 * Shows inventories as grids of slots, and lets items be dragged between slots, also of different
 * grids, or into a bin. InventoryWidget keeps one slot widget for each position, a slot has at
 * most one item widget, and the item widget handles the pointer. On a drop the item widget asks
 * ItemSystem to change the data, and the widgets follow if it agrees; otherwise the item returns
 * to its slot. Slot and item widget refer to each other, and the slot's SetItem keeps both ends in
 * step.
 */
#include "base-game/items/InventoryWidgets.h"

#include "base-game/items/ItemSystem.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/data/Text.h"
#include "engine/platform/Input.h"
#include "engine/time/Frames.h"
#include "server-client/ErrorCodes.h"

namespace Quendel
{
namespace
{
const Registered<ItemInfoWidget> itemInfoWidget;
const Registered<InventoryWidget> inventoryWidget;
const Registered<InventorySlotWidget> inventorySlotWidget;
const Registered<RemoveItemSlotWidget> removeItemSlotWidget;
const Registered<InventoryItemWidget> inventoryItemWidget;
} // namespace

void ItemInfoWidget::Describe(Fields& fields)
{
    fields("nameLabel", _nameLabel)("typeLabel", _typeLabel);
    fields("categoriesLabel", _categoriesLabel)("descriptionLabel", _descriptionLabel);
}

void ItemInfoWidget::Show(const Item& item)
{
    std::vector<std::string> categories;
    for (const ItemCategory& category : item.Categories)
        categories.push_back(category.Name());
    _nameLabel->SetText(item.Id());
    _typeLabel->SetText(item.Type.Name());
    _categoriesLabel->SetText(Join(categories, ", "));
    _descriptionLabel->SetText(item.Template->definition_key);
    _shownInFrame = object.Services().Get<Frames>().Count();
    object.SetActive(true);
}

/// A quick click has its press in the frame in which it shows the card.
void ItemInfoWidget::Update(float)
{
    const auto& pointers = object.Services().Get<Input>().ThisFrame().pointers;
    const bool isPressed = std::ranges::count(pointers, PointerEvent::Down, &PointerEvent::phase) > 0;
    if (isPressed && object.Services().Get<Frames>().Count() != _shownInFrame)
        object.SetActive(false);
}

void InventoryWidget::Describe(Fields& fields)
{
    fields("slotsContainer", _slotsContainer)("draggingLayer", draggingLayer)("itemInfoWidget", itemInfoWidget);
}

void InventoryWidget::Show(std::shared_ptr<Inventory> shown)
{
    inventory = std::move(shown);
    // The card may still describe an item of the inventory shown before.
    itemInfoWidget->object.SetActive(false);

    const int size = inventory ? inventory->Size() : 0;
    // Slot widgets are reused: going from 5 slots to 3 drops the last two, and the rest get new
    // data below.
    for (; std::ssize(_slotWidgets) > size; _slotWidgets.pop_back())
    {
        // An item in mid-drag hangs under the dragging layer, so destroying its slot alone would
        // leave it behind.
        _slotWidgets.back()->ShowItem(nullptr);
        _slotWidgets.back()->object.Destroy();
    }
    while (std::ssize(_slotWidgets) < size)
        _slotWidgets.emplace_back(&_slotsContainer->Make<InventorySlotWidget>());
    for (int position = 0; position < size; ++position)
    {
        _slotWidgets[position]->SetSlotData(*this, position);
        _slotWidgets[position]->ShowItem(inventory->GetItemBySlotPosition(position));
    }
}

void InventorySlotWidget::Describe(Fields& fields)
{
    fields("categoryLabel", _categoryLabel);
}

void InventorySlotWidget::SetSlotData(InventoryWidget& grid, int position)
{
    _inventoryWidget = &grid;
    _slotId = position;
    object.name = "Slot " + std::to_string(position);
    // Read by position without a check, so the grid's inventory must be set and the position must
    // lie within it.
    const ItemCategory& category = grid.inventory->CategoriesAllowed[position];
    _categoryLabel->SetText(category == ItemCategory::ALL ? "" : category.Name());
}

void InventorySlotWidget::ShowItem(std::shared_ptr<Item> item)
{
    InventoryItemWidget* widget = _itemWidget;
    if (item && !widget)
        widget = &object.Make<InventoryItemWidget>();
    if (item)
        widget->SetItem(item);
    else if (widget)
        widget->object.Destroy();
    // An emptied slot forgets its widget here, so its next item gets a new one.
    SetItem(item ? widget : nullptr);
}

void InventorySlotWidget::SetItem(InventoryItemWidget* widget)
{
    _itemWidget = widget;
    if (widget)
        widget->SetSlot(*this);
}

void InventorySlotWidget::SwapItems(InventorySlotWidget& other)
{
    // Kept aside because the next line overwrites it. Either side may be empty: the other slot
    // then simply ends up with none.
    InventoryItemWidget* own = _itemWidget;
    SetItem(other._itemWidget);
    other.SetItem(own);
}

void InventoryItemWidget::Describe(Fields& fields)
{
    fields("icon", _icon)("quantityLabel", _quantityLabel);
}

void InventoryItemWidget::SetItem(std::shared_ptr<Item> item)
{
    _item = std::move(item);
    object.name = "Item " + _item->Id();
    _quantityLabel->SetText(std::to_string(_item->Data->quantity));
    const std::string icon = "icon_item_" + ToLower(_item->Template->id);
    _icon->SetSprite(theme.icons.contains(icon) ? icon : "icon_unknown");
}

void InventoryItemWidget::SetSlot(InventorySlotWidget& slot)
{
    _slot = &slot;
    ResetPosition();
}

void InventoryItemWidget::ResetPosition()
{
    // Undoes what a drag changed. The parent comes first, since the anchored position counts from
    // it.
    object.SetParent(_slot->object);
    transform.SetScale(vec3(1));
    rect.SetAnchoredPosition(vec2(0));
    _canvasGroup.blocksRaycasts = true;
}

void InventoryItemWidget::OnPointerDown(const PointerData& pointer)
{
    // Keeps the grabbed spot under the pointer: a press at x 110 on a widget at 100 gives 10, and
    // a pointer at 150 then puts the widget at 140.
    _pointerOffset = pointer.position - rect.WorldPosition();
}

void InventoryItemWidget::OnPointerClick(const PointerData& pointer)
{
    if (!pointer.dragging)
        _slot->Grid().itemInfoWidget->Show(*_item);
}

void InventoryItemWidget::OnBeginDrag(const PointerData&)
{
    object.SetParent(*_slot->Grid().draggingLayer);
    // Otherwise the raycast at the end of the drag would hit the dragged item and not the slot
    // below it.
    _canvasGroup.blocksRaycasts = false;
}

void InventoryItemWidget::OnDrag(const PointerData& pointer)
{
    rect.SetWorldPosition(pointer.position - _pointerOffset);
}

void InventoryItemWidget::OnEndDrag(const PointerData& pointer)
{
    // The hit may be a label or another item's icon, so the slot or bin is sought upwards from it.
    // It is null where nothing was hit.
    GameObject* under = object.Services().Get<Canvases>().Raycast(pointer.position);
    auto* target = under ? under->FindAbove<InventorySlotWidget>() : nullptr;
    const bool isOverBin = under && under->FindAbove<RemoveItemSlotWidget>();
    // After a move the swap has already placed the widget, and after a removal it is gone, so the
    // reset is for failures.
    if (!(target && MoveTo(*target)) && !(isOverBin && Remove()))
        ResetPosition();
}

bool InventoryItemWidget::MoveTo(InventorySlotWidget& target)
{
    const Inventory& from = *_slot->Grid().inventory;
    const Inventory& to = *target.Grid().inventory;
    // A drop on its own slot counts as no move, so nothing is sent and the item snaps back.
    if (&target == _slot || !to.IsValidSlot(target.SlotId(), *_item))
        return false;
    const int result =
        object.Services().Get<ItemSystem>().MoveOrSwap(from.Id(), _slot->SlotId(), to.Id(), target.SlotId());
    if (result == ErrorCodes::ItemsNone)
        _slot->SwapItems(target);
    return result == ErrorCodes::ItemsNone;
}

bool InventoryItemWidget::Remove()
{
    const std::string& inventoryId = _slot->Grid().inventory->Id();
    const int result = object.Services().Get<ItemSystem>().Remove(inventoryId, _slot->SlotId(), _item->Data->quantity);
    // This destroys the very widget whose method is running, so afterwards just the local result
    // is used.
    if (result == ErrorCodes::ItemsNone)
        _slot->ShowItem(nullptr);
    return result == ErrorCodes::ItemsNone;
}
} // namespace Quendel
