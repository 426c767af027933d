/*
 * Shows the strongest students as cards, and a sheet with all the figures of the one that is
 * tapped. StudentBoards sorts by the chosen subject or else by the academic average, fills cards
 * from a pool and draws lines between their rows. A tap raises onStudentSelected, on which
 * ManagementStudentsSubmenu fills the sheet, shows it and hands it a callback that refreshes the
 * page. The cards are rebuilt on each refresh, so nothing should hold on to one.
 */
#include "screens/management/ManagementStudentsSubmenu.h"

#include "campus/calendar/Calendar.h"
#include "campus/profile/Avatars.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "game-data/GameStaticModel.h"
#include "screens/stat-lines/SubjectWidgets.h"
#include "screens/widgets/AvatarVisualWidget.h"
#include "ui/UITools.h"
#include "ui/menus/Menu.h"

namespace Quendel
{
namespace
{
const Registered<StudentBoards> studentBoards;
const Registered<ManagementStudentsSubmenu> managementStudentsSubmenu;

// Both the card and the sheet start from this, so what they share is worked out in the same way.
StudentBasicInfo BasicInfoOf(Component& asking, StudentController& student)
{
    StudentBasicInfo info;
    info.avatarData = asking.object.Services().Get<AvatarService>().GetAvatarStaticModel(student);
    info.name = PersonName(asking, info.avatarData, student.Model().nameId);
    // Counts the year under way: a student with no completed year is in course 1.
    info.course = std::to_string(student.Model().CompletedAcademicYears + 1) + UI::Translate(asking, "UI_COURSE");
    info.fatigueNormalizedValue = student.Stats().GetEnergyValueNormalized();
    info.motivationValue = student.Stats().GetStat(eStatType::Motivation);
    // The cast cuts off the fraction, so 7.9 shows as 7.
    info.averageValue = static_cast<int>(student.Stats().GetAcademicMedian());
    return info;
}
} // namespace

void StudentBoards::Describe(Fields& fields)
{
    fields("subjectFilter", _subjectFilterWidget)("cards", _poolStudents);
    fields("separators", _separatorsParent)("emptyNotice", _emptyNotice);
}

void StudentBoards::InitializeInternal()
{
    _poolStudents.Reserve(MAX_STUDENTS_TO_SHOW);
    _poolSeparatorLines = Pool<GameObject>(*_separatorsParent, "HorizontalSeparator");
    // Lines lie between rows, so there is one fewer than there are rows: 12 students in rows of 3
    // would make 4 rows and 3 lines.
    _poolSeparatorLines.Reserve(MAX_STUDENTS_TO_SHOW / STUDENTS_PER_ROW - 1);
    ClearFilter();
}

void StudentBoards::SubscribeToEventsInternal()
{
    Listen(_subjectFilterWidget->onSubjectFilterElementSelected, [this](eStatType stat) {
        _filteredType = stat;
        Refresh();
    });
}

void StudentBoards::ClearFilter()
{
    // Unknown stands for no chosen subject, which leaves the order to the academic average.
    _filteredType = eStatType::Unknown;
    _subjectFilterWidget->ClearFilters();
}

void StudentBoards::Refresh()
{
    // The old cards go back first, or they would stay beside the new ones.
    _poolStudents.ReturnAll();
    std::vector<StudentShortInfoWidget*> cards;
    const std::vector<StudentController*> weakestFirst = GetStudentsByType(_filteredType);
    // The list runs from the weakest up, so it has to be reversed before the cut. Of 3, 5, 8 and 9
    // with room for two, this takes 9 and 8; the other order would keep the weakest. A shorter
    // list is taken whole.
    for (StudentController* student : weakestFirst | std::views::reverse | std::views::take(MAX_STUDENTS_TO_SHOW))
        cards.push_back(&SpawnStudentWidget(*student));
    _emptyNotice->SetActive(cards.empty());
    // Comes after the cards, because the lines are placed by their positions.
    SpawnSeparatorLines(cards);
}

std::vector<StudentController*> StudentBoards::GetStudentsByType(eStatType stat)
{
    const auto& students = object.Services().Get<StudentSystem>();
    return IsAcademic(stat) ? students.GetStudentsSortedByStat(stat) : students.GetStudentsSortedByAcademicAverage();
}

StudentShortInfoWidget& StudentBoards::SpawnStudentWidget(StudentController& student)
{
    StudentShortInfoWidget& card = _poolStudents.Take();
    card.Initialize();
    card.Refresh(GetStudentData(student));
    // Holds a Ref and not a bare pointer, since the student may be gone by the time of the tap.
    // The listener must then cope with null.
    card.BoardButton().onClick.Call(
        this, [this, shown = Ref<StudentController>(&student)] { onStudentSelected(shown.Get()); });
    return card;
}

StudentShortInfo StudentBoards::GetStudentData(StudentController& student)
{
    // Without a chosen subject, the card shows the student's own best one, although the order
    // comes from the average.
    const eStatType stat = IsAcademic(_filteredType) ? _filteredType : student.Stats().GetHighestAcademitStat();
    StudentShortInfo info{BasicInfoOf(*this, student)};
    info.academicValue = student.Stats().GetStat(stat);
    info.academicIcon =
        object.Services().Get<GameStaticModel>().Require<TavrinStatStaticModel>(ToStringLower(stat)).icon;
    return info;
}

void StudentBoards::SpawnSeparatorLines(const std::vector<StudentShortInfoWidget*>& cards)
{
    _poolSeparatorLines.ReturnAll();
    // Steps through the first card of each row and draws only if another row follows. With rows of
    // 3, 7 cards give lines for 0 and 3 but not for 6, and 6 cards give a single line.
    for (size_t first = 0; first + STUDENTS_PER_ROW < cards.size(); first += STUDENTS_PER_ROW)
    {
        // The lines' parent covers the same rectangle as the cards'.
        RectTransform& card = cards[first]->rect;
        // The position is taken as the card's middle: at y -100 and a height of 80, the top edge
        // is at -60. The line is then set down from that edge by a fixed distance and keeps its
        // own x.
        const float top = card.LocalPosition().y + card.Size().y / 2;
        auto& line = _poolSeparatorLines.Take().Get<RectTransform>();
        line.SetLocalPosition({line.LocalPosition().x, top - SEPARATOR_LINE_DISTANCE_FROM_ROW});
    }
}

void ManagementStudentsSubmenu::Describe(Fields& fields)
{
    fields("studentBoards", _studentBoards)("sheet", _studentFullInfoScreenWidget);
}

void ManagementStudentsSubmenu::InitializeInternal()
{
    _studentBoards->Initialize();
    _studentFullInfoScreenWidget->Initialize(false);
}

void ManagementStudentsSubmenu::DisposeInternal()
{
    _studentBoards->Dispose();
    _studentFullInfoScreenWidget->Dispose();
}

void ManagementStudentsSubmenu::SubscribeToEventsInternal()
{
    Listen(_studentBoards->onStudentSelected, this, &ManagementStudentsSubmenu::OnStudentSelected);
    Listen(object.Services().Get<CalendarService>().onAcademicYearFinish, [this] {
        // A closed menu needs no refresh here, as it gets one before it shows.
        if (object.FindAbove<Menu>()->IsActive())
            Refresh();
    });
}

/// The board follows, so that it has the same numbers as the sheet over it.
void ManagementStudentsSubmenu::OnStudentSelected(StudentController* student)
{
    // The student has gone since the card was made. Refreshing takes the stale card away, and no
    // sheet opens.
    if (!student)
        return Refresh();
    // The sheet is filled before it shows, so it does not appear with the figures of the student
    // before.
    _studentFullInfoScreenWidget->Refresh(GetStudentFullData(*student));
    _studentFullInfoScreenWidget->Show([this] { Refresh(); });
}

StudentFullInfo ManagementStudentsSubmenu::GetStudentFullData(StudentController& student)
{
    const PeopleStatsSubController& stats = student.Stats();
    StudentFullInfo info{BasicInfoOf(*this, student)};
    info.techsValue = stats.GetStat(eStatType::Techs);
    info.scienceValue = stats.GetStat(eStatType::Science);
    info.artsValue = stats.GetStat(eStatType::Arts);
    info.lettersValue = stats.GetStat(eStatType::Letters);
    info.socialsValue = stats.GetStat(eStatType::Socials);
    info.sportsValue = stats.GetStat(eStatType::Sports);
    return info;
}
} // namespace Quendel
