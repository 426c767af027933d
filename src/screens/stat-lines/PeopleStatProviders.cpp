/*
 * Makes the lines that stats panels show for teachers and students. Each provider keeps a
 * reference to its person and reads the stat when it is asked, so a panel only has to refresh to
 * be up to date. The generator functions choose which stats make up a panel and in what order, and
 * create each provider through the container, since a provider needs its injected services before
 * it can answer. Where there is no teacher, the panels get lines that keep icon and name but have
 * no number.
 */
#include "screens/stat-lines/PeopleStatProviders.h"

#include "campus/stats/StatModel.h"
#include "campus/students/StudentController.h"
#include "campus/workers/TeacherController.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/objects/Container.h"
#include "engine/platform/Localization.h"

#include <span>

namespace Quendel
{
namespace
{
using enum eStatType;

/// Its icon and its name are those of the stat's row.
class EmptyStatProvider : public StatProvider
{
public:
    explicit EmptyStatProvider(eStatType statType) : _statType(statType) {}

protected:
    eStatType _statType;

private:
    // Finds the stat's row once and keeps it, as both the icon and the name come from it. Until
    // this has run `_row` is null, and neither may be asked for. A stat without a row throws here,
    // when the line is made, and not later in the middle of drawing a panel.
    void Inject(Container& container) override
    {
        StatProvider::Inject(container);
        _row = container.Get<TavrinStatStaticModelsService>().FindStatStaticModel(ToStringLower(_statType));
        if (!_row)
            throw std::invalid_argument("static-data/stats.json has no row " + ToStringLower(_statType) + " to show");
    }

    std::string GetIconPath() const override { return _row->icon; }
    // A name key "techs" asks for the text UI_TECHS_STAT.
    std::string GetName() const override { return _texts->Get("UI_" + ToUpper(_row->nameKey) + "_STAT"); }
    // The dash isn't an empty text, so HasValues is true for such a line and it stays in view.
    std::string GetAmount() const override { return "-"; }
    eStatType GetStatType() const override { return _statType; }

    const TavrinStatStaticModel* _row = nullptr;
};

class TeacherStatProvider : public EmptyStatProvider
{
public:
    TeacherStatProvider(TeacherController* teacher, eStatType statType, bool clearFormat)
        : EmptyStatProvider(statType), _teacher(teacher), _clearFormat(clearFormat)
    {}

private:
    std::string GetAmount() const override
    {
        // The reference may have become empty since the line was made, and then the value is 0.
        const int value = _teacher ? _teacher->Stats().GetStat(_statType) : 0;
        // Subjects and motivation share the money format, which is why a reader of the number has
        // to expect separators.
        if (_statType != Salary)
            return ReadableMoney(value);
        // The sign is forced, so a wage of 250 and one of -250 both read as a cost of 250.
        const std::string cost = ReadableMoney(-std::abs(value));
        return FormatText(_texts->Get("CM_PER_HOUR", "COMMON"), _clearFormat ? cost : InRed(cost));
    }

    Ref<TeacherController> _teacher;
    // Leaves out the red, for places that colour the text themselves or need it without markup.
    bool _clearFormat;
};

class StudentStatChosenStatProvider : public EmptyStatProvider
{
public:
    StudentStatChosenStatProvider(StudentController& student, eStatType statChosen)
        : EmptyStatProvider(statChosen), _student(&student)
    {}

private:
    std::string GetAmount() const override
    {
        // Written as plain digits, unlike a teacher's stats.
        return std::to_string(_student ? _student->Stats().GetStat(_statType) : 0);
    }

    Ref<StudentController> _student;
};

// Keeps the check for the table row that it inherits, though its icon is fixed and its name is
// left empty.
class StudentMotivationStatProvider : public StudentStatChosenStatProvider
{
public:
    explicit StudentMotivationStatProvider(StudentController& student)
        : StudentStatChosenStatProvider(student, Motivation)
    {}

private:
    std::string GetIconPath() const override { return "icon_motivation"; }
    std::string GetName() const override { return ""; }
};

// Stands apart from the table: it needs no row, and its stat type stays Unknown, because a median
// belongs to no single stat.
class StudentAverageStatProvider : public StatProvider
{
public:
    explicit StudentAverageStatProvider(StudentController& student) : _student(&student) {}

private:
    std::string GetIconPath() const override { return "icon_average"; }
    std::string GetName() const override { return ""; }
    std::string GetAmount() const override
    {
        // The cast drops the fraction, so 61.7 is shown as 61.
        return std::to_string(_student ? static_cast<int>(_student->Stats().GetAcademicMedian()) : 0);
    }

    Ref<StudentController> _student;
};

/// Without a teacher they are empty.
StatProviders LinesOf(TeacherController* teacher, std::span<const eStatType> stats, Container& container)
{
    using namespace StatsProviderGenerator;
    StatProviders lines;
    // The choice falls here because a teacher provider without a teacher would say 0, which looks
    // like a real value, while an empty one says "-".
    for (const eStatType stat : stats)
        lines.push_back(
            teacher ? CreateTeacherStatProvider(teacher, stat, container) : CreateEmptyStat(stat, container));
    return lines;
}

StatProviders ClassroomLines(TeacherController* teacher, const ClassRoomController& classroom)
{
    // The array lives only until LinesOf returns. That is enough, as each line copies its stat and
    // none keeps the span.
    return LinesOf(teacher, std::array{Salary, classroom.MainStat(), Motivation}, classroom.Services());
}
} // namespace

namespace StatsProviderGenerator
{
StatProviders GenerateClassroomStats(ClassRoomController& classroom)
{
    // The teacher may be null here, which gives three lines with a dash.
    return ClassroomLines(classroom.NextOrCurrentTeacher(), classroom);
}

StatProviders GenerateTeacherStats(TeacherController& teacher, Container& container)
{
    // The order is fixed here and doesn't follow GetAcademicStats.
    return LinesOf(&teacher, std::array{Techs, Science, Arts, Letters, Socials, Sports}, container);
}

std::shared_ptr<StatProvider> CreateTeacherStatProvider(
    TeacherController* teacher, eStatType statType, Container& container, bool clearFormat)
{
    // A null teacher is accepted and reads as 0.
    return container.Create<TeacherStatProvider>(teacher, statType, clearFormat);
}

std::shared_ptr<StatProvider> CreateEmptyStat(eStatType statType, Container& container)
{
    return container.Create<EmptyStatProvider>(statType);
}

std::shared_ptr<StatProvider> CreateStudentAverageStatProvider(StudentController& student, Container& container)
{
    return container.Create<StudentAverageStatProvider>(student);
}

std::shared_ptr<StatProvider> CreateStudentMotivationStatProvider(StudentController& student, Container& container)
{
    return container.Create<StudentMotivationStatProvider>(student);
}

std::shared_ptr<StatProvider> CreateStudentStatChosenStatProvider(
    StudentController& student, eStatType statType, Container& container)
{
    return container.Create<StudentStatChosenStatProvider>(student, statType);
}
} // namespace StatsProviderGenerator

namespace TeacherStatProviderGenerator
{
StatProviders GenerateClassroomWithTeacherDisplayerStats(TeacherController& teacher)
{
    const ClassRoomController* classroom = teacher.Teaching().ClassroomAssigned();
    // Passes on this teacher even if another is to follow in the room, which
    // GenerateClassroomStats would show instead.
    return classroom ? ClassroomLines(&teacher, *classroom) : StatProviders();
}

StatProviders GenerateAssignedTeacherPanelStats(TeacherController& teacher, Container& container)
{
    return LinesOf(&teacher, GetAcademicStats(), container);
}
} // namespace TeacherStatProviderGenerator
} // namespace Quendel
