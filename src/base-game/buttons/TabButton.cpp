/*
 * Selects tabs, animates their change and keeps a group of them down to one selected. A click or a
 * call of Select marks the tab, starts its animation and raises onSelected; the group hears that
 * and runs a sequence that deselects and locks the other tabs, then unlocks them after a pause. A
 * group has to be initialised before it knows its tabs.
 */
#include "base-game/buttons/TabButton.h"

#include "ui/UIAnimations.h"
#include "ui/UITools.h"

#include <algorithm>

namespace Quendel
{
using namespace UIAnimations;

const Registered<TabButton> tabButton;
const Registered<TabButtonsGroup> tabButtonsGroup;

void TabButton::Describe(Fields& fields)
{
    ButtonBase::Describe(fields);
    fields("nonSelectedArea", _nonSelectedArea)("selectedArea", _selectedArea)("resizableArea", _resizableArea);
    fields("nonSelectedWidth", _nonSelectedWidth)("selectedWidth", _selectedWidth);
}

void TabButton::Initialize()
{
    // Drops earlier listeners, so whoever wants the events subscribes after this call.
    Dispose();
    _isSelected = false;
}

void TabButton::Dispose()
{
    onSelected.ForgetAll();
    onDeselected.ForgetAll();
}

void TabButton::Select()
{
    _isSelected = true;
    ShowSelected();
    onSelected(this);
}

void TabButton::Deselect()
{
    _isSelected = false;
    ShowDeselected();
    onDeselected(this);
}

void TabButton::OnClickDetected()
{
    if (_isTransitioning || !Interactable() || _isSelected)
        return;
    Select();
    ButtonBase::OnClickDetected();
}

Tween TabButton::Change(CanvasGroup& from, CanvasGroup& to, float startWidth, float finalWidth)
{
    // Completed rather than killed, so the areas and the width reach their end before the next
    // change starts from startWidth.
    _sequence.Complete();
    _sequence = UI::Sequence(*this).AppendCallback([this] { _isTransitioning = true; });
    _sequence.Append(FadeIn(to)).Join(FadeOut(from)).Join(ResizeHorizontal(*_resizableArea, startWidth, finalWidth));
    return _sequence.AppendCallback([this] { _isTransitioning = false; });
}

void TabButtonsGroup::Initialize()
{
    _buttons.clear();
    onTabSelected.ForgetAll();
    for (TabButton* tab : object.FindAll<TabButton>(Which::All))
    {
        _buttons.emplace_back(tab);
        // Has to come before the subscription below, which it would otherwise erase.
        tab->Initialize();
        tab->onSelected.Call(this, &TabButtonsGroup::OnTabSelected);
    }
    Select(0);
}

void TabButtonsGroup::Dispose()
{
    for (TabButton* tab : _buttons)
        tab->Dispose();
}

void TabButtonsGroup::Select(int index)
{
    if (index >= 0 && index < std::ssize(_buttons))
        _buttons[static_cast<size_t>(index)]->Select();
}

int TabButtonsGroup::FindIndex(const TabButton* tab) const
{
    const auto found = std::ranges::find(_buttons, tab, &Ref<TabButton>::Get);
    return found == _buttons.end() ? -1 : static_cast<int>(found - _buttons.begin());
}

void TabButtonsGroup::OnTabSelected(TabButton* tab)
{
    _sequence.Kill(); // or two tabs that are clicked in one frame would deselect each other
    _selectedTabButtonIndex = FindIndex(tab);
    // The killed sequence may have locked this tab and can no longer unlock it.
    tab->SetInteractable(true);
    _sequence = UI::Sequence(*this).AppendCallback([this] { SetOthersInteractable(false); });
    _sequence.AppendInterval(usualDuration).AppendCallback([this] { SetOthersInteractable(true); });
    // Told at once, while the earlier tab may still be selected: the sequence deselects it later.
    onTabSelected(_selectedTabButtonIndex);
}

void TabButtonsGroup::SetOthersInteractable(bool interactable)
{
    for (TabButton* other : _buttons)
    {
        if (FindIndex(other) == _selectedTabButtonIndex)
            continue;
        other->SetInteractable(interactable);
        // This runs for locking and for unlocking; the check keeps the second pass from animating
        // a deselected tab again.
        if (other->IsSelected())
            other->Deselect();
    }
}
} // namespace Quendel
