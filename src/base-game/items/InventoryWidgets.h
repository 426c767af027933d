#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/PointerHandlers.h"

namespace Quendel
{
class Image;
class Inventory;
class InventoryItemWidget;
class InventorySlotWidget;
class Item;
class Text;

/// The card that tells what an item is. The next press anywhere hides it.
class ItemInfoWidget : public UIComponent
{
public:
    void Show(const Item& item);

private:
    void Describe(Fields& fields) override;
    void Update(float) override;

    Ref<Text> _nameLabel, _typeLabel, _categoriesLabel, _descriptionLabel;
    int64_t _shownInFrame = 0;
};

/// The slots of one inventory, made from the template `InventorySlotWidget`.
class InventoryWidget : public UIComponent
{
public:
    /// With none it has no slots.
    void Show(std::shared_ptr<Inventory> shown);

    std::shared_ptr<Inventory> inventory;
    Ref<GameObject> draggingLayer; // over all grids
    Ref<ItemInfoWidget> itemInfoWidget;

private:
    void Describe(Fields& fields) override;

    Ref<GameObject> _slotsContainer;
    std::vector<Ref<InventorySlotWidget>> _slotWidgets;
};

class InventorySlotWidget : public UIComponent
{
public:
    void SetSlotData(InventoryWidget& grid, int position);
    /// Makes, keeps or destroys its item's widget.
    void ShowItem(std::shared_ptr<Item> item);
    /// Takes this one, or none, without a look at the one before.
    void SetItem(InventoryItemWidget* widget);
    void SwapItems(InventorySlotWidget& other);

    InventoryWidget& Grid() const { return *_inventoryWidget; }
    int SlotId() const { return _slotId; }

private:
    void Describe(Fields& fields) override;

    Ref<Text> _categoryLabel;
    Ref<InventoryWidget> _inventoryWidget;
    Ref<InventoryItemWidget> _itemWidget;
    int _slotId = -1;
};

/// An item that is dropped on it is thrown away, with all of its stack.
class RemoveItemSlotWidget : public UIComponent
{};

/// Its icon is the theme's "icon_item_" and its template's id in lower case, if there is such a one.
class InventoryItemWidget : public UIComponent, public IPressHandler, public IClickHandler, public IDragHandler
{
public:
    void SetItem(std::shared_ptr<Item> item);
    void SetSlot(InventorySlotWidget& slot);

private:
    void Describe(Fields& fields) override;
    void OnPointerDown(const PointerData& pointer) override;
    void OnPointerUp(const PointerData&) override {}
    void OnPointerClick(const PointerData& pointer) override;
    void OnBeginDrag(const PointerData&) override;
    void OnDrag(const PointerData& pointer) override;
    void OnEndDrag(const PointerData& pointer) override;

    void ResetPosition();
    bool MoveTo(InventorySlotWidget& target);
    bool Remove();

    CanvasGroup& _canvasGroup = object.Need<CanvasGroup>();
    Ref<Image> _icon;
    Ref<Text> _quantityLabel;
    Ref<InventorySlotWidget> _slot;
    std::shared_ptr<Item> _item;
    vec2 _pointerOffset{0}; // pixels
};
} // namespace Quendel
