/*
 * Draws the two halves of the advice menu. One panel takes boards from two pools, one board for
 * each running job, and keeps them in a single list so that later refreshes move the bars and
 * times without building anything again. The other panel has two fixed boards, each replaced by a
 * notice when there is no advice of its kind. Zones and research pass through overloads of the
 * same name, so the shared code needs no switch on the kind. Presses leave the second panel as
 * events that carry the advised zone or research.
 */
#include "screens/advice/BuildAdviceWidgets.h"

#include "campus/research/InvestigationSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "ui/UITools.h"

#include <cmath>

namespace Quendel
{
namespace
{
const Registered<BuildInProgressBoard> buildInProgressBoard;
const Registered<BuildsInProgressPanelWidget> buildsInProgressPanelWidget;
const Registered<BuildAdviceBoard> buildAdviceBoard;
const Registered<BuildAdvicesPanelWidget> buildAdvicesPanelWidget;

// A room is named with its building: "Lab" inside "Physics" gives "Lab, Physics.", and a zone
// without a parent gives just "Lab.".
std::string TitleOf(const TavrinZoneController& zone)
{
    return zone.Name() + (zone.HasParent() ? ", " + zone.Parent()->Name() : "") + ".";
}

std::string TitleOf(const InvestigationController& research)
{
    return research.Name() + ".";
}
} // namespace

void BuildInProgressBoard::Describe(Fields& fields)
{
    fields("icon", _icon)("buildTitle", _buildTitle)("remainingTime", _remainingTime)("slider", _slider);
}

void BuildInProgressBoard::SetData(TavrinZoneController& zone)
{
    _zoneController = &zone;
    _investigationController = nullptr;
    UI::ShowPicture(*_icon, zone.Model().row.icon);
    _buildTitle->SetText(TitleOf(zone));
}

void BuildInProgressBoard::SetData(InvestigationController& research)
{
    // Refresh asks for the zone first, so a zone left here would keep its progress on the board in
    // place of the research's.
    _zoneController = nullptr;
    _investigationController = &research;
    UI::ShowPicture(*_icon, research.Model().StaticModel.icon);
    _buildTitle->SetText(TitleOf(research));
}

void BuildInProgressBoard::Refresh()
{
    // One of the SetData overloads must have run before, as the research is used without a check
    // when there is no zone. A construction's seconds are rounded up, 12.3 to 13, so that the text
    // doesn't reach zero while time remains.
    if (_zoneController)
        ShowProgress(_zoneController->Build().Progress(), std::ceil(_zoneController->Build().RemainingTime()));
    else
        ShowProgress(_investigationController->Progress(), _investigationController->TimeProgress());
}

void BuildInProgressBoard::ShowProgress(float progress, double secondsLeft)
{
    _slider->SetValue(progress);
    _remainingTime->SetText(UI::ShortTime(*this, secondsLeft, 2));
}

void BuildsInProgressPanelWidget::Describe(Fields& fields)
{
    // The pool and the parent object share one key here, and so do the two for research below; a
    // renamed key has to change in both places.
    fields("buildingsInProgress", _poolBuildingsInProgress)("buildingsInProgress", _buildingsInProgressParent);
    fields("investigationsInProgress", _poolInvestigationsInProgress);
    fields("investigationsInProgress", _investigationsInProgressParent);
    fields("noBuildInProgress", _noBuildInProgress)("separator", _inProgressHorizontalSeparator);
}

void BuildsInProgressPanelWidget::SetData(
    const std::vector<TavrinZoneController*>& zones, const std::vector<InvestigationController*>& research)
{
    // Cleared once, before both calls of spawn, because each of them appends.
    _boards.clear();
    // Takes back all boards that the pool gave out before, then takes one for each job, in the
    // order of the list. With two zones and one research, _boards ends with three entries, the
    // zones first.
    const auto spawn = [this](Pool<BuildInProgressBoard>& pool, const auto& running) {
        pool.ReturnAll();
        for (auto* job : running)
            _boards.emplace_back(&pool.Take())->SetData(*job);
    };
    spawn(_poolBuildingsInProgress, zones);
    spawn(_poolInvestigationsInProgress, research);

    _buildingsInProgressParent->SetActive(!zones.empty());
    _investigationsInProgressParent->SetActive(!research.empty());
    // The separator is only for two filled groups: two constructions and no research leave it
    // hidden. The notice below counts both kinds and shows only if both lists are empty.
    _inProgressHorizontalSeparator->SetActive(!zones.empty() && !research.empty());
    _noBuildInProgress->SetActive(_boards.empty());
    // A board's SetData fills just its icon and title, so the bars and times of new boards come
    // from this call.
    Refresh();
}

void BuildsInProgressPanelWidget::Refresh()
{
    for (BuildInProgressBoard* board : _boards)
        board->Refresh();
}

void BuildAdviceBoard::Describe(Fields& fields)
{
    fields("icon", _icon)("buildTitle", _buildTitle)("buildingCost", _buildingCost)("buildingTime", _buildingTime);
    fields("goButton", goButton);
}

void BuildAdviceBoard::SetData(const TavrinZoneController& zone)
{
    const TavrinZoneModel& model = zone.Model();
    // Cost and duration are both asked for the level that would be built next, not for the present
    // one.
    const int next = model.NextLevel();
    Show(model.row.icon, TitleOf(zone), model.GetBuildMoneyCost(next), model.GetBuildDuration(next));
}

void BuildAdviceBoard::SetData(const InvestigationController& research)
{
    const InvestigationModel& model = research.Model();
    // The cost call takes no level, while the time call needs the target: at level 3 it is asked
    // for 4.
    Show(model.StaticModel.icon, TitleOf(research), model.LevelUpCost(), model.LevelUpTime(model.Level + 1));
}

void BuildAdviceBoard::Show(const std::string& icon, const std::string& title, double cost, double seconds)
{
    UI::ShowPicture(*_icon, icon);
    _buildTitle->SetText(title);
    _buildingCost->SetText(MoneyText(*this, cost));
    _buildingTime->SetText(UI::ShortTime(*this, seconds, 2));
}

void BuildAdvicesPanelWidget::Describe(Fields& fields)
{
    fields("buildingAdvice", _buildingAdvice)("investigationAdvice", _investigationAdvice);
    fields("noBuildAdvice", _noBuildAdvice)("noResearchAdvice", _noResearchAdvice);
}

void BuildAdvicesPanelWidget::Awake()
{
    // The handlers read the stored zone or research at the moment of the press, so connecting them
    // once serves every later SetData.
    _buildingAdvice->goButton->onClick.Call(this, [this] { onGoBuildingPressed(_zoneController); });
    _investigationAdvice->goButton->onClick.Call(this, [this] { onGoInvestigationPressed(_investigationController); });
}

void BuildAdvicesPanelWidget::SetData(TavrinZoneController* zone, InvestigationController* research)
{
    _zoneController = zone;
    _investigationController = research;
    // Exactly one of the board and its notice is active. With no advice the board keeps its old
    // content, which is hidden together with its go button.
    const auto show = [](const auto* advised, BuildAdviceBoard& board, GameObject& none) {
        board.object.SetActive(advised != nullptr);
        none.SetActive(advised == nullptr);
        if (advised)
            board.SetData(*advised);
    };
    show(zone, *_buildingAdvice, *_noBuildAdvice);
    show(research, *_investigationAdvice, *_noResearchAdvice);
}
} // namespace Quendel
