/*
 * Fills the shop's cards from the static tables and keeps them in step with what the player owns.
 * The real-money cards share one base: Describe binds the template's parts, InitializeInternal
 * looks up the offer's row and its price, and Refresh shows or hides the card by a virtual
 * IsAvailable. Subclasses run the base step first, since it sets the row that some of them read,
 * and then add their own lines or states. Taps are handed to ShopMenuController. A spin card
 * stands outside that base and polls the spin system's countdown on its ticks instead of waiting
 * for a Refresh.
 */
#include "screens/shop/ShopWidgets.h"

#include "campus/builders/Builders.h"
#include "campus/managers/ManagerView.h"
#include "campus/managers/Managers.h"
#include "campus/people/AvatarStaticModel.h"
#include "campus/shop/PurchasesService.h"
#include "campus/shop/Shop.h"
#include "campus/spins/TeacherSpins.h"
#include "campus/video/VideoService.h"
#include "campus/workers/WorkersSystem.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "game-data/GameStaticModel.h"
#include "screens/shop/ShopMenu.h"
#include "screens/widgets/AvatarVisualWidget.h"
#include "screens/widgets/BuyButton.h"
#include "screens/widgets/VideoButtonWidget.h"
#include "ui/UITools.h"
#include "ui/buttons/DoubleClick.h"
#include "ui/effects/ParticleUIEffects.h"

#include <array>

namespace Quendel
{
void ShopBaseWidget::Describe(Fields& fields)
{
    fields("inApp", _inAppStaticId)("buyButton", _buyButton)("priceLabel", _priceLabel);
    fields.Optional("gemsLabel", _gemsLabel);
}

// Needs the id that Describe has bound, because the offer's row is looked up by it. A subclass may
// read _staticModel only after this has run.
void ShopBaseWidget::InitializeInternal()
{
    Container& services = object.Services();
    services.Fill(_shopService);
    _staticModel = &services.Get<GameStaticModel>().Require<TavrinInAppStaticModel>(_inAppStaticId);
    // Without a native product the label keeps the text it already had.
    if (const NativeInApp* product = _shopService->FindNativeInApp(_inAppStaticId))
        _priceLabel->SetText(product->price);
    if (!_gemsLabel)
        return;
    _gemsLabel->SetText(services.Get<NumberFormat>().ToDotSeparated(_staticModel->GetGemsReward()));
    // A reward of 0 hides the label instead of showing a zero.
    _gemsLabel->object.SetActive(_staticModel->GetGemsReward() > 0);
}

void ShopBaseWidget::SubscribeToEventsInternal()
{
    // The id is read and the controller looked up at the tap, not when the listener is made.
    // "Shop" goes along with the offer's id.
    Listen(_buyButton->onClick,
        [this] { object.Services().Get<ShopMenuController>().OnPurchaseInApp({_inAppStaticId, "Shop"}); });
}

bool ShopBaseWidget::IsAvailable()
{
    return _shopService->IsAvailableInApp(_inAppStaticId);
}

// One answer from IsAvailable drives both the card and its button, so a subclass changes the
// condition by overriding that check alone. Subclasses that hide the button for reasons of their
// own do so after this call.
void ShopBaseWidget::Refresh()
{
    const bool isAvailable = IsAvailable();
    object.SetActive(isAvailable);
    _buyButton->SetInteractable(isAvailable);
}

void ShopSpinsTabWidget::Describe(Fields& fields)
{
    fields("spins", _canvasGroup)("descriptionTab", _descriptionTab)("alertTab", _alertTab);
}

// At the maximum number of teachers the whole group of spins is dimmed to 0.4 and stops taking
// input, so the single cards need no check of their own. The description and the alert swap
// places, with exactly one of them active.
void ShopSpinsTabWidget::Refresh()
{
    const bool isFull = object.Services().Get<WorkersSystem>().IsWorkersCountAtMax(eWorkerType::Teacher);
    _canvasGroup->interactable = !isFull;
    _canvasGroup->alpha = isFull ? 0.4f : 1;
    _descriptionTab->SetActive(!isFull);
    _alertTab->SetActive(isFull);
}

namespace
{
/// "+25%"
std::string BonusOf(Component& widget, const std::string& managerId)
{
    const float value = widget.object.Services().Get<GameStaticModel>().Require<ManagerStaticModel>(managerId).value;
    // The table holds a fraction: 0.25 becomes "+25%" and 0.125 becomes "+12.5%". The pattern
    // keeps at most six decimals and drops trailing zeros, which also hides the small error of the
    // float multiplication.
    return "+" + Culture().Format(value * 100, "0.######") + "%";
}

/// A pack, with a line for each thing that its template gives a label. A label's parent is its whole line.
class ShopPackWidget : public ShopBaseWidget
{
    // One possible line of the card: the template's part, the text key that wraps the bonus, and
    // the manager whose value is shown.
    struct ManagerLine
    {
        const char* part;
        const char* format;
        const char* managerId;
    };
    // The position here is also the position in _managerLabels, whose size is taken from this
    // table. A new manager needs only a new row, with the array's size raised to match.
    static constexpr std::array<ManagerLine, 5> managerLines{{
        {"accountantLabel", "UI_INCOMES_FORMAT", "PROFITS_ACCOUNTANT"},
        {"financierLabel", "UI_INCOMES_FORMAT", "PROFITS_FINANCIER"},
        {"coffer20Label", "UI_BANK_FORMAT", "COFFER_CAPACITY_20"},
        {"coffer50Label", "UI_BANK_FORMAT", "COFFER_CAPACITY_50"},
        {"coffer130Label", "UI_BANK_FORMAT", "COFFER_CAPACITY_130"},
    }};
    static constexpr const char* COLOR_FORMAT = "<color=#00FF8D>{0}</color>";

    void Describe(Fields& fields) override
    {
        ShopBaseWidget::Describe(fields);
        fields("stars", _particleEffect).Optional("buildersLabel", _buildersLabel);
        // Each label is optional, so one class serves packs of different contents. The loops below
        // skip the rows whose label is unset.
        for (size_t line = 0; line < managerLines.size(); ++line)
            fields.Optional(managerLines[line].part, _managerLabels[line]);
    }

    void InitializeInternal() override
    {
        ShopBaseWidget::InitializeInternal();
        // Only a row whose second resource is "builder" writes this line; an amount2 of 1 shows as
        // "+1". For other rows the label keeps its text.
        if (_buildersLabel && _staticModel->resource2 == "builder")
            ShowLine(*_buildersLabel, "UI_SHOP_BUILDERS_FORMAT", "+" + std::to_string(_staticModel->amount2));
        for (size_t line = 0; line < managerLines.size(); ++line)
            if (_managerLabels[line])
                ShowLine(
                    *_managerLabels[line], managerLines[line].format, BonusOf(*this, managerLines[line].managerId));
    }

    /// A manager can't be hired twice, so the card doesn't promise one whom the player has.
    void Refresh() override
    {
        ShopBaseWidget::Refresh();
        const ManagersService& managers = object.Services().Get<ManagersService>();
        // The parent is switched rather than the label, so that the rest of the line goes with it.
        // It is set both ways on each Refresh, so a line returns if its manager is no longer
        // there. The builders' line is left alone.
        for (size_t line = 0; line < managerLines.size(); ++line)
            if (_managerLabels[line])
                _managerLabels[line]->object.Parent()->SetActive(!managers.HasManager(managerLines[line].managerId));
    }

    void ShowLine(Text& label, const char* format, const std::string& bonus)
    {
        // The bonus is coloured first and then put into the translated sentence, so only the
        // number is green and translators needn't carry the colour.
        label.SetText(FormatText(UI::Translate(*this, format), FormatText(COLOR_FORMAT, bonus)));
    }

    void PostShow() override { _particleEffect->Play(); }
    void PostHide() override { _particleEffect->Stop(); }
    void TickInternal(float deltaTime) override { _particleEffect->Tick(deltaTime); }

    Ref<StarsParticleUIEffect> _particleEffect;
    Ref<Text> _buildersLabel;
    std::array<Ref<Text>, managerLines.size()> _managerLabels;
};

class BuildersTeamTab : public UIComponent
{
public:
    // Teams count from 0, so the first tab uses the text "UI_BUILDERS_TEAM_0" and the colour
    // "builders_team_0". Every text found for this tab gets the same key.
    void SetData(size_t team)
    {
        for (Text* label : object.FindAll<Text>(Which::All))
            label->SetLabel("UI_BUILDERS_TEAM_" + std::to_string(team));
        _notBoughtTab->SetColor(theme.GetAssociatedColor("builders_team_" + std::to_string(team)));
    }

    void SetAsBought(bool isBought)
    {
        _boughtTab->SetActive(isBought);
        _notBoughtTab->object.SetActive(!isBought);
    }

private:
    void Describe(Fields& fields) override { fields("notBoughtTab", _notBoughtTab)("boughtTab", _boughtTab); }

    Ref<Image> _notBoughtTab;
    Ref<GameObject> _boughtTab;
};

/// One more team of builders, beside those that the player has.
class ShopBuildersWidget : public ShopBaseWidget
{
    void Describe(Fields& fields) override
    {
        ShopBaseWidget::Describe(fields);
        fields("teamsCountLabel", _teamsCountLabel);
    }

    void InitializeInternal() override
    {
        ShopBaseWidget::InitializeInternal();
        _teamsTabs = object.FindAll<BuildersTeamTab>(Which::All);
        // A tab's place in the found order is its team number, so the order in the template
        // decides which colour and name it gets.
        for (size_t team = 0; team < _teamsTabs.size(); ++team)
            _teamsTabs[team]->SetData(team);
    }

    // With 2 builders of at most 4, the label reads "2/4" and tabs 0 and 1 show as bought. The
    // tabs come from the template, so their number isn't tied to MaxBuilders here. At the maximum
    // the button goes, while the card itself still follows IsAvailable.
    void Refresh() override
    {
        ShopBaseWidget::Refresh();
        const BuildersService& builders = object.Services().Get<BuildersService>();
        const size_t count = builders.Builders().size();
        _buyButton->object.SetActive(!builders.HasMaxBuilders());
        _teamsCountLabel->SetText(std::to_string(count) + "/" + std::to_string(builders.MaxBuilders()));
        for (size_t team = 0; team < _teamsTabs.size(); ++team)
            _teamsTabs[team]->SetAsBought(team < count);
    }

    Ref<Text> _teamsCountLabel;
    std::vector<BuildersTeamTab*> _teamsTabs;
};

/// The first manager of its pack.
class ShopManagerWidget : public ShopBaseWidget
{
    void Describe(Fields& fields) override
    {
        ShopBaseWidget::Describe(fields);
        fields("bonusLabel", _bonusLabel)("background", _background);
        fields("hiredIconTab", _hiredIconTab)("noHiredIconTab", _noHiredIconTab)("hiredTab", _hiredTab);
        UI::DescribeColor(*this, fields, "hiredColor", _hiredColor);
        UI::DescribeColor(*this, fields, "regularColor", _regularColor);
    }

    void InitializeInternal() override
    {
        ShopBaseWidget::InitializeInternal();
        // Relies on the row that the base call has just set. Further managers in the pack are
        // ignored by this card.
        _managerId = _staticModel->managers.empty() ? "" : _staticModel->managers.front();
        _bonusLabel->SetText(BonusOf(*this, _managerId));
    }

    // A hired manager's card changes its look and loses its button. Whether the card is there at
    // all has already been settled by the base call.
    void Refresh() override
    {
        ShopBaseWidget::Refresh();
        const bool isHired = object.Services().Get<ManagersService>().HasManager(_managerId);
        _hiredIconTab->SetActive(isHired);
        _hiredTab->SetActive(isHired);
        _noHiredIconTab->SetActive(!isHired);
        _buyButton->object.SetActive(!isHired);
        _background->SetColor(isHired ? _hiredColor : _regularColor);
    }

    Ref<Text> _bonusLabel;
    Ref<Image> _background;
    Ref<GameObject> _hiredIconTab;
    Ref<GameObject> _noHiredIconTab;
    Ref<GameObject> _hiredTab;
    Color _hiredColor;
    Color _regularColor;
    std::string _managerId;
};

/// On an AvatarVisualWidget.
class ManagerPortrait : public BaseWidget
{
    void Describe(Fields& fields) override { fields("manager", _managerId); }

    void InitializeInternal() override
    {
        // The avatar's row id is a fixed prefix followed by the manager's id, so each portrayed
        // manager needs such a row in the avatar table. The AvatarVisualWidget is expected on this
        // same object.
        const GameStaticModel& rows = object.Services().Get<GameStaticModel>();
        object.Need<AvatarVisualWidget>().SetData(
            &rows.Require<AvatarStaticModel>(ManagerView::avatarPrefix + _managerId));
    }

    std::string _managerId;
};

class ShopNoAdsWidget : public ShopBaseWidget
{
    // Both must hold: the offer is available in the shop service, and the video service still
    // wants the no-ads offer shown.
    bool IsAvailable() override
    {
        return ShopBaseWidget::IsAvailable() && object.Services().Get<VideoService>().IsNoAdsOfferShown();
    }
};

/// A teacher spin: its price or, whenever it is free, a video button.
class ShopSpinWidget : public BaseWidget
{
    void Describe(Fields& fields) override
    {
        fields("spin", _spinId)("cardButton", _cardButton)("buyButton", _buyButton)("videoButton", _videoButton);
        fields("remainingTimeTab", _remainingTimeTab)("remainingTimeLabel", _remainingTimeLabel);
    }

    void InitializeInternal() override
    {
        object.Services().Fill(_shop, _spins);
        _spinModel = &object.Services().Get<GameStaticModel>().Require<TavrinGachaSpinStaticModel>(_spinId);
        _buyButton->SetPrice(_spinModel->amount);
        _buyButton->SetInteractable(true); // it only opens the popup that tells what is missing
        _videoButton->Initialize("SPIN");
        _videoButton->Refresh();
    }

    void SubscribeToEventsInternal() override
    {
        // The price button and the card itself lead to the same purchase step. The video button
        // reports only once its video has been watched, and then takes the free path.
        const auto buy = [this] { _shop->OnPurchaseSpin(*_spinModel); };
        Listen(_buyButton->onClick, buy);
        Listen(_cardButton->onClick, buy);
        Listen(_videoButton->onVideoWatched, [this] { _shop->OnFreeVideoSpin(*_spinModel); });
    }

    // Works only when the count of seconds changes. At 0 the video button replaces the price. At
    // 90 the price shows, with the countdown beside it if the spin can be launched for free, and
    // alone if it can't.
    void TickInternal(float) override
    {
        const int remaining = _spins->RemainingTimeToFreeLaunch(_spinId);
        const int before = std::exchange(_shownSeconds, remaining);
        if (before == remaining)
            return;
        // Only a countdown that ends while the card is ticking counts, such as 1 to 0. A first
        // tick that finds the spin already free goes from -1 to 0 and blocks nothing.
        if (before > 0 && remaining == 0) // a tap on the price must not use up the free one
            IgnoreDoubleClick(_card);
        _videoButton->object.SetActive(remaining == 0);
        _buyButton->object.SetActive(remaining != 0);
        const bool isWaiting = remaining != 0 && _spins->CanBeLaunchedForFree(_spinId);
        _remainingTimeTab->SetActive(isWaiting);
        if (isWaiting)
            _remainingTimeLabel->SetText(UI::ShortTime(*this, remaining, 3));
    }

    CanvasGroup& _card = object.Need<CanvasGroup>();
    ShopMenuController* _shop = nullptr;
    TavrinGachaSpinSystem* _spins = nullptr;
    const TavrinGachaSpinStaticModel* _spinModel = nullptr;

    std::string _spinId;
    Ref<Button> _cardButton;
    Ref<BuyButton> _buyButton;
    Ref<VideoButtonWidget> _videoButton;
    Ref<GameObject> _remainingTimeTab;
    Ref<Text> _remainingTimeLabel;
    // Starts at -1, which differs from 0 and from any positive count, so the first tick with such
    // a value sets up the buttons.
    int _shownSeconds = -1;
};

// The base is registered beside its subclasses, because an offer with nothing special uses it
// directly.
const Registered<ShopBaseWidget> shopBaseWidget;
const Registered<ShopPackWidget> shopPackWidget;
const Registered<BuildersTeamTab> buildersTeamTab;
const Registered<ShopBuildersWidget> shopBuildersWidget;
const Registered<ShopManagerWidget> shopManagerWidget;
const Registered<ManagerPortrait> managerPortrait;
const Registered<ShopNoAdsWidget> shopNoAdsWidget;
const Registered<ShopSpinWidget> shopSpinWidget;
const Registered<ShopSpinsTabWidget> shopSpinsTabWidget;
} // namespace
} // namespace Quendel
