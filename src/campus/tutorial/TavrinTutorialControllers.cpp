/*
 * Decides for each lesson when it starts, when it counts as done, and what its graph is told about
 * the campus. Every lesson is a small class over a common base that holds the campus services, and
 * it overrides just the questions it has its own answer to. Some keep what they found in
 * ShouldStart in a field for SetVariables to pass on, so for them the start check has to come
 * first, on the same object. CreateTutorialController picks the class by the lesson's id.
 */
#include "campus/tutorial/TavrinTutorialControllers.h"

#include "campus/competitions/CompetitionSystem.h"
#include "campus/energy/Energy.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/research/ScheduleUnlocks.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentSystem.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "campus/tutorial/TavrinTutorialsHelper.h"
#include "campus/tutorial/TutorialsService.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/Rector.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/GameObject.h"
#include "world/graphs/Fsm.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>
#include <array>

namespace Quendel
{
namespace
{
// The first four are zone ids and must match the campus exactly. The collider's name is merely
// handed to the graph.
constexpr auto FACULTY = "T_FACULTY_PHILOSOPHY", FIRST_CLASSROOM = "T_CLASSROOM_THEORY_PHILOSOPHY_1",
               SECOND_CLASSROOM = "T_CLASSROOM_THEORY_PHILOSOPHY_2",
               BLACKBOARD = "T_CLASSROOM_THEORY_PHILOSOPHY_1_BOARD",
               FACULTY_COLLIDER = "pos_faculty_philosophy_tutorial_collider";

/// What the lessons ask of the campus.
class TavrinTutorialController : public TutorialController
{
protected:
    using Strings = std::initializer_list<std::pair<std::string_view, std::string>>;

    // Sets globals of the machine. The names on the left are those the graph must use, so rename
    // them in both places.
    static void SetStrings(Fsm& machine, Strings values)
    {
        for (const auto& [name, value] : values)
            machine.SetGlobalString(name, value);
    }

    TavrinZoneController* Zone(std::string_view id) const { return _zones->Find<TavrinZoneController>(id); }
    // A zone that doesn't exist counts as not built. VisualOf has no such answer: it needs both
    // the zone and its view.
    bool IsBuilt(std::string_view id) const { return Zone(id) && Zone(id)->IsBuilt(); }
    /// The name of its object in the scene.
    std::string VisualOf(std::string_view id) const { return Zone(id)->View()->object.name; }

    CompetitionSystem* _competitions = nullptr;
    CurrencyService* _currency = nullptr;
    EnergyService* _energy = nullptr;
    GraduateSystem* _graduates = nullptr;
    RectorService* _rector = nullptr;
    TavrinScheduleUnlockedProvider* _schedule = nullptr;
    TavrinStatisticsFacade* _statistics = nullptr;
    StudentSystem* _students = nullptr;
    WorkersSystem* _workers = nullptr;
    ZonesSystem* _zones = nullptr;

private:
    // This override hides the base's Inject, which therefore has to be called by hand to fill the
    // base's own fields.
    void Inject(Container& container) override
    {
        TutorialController::Inject(container);
        container.Fill(_competitions, _currency, _energy, _graduates, _rector, _schedule, _statistics, _students);
        container.Fill(_workers, _zones);
    }
};

class Intro_TutorialController : public TavrinTutorialController
{
    // Either one is enough here, whereas the building lesson asks for both. With the blackboard
    // alone, this lesson is over and that one is still to be taught.
    bool ShouldBeCompleted() override { return IsBuilt(BLACKBOARD) || IsBuilt(SECOND_CLASSROOM); }
};

class BuildClass_TutorialController : public TavrinTutorialController
{
    bool ShouldBeCompleted() override { return IsBuilt(BLACKBOARD) && IsBuilt(SECOND_CLASSROOM); }

    void SetVariables(Fsm& machine) override
    {
        // Both classrooms need a view here even while unbuilt, because VisualOf reads the name of
        // the view's object.
        SetStrings(machine,
            {{"FACULTY_ID", FACULTY}, {"FACULTY_TUTORIAL_COLLIDER", FACULTY_COLLIDER},
                {"FIRST_CLASSROOM_ID", FIRST_CLASSROOM}, {"FIRST_CLASSROOM_VISUAL", VisualOf(FIRST_CLASSROOM)},
                {"SECOND_CLASSROOM_ID", SECOND_CLASSROOM}, {"SECOND_CLASSROOM_VISUAL", VisualOf(SECOND_CLASSROOM)},
                {"BLACKBOARD_ID", BLACKBOARD}, {"BUILD_BUTTON", "BuildButton"}, {"BACK_BUTTON", "ExtendedBackButton"},
                {"CLOSE_BUTTON", "ExtendedCloseButton"}, {"COMPLETE_BUTTON", "CompleteButton"},
                {"BUY_BUTTON", "BuyButton"}});
        // The lesson can begin with half its work done, as it takes both buildings to complete it.
        // This flag and the next tell the graph which half.
        machine.SetGlobalBool("BLACKBOARD_ALREADY_BUILT", IsBuilt(BLACKBOARD));
        // False for a finished classroom, whatever IsBuilding says of it.
        machine.SetGlobalBool(
            "CLASSROOM_BEING_BUILT", !IsBuilt(SECOND_CLASSROOM) && Zone(SECOND_CLASSROOM)->IsBuilding());
    }
};

class HireTeacher_TutorialController : public TavrinTutorialController
{
    /// The lesson ends with the first students, and nobody else calls them: a teacher alone is not enough.
    bool ShouldBeCompleted() override { return !_students->Students().empty(); }

    void SetVariables(Fsm& machine) override
    {
        SetStrings(machine,
            {{"FACULTY_ID", FACULTY}, {"FACULTY_TUTORIAL_COLLIDER", FACULTY_COLLIDER},
                {"FIRST_CLASSROOM_ID", FIRST_CLASSROOM}, {"FIRST_CLASSROOM_VISUAL", VisualOf(FIRST_CLASSROOM)},
                {"TEACHERS_BUTTON", "TeachersMenu"}, {"MAKE_OFFER_BUTTON", "MakeOfferButton"},
                {"TEACHER_TAB", "TeacherTabulationButton"}, {"ASSIGN_BUTTON", "AssignButton"},
                {"ASSIGN_BUTTON_2", "AssignTeacherButton"}});
        const auto teachers = _workers->Teachers();
        // Without teachers both flags are false, since any_of finds nothing in an empty list. A
        // teacher hired for another classroom gives true here and false for the assignment.
        machine.SetGlobalBool("TEACHER_ALREADY_HIRED", !teachers.empty());
        machine.SetGlobalBool("TEACHER_ALREADY_ASSIGNED", std::ranges::any_of(teachers, &TeachesInFirstClassroom));
    }

    // An assignment that is still to take effect counts like the present one, so a teacher isn't
    // asked for twice. The present one may be null, when the teacher has no classroom.
    static bool TeachesInFirstClassroom(TeacherController* teacher)
    {
        const ClassRoomController* now = teacher->Teaching().ClassroomAssigned();
        return teacher->Model().NextAssignedClassroom == FIRST_CLASSROOM || (now && now->Id() == FIRST_CLASSROOM);
    }
};

// Narrows the base's answer: a lesson that the base calls completed stays open until a rector is
// selected, and a rector alone doesn't complete it either.
class NameCampus_TutorialController : public TavrinTutorialController
{
    /// A campus that has its name and no rector is asked for one.
    bool IsCompleted() const override { return TutorialController::IsCompleted() && _rector->HasRectorSelected(); }
};

class StatLimit_TutorialController : public TavrinTutorialController
{
    static constexpr double TOTAL_EXTRA_STAT = 60;

    bool ShouldStart() override
    {
        // The first faculty to reach the limit gives the lesson its name, even if a later one has
        // more. Exactly 60 is enough.
        for (const FacultyController* faculty : _zones->Find<FacultyController>())
            if (faculty->Stats().TotalExtraStatWithBonus() >= TOTAL_EXTRA_STAT)
            {
                _facultyName = faculty->Name();
                return true;
            }
        return false;
    }
    // Empty until ShouldStart has returned true. This goes through SetString and not through the
    // global setter behind SetStrings, so the graph's variable has to be of that kind.
    void SetVariables(Fsm& machine) override { machine.SetString("FACULTY_NAME", _facultyName); }

    std::string _facultyName;
};

class VaultFull_TutorialController : public TavrinTutorialController
{
    static constexpr double MONEY_TO_START = 7500;

    // Strictly more: 7500 doesn't start the lesson and 7501 does. The limits for stats and energy,
    // in contrast, are already met by the exact number.
    bool ShouldStart() override { return _currency->MoneyAmount() > MONEY_TO_START; }
    void SetVariables(Fsm& machine) override
    {
        // Made a string once, for the value in the list and for VisualOf, which needs the
        // rectorate to have a view.
        const std::string rectorate(TavrinZonesConstants::RECTORATE_ID);
        SetStrings(machine, {{"RECTORATE_ID", rectorate}, {"RECTORATE_VISUAL", VisualOf(rectorate)}});
    }
};

class Graduate_TutorialController : public TavrinTutorialController
{
    /// Their contest may still run, and then the lesson would point at a card that doesn't open.
    bool ShouldBeCompleted() override { return _statistics->GetParticipatedCompetitions() > 0; }
    bool ShouldStart() override
    {
        const CompetitionController* contest = _competitions->FindFirstContest();
        // The cost is noted now, while the contest is at hand, as SetVariables doesn't look for it
        // again. Any fraction is cut off, because the graph takes it as an int.
        if (contest)
            _competitionMoney = static_cast<int>(contest->Model().cost);
        return contest != nullptr;
    }
    void SetVariables(Fsm& machine) override
    {
        SetStrings(machine,
            {{"COMPETITION_BUTTON", "CompetitionButton"}, {"COMPETITION_WIDGET", "CompetitionWidget"},
                {"GRADUATE_SLOT_WIDGET", "UnassignedGraduateSlotWidget"}, {"GRADUATE_WIDGET", "BoardButton"},
                {"PARTICIPATE_BUTTON", "ParticipateButton"}, {"CLOSE_BUTTON", "CloseButton"},
                {"COMPETITIONS_TAB_BUTTON", "CompetitionsTabButton"}});
        // Still 0 if no ShouldStart on this object has found a contest.
        machine.SetGlobalInt("COMPETITION_MONEY", _competitionMoney);
    }

    int _competitionMoney = 0;
};

class Energy_TutorialController : public TavrinTutorialController
{
    static constexpr int ENERGY_TRIGGER_AMOUNT = 125;

    // Compares what is consumed, not what is left or produced, so building more supply doesn't put
    // the lesson off.
    bool ShouldStart() override { return _energy->EnergyConsumed() >= ENERGY_TRIGGER_AMOUNT; }
    void SetVariables(Fsm& machine) override { SetStrings(machine, {{"ENERGY_HEADER_BUTTON", "EnergyPlusButton"}}); }
};

class Schedule_TutorialController : public TavrinTutorialController
{
    // Just the start is decided here; completion and variables are left to the base.
    bool ShouldStart() override { return _schedule->IsUserDefinedSchedulesUnlocked(); }
};

class Library_TutorialController : public TavrinTutorialController
{
    // A library still under construction is not enough.
    bool ShouldStart() override { return IsBuilt(TavrinZonesConstants::LIBRARY_ID); }
};

// Gives all lessons one function type, returning the base, so that their addresses fit in one
// array.
template <class Controller>
std::unique_ptr<TutorialController> Create(Container& container)
{
    return container.Create<Controller>();
}
} // namespace

std::unique_ptr<TutorialController> CreateTutorialController(eTavrinTutorial id, Container& container)
{
    // The id's number is the index, so the order must be that of eTavrinTutorial: value 0 makes
    // the Intro controller, value 1 BuildClass. Whoever adds or moves a lesson has to do it in
    // both places, or ids silently get another lesson's controller. An id beyond the end makes
    // at() throw std::out_of_range.
    static constexpr std::array all{&Create<Intro_TutorialController>, &Create<BuildClass_TutorialController>,
        &Create<HireTeacher_TutorialController>, &Create<NameCampus_TutorialController>,
        &Create<StatLimit_TutorialController>, &Create<VaultFull_TutorialController>,
        &Create<Graduate_TutorialController>, &Create<Energy_TutorialController>, &Create<Schedule_TutorialController>,
        &Create<Library_TutorialController>};
    return all.at(static_cast<size_t>(id))(container);
}

void InstallTutorials(Container& container)
{
    // The controllers themselves are not bound; CreateTutorialController makes a new one at each
    // call.
    container.Bind<TutorialsService>();
    container.Bind<TavrinTutorialProgressService>();
    container.Bind<TavrinTutorialsHelper>();
}
} // namespace Quendel
