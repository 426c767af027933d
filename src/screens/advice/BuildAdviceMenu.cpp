/*
 * Connects the advice menu with the services behind it. The controller gathers the running
 * constructions, the running research and one advice of each kind, and hands them to two panels.
 * It does so before the menu shows and again when the advice service reports a change; a passing
 * game minute only redraws what the progress panel already holds. A press on a go button reaches
 * the controller through the panel's events, and it opens the target only once this menu has
 * finished hiding.
 */
#include "screens/advice/BuildAdviceMenu.h"

#include "campus/advice/BuildAdvice.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "screens/advice/BuildAdviceWidgets.h"
#include "screens/research/InvestigationInfoPopup.h"
#include "screens/research/InvestigationMenu.h"
#include "screens/zone/GenericZoneMenu.h"
#include "world/selection/ISelectServiceEventsListener.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
const Registered<BuildAdviceMenu> buildAdviceMenu;

void BuildAdviceMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("buildsInProgressPanel", buildsInProgressPanel)("buildAdvicesPanel", buildAdvicesPanel);
}

void BuildAdviceMenu::SubscribeToEventsInternal()
{
    BuildAdviceMenuController* controller = &Controller();
    Listen(buildAdvicesPanel->onGoBuildingPressed, controller, &BuildAdviceMenuController::OnGoBuildingPressed);
    Listen(
        buildAdvicesPanel->onGoInvestigationPressed, controller, &BuildAdviceMenuController::OnGoInvestigationPressed);
}

void BuildAdviceMenu::OnGameMinuteElapsed(int)
{
    // The set of boards isn't touched here; it changes only through SetData.
    buildsInProgressPanel->Refresh();
}

void BuildAdviceMenuController::Inject(Container& container)
{
    container.Fill(
        _advice, _zoneMenu, _investigationPopup, _investigationMenu, _investigations, _selectServiceEvents, _zones);
}

void BuildAdviceMenuController::SubscribeToEventsInternal()
{
    Listen(_advice->onChanged, this, &BuildAdviceMenuController::Refresh);
}

void BuildAdviceMenuController::Refresh()
{
    View().buildsInProgressPanel->SetData(
        _zones->Find<TavrinZoneController>([](auto& zone) { return zone.Build().IsBuilding(); }),
        _investigations->FindAll([](auto& research) { return research.Model().IsLeveling; }));
    View().buildAdvicesPanel->SetData(_advice->GetBuildingAdvice(), _advice->GetInvestigationAdvice());
}

void BuildAdviceMenuController::OnGoBuildingPressed(TavrinZoneController* zone)
{
    HideMenu().OnComplete([this, zone = Ref<TavrinZoneController>(zone)] { GoToZone(*zone); });
}

void BuildAdviceMenuController::GoToZone(TavrinZoneController& zone)
{
    // A room is reached through its building, so the parent has to be selected before the room
    // itself.
    if (zone.HasParent())
        _selectServiceEvents->SelectSceneObject(zone.Parent()->View()->object);
    _selectServiceEvents->SelectSceneObject(zone.View()->object);
    // The selection may have brought up the generic zone menu or another one. Only when the
    // generic one is on top is its element for this zone chosen.
    if (uiSystem->TopMostMenu() == &_zoneMenu->View())
        _zoneMenu->View().SelectZoneElement(zone.Id());
}

void BuildAdviceMenuController::OnGoInvestigationPressed(InvestigationController* research)
{
    HideMenu().OnComplete([this, research = Ref<InvestigationController>(research)] { GoToInvestigation(*research); });
}

void BuildAdviceMenuController::GoToInvestigation(InvestigationController& research)
{
    // The tab and the popup wait until the research menu has opened, so that the popup comes last
    // and lies over it.
    _investigationMenu->ShowMenu().OnComplete([this, research = Ref<InvestigationController>(&research)] {
        _investigationMenu->View().SelectInvestigationTab(research->Model().StaticModel.tab);
        _investigationPopup->ShowMenu(*research);
    });
}
} // namespace Quendel
