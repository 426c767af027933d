/*
 * Shows one spin with its name, pack and price, and carries a purchase through to the reveal of
 * the teacher. ShowMenu remembers the spin and fills the view before opening it; either buy button
 * then reaches the same controller method. The launch runs behind the loading popup and ends in
 * the error popup or, once this popup is hidden, in the reveal menu. The title and colour helpers
 * also serve the reveal menu, so both screens look alike for a rarity.
 */
#include "screens/spins/SpinInfoPopup.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/Theme.h"
#include "engine/platform/Localization.h"
#include "game-data/currency/GemsController.h"
#include "screens/popups/PurchaseError.h"
#include "screens/spins/TeacherGachaMenu.h"
#include "screens/widgets/BuyButton.h"
#include "ui/popups/LoadingPopup.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<SpinIconWidget> spinIconWidget;
const Registered<SpinInfoPopup> spinInfoPopup;

// The enum's numeric value ends the keys of colours, pictures and descriptions: a rarity of 2
// reads "spin_top_2". Renumbering the enum would therefore point to other assets and texts. Titles
// use the name instead.
std::string Number(eGachaRarity rarity)
{
    return std::to_string(static_cast<int>(rarity));
}
} // namespace

std::string SpinTitleKey(eGachaRarity rarity)
{
    return "UI_TEACHER_GACHA_MENU_TITLE_" + std::string(NameOf(rarity));
}

Gradient SpinColors(Component& component, eGachaRarity rarity)
{
    const Theme& theme = component.object.Services().Get<Theme>();
    return {theme.ParseColor("spin_top_" + Number(rarity)), theme.ParseColor("spin_bot_" + Number(rarity))};
}

void SpinIconWidget::Describe(Fields& fields)
{
    fields("icon", _icon).Optional("topColor", _topColor).Optional("bottomColor", _bottomColor);
}

void SpinIconWidget::SetData(eGachaRarity rarity)
{
    const auto [top, bottom] = SpinColors(*this, rarity);
    UI::ShowPicture(*_icon, "ui_pack_gachas_" + Number(rarity));
    // The gradient fades to the same colour at alpha 0, so it thins out without drifting towards
    // another tint.
    if (_topColor)
        _topColor->SetCornerColors(Gradient{top, {top.r, top.g, top.b, 0}});
    if (_bottomColor)
        _bottomColor->SetColor(bottom);
}

void SpinInfoPopup::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("nameLabel", _nameLabel)("description", _description)("iconWidget", _iconWidget);
    fields("gemsButton", _gemsButton)("tokensButton", _tokensButton);
}

void SpinInfoPopup::SetData(const TavrinGachaSpinStaticModel& spin)
{
    _nameLabel->SetLabel(SpinTitleKey(spin.Rarity()));
    _description->SetLabel("UI_SPIN_DESC_" + Number(spin.Rarity()));
    _iconWidget->SetData(spin);
    _gemsButton->SetPrice(spin.amount);
    _tokensButton->SetPrice(spin.amount);
    // Both buttons carry the same price, but only the one for the spin's currency is active.
    // Anything that isn't gems counts as tokens.
    const bool costsGems = spin.resource == GemsController::CurrencyType();
    _gemsButton->object.SetActive(costsGems);
    _tokensButton->object.SetActive(!costsGems);
}

void SpinInfoPopup::SubscribeToEventsInternal()
{
    Listen(_gemsButton->onClick, &Controller(), &SpinInfoPopupController::OnBuyButtonClick);
    Listen(_tokensButton->onClick, &Controller(), &SpinInfoPopupController::OnBuyButtonClick);
}

void SpinInfoPopup::TickInternal(float deltaTime)
{
    _gemsButton->Tick(deltaTime);
    _tokensButton->Tick(deltaTime);
}

void SpinInfoPopupController::Inject(Container& container)
{
    container.Fill(_errorPopup, _gachaSystem, _loading, _reveal, _texts);
}

// Keeps a pointer, not a copy, so the row must outlive the popup and the launch callbacks that
// read it.
void SpinInfoPopupController::ShowMenu(const TavrinGachaSpinStaticModel& spin)
{
    _spin = &spin;
    View().SetData(spin);
    MenuControllerBase::ShowMenu();
}

// The launch starts from the loading popup's callback and names only the spin's id, so the tapped
// button doesn't choose the currency. The failure's number is ignored; the message depends on
// whether the system counts the launch as unanswered.
void SpinInfoPopupController::OnBuyButtonClick()
{
    _loading->Show([this] {
        _gachaSystem->LaunchTeacherSpin(_spin->id, {this, [this](const auto& prizes) { OnLaunchOk(prizes); }},
            {this, [this](int) { _loading->Close([this] { ShowLaunchError(); }); }});
    });
}

void SpinInfoPopupController::ShowLaunchError()
{
    _errorPopup->Show(PurchaseError(*_texts, _gachaSystem->IsUnanswered()));
}

void SpinInfoPopupController::OnLaunchOk(const TavrinGachaSpinSystem::Prizes& prizes)
{
    // The prizes are copied, because this runs after two popups have closed, when the reference
    // may be gone. An empty list simply ends with both closed; otherwise the first prize alone is
    // revealed.
    const auto reveal = [this, prizes] {
        if (!prizes.empty())
            _reveal->ShowMenu(_spin->Rarity(), prizes.front());
    };
    _loading->Close([this, reveal] { HideMenu().OnComplete(reveal); });
}
} // namespace Quendel
