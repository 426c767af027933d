#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/objects/Pool.h"
#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
class StatsDisplayerWidget;
class TabulationButton;
class TabulationButtonsGroup;
class TavrinZoneController;
class ZoneOfferWidget;

/// The head of the zone menu: its title, the way back for a faculty's room, and the tabs of a built classroom.
class ZoneMenuNavigationWidget : public UIComponent
{
public:
    Ref<TavrinButton> backButton;
    Ref<TavrinButton> closeButton;
    Ref<TabulationButton> classRoomButton;
    Ref<TabulationButton> teachersButton;

    /// Begins with the first tab.
    void SetZone(TavrinZoneController& zone);
    void Refresh();

private:
    void Describe(Fields& fields) override;

    Ref<Text> _titleLabel;
    Ref<TabulationButtonsGroup> _tabulationButtonsGroup;
    Ref<TavrinZoneController> _zone;
};

/// The tile of a zone or of a thing in it: its icon, its level, and a mark if it can grow now.
class ZoneUpgradeElement : public TavrinButton
{
public:
    void SetData(TavrinZoneController& zone);
    TavrinZoneController& Zone() const;
    void SetSelected(bool selected);
    bool IsSelected() const { return _isSelected; }
    void Refresh();

private:
    void Describe(Fields& fields) override;

    Ref<Image> _icon;
    Ref<Text> _levelLabel;
    Ref<GameObject> _selectedGroup;
    Ref<GameObject> _builtUpgradeableGroup;
    Ref<GameObject> _builtNotUpgradeableGroup;
    Ref<GameObject> _notBuilt;
    Color _selectedColor;
    Color _builtColor;
    Color _notBuiltColor;

    Ref<TavrinZoneController> _zone;
    bool _isSelected = false;
};

/// The row of tiles: the zone's own, then those of its children. One is selected.
class ZoneUpgradesDisplayerWidget : public UIComponent
{
public:
    Event<ZoneUpgradeElement&> onZoneUpgradeElementSelected;

    /// Selects the zone's own.
    void SetData(TavrinZoneController& zone);
    void Refresh();
    /// An id that no tile has is ignored.
    void SelectElement(std::string_view zoneId);
    /// May be none.
    ZoneUpgradeElement* FindZoneUpgradeElement(std::string_view zoneId) const;

private:
    void Describe(Fields& fields) override;
    void Spawn(TavrinZoneController& zone);
    void Select(ZoneUpgradeElement& chosen);

    Pool<ZoneUpgradeElement> _pool;
    std::vector<Ref<ZoneUpgradeElement>> _elements;
};

/// The selected tile's zone: its level, what it gives, and its offer. It is outlined on the campus meanwhile.
class GenericZoneInfoWidget : public UIComponent
{
public:
    Ref<ZoneOfferWidget> offer;

    void SetData(TavrinZoneController& zone);
    void Refresh();
    /// The zone may break or be repaired meanwhile.
    void RefreshDescription();
    void Tick();
    /// Ends the outline and forgets the zone.
    void ResetWidget();

private:
    void Describe(Fields& fields) override;

    Ref<Text> _levelLabel;
    Ref<Text> _typeLabel;
    Ref<Text> _descriptionLabel;
    Ref<GameObject> _maxLevelInfoTab;
    Ref<StatsDisplayerWidget> _statsDisplayerWidget;
    Ref<TavrinZoneController> _zone;
};

/// Says why a zone can't grow, if it is for something other than money.
class RequirementsBalloonWidget : public UIComponent
{
public:
    void SetData(TavrinZoneController& zone);
    void Refresh();

private:
    void Describe(Fields& fields) override;
    /// Empty if nothing is in the way.
    std::string Reason();

    Ref<CanvasGroup> _balloonGroup;
    Ref<Text> _descriptionLabel;
    Ref<TavrinZoneController> _zone;
    Tween _fade;
};
} // namespace Quendel
