/*
 * Fills the list of what was finished while the player was away. When the menu is about to show,
 * its controller hands the notice system to the view, which fills one group with buildings and
 * another with research. Both go through the same helper, which draws its rows from a pool.
 */
#include "screens/welcome/CompletedOfflineMenu.h"

#include "campus/away/CompletedAwayNoticeSystem.h"
#include "engine/canvas/Text.h"

namespace Quendel
{
namespace
{
const Registered<BuildingCompletedBoard> buildingCompletedBoard;
const Registered<ResearchCompletedBoard> researchCompletedBoard;
const Registered<CompletedOfflineMenu> completedOfflineMenu;

// Works for both pools, because each kind of board has an Initialize that takes a notice.
void Fill(GameObject& group, auto& boards, const CompletedAwayNoticeSystem::Notices& notices)
{
    // With no notices the whole group disappears, not only its rows.
    group.SetActive(!notices.empty());
    // Rows from an earlier filling must go back first, or they would stand among the new ones.
    // After three notices and then two, three boards are returned and two taken.
    boards.ReturnAll();
    for (const CompletedOfflineNotice& notice : notices)
        boards.Take().Initialize(notice);
}
} // namespace

void BuildingCompletedBoard::Describe(Fields& fields)
{
    fields("buildingTitle", _buildingTitle)("buildingLevel", _buildingLevel);
}

void BuildingCompletedBoard::Initialize(const CompletedOfflineNotice& notice)
{
    _buildingTitle->SetText(notice.title);
    _buildingLevel->SetText(notice.level);
}

void ResearchCompletedBoard::Describe(Fields& fields)
{
    fields("investigationTitle", _investigationTitle);
}

// Uses the title alone, as research has no level to show here.
void ResearchCompletedBoard::Initialize(const CompletedOfflineNotice& notice)
{
    _investigationTitle->SetText(notice.title);
}

void CompletedOfflineMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("acceptButton", _acceptButton)("buildingsGroup", _buildingsParent)("researchGroup", _researchParent);
    fields("buildingRows", _poolBuildingsCompleted)("researchRows", _poolResearchCompleted);
}

void CompletedOfflineMenu::SubscribeToEventsInternal()
{
    Listen(_acceptButton->onClick, &Controller(), &CompletedOfflineMenuController::OnAcceptPressed);
}

void CompletedOfflineMenu::Refresh(const CompletedAwayNoticeSystem& notices)
{
    Fill(*_buildingsParent, _poolBuildingsCompleted, notices.GetZonesBuiltOffline());
    Fill(*_researchParent, _poolResearchCompleted, notices.GetInvestigationsDoneOffline());
}

void CompletedOfflineMenuController::Inject(Container& container)
{
    container.Fill(_completedOfflineSystem);
}
} // namespace Quendel
