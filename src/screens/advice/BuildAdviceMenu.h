#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BuildAdviceMenuController;
class BuildAdviceService;
class BuildAdvicesPanelWidget;
class BuildsInProgressPanelWidget;
class GenericZoneMenuController;
class InvestigationController;
class InvestigationInfoPopupController;
class InvestigationMenuController;
class InvestigationSystem;
class ISelectServiceEventsListener;
class TavrinZoneController;
class ZonesSystem;

/// What is being built and researched, and what is worth starting next.
class BuildAdviceMenu : public MenuView<BuildAdviceMenuController>
{
public:
    Ref<BuildsInProgressPanelWidget> buildsInProgressPanel;
    Ref<BuildAdvicesPanelWidget> buildAdvicesPanel;

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void OnGameMinuteElapsed(int) override;
};

class BuildAdviceMenuController : public MenuController<BuildAdviceMenu>
{
public:
    /// Closes the menu, and opens the zone as taps on it would.
    void OnGoBuildingPressed(TavrinZoneController* zone);
    /// Closes the menu, and opens the research over its tab of the research menu.
    void OnGoInvestigationPressed(InvestigationController* research);

private:
    void Inject(Container& container) override;
    void PreShow() override { Refresh(); }
    void SubscribeToEventsInternal() override;
    void Refresh();
    void GoToZone(TavrinZoneController& zone);
    void GoToInvestigation(InvestigationController& research);

    BuildAdviceService* _advice = nullptr;
    GenericZoneMenuController* _zoneMenu = nullptr;
    InvestigationInfoPopupController* _investigationPopup = nullptr;
    InvestigationMenuController* _investigationMenu = nullptr;
    InvestigationSystem* _investigations = nullptr;
    ISelectServiceEventsListener* _selectServiceEvents = nullptr;
    ZonesSystem* _zones = nullptr;
};
} // namespace Quendel
