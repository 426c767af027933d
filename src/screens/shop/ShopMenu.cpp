/*
 * Shows the shop as one scrolling list of sections with tabs, and starts purchases and free spins.
 * A focus method asks for a section: the list scrolls there at once if the menu is visible, or
 * else the target waits in _scrollTarget until PostShow. As the list moves, TickInternal marks the
 * tab of the section in view. The controller passes purchases to the services and refreshes the
 * view when something was bought, hired or built, so that offers and tabs follow.
 */
#include "screens/shop/ShopMenu.h"

#include "campus/accounting/Accounting.h"
#include "campus/builders/Builders.h"
#include "campus/managers/Managers.h"
#include "campus/shop/PurchasesService.h"
#include "campus/shop/Shop.h"
#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/ScrollView.h"
#include "engine/platform/Localization.h"
#include "game-data/GameStaticModel.h"
#include "screens/hud/Panels.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "screens/shop/ShopWidgets.h"
#include "screens/spins/SpinInfoPopup.h"
#include "screens/spins/TeacherGachaMenu.h"
#include "ui/UIExtensions.h"
#include "ui/UITools.h"
#include "ui/popups/BinaryChoicePopup.h"
#include "ui/widgets/BackgroundParallax.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const Registered<ShopMenu> shopMenu;

constexpr float scrollSeconds = 0.2f;

/// A tab of the shop: `open` lies over its usual look while its section is in view.
class ShopTab : public Component
{
public:
    Ref<GameObject> open;

private:
    void Describe(Fields& fields) override { fields("open", open); }
};

const Registered<ShopTab> shopTab;
} // namespace

void ShopMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("parallax", _backgroundParallax)("scrollRect", _scrollRect)("spinsTab", _shopSpinsTabWidget);
    fields("noAdsContainer", _noAdsContainer);
    fields("packsContainer", _packs.container)("packsButton", _packs.tab);
    fields("gachasContainer", _gachas.container)("gachasButton", _gachas.tab);
    fields("managersContainer", _managers.container)("managersButton", _managers.tab);
    fields("buildersContainer", _builders.container)("buildersButton", _builders.tab);
    fields("gemsContainer", _gems.container)("gemsButton", _gems.tab);
}

void ShopMenu::InitializeInternal()
{
    _backgroundParallax->Initialize();
    _shopElements = WidgetsBelow(object);
    _shopBaseElements = object.FindAll<ShopBaseWidget>(Which::All);
    for (BaseWidget* widget : _shopElements)
        widget->Initialize();
}

void ShopMenu::DisposeInternal()
{
    // The member is emptied before the widgets are disposed of, so a second call or a later tick
    // finds nothing in it to touch.
    for (BaseWidget* widget : std::exchange(_shopElements, {}))
        widget->Dispose();
}

void ShopMenu::SubscribeToEventsInternal()
{
    Listen(_packs.tab->onClick, this, &ShopMenu::FocusOnPacks);
    Listen(_gachas.tab->onClick, this, &ShopMenu::FocusOnGachas);
    Listen(_managers.tab->onClick, this, &ShopMenu::FocusOnManagers);
    Listen(_builders.tab->onClick, this, &ShopMenu::FocusOnBuilders);
    Listen(_gems.tab->onClick, this, &ShopMenu::FocusOnGems);
}

void ShopMenu::PreShow()
{
    _backgroundParallax->ShowParallax(false);
    // The scroll position is reset on each opening. A section asked for beforehand is scrolled to
    // only in PostShow.
    _scrollRect->SetVerticalPosition(1);
    Refresh();
}

void ShopMenu::PostShow()
{
    if (RectTransform* target = std::exchange(_scrollTarget, nullptr))
        ScrollToCenter(*target);
    for (ShopBaseWidget* offer : _shopBaseElements)
        offer->PostShow();
    Tick(0);
}

void ShopMenu::PostHide()
{
    for (ShopBaseWidget* offer : _shopBaseElements)
        offer->PostHide();
}

void ShopMenu::TickInternal(float deltaTime)
{
    _backgroundParallax->Tick(deltaTime);
    for (BaseWidget* widget : _shopElements)
        widget->Tick(deltaTime);
    // While the tween runs, the tab that ScrollToCenter marked stays. Afterwards the section is
    // worked out again only if the offset has changed since the last mark.
    if (!_scrolling && _scrollRect->Offset() != _markedOffset)
        MarkTab(SectionInView());
}

void ShopMenu::Refresh()
{
    // The offers go first, because the checks below look for offers under each container to decide
    // whether it and its tab are shown. The gachas and gems aren't checked here.
    for (ShopBaseWidget* offer : _shopBaseElements)
        offer->Refresh();
    RefreshTabVisibility(*_noAdsContainer, nullptr);
    for (const Section* section : {&_managers, &_builders, &_packs})
        RefreshTabVisibility(*section->container, section->tab);
    RefreshSpinWidget();
    MarkTab(SectionInView());
}

void ShopMenu::RefreshSpinWidget()
{
    _shopSpinsTabWidget->Refresh();
}

void ShopMenu::RefreshTabVisibility(RectTransform& container, Button* tab)
{
    const bool hasOffers = container.object.FindBelow<ShopBaseWidget>() != nullptr;
    container.object.SetActive(hasOffers);
    if (tab)
        tab->object.SetActive(hasOffers);
}

void ShopMenu::FocusOnPacks()
{
    // Which::All finds the first offer even while it is hidden, and ScrollToCenter then looks for
    // one that is shown. The result is dereferenced, so the container must hold at least one
    // offer.
    ScrollToTarget(_packs.container->object.FindBelow<ShopBaseWidget>(Which::All)->rect);
}

void ShopMenu::FocusOnManagers()
{
    ScrollToTarget(_managers.container->object.FindBelow<ShopBaseWidget>(Which::All)->rect);
}

void ShopMenu::ScrollToTarget(RectTransform& target, bool instant)
{
    // An instant jump leaves the tab mark to the next tick, which sees the changed offset. While
    // the menu is hidden, only the latest target is kept.
    if (instant)
        UIExtensions::ScrollToCenter(*_scrollRect, target);
    else if (IsVisible())
        ScrollToCenter(target);
    else
        _scrollTarget = &target;
}

/// The tab that was asked for stays marked, even if the list ends before its section is in the middle.
void ShopMenu::ScrollToCenter(RectTransform& target)
{
    const Section* section = nullptr;
    for (const Section* shown : ShownSections())
        if (std::ranges::count(shown->container->object.FindAll<RectTransform>(Which::All), &target) > 0)
            section = shown;
    RectTransform* goal = &target;
    if (!target.object.IsActive()) // an offer that is gone gives way to the next
        goal = section ? &section->container->object.FindBelow<ShopBaseWidget>()->rect : nullptr;
    if (!goal)
        return;

    MarkTab(section);
    // Leftover movement and an earlier tween would pull on the same position, so both end before
    // the new tween starts.
    _scrollRect->StopMovement();
    _scrolling.Kill();
    // Noting the final offset on completion keeps the next tick from seeing a change and marking
    // another tab.
    _scrolling =
        TweenVerticalPosition(*_scrollRect, UIExtensions::GetScrollToCenterPos(*_scrollRect, *goal), scrollSeconds)
            .SetEase(Ease::OutBack)
            .OnComplete([this] { _markedOffset = _scrollRect->Offset(); });
}

std::vector<const ShopMenu::Section*> ShopMenu::ShownSections() const
{
    // SectionInView relies on this order, which must match the order of the sections down the
    // list.
    std::vector<const Section*> sections{&_packs, &_gachas, &_managers, &_builders, &_gems};
    std::erase_if(sections, [](const Section* section) { return !section->container->object.IsSetActive(); });
    return sections;
}

/// The one at the middle of the view. Towards the list's ends that line moves to the edge, so that each has its turn.
const ShopMenu::Section* ShopMenu::SectionInView()
{
    const float height = _scrollRect->rect.Size().y;
    const float offset = _scrollRect->Offset();
    // With a height of 600 and a range of 1000, offset 0 puts the line at 600, the upper edge,
    // offset 400 at 300, the middle, offset 900 at 100, and offset 1000 at 0, the lower edge.
    const float line = std::min(std::max(height / 2, height - offset), _scrollRect->Range() - offset);
    const std::vector<const Section*> sections = ShownSections();
    // The last section whose top is at or above the line wins, and the first is the fallback. At
    // least one section has to be shown for front() to be valid.
    const Section* inView = sections.front();
    for (const Section* section : sections)
        if (UIExtensions::TransformBoundsTo(section->container, _scrollRect->rect).max.y >= line)
            inView = section;
    return inView;
}

void ShopMenu::MarkTab(const Section* open)
{
    // Noting the offset lets TickInternal skip the search until the list moves. A null `open`
    // leaves all the shown tabs unmarked.
    _markedOffset = _scrollRect->Offset();
    for (const Section* section : ShownSections())
        section->tab->object.Get<ShopTab>().open->SetActive(section == open);
}

void ShopMenuController::Inject(Container& container)
{
    container.Fill(_accounting, _builders, _effects, _errorPopup, _gachaSystem, _managers, _purchases, _reveal,
        _spinInfo, _staticModel, _texts);
}

void ShopMenuController::SubscribeToEventsInternal()
{
    Listen(_accounting->onReportGenerated, [this](const AccountingReport&) { View().RefreshSpinWidget(); });
    // An earlier purchase may bring what is still on offer.
    Listen(_managers->onManagerHired, &View(), &ShopMenu::Refresh);
    Listen(_builders->onBuilderCreated, [this](const BuilderController&) { View().Refresh(); });
}

void ShopMenuController::ShowAt(void (ShopMenu::*focus)())
{
    // The menu comes first, since a focus method checks IsVisible to choose between scrolling now
    // and leaving the target for PostShow.
    ShowOrReturnTo();
    (View().*focus)();
}

void ShopMenuController::OnPurchaseInApp(const InAppData& inApp)
{
    if (_purchases->MustWait(inApp.id))
        return ShowMustWaitPopup();
    // The id is copied because the answer may come after `inApp` is gone. IsPaidFor is asked only
    // when an error callback runs, so the popup reflects the payment as it stands then.
    const auto showError = [this, id = inApp.id] { ShowErrorPopup(_purchases->IsPaidFor(id)); };
    _purchases->PurchaseInApp(inApp, {[this, id = inApp.id] { OnPurchased(id); }, showError, showError});
}

/// The player has all of it by now, and the header has heard.
void ShopMenuController::OnPurchased(const std::string& packId)
{
    if (_staticModel->Require<TavrinInAppStaticModel>(packId).GetGemsReward() > 0)
        _effects->ShowGemsExplosion();
    View().Refresh();
}

void ShopMenuController::OnPurchaseSpin(const TavrinGachaSpinStaticModel& spin)
{
    _spinInfo->ShowMenu(spin);
}

void ShopMenuController::OnFreeVideoSpin(const TavrinGachaSpinStaticModel& spin)
{
    // The flag drops further taps while a launch is under way. Both callbacks have to clear it, or
    // no free spin could start again.
    if (std::exchange(_isLaunching, true))
        return;
    const auto onLaunchOk = [this, rarity = spin.Rarity()](const TavrinGachaSpinSystem::Prizes& prizes) {
        _isLaunching = false;
        if (!prizes.empty())
            _reveal->ShowMenu(rarity, prizes.front());
    };
    const auto onLaunchError = [this](int) {
        _isLaunching = false;
        _spinInfo->ShowLaunchError();
    };
    _gachaSystem->LauchSpinForFree(spin.id, {this, onLaunchOk}, {this, onLaunchError});
}

void ShopMenuController::ShowErrorPopup(bool isPaidFor, std::string_view buttonKey)
{
    // A purchase that is already paid for is announced as delayed instead of failed.
    _errorPopup->Show({
        .title = _texts->Get(isPaidFor ? "UI_PURCHASE_DELAYED_TITLE" : "UI_PURCHASE_ERROR_TITLE"),
        .message = _texts->Get(isPaidFor ? "UI_PURCHASE_DELAYED_DESCRIPTION" : "UI_PURCHASE_ERROR_DESCRIPTION"),
        .buttonText = _texts->Get(buttonKey),
        .isCalm = true,
        .opensByItself = isPaidFor, // otherwise it only repeats what the player has done
    });
}

void ShopMenuController::ShowMustWaitPopup()
{
    _errorPopup->Show({
        .title = _texts->Get("UI_PURCHASE_MUST_WAIT_TITLE"),
        .message = _texts->Get("UI_PURCHASE_MUST_WAIT_DESCRIPTION"),
        .buttonText = _texts->Get("UI_RETURN"),
        .isCalm = true,
    });
}
} // namespace Quendel
