/*
 * Shows one building and what can be done with it next. The controller passes the zone to the
 * view, lets the camera frame it and then raises the menu; the view derives its texts and the
 * visible tab from the zone's state on each refresh. Clicks on the offer go through the controller
 * to the shared purchase service, and a refresh follows once something may have been bought. The
 * view's zone reference also marks whether the menu is in use: it is set before showing and
 * emptied when hiding begins.
 */
#include "screens/build/BuildMenu.h"

#include "campus/accounting/Accounting.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ZoneRequirements.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/build/UIRequirementsService.h"
#include "screens/build/ZoneMenus.h"
#include "screens/build/ZoneOffer.h"
#include "screens/stat-lines/StatWidgets.h"
#include "screens/stat-lines/ZoneStatProviders.h"
#include "screens/widgets/CareerTagWidget.h"
#include "ui/UITools.h"

namespace Quendel
{
const Registered<BuildMenu> buildMenu;

void BuildMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("titleLabel", _titleLabel)("nameLabel", _nameLabel)("descriptionLabel", _descriptionLabel)("icon", _icon);
    fields("facultyInfoTab", _facultyInfoTab)("careerTagWidget", _careerTagWidget);
    fields("levelLabel", _levelLabel)("seatsLabel", _seatsLabel)("statsDisplayerWidget", _statsDisplayerWidget);
    fields("offer", _offer)("buildingInfoTab", _buildingInfoTab)("maxLevelInfoTab", _maxLevelInfoTab);
    fields("noMeetRequirementsTab", _noMeetRequirementsTab)("requirementsLabel", _requirementsLabel);
}

void BuildMenu::SubscribeToEventsInternal()
{
    Listen(_offer->onBuildClicked, &Controller(), &BuildMenuController::OnBuildButtonClick);
    Listen(_offer->onCompleteClicked, &Controller(), &BuildMenuController::OnCompleteButtonClick);
}

void BuildMenu::SetData(TavrinZoneController& zone)
{
    _zone = &zone;
    _nameLabel->SetText(zone.Name());
    _descriptionLabel->SetText(zone.Description());
    UI::ShowPicture(*_icon, zone.Model().row.icon);
    _offer->SetZone(zone);

    // The career tag is filled only for a faculty. For other zones its tab is hidden and its last
    // content stays.
    const auto* faculty = dynamic_cast<const FacultyController*>(&zone);
    _facultyInfoTab->SetActive(faculty != nullptr);
    if (faculty)
        _careerTagWidget->SetCareer(ToStringLower(faculty->MainStat()));
    // Ends a cover that an earlier showing may have left, and its Refresh fills the remaining
    // labels. It has to come after _zone is set, since Refresh does nothing without a zone.
    SetCovered(false);
}

void BuildMenu::SetCovered(bool covered)
{
    _isCovered = covered;
    // Only the opacity changes, so the menu keeps its place on the stack and IsOpen still holds
    // while it is covered.
    _canvasGroup.alpha = covered ? 0 : 1;
    Refresh();
}

void BuildMenu::Refresh()
{
    // Accounting reports call this whether or not the menu is open, and PreHide has emptied the
    // zone by then.
    if (!_zone)
        return;
    _titleLabel->SetLabel(_zone->IsBuilt() ? "UI_MAIN_BUILDING" : "UI_BUILD_BUILDING");
    _levelLabel->SetText(
        FormatText(object.Services().Get<Localization>().Get("CM_LEVEL_FORMAT", "COMMON"), _zone->Level()));
    SetCapacityLabel();
    _statsDisplayerWidget->SetData(BuildingsStatProviderGenerator::GenerateBuildingStats(*_zone));
    _statsDisplayerWidget->Refresh();
    RefreshIfCanUpgrade();
    // The outline is set again on each refresh because a purchase takes it off. It also turns the
    // ghost of an unbuilt zone into a highlight once its construction has begun.
    if (_isCovered)
        DeselectZoneChangeMaterial(*_zone);
    else
        SelectZoneChangeMaterial(*_zone);
}

void BuildMenu::SetCapacityLabel()
{
    const bool isBuilt = _zone->IsBuilt();
    // A built zone shows the capacity it has, such as "30"; an unbuilt one shows what it would
    // bring, as "+30" in the other color.
    _seatsLabel->SetColor(theme.GetAssociatedColor(isBuilt ? "ink" : "VeskGreenColor"));
    _seatsLabel->SetText(isBuilt ? std::to_string(_zone->Stats().TotalCapacity())
                                 : "+" + std::to_string(_zone->Stats().TotalCapacityWhenBuilt()));
}

// The first match wins. The zone's own construction keeps the offer panel, and a child under
// construction comes before the maximum level, so a finished building with a busy room shows the
// building tab. The requirements come last, so that the next level is asked for only below the
// maximum.
GameObject& BuildMenu::CurrentTab()
{
    const auto& rules = object.Services().Get<ZoneRequirementsService>();
    if (_zone->IsBuilding())
        return _offer->object;
    if (rules.IsAnyChildBuilding(*_zone))
        return *_buildingInfoTab;
    if (_zone->IsAtMaxLevel())
        return *_maxLevelInfoTab;
    return rules.MeetTheRequirements(*_zone, _zone->Model().NextLevel()) ? _offer->object : *_noMeetRequirementsTab;
}

void BuildMenu::RefreshIfCanUpgrade()
{
    // The tabs are compared by address, which leaves one of the four active. Only the offer and
    // the requirements have content to renew.
    const GameObject& current = CurrentTab();
    for (GameObject* tab :
        {&_offer->object, _buildingInfoTab.Get(), _maxLevelInfoTab.Get(), _noMeetRequirementsTab.Get()})
        tab->SetActive(tab == &current);

    Container& services = object.Services();
    if (&current == &_offer->object)
        _offer->Refresh();
    else if (&current == _noMeetRequirementsTab)
        _requirementsLabel->SetText(services.Get<UIRequirementsService>().GetRequirementsFormatted(
            services.Get<ZoneRequirementsService>().GetRequisitesToAcomplish(*_zone, _zone->Model().NextLevel())));
}

void BuildMenu::TickInternal(float)
{
    if (_offer->object.IsSetActive())
        _offer->Tick();
}

void BuildMenu::OnGemsSpendSuccess()
{
    Controller().OnGemsSpendSucced();
}

void BuildMenu::PreHide()
{
    // The reference is emptied before the cleanup, so a later Refresh can't outline the zone again
    // and a second call finds nothing to do.
    if (TavrinZoneController* zone = std::exchange(_zone, nullptr))
    {
        DeselectZoneChangeMaterial(*zone);
        zone->ZoneWidgets().HideChildrenBuildCross();
        zone->ZoneWidgets().HideChildrenIndoorSelection();
    }
}

void BuildMenuController::Inject(Container& container)
{
    container.Fill(_accounting, _focus, _purchases);
}

void BuildMenuController::SubscribeToEventsInternal()
{
    Listen(_accounting->onReportGenerated, [this](const AccountingReport&) { View().Refresh(); });
}

void BuildMenuController::ShowMenu(TavrinZoneController& zone)
{
    // A menu that is off the stack may still be visible, and a new zone must not replace the old
    // one under it.
    if (IsOpen() || View().IsVisible())
        return;
    _zone = &zone;
    View().SetData(zone);
    _focus->FocusOn(zone, View());
    MenuControllerBase::ShowMenu();
}

bool BuildMenuController::IsOpen() const
{
    return uiSystem->IsOnStack(View());
}

void BuildMenuController::ComeBack()
{
    // Uncovering outlines the building again, then the camera goes back to it from the room. The
    // zoom stored for Release is unaffected, as the focus is still held.
    View().SetCovered(false);
    _focus->FocusOn(*_zone, View());
}

void BuildMenuController::PreHide()
{
    _focus->Release();
}

void BuildMenuController::OnBuildButtonClick(TavrinZoneController& zone)
{
    _purchases->OnBuildButtonClick(zone);
    View().Refresh();
}

void BuildMenuController::OnCompleteButtonClick(TavrinZoneController& zone)
{
    _purchases->OnCompleteButtonClick(zone);
}

void BuildMenuController::OnGemsSpendSucced()
{
    _purchases->OnGemsSpendSuccess();
    View().Refresh();
    const bool isFaculty = dynamic_cast<FacultyController*>(_zone.Get()) != nullptr;
    // Closes only if the gems finished a construction. When they freed a builder, the level that
    // waited can now begin and the menu stays to show it; a faculty stays open too, and so does a
    // menu with another on top.
    if (!_purchases->WasForBuilder() && !isFaculty && uiSystem->TopMostMenu() == &View())
        HideMenu().Complete();
}
} // namespace Quendel
