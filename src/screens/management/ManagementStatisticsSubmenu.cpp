/*
 * Fills the page with the campus's books and its faculties. The page's Refresh first has
 * DepartmentBoards add what boards are lacking and refresh them all, then writes the economy lines
 * from a new report. A board gets its lasting parts, such as the name and the icon, in Initialize,
 * and its changing numbers in each Refresh, which reads the faculty stored by the former. The
 * boards come from a pool and return to it when the page is disposed of.
 */
#include "screens/management/ManagementStatisticsSubmenu.h"

#include "campus/accounting/Accounting.h"
#include "campus/stats/StatModel.h"
#include "campus/students/StudentSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "screens/widgets/ThemeGradient.h"
#include "ui/UITools.h"
#include "ui/menus/Menu.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
const Registered<DepartmentBoardWidget> departmentBoardWidget;
const Registered<DepartmentBoards> departmentBoards;
const Registered<ManagementStatisticsSubmenu> managementStatisticsSubmenu;

constexpr auto GREY_COLOR = "VeskGreyColor";
} // namespace

void DepartmentBoardWidget::Describe(Fields& fields)
{
    fields("departmentName", _departmentName)("departmentLevel", _departmentLevel);
    fields("departmentCareer", _departmentCareer)("departmentCareerBackground", _departmentCareerBackground);
    fields("departmentIcon", _departmentIcon)("departmentIconBackground", _departmentIconBackground);
    fields("enrolmentsEarningsNumber", _enrolmentsEarningsNumber)("vacanciesNumber", _vacanciesNumber);
    fields("learningLimitNumber", _learningLimitNumber)("departmentMainStatMaxIcon", _departmentMainStatMaxIcon);
}

void DepartmentBoardWidget::Initialize(FacultyController& faculty)
{
    _facultyController = &faculty;
    _departmentName->SetText(faculty.Name());
    UI::ShowPicture(*_departmentIcon, faculty.Model().row.icon);

    const TavrinStatStaticModel* stat = object.Services().Get<TavrinStatStaticModelsService>().FindStatStaticModel(
        ToLower(faculty.Model().row.mainStat));
    // A faculty whose main stat has no model goes without the career tag and the limit icon, and
    // its icon's background is left as it was.
    _departmentCareerBackground->object.SetActive(stat != nullptr);
    _departmentMainStatMaxIcon->object.SetActive(stat != nullptr);
    if (!stat)
        return;
    // An id of "Arts" gives the colour "career_arts", and a name key of "arts" gives the label
    // "UI_ARTS_CAREER".
    const std::string color = "career_" + ToLower(stat->id);
    _departmentCareer->SetLabel("UI_" + ToUpper(stat->nameKey) + "_CAREER");
    _departmentCareerBackground->SetColor(theme.GetAssociatedColor(color));
    PaintWithGradient(*_departmentIconBackground, theme, color);
    UI::ShowPicture(*_departmentMainStatMaxIcon, stat->iconLimit);
}

void DepartmentBoardWidget::Refresh()
{
    const auto& format = object.Services().Get<NumberFormat>();
    const ZoneStatsSubController stats = _facultyController->Stats();
    // Every student of the campus pays for every faculty.
    const int students = object.Services().Get<StudentSystem>().EnrolledStudents();
    _departmentLevel->SetText(FormatText(UI::Translate(*this, "UI_LEVEL_X"), _facultyController->Level()));
    // The stat is the income from one student: 2.5 with 200 enrolled shows 500.
    _enrolmentsEarningsNumber->SetText(MoneyText(*this, stats.TotalExtraIncomeWithBonus() * students));
    _learningLimitNumber->SetText(format.ToDotSeparated(stats.TotalExtraStatWithBonus(), "N2"));
    _vacanciesNumber->SetText(format.ToDotSeparated(stats.TotalCapacity()));
}

bool DepartmentBoardWidget::Shows(const FacultyController& faculty) const
{
    // Compares addresses, so it asks for the very same faculty and not for an equal one.
    return _facultyController.Get() == &faculty;
}

void DepartmentBoards::Refresh()
{
    for (FacultyController* faculty : object.Services().Get<ZonesSystem>().Find<FacultyController>())
    {
        const auto showsIt = [faculty](const DepartmentBoardWidget* board) { return board->Shows(*faculty); };
        // Safe to repeat: a faculty that has a board is passed over, and one not yet built is
        // looked at again next time. With boards for two faculties and a third just built, only
        // the third takes a board, at the end of the list.
        if (faculty->IsBuilt() && std::ranges::none_of(_departmentBoardWidgets, showsIt))
            _departmentBoardWidgets.emplace_back(&_pool.Take())->Initialize(*faculty);
    }
    for (DepartmentBoardWidget* board : _departmentBoardWidgets)
        board->Refresh();
}

void DepartmentBoards::Dispose()
{
    // The list refers to boards that the pool takes back, so it must not keep them. With it empty,
    // a later Refresh sets up every board anew.
    _departmentBoardWidgets.clear();
    _pool.ReturnAll();
}

void ManagementStatisticsSubmenu::Describe(Fields& fields)
{
    fields("departmentBoards", _departmentBoards)("negativeBalanceBackground", _negativeBalanceBackground);
    fields("balanceNumber", _balanceNumber)("grantsNumber", _grantsBalanceNumber);
    fields("enrolmentsNumber", _enrolmentsBalanceNumber)("wagesNumber", _wagesBalanceNumber);
    fields("energyNumber", _energyBalanceNumber)("boosterLine", _boosterLine)("boosterNumber", _boosterNumber);
}

void ManagementStatisticsSubmenu::InitializeInternal()
{
    object.Services().Fill(_accountingService);
}

/// The header over the open menu shows the balance too, and the two must agree. A new faculty also brings a report.
void ManagementStatisticsSubmenu::SubscribeToEventsInternal()
{
    Listen(_accountingService->onReportGenerated, [this](const AccountingReport&) {
        // Reports that come while the menu is closed are passed over, since the menu refreshes its
        // pages before it shows.
        if (object.FindAbove<Menu>()->IsActive())
            Refresh();
    });
}

void ManagementStatisticsSubmenu::Refresh()
{
    _departmentBoards->Refresh();
    UpdateEconomyStatistics();
}

void ManagementStatisticsSubmenu::UpdateEconomyStatistics()
{
    // A copy, so that all the lines below come from the same report.
    const AccountingReport report = _accountingService->Report();
    _balanceNumber->SetAmount(report.Balance());
    _grantsBalanceNumber->SetAmount(report.TavrinGrant);
    _enrolmentsBalanceNumber->SetAmount(report.Enrollments);
    // Costs are shown as negative amounts: 300 for staff and 500 for teachers give -800.
    _wagesBalanceNumber->SetAmount(-(report.StaffSalaries + report.TeacherSalaries));
    // Without energy costs the label gets a grey zero, written straight to its text and not
    // through SetAmount.
    if (report.EnergyCosts > 0)
        _energyBalanceNumber->SetAmount(-report.EnergyCosts);
    else
    {
        Text& label = _energyBalanceNumber->MoneyAmount();
        label.SetText(MoneyText(*this, 0));
        label.SetColor(theme.GetAssociatedColor(GREY_COLOR));
    }
    // The lines above are without it, and all of them add up to the balance.
    const double boost = report.Income() - report.BaseIncome();
    // An income of 1500 on a base of 1000 gives a line of 500. Without a boost the two are equal,
    // and the line is hidden.
    _boosterLine->SetActive(boost > 0);
    _boosterNumber->SetAmount(boost);
    // A balance of exactly zero does not count as negative.
    _negativeBalanceBackground->SetActive(report.Balance() < 0);
}
} // namespace Quendel
