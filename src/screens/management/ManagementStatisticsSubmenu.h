/*
 * Builds the statistics page in three layers: the page refers to one set of boards, and the set
 * keeps one board for each faculty that it has found built. Refresh runs from the page down
 * through the set to each board, and Dispose goes from the page to the set, which gives its boards
 * back.
 */
#pragma once

#include "engine/objects/Pool.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class AccountingService;
class FacultyController;
class Image;
class MoneyLabelWidget;
class Text;

/// One faculty: what it earns, how far its students can learn, and its seats.
class DepartmentBoardWidget : public UIComponent
{
public:
    // Has to come before Refresh and Shows are of use, as it stores the faculty that both work
    // with.
    void Initialize(FacultyController& faculty);
    void Refresh();
    // Lets the set find out whether a faculty already has its board.
    bool Shows(const FacultyController& faculty) const;

private:
    void Describe(Fields& fields) override;

    Ref<FacultyController> _facultyController;
    Ref<Text> _departmentName;
    Ref<Text> _departmentCareer;
    Ref<Text> _departmentLevel;
    Ref<Text> _enrolmentsEarningsNumber;
    Ref<Text> _learningLimitNumber;
    Ref<Text> _vacanciesNumber;
    Ref<Image> _departmentIcon;
    Ref<Image> _departmentIconBackground;
    Ref<Image> _departmentMainStatMaxIcon;
    Ref<Image> _departmentCareerBackground;
};

/// A board for each built faculty. A new one comes last.
class DepartmentBoards : public UIComponent
{
public:
    void Refresh();
    // The page calls this from its DisposeInternal.
    void Dispose();

private:
    void Describe(Fields& fields) override { fields("boards", _pool); }

    Pool<DepartmentBoardWidget> _pool;
    // The boards in use, in the order in which their faculties were found. They stay between
    // refreshes, and the pool holds the objects themselves.
    std::vector<Ref<DepartmentBoardWidget>> _departmentBoardWidgets;
};

/// The page with the hour's books and the faculties.
class ManagementStatisticsSubmenu : public BaseWidget
{
public:
    void Refresh();

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override { _departmentBoards->Dispose(); }
    void SubscribeToEventsInternal() override;
    void UpdateEconomyStatistics();

    // Null until InitializeInternal has run, so the page cannot be refreshed before that.
    AccountingService* _accountingService = nullptr;
    Ref<DepartmentBoards> _departmentBoards;
    Ref<GameObject> _negativeBalanceBackground;
    Ref<MoneyLabelWidget> _balanceNumber;
    Ref<MoneyLabelWidget> _grantsBalanceNumber;
    Ref<MoneyLabelWidget> _enrolmentsBalanceNumber;
    Ref<MoneyLabelWidget> _wagesBalanceNumber;
    Ref<MoneyLabelWidget> _energyBalanceNumber;
    // Hidden while nothing raises the income above its base.
    Ref<GameObject> _boosterLine;
    Ref<MoneyLabelWidget> _boosterNumber;
};
} // namespace Quendel
