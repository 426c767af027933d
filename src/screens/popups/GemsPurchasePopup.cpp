/*
 * Sells the end of a running job for gems. ShowMenu remembers the menu below and fills the view; a
 * purchase then hides the popup, shows the loading popup and spends, and EndWaiting closes the
 * loading popup before the result is told. The price is worked out anew from the time left
 * whenever it is asked for.
 */
#include "screens/popups/GemsPurchasePopup.h"

#include "campus/money/TimeToGems.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "game-data/currency/GemsController.h"
#include "screens/popups/PurchaseError.h"
#include "screens/widgets/BuyButton.h"
#include "screens/widgets/Shortfall.h"
#include "ui/UITools.h"
#include "ui/popups/LoadingPopup.h"

namespace Quendel
{
const Registered<GemsPurchasePopup> gemsPurchasePopup;

void GemsPurchasePopup::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("popupTitle", _popupTitle)("title", _title)("description", _description)("icon", _icon);
    fields("elementTab", _elementTab)("elementLabel", _elementLabel);
    fields("buyButton", _buyButton)("shortfallLabel", _shortfallLabel);
}

void GemsPurchasePopup::SubscribeToEventsInternal()
{
    Listen(_buyButton->onClick, &Controller(), &GemsPurchasePopupController::OnBuyButtonDown);
}

void GemsPurchasePopup::SetData(const GemsOffer& offer)
{
    _popupTitle->SetLabel(offer.popupTitle);
    _title->SetLabel(offer.title);
    _description->SetLabel(offer.description);
    _icon->SetSprite(offer.icon);
    _elementLabel->SetText(offer.elementName);
    // An empty name hides the tab along with its label.
    _elementTab->SetActive(!offer.elementName.empty());
    RefreshPrice();
}

void GemsPurchasePopup::TickInternal(float deltaTime)
{
    Controller().TickOpener(deltaTime);
}

void GemsPurchasePopup::RefreshPrice()
{
    _buyButton->SetPrice(Controller().Price());
    ShowShortfall(*_shortfallLabel, Controller().Shortfall());
    // With no time left there is nothing to sell, so the popup closes, but only while it has the
    // focus.
    if (Controller().HasTimeRunOut() && HasFocus())
        OnCloseButtonClicked();
}

void GemsPurchasePopupController::Inject(Container& container)
{
    container.Fill(_errorPopup, _gems, _loading, _texts, _timeToGems);
}

void GemsPurchasePopupController::ShowMenu(GemsOffer offer)
{
    // If the popup is already on top, the earlier opener is kept. Otherwise it would become its
    // own opener, and TickOpener would call itself without end. The cast gives null for another
    // kind of menu, hence the tests of _opener.
    if (uiSystem->TopMostMenu() != &View())
        _opener = dynamic_cast<TavrinMenu*>(uiSystem->TopMostMenu());
    // Must be stored before SetData, which asks the controller for the price of this offer.
    _offer = std::move(offer);
    View().SetData(_offer);
    MenuControllerBase::ShowMenu();
}

void GemsPurchasePopupController::TickOpener(float deltaTime)
{
    if (_opener)
        _opener->Tick(deltaTime);
}

int GemsPurchasePopupController::Price() const
{
    return _timeToGems->GetGemsCost(static_cast<float>(_offer.job.secondsLeft()));
}

int GemsPurchasePopupController::Shortfall() const
{
    // A price of 30 with 12 gems gives 18; with 50 gems it gives 0 and not -20.
    return std::max(Price() - _gems->GetPremiumAmount(), 0);
}

void GemsPurchasePopupController::OnBuyButtonDown()
{
    HideMenu().OnComplete([this] { _loading->Show([this] { Spend(); }); });
}

void GemsPurchasePopupController::Spend()
{
    if (HasTimeRunOut()) // while the popups moved: there is nothing left to pay for
    {
        _offer.job.finish();
        return OnGemsSpent();
    }
    // Both handlers are in place before the spending starts, so an immediate answer is not missed.
    _gems->onGemsSpent.Call(this, [this](int, int, const std::string&) { OnGemsSpent(); });
    _gems->onGemsSpentError.Call(this, [this](int, const std::string&) { OnGemsSpentError(); });
    _gems->SpendPremiumCurrency(Price(), _offer.job.id);
}

void GemsPurchasePopupController::OnGemsSpent()
{
    EndWaiting([this] {
        if (_opener)
            _opener->OnGemsSpendSuccess();
    });
}

void GemsPurchasePopupController::OnGemsSpentError()
{
    // Read now and kept by the callback, which runs only once the loading popup has closed.
    EndWaiting([this, isUnanswered = _gems->IsUnanswered(_offer.job.id)] {
        _errorPopup->Show(PurchaseError(*_texts, isUnanswered));
    });
}

void GemsPurchasePopupController::EndWaiting(std::function<void()> then)
{
    // Only one of the two answers is expected, so both handlers are dropped; the one left over
    // could otherwise react to a later purchase.
    _gems->onGemsSpent.Forget(this);
    _gems->onGemsSpentError.Forget(this);
    _loading->Close(std::move(then));
}
} // namespace Quendel
