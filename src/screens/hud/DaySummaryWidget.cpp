#include "screens/hud/DaySummaryWidget.h"

#include "campus/away/AwaySimulator.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "engine/canvas/Text.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "ui/UITools.h"
#include "ui/menus/UISystem.h"

namespace Quendel
{
namespace
{
const Registered<DaySummaryWidget> daySummaryWidget;

constexpr float APPEARANCE_DURATION = 4;
} // namespace

void DaySummaryWidget::Describe(Fields& fields)
{
    fields("newEnrolmentsValue", _newEnrolmentsValue)("giveUpValue", _giveUpValue);
    fields("graduatedValue", _graduatedValue)("graduatedBoard", _graduatedStudentsBoard);
    UI::DescribeColor(*this, fields, "giveUpColor", _giveUpColor);
    UI::DescribeColor(*this, fields, "noGiveUpColor", _noGiveUpColor);
}

void DaySummaryWidget::Show()
{
    Refresh();
    Slide(APPEARANCE_DURATION);
    Container& services = object.Services();
    // The welcome comes right after a time away, and the caps would cover it.
    const bool isMenuOpen =
        services.Get<UISystem>().TopMostMenu() || services.Get<TavrinAwaySimulatorService>().IsSimulating();
    if (_graduatedStudentsBoard->IsSetActive() && !isMenuOpen)
        services.Get<ResourcesEffectsService>().ThrowCaps();
}

void DaySummaryWidget::Refresh()
{
    const auto& statistics = object.Services().Get<TavrinStatisticsFacade>();
    const int givenUp = statistics.GetGivenUpStudentsThisYear();
    const int graduated = statistics.GetGraduatedStudentsThisYear();
    _newEnrolmentsValue->SetText(std::to_string(statistics.GetEnrolledStudentsThisYear()));
    _giveUpValue->SetText(std::to_string(givenUp));
    _giveUpValue->SetColor(givenUp > 0 ? _giveUpColor : _noGiveUpColor);
    _graduatedValue->SetText(std::to_string(graduated));
    _graduatedStudentsBoard->SetActive(graduated > 0);
}
} // namespace Quendel
