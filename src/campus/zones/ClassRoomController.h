#pragma once

#include "campus/stats/StatType.h"
#include "campus/zones/TavrinZoneController.h"

namespace Quendel
{
class StudentController;
class TeacherController;

/// A building whose classrooms teach one subject.
class FacultyController : public TavrinZoneController
{
public:
    using TavrinZoneController::TavrinZoneController;

    eStatType MainStat() const { return ToStat(Model().row.mainStat); }
};

struct ClassRoomModel : TavrinZoneModel
{
    static constexpr int NO_TEACHER_ID = -1;

    using TavrinZoneModel::TavrinZoneModel;

    int TeacherAssociatedId = 0;

    void AssignTeacher(int teacherId) { TeacherAssociatedId = teacherId; }
    void UnassignTeacher() { TeacherAssociatedId = NO_TEACHER_ID; }
};

/// Which classes somebody asks about. What will be over by then doesn't keep a room from holding them.
enum class eClasses
{
    Now,
    AfterRepairs, // a janitor soon mends the room
    AfterWorks, // in the days to come, construction has ended too
};

/// A room of a faculty. A class is no object: it runs from each student's arrival until the hour ends it
/// (students/ClassTime.h).
class ClassRoomController : public TavrinZoneController
{
public:
    static constexpr auto CLASS_ENDED_EVENT = "CLASS_ENDED", FALL_ASLEEP_EVENT = "FALL_ASLEEP";

    ClassRoomController(std::unique_ptr<ClassRoomModel> model, Container& services)
        : TavrinZoneController(std::move(model), services)
    {}

    ClassRoomModel& Model() const { return static_cast<ClassRoomModel&>(TavrinZoneController::Model()); }
    /// None for a room that stands in no faculty; its subject is Unknown then, and nobody learns in it.
    FacultyController* Faculty() const { return dynamic_cast<FacultyController*>(Parent()); }
    eStatType MainStat() const { return Faculty() ? Faculty()->MainStat() : eStatType::Unknown; }

    /// The one answer to whether a class can be held here, for students, teachers, signs, menus and the time away: a
    /// new rule that closes classrooms belongs here. Ask for the teacher apart: some mean this hour's, others the next
    /// one.
    bool CanHold(eClasses classes) const;

    // Who teaches here in this hour, and who from the next on. Each may be none.
    TeacherController* CurrentTeacher();
    TeacherController* NextTeacher() const { return FindTeacherForNextClass(); }
    TeacherController* FindTeacherForNextClass() const;
    TeacherController* NextOrCurrentTeacher();

    /// Nobody learns more here than the teacher knows, or the faculty can teach.
    float GetLearningCap(TeacherController& teacher) const;
    // Both multiply.
    float GetLearningBonus() const;
    float GetFatigueBonus() const;

    /// Nothing without a teacher.
    void FinishCurrentClass();
    /// Who has sat here for `classDuration` learns in full. All are told CLASS_ENDED, also those still on their way.
    void ImpartClass(
        TeacherController& teacher, const std::vector<StudentController*>& students, int endTime, int classDuration);
    void CheckStudentsAsleep();

private:
    std::vector<StudentController*> AssignedStudents();
};
} // namespace Quendel
