/*
 * Shows the player's sales as buttons and lets each button make purchase attempts. Opening the
 * menu returns the pooled buttons and takes one for each sale in the warehouse. A click goes to
 * SalesSystem, and its outcome comes back to the button, which changes its sprite, stops taking
 * clicks and announces the end on the bus. The menu answers by adding a fresh set of buttons.
 */
#include "base-game/FadingMenu.h"
#include "base-game/sales/SalesSystem.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/objects/Pool.h"
#include "game-data/store/Sales.h"

namespace Quendel
{
namespace
{
/// On a button: buys its sale, and shows how that ended.
class SaleButton : public Component
{
public:
    /// On the bus after each attempt.
    struct SaleCompletedEvent
    {};

    void AssociateWith(const std::string& saleId)
    {
        _saleId = saleId;
        _label->SetText(saleId);
        Show(_normalSprite, true);
    }

private:
    void Describe(Fields& fields) override
    {
        fields("label", _label);
        fields("normalSprite", _normalSprite)("successSprite", _successSprite)("errorSprite", _errorSprite);
    }

    void Awake() override { object.Get<Button>().onClick.Call(this, &SaleButton::OnClick); }

    void OnClick()
    {
        // The id is empty until AssociateWith has given the button a sale.
        if (_saleId.empty())
            return;
        // The id is copied into the handlers, since a pooled button may stand for another sale
        // when the answer comes.
        object.Services().Get<SalesSystem>().Purchase(_saleId,
            {this, [this, id = _saleId](const CallPurchaseSale&) { OnEnded(id, _successSprite); }},
            {this, [this, id = _saleId] { OnEnded(id, _errorSprite); }});
    }

    void OnEnded(const std::string& saleId, const std::string& sprite)
    {
        if (saleId == _saleId) // else the menu was opened anew meanwhile
            Show(sprite, false);
        // Sent even if the button has moved on, because the sales may have changed all the same.
        object.Services().Get<MessageBus>().Notify(SaleCompletedEvent{});
    }

    void Show(const std::string& sprite, bool isInteractable)
    {
        object.Get<Button>().SetInteractable(isInteractable);
        object.Get<Image>().SetSprite(sprite);
    }

    Ref<Text> _label;
    std::string _normalSprite;
    std::string _successSprite;
    std::string _errorSprite;
    std::string _saleId;
};

/// A button for each of the player's sales. After an attempt the old buttons stay, as its record.
class ExampleSalesMenu : public RisingMenu
{
    using SaleCompletedEvent = SaleButton::SaleCompletedEvent;

    void Describe(Fields& fields) override
    {
        Menu::Describe(fields);
        fields("salesContainer", _buttons);
    }

    void SubscribeToEventsInternal() override
    {
        // Nothing is returned to the pool here: with two sales before and after an attempt, the
        // menu then holds four buttons.
        Bus().Subscribe<SaleCompletedEvent>(this, [this](const SaleCompletedEvent&) { AddSalesButtons(); });
    }
    void UnSubscribeToEventsInternal() override { Bus().UnSubscribe<SaleCompletedEvent>(this); }

    void PreShow() override
    {
        _buttons.ReturnAll();
        AddSalesButtons();
    }

    void AddSalesButtons()
    {
        for (const auto& sale : object.Services().Get<SalesWarehouse>().All())
            _buttons.Take().AssociateWith(sale->Data->id);
    }

    MessageBus& Bus() { return object.Services().Get<MessageBus>(); }

    Pool<SaleButton> _buttons;
};

const Registered<SaleButton> saleButton;
const Registered<ExampleSalesMenu> exampleSalesMenu;
} // namespace
} // namespace Quendel
