/*
 * Switches between tabs and fades their pages, while a marker slides to the selected tab. A click
 * marks the tab at once and raises onSelected; the group answers with a sequence that unselects
 * the old tab, hides its page and fades in the new one, and only then changes the current tab.
 * Each page has a sequence of its own as well. A new change completes the running sequence before
 * it reads or sets the current tab, and the code depends on that order.
 */
#include "ui/buttons/TabulationButton.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
const Registered<TabulationButton> tabulationButton;
const Registered<TabulationButtonsGroup> tabulationButtonsGroup;

void TabulationButton::Describe(Fields& fields)
{
    TavrinButton::Describe(fields);
    fields("titleLabel", _titleLabel).Optional("titleIcon", _titleIcon).Optional("menuToShow", _menuToShow);
    fields.Optional("tabDestination", _tabDestination)("matchTabWidth", _matchTabWidth)("extraWidth", _extraWidth);
    fields.Optional("tabHolderImage", _tabHolderImage);
    UI::DescribeColor(*this, fields, "holdingColor", _holdingColor);
    UI::DescribeColor(*this, fields, "notHoldingColor", _notHoldingColor);
}

void TabulationButton::Initialize(TabulationButtonsGroup& group)
{
    _group = &group;
    // Listeners go before the group adds its own, so a second Initialize does not make the group
    // hear each selection twice.
    onSelected.ForgetAll();
    onUnselected.ForgetAll();
    for (Event<>* event : {&onPreShowMenu, &onPostShowMenu, &onPreHideMenu, &onPostHideMenu})
        event->ForgetAll();
}

void TabulationButton::OnPointerDown(const PointerData& pointer)
{
    TavrinButton::OnPointerDown(pointer);
    if (_tabHolderImage)
        _tabHolderImage->SetColor(_holdingColor);
}

void TabulationButton::OnPointerUp(const PointerData& pointer)
{
    TavrinButton::OnPointerUp(pointer);
    if (_tabHolderImage)
        _tabHolderImage->SetColor(_notHoldingColor);
}

void TabulationButton::OnPointerClick(const PointerData& pointer)
{
    TavrinButton::OnPointerClick(pointer);
    // Whatever the click sets off comes first. If it leaves the tab inactive, the tab is not
    // selected.
    if (IsActive())
        Selected();
}

void TabulationButton::Selected()
{
    // A tab whose page is still fading ignores clicks, as does the one already selected.
    if (_isSelected || _isTransitioning)
        return;
    SetSelected(true);
    _group->MoveMarker(*this);
    onSelected(this);
}

void TabulationButton::Unselected()
{
    SetSelected(false);
    onUnselected(this);
}

void TabulationButton::SelectedInstantly()
{
    SetSelected(true);
    _group->MoveMarker(*this);
    // Ends the slide that MoveMarker has just begun, so the marker jumps to the tab.
    _group->_markerMotion.Complete();
}

void TabulationButton::SetSelected(bool selected)
{
    _isSelected = selected;
    const TabulationButtonsGroup& group = *_group;
    const Gradient lit(group._selectedTitleGradientTopColor, group._selectedTitleGradientBottomColor);
    _titleLabel->SetCornerColors(selected ? lit : Gradient(group._unselectedTitleColor));
    if (_titleIcon)
        _titleIcon->SetColor(selected ? group._selectedIconColor : group._unselectedTitleColor);
}

Tween TabulationButton::NewPageSequence()
{
    // Completed, not killed, so that a running fade still reaches SetPageShown and does not leave
    // the page half transparent.
    _sequence.Complete();
    return _sequence = UI::Sequence(*this);
}

void TabulationButton::SetPageShown(bool shown)
{
    _menuToShow->object.SetActive(shown);
    _menuToShow->alpha = shown ? 1 : 0;
    _menuToShow->interactable = shown;
    (shown ? onPostShowMenu : onPostHideMenu)();
    // Cleared after the event, so its listeners still see a page that faded as in transition.
    _isTransitioning = false;
}

Tween TabulationButton::ShowMenu()
{
    // Runs when the sequence gets to it, not when ShowMenu is called. The page becomes active with
    // alpha 0, so it does not flash before the fade.
    const auto begin = [this] {
        _menuToShow->object.SetActive(true);
        _menuToShow->alpha = 0;
        _menuToShow->interactable = false;
        onPreShowMenu();
        _isTransitioning = true;
    };
    return NewPageSequence().AppendCallback(begin).Append(UIAnimations::FadeIn(*_menuToShow)).AppendCallback([this] {
        SetPageShown(true);
    });
}

Tween TabulationButton::HideMenu()
{
    const auto begin = [this] {
        _menuToShow->interactable = false;
        onPreHideMenu();
        _isTransitioning = true;
    };
    return NewPageSequence().AppendCallback(begin).Append(UIAnimations::FadeOut(*_menuToShow)).AppendCallback([this] {
        SetPageShown(false);
    });
}

Tween TabulationButton::ShowMenuInstantly()
{
    return NewPageSequence().AppendCallback([this] { SetPageShown(true); });
}

Tween TabulationButton::HideMenuInstantly()
{
    return NewPageSequence().AppendCallback([this] { SetPageShown(false); });
}

void TabulationButtonsGroup::Describe(Fields& fields)
{
    fields("tab", _tab);
    UI::DescribeColor(*this, fields, "unselectedTitleColor", _unselectedTitleColor);
    UI::DescribeColor(*this, fields, "selectedTitleGradientTopColor", _selectedTitleGradientTopColor);
    UI::DescribeColor(*this, fields, "selectedTitleGradientBottomColor", _selectedTitleGradientBottomColor);
    UI::DescribeColor(*this, fields, "selectedIconColor", _selectedIconColor);
}

void TabulationButtonsGroup::Initialize()
{
    _tabButtons.clear();
    for (TabulationButton* tab : object.FindAll<TabulationButton>(Which::All))
    {
        // The order found here gives the indices that SelectInstantly takes.
        _tabButtons.emplace_back(tab);
        tab->Initialize(*this);
        tab->onSelected.Call(this, &TabulationButtonsGroup::OnTabButtonSelected);
    }
    SelectInstantly(0);
}

void TabulationButtonsGroup::Dispose()
{
    for (TabulationButton* tab : _tabButtons)
    {
        tab->onSelected.ForgetAll();
        tab->onUnselected.ForgetAll();
    }
}

void TabulationButtonsGroup::SelectInstantly(int index)
{
    if (index < 0 || index >= std::ssize(_tabButtons))
        return;
    // Must come first: the last step of a running change sets the current tab and would otherwise
    // overwrite the choice made here.
    _sequence.Complete();
    TabulationButton& chosen = *_tabButtons[static_cast<size_t>(index)];
    _currentTabButton = &chosen;
    for (TabulationButton* tab : _tabButtons)
    {
        tab->UnselectedInstantly();
        if (tab->HaveMenuAssociated())
            tab->HideMenuInstantly();
    }
    // The chosen page was given a hide in the loop like the others. Its show is appended to that
    // hide, so it raises onPostHideMenu and then onPostShowMenu.
    if (chosen.HaveMenuAssociated()) // after the others' hides, and in the same step as its own: no frame is blank
        chosen._sequence =
            UI::Sequence(chosen).Append(chosen._sequence).AppendCallback([&chosen] { chosen.SetPageShown(true); });
    chosen.SelectedInstantly();
}

void TabulationButtonsGroup::OnTabButtonSelected(TabulationButton* tab)
{
    // Makes the current tab the one really open. If A is clicked while B fades in, this first
    // makes B current, so B is the one that is left; otherwise A would be both left and entered.
    _sequence.Complete();
    const Ref<TabulationButton> left = _currentTabButton;
    _sequence = UI::Sequence(*this).AppendCallback([left] { left->Unselected(); });
    if (left->HaveMenuAssociated())
        _sequence.Append(left->HideMenuInstantly());
    // Joined, so the new page starts to fade in together with the hiding of the old one and not
    // after it.
    if (tab->HaveMenuAssociated())
        _sequence.Join(tab->ShowMenu());
    _sequence.AppendCallback([this, entered = Ref<TabulationButton>(tab)] { _currentTabButton = entered; });
}

void TabulationButtonsGroup::MoveMarker(TabulationButton& tab)
{
    _marked = &tab;
    // Starts from where the marker is now, even in the middle of a slide, so a quick change of tab
    // makes no jump.
    _markerStart = {_tab->LocalPosition().x, _tab->Size().x};
    _markerWay = 0;
    _markerMotion.Kill();
    _markerMotion = UI::TweensOf(*this).Between(this, 0.0f, 1.0f, UIAnimations::usualDuration, [this](float way) {
        _markerWay = way;
        PlaceMarker();
    });
}

void TabulationButtonsGroup::PlaceMarker()
{
    if (!_marked)
        return;
    // Holds x and width together. From {0, 100} to {200, 160}, half the way gives {100, 130}. The
    // goal is worked out anew each time, as the tab may have moved.
    const vec2 place = glm::mix(_markerStart, PlaceOf(*_marked), _markerWay);
    // Update comes here in each frame; a marker whose width already fits is not resized.
    if (std::abs(place.y - _tab->Size().x) > 0.01f)
        _tab->SetWidth(place.y);
    _tab->SetLocalPosition({place.x, _tab->LocalPosition().y});
}

vec2 TabulationButtonsGroup::PlaceOf(TabulationButton& tab)
{
    RectTransform& destination = tab._tabDestination ? *tab._tabDestination : tab.rect;
    float x = 0;
    // Adds up the local positions until the marker's parent, which gives x in the marker's own
    // terms. A destination at 10 inside a tab at 200 yields 210.
    for (RectTransform* at = &destination; at && at != _tab->Parent(); at = at->Parent())
        x += at->LocalPosition().x;
    // A tab that does not match the width gives back the marker's present one, so the marker only
    // moves.
    return {x, tab._matchTabWidth ? destination.Size().x + tab._extraWidth : _tab->Size().x};
}
} // namespace Quendel
