/*
 * Declares the menu of things finished offline, its two kinds of row and its controller. The
 * controller pulls the notices itself just before showing, so whoever opens the menu passes no
 * data.
 */
#pragma once

#include "engine/objects/Pool.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class CompletedAwayNoticeSystem;
class CompletedOfflineMenuController;
class Text;
struct CompletedOfflineNotice;

// A pooled row: the same board can be initialized again for another notice, so Initialize has to
// set every text that the board shows.
class BuildingCompletedBoard : public UIComponent
{
public:
    void Initialize(const CompletedOfflineNotice& notice);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _buildingTitle;
    Ref<Text> _buildingLevel;
};

class ResearchCompletedBoard : public UIComponent
{
public:
    void Initialize(const CompletedOfflineNotice& notice);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _investigationTitle;
};

/// After the welcome: the constructions and the research that were finished meanwhile.
class CompletedOfflineMenu : public MenuView<CompletedOfflineMenuController>
{
public:
    // Replaces all rows of both groups, so it can be called repeatedly without adding up.
    void Refresh(const CompletedAwayNoticeSystem& notices);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;

    Ref<TavrinButton> _acceptButton;
    Ref<GameObject> _buildingsParent;
    Ref<GameObject> _researchParent;
    // The rows are returned and taken again at each Refresh.
    Pool<BuildingCompletedBoard> _poolBuildingsCompleted;
    Pool<ResearchCompletedBoard> _poolResearchCompleted;
};

class CompletedOfflineMenuController : public MenuController<CompletedOfflineMenu>
{
public:
    void OnAcceptPressed() { HideMenu(); }

private:
    void Inject(Container& container) override;
    // Needs the injected system, so Inject must have run before the menu is first shown.
    void PreShow() override { View().Refresh(*_completedOfflineSystem); }

    CompletedAwayNoticeSystem* _completedOfflineSystem = nullptr;
};
} // namespace Quendel
