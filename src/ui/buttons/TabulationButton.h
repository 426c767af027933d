#pragma once

#include "engine/canvas/Canvas.h"
#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
class TabulationButtonsGroup;

/// One tab of a TabulationButtonsGroup, with the page that its attribute `menuToShow` names, or without one.
/// A click selects it also while it is not interactable.
class TabulationButton : public TavrinButton
{
public:
    /// Only for a change by a click, or by Selected and Unselected.
    Event<TabulationButton*> onSelected;
    Event<TabulationButton*> onUnselected;
    // Around its page's show and hide. The instant ones raise only the second.
    Event<> onPreShowMenu;
    Event<> onPostShowMenu;
    Event<> onPreHideMenu;
    Event<> onPostHideMenu;

    bool IsSelected() const { return _isSelected; }
    /// Its page fades.
    bool IsTransitioning() const { return _isTransitioning; }
    bool HaveMenuAssociated() const { return _menuToShow; }

    /// As a click, without the sound.
    void Selected();
    void Unselected();
    /// Only its title and the marker; these tell nobody.
    void SelectedInstantly();
    void UnselectedInstantly() { SetSelected(false); }

    // Each ends the one before it. Like all sequences, the instant ones take effect in the next tween step.
    Tween ShowMenu();
    Tween HideMenu();
    Tween ShowMenuInstantly();
    Tween HideMenuInstantly();

    void OnPointerDown(const PointerData& pointer) override;
    void OnPointerUp(const PointerData& pointer) override;
    void OnPointerClick(const PointerData& pointer) override;

private:
    friend class TabulationButtonsGroup;

    void Describe(Fields& fields) override;
    void Initialize(TabulationButtonsGroup& group);
    void SetSelected(bool selected);
    Tween NewPageSequence();
    void SetPageShown(bool shown);

    Ref<Text> _titleLabel;
    Ref<Image> _titleIcon;
    Ref<CanvasGroup> _menuToShow;
    Ref<RectTransform> _tabDestination; // where the marker goes; without it, the tab itself
    bool _matchTabWidth = true;
    float _extraWidth = 0;
    Ref<Image> _tabHolderImage;
    Color _holdingColor;
    Color _notHoldingColor;

    Ref<TabulationButtonsGroup> _group;
    Tween _sequence;
    bool _isSelected = false;
    bool _isTransitioning = false;
};

/// The tabs below it, of which one is selected, and its part `tab`: the marker that slides to that one. The template
/// `PageTabs` is one. It begins with its first tab.
class TabulationButtonsGroup : public UIComponent
{
public:
    /// Only needed when its tabs have changed. They forget their listeners.
    void Initialize();
    void Dispose();
    /// An index that no tab has is ignored.
    void SelectInstantly(int index);
    /// A tab that was clicked becomes it when its page has faded in.
    TabulationButton* CurrentTabButton() const { return _currentTabButton; }

private:
    friend class TabulationButton;

    void Describe(Fields& fields) override;
    void Awake() override { Initialize(); }
    void Update(float) override { PlaceMarker(); }

    void OnTabButtonSelected(TabulationButton* tab);
    void MoveMarker(TabulationButton& tab);
    void PlaceMarker();
    /// The marker's local x and its width there.
    vec2 PlaceOf(TabulationButton& tab);

    Ref<RectTransform> _tab;
    Color _unselectedTitleColor;
    Color _selectedTitleGradientTopColor;
    Color _selectedTitleGradientBottomColor;
    Color _selectedIconColor;

    std::vector<Ref<TabulationButton>> _tabButtons;
    Ref<TabulationButton> _currentTabButton;
    Tween _sequence;

    // The marker is placed anew in each frame, so that it follows when the window changes.
    Ref<TabulationButton> _marked;
    vec2 _markerStart{0};
    float _markerWay = 1; // from its start to the marked tab
    Tween _markerMotion;
};
} // namespace Quendel
