#pragma once

#include "engine/canvas/Canvas.h"
#include "ui/buttons/ButtonBase.h"

namespace Quendel
{
/// A tab that grows when it is selected, and fades from its `nonSelectedArea` to its `selectedArea`.
class TabButton : public ButtonBase
{
public:
    Event<TabButton*> onSelected;
    Event<TabButton*> onDeselected;

    void Initialize();
    void Dispose();
    void Select();
    void Deselect();
    /// Only the look. Each ends the one before it.
    Tween ShowSelected() { return Change(*_nonSelectedArea, *_selectedArea, _nonSelectedWidth, _selectedWidth); }
    Tween ShowDeselected() { return Change(*_selectedArea, *_nonSelectedArea, _selectedWidth, _nonSelectedWidth); }

    bool IsSelected() const { return _isSelected; }
    bool IsTransitioning() const { return _isTransitioning; }

private:
    void Describe(Fields& fields) override;
    void OnClickDetected() override;
    Tween Change(CanvasGroup& from, CanvasGroup& to, float startWidth, float finalWidth);

    Ref<CanvasGroup> _nonSelectedArea;
    Ref<CanvasGroup> _selectedArea;
    Ref<CanvasGroup> _resizableArea;
    float _nonSelectedWidth = 0;
    float _selectedWidth = 0;

    Tween _sequence;
    bool _isSelected = false;
    bool _isTransitioning = false;
};

/// Keeps one of the TabButtons below it selected, at first the first.
class TabButtonsGroup : public UIComponent
{
public:
    /// With the tab's index.
    Event<int> onTabSelected;

    void Initialize();
    void Dispose();
    /// An index that no tab has is ignored.
    void Select(int index);
    int SelectedTabButtonIndex() const { return _selectedTabButtonIndex; }
    /// -1 for a tab that is not of this group.
    int FindIndex(const TabButton* tab) const;

private:
    void OnTabSelected(TabButton* tab);
    void SetOthersInteractable(bool interactable);

    std::vector<Ref<TabButton>> _buttons;
    int _selectedTabButtonIndex = 0;
    Tween _sequence;
};
} // namespace Quendel
