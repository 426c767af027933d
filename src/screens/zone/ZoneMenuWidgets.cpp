/*
 * Holds the parts of the zone menu: the title bar, the tiles, the info panel and the balloon that
 * says why a zone can't be raised. The selection starts in the tile row: it marks one tile and
 * raises onZoneUpgradeElementSelected, and the menu passes that tile's zone to the panel and the
 * balloon. The bar, a tile, the panel and the balloon keep a reference to their zone, so they need
 * it set before Refresh. Refresh reads the state anew from the zone and the services, so it can be
 * repeated after a change.
 */
#include "screens/zone/ZoneMenuWidgets.h"

#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ZoneRequirements.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/build/UIRequirementsService.h"
#include "screens/build/ZoneMenus.h"
#include "screens/build/ZoneOffer.h"
#include "screens/stat-lines/StatWidgets.h"
#include "screens/stat-lines/ZoneStatProviders.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"
#include "ui/buttons/TabulationButton.h"

namespace Quendel
{
namespace
{
const Registered<ZoneMenuNavigationWidget> zoneMenuNavigationWidget;
const Registered<ZoneUpgradeElement> zoneUpgradeElement;
const Registered<ZoneUpgradesDisplayerWidget> zoneUpgradesDisplayerWidget;
const Registered<GenericZoneInfoWidget> genericZoneInfoWidget;
const Registered<RequirementsBalloonWidget> requirementsBalloonWidget;

bool IsRoomOfFaculty(const TavrinZoneController& zone)
{
    // A zone without a parent gives null here, and the cast of null is null, so the answer is
    // false.
    return dynamic_cast<const FacultyController*>(zone.Parent()) != nullptr;
}
} // namespace

void ZoneMenuNavigationWidget::Describe(Fields& fields)
{
    fields("titleLabel", _titleLabel)("extendedBackButton", backButton)("extendedCloseButton", closeButton);
    fields("tabulationButtonsGroup", _tabulationButtonsGroup);
    fields("classRoomTabulationButton", classRoomButton)("teacherTabulationButton", teachersButton);
}

void ZoneMenuNavigationWidget::SetZone(TavrinZoneController& zone)
{
    _zone = &zone;
    _titleLabel->SetText(zone.Name());
    Refresh();
    // A new zone starts on the first page, whatever page the last one was left on.
    _tabulationButtonsGroup->SelectInstantly(0);
}

void ZoneMenuNavigationWidget::Refresh()
{
    const auto* classroom = dynamic_cast<const ClassRoomController*>(_zone.Get());
    _tabulationButtonsGroup->object.SetActive(classroom && classroom->CanHold(eClasses::AfterWorks));
    backButton->object.SetActive(IsRoomOfFaculty(*_zone));
}

void ZoneUpgradeElement::Describe(Fields& fields)
{
    TavrinButton::Describe(fields);
    fields("icon", _icon)("levelLabel", _levelLabel)("selectedGroup", _selectedGroup)("notBuilt", _notBuilt);
    fields("builtUpgradeableGroup", _builtUpgradeableGroup)("builtNotUpgradeableGroup", _builtNotUpgradeableGroup);
    UI::DescribeColor(*this, fields, "selectedColor", _selectedColor);
    UI::DescribeColor(*this, fields, "builtColor", _builtColor);
    UI::DescribeColor(*this, fields, "notBuiltColor", _notBuiltColor);
}

void ZoneUpgradeElement::SetData(TavrinZoneController& zone)
{
    _zone = &zone;
    UI::ShowPicture(*_icon, zone.Model().row.icon);
    object.name = "Tile_" + zone.Id();
}

TavrinZoneController& ZoneUpgradeElement::Zone() const
{
    return *_zone;
}

void ZoneUpgradeElement::SetSelected(bool selected)
{
    _isSelected = selected;
    Refresh();
}

void ZoneUpgradeElement::Refresh()
{
    const bool built = _zone->IsBuilt();
    const bool upgradable = object.Services().Get<ZoneRequirementsService>().CanLevelUp(*_zone);
    // At most one of the four groups is on. Selection hides the other three, and a zone that is
    // neither built nor upgradable shows none of them.
    _selectedGroup->SetActive(_isSelected);
    _builtUpgradeableGroup->SetActive(!_isSelected && built && upgradable);
    _builtNotUpgradeableGroup->SetActive(!_isSelected && built && !upgradable);
    _notBuilt->SetActive(!_isSelected && !built && upgradable);

    const Color color = _isSelected ? _selectedColor : built ? _builtColor : _notBuiltColor;
    _icon->SetColor(color);
    _levelLabel->SetColor(color);
    _levelLabel->SetText(object.Services().Get<NumberFormat>().ToDotSeparated(_zone->Level()));
}

void ZoneUpgradesDisplayerWidget::Describe(Fields& fields)
{
    fields("elements", _pool);
}

void ZoneUpgradesDisplayerWidget::SetData(TavrinZoneController& zone)
{
    _pool.ReturnAll();
    _elements.clear();
    std::vector<TavrinZoneController*> children = zone.Children();
    // Sorts a local copy, so the zone's own list keeps its order; children with an equal
    // OrderInMenu stay in the order Children gave.
    std::ranges::stable_sort(children, {}, &TavrinZoneController::OrderInMenu);
    // The zone itself goes first, so the list is never empty and front() below is the zone's own
    // tile.
    Spawn(zone);
    for (TavrinZoneController* child : children)
        Spawn(*child);
    Select(*_elements.front());
}

void ZoneUpgradesDisplayerWidget::Spawn(TavrinZoneController& zone)
{
    ZoneUpgradeElement& element = _pool.Take();
    element.SetData(zone);
    element.onClick.Call(this, [this, &element] { Select(element); });
    _elements.emplace_back(&element);
}

void ZoneUpgradesDisplayerWidget::Select(ZoneUpgradeElement& chosen)
{
    // SetSelected refreshes each tile, so the ones not chosen also get their colours back before
    // the event goes out.
    for (ZoneUpgradeElement* element : _elements)
        element->SetSelected(element == &chosen);
    onZoneUpgradeElementSelected(chosen);
}

// An id without a tile leaves the selection as it was, and no event goes out.
void ZoneUpgradesDisplayerWidget::SelectElement(std::string_view zoneId)
{
    if (ZoneUpgradeElement* element = FindZoneUpgradeElement(zoneId))
        Select(*element);
}

ZoneUpgradeElement* ZoneUpgradesDisplayerWidget::FindZoneUpgradeElement(std::string_view zoneId) const
{
    for (ZoneUpgradeElement* element : _elements)
        if (element->Zone().Id() == zoneId)
            return element;
    return nullptr;
}

void ZoneUpgradesDisplayerWidget::Refresh()
{
    for (ZoneUpgradeElement* element : _elements)
        element->Refresh();
}

void GenericZoneInfoWidget::Describe(Fields& fields)
{
    fields("levelLabel", _levelLabel)("typeLabel", _typeLabel)("descriptionLabel", _descriptionLabel);
    fields("statsDisplayerWidget", _statsDisplayerWidget)("offer", offer)("maxLevelInfoTab", _maxLevelInfoTab);
}

void GenericZoneInfoWidget::SetData(TavrinZoneController& zone)
{
    // The old zone has to lose its selection material before _zone is replaced, since this widget
    // has no other record of it.
    ResetWidget();
    _zone = &zone;
    offer->SetZone(zone);
}

void GenericZoneInfoWidget::ResetWidget()
{
    // The exchange clears _zone first, so a second call finds null and does nothing.
    if (TavrinZoneController* zone = std::exchange(_zone, nullptr))
        DeselectZoneChangeMaterial(*zone);
}

void GenericZoneInfoWidget::Refresh()
{
    SelectZoneChangeMaterial(*_zone);
    _levelLabel->SetText(
        FormatText(object.Services().Get<Localization>().Get("CM_LEVEL_FORMAT", "COMMON"), _zone->Level()));
    _typeLabel->SetText(_zone->Name());
    RefreshDescription();
    _statsDisplayerWidget->SetData(StatsProviderGenerator::GenerateZoneStats(*_zone));
    _statsDisplayerWidget->Refresh();

    // Either the tab or the offer is on, never both.
    _maxLevelInfoTab->SetActive(_zone->IsAtMaxLevel());
    offer->object.SetActive(!_zone->IsAtMaxLevel());
    offer->Refresh();
}

void GenericZoneInfoWidget::RefreshDescription()
{
    // A game minute can call this after ResetWidget has let go of the zone.
    if (!_zone)
        return;
    const std::string broken = UI::Colored(UI::Translate(*this, "UI_ZONE_BROKEN_TEXT"), theme.ParseColor("alarm"));
    _descriptionLabel->SetText(_zone->Model().broken ? broken : _zone->Description());
}

void GenericZoneInfoWidget::Tick()
{
    if (offer->object.IsActive())
        offer->Tick();
}

void RequirementsBalloonWidget::Describe(Fields& fields)
{
    fields("balloonGroup", _balloonGroup)("reasonLabel", _descriptionLabel);
}

void RequirementsBalloonWidget::SetData(TavrinZoneController& zone)
{
    _zone = &zone;
}

void RequirementsBalloonWidget::Refresh()
{
    const std::string reason = Reason();
    // Without a reason the old words stay, so they can still be read while the balloon fades out.
    if (!reason.empty())
        _descriptionLabel->SetText(reason);
    // A fade that may still run is ended first, or two of them would pull at the same group.
    _fade.Kill();
    _fade = reason.empty() ? UIAnimations::FadeOut(*_balloonGroup) : UIAnimations::FadeIn(*_balloonGroup);
    if (!object.IsActive()) // the menu is about to open: what it said last time must not show
        _fade.Complete();
}

std::string RequirementsBalloonWidget::Reason()
{
    const auto& rules = object.Services().Get<ZoneRequirementsService>();
    const TavrinZoneController& zone = *_zone;
    // Nothing is said at the highest level, nor for a top zone or a faculty's room under
    // construction. A zone inside some other parent goes on to the rules even while it is being
    // built.
    if (zone.IsAtMaxLevel() || (zone.IsBuilding() && (!zone.HasParent() || IsRoomOfFaculty(zone))))
        return "";
    // Both messages read the parent, so a zone without one must pass this rule.
    if (!rules.ParentsAreBuiltAndAreNotBuilding(zone))
        return zone.Parent()->IsBuilding()
            ? UI::Translate(*this, "UI_ZONE_IN_CONSTRUCTION")
            : FormatText(UI::Translate(*this, "UI_PARENT_NEEDS_BUILT_ALERT"), ToUpper(zone.Parent()->Name()), 1);

    // The rules are asked about the next level: a zone at level 2 is tested for 3, and one at 0
    // for 1.
    const int level = zone.Level() + 1;
    if (rules.MeetTheRequirements(zone, level))
        return rules.IsAnyChildBuilding(zone) ? UI::Translate(*this, "UI_BUILD_ROOM_BUSY_TEXT") : "";
    return object.Services().Get<UIRequirementsService>().GetRequirementsFormatted(
        zone.Model().row.prerequisites.For(level));
}
} // namespace Quendel
