/*
 * Decides whether a classroom can hold a class, finds its teacher and students, and turns the
 * teaching into learned points. FinishCurrentClass gathers the assigned people, the game time and
 * the full duration for ImpartClass, which weighs each student's attendance against the learning
 * cap and the bonuses. A student gets the results first and CLASS_ENDED after them.
 * CheckStudentsAsleep stands apart and only sends an event to tired students.
 */
#include "campus/zones/ClassRoomController.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSettings.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/workers/WorkersSystem.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Random.h"
#include "engine/platform/Settings.h"

#include <cmath>

namespace Quendel
{
// A room that isn't built never passes. Beyond that, works and damage both stop Now, works alone
// stop AfterRepairs, and neither stops AfterWorks.
bool ClassRoomController::CanHold(eClasses classes) const
{
    return IsBuilt() && (classes == eClasses::AfterWorks || !IsBuilding()) &&
        (classes != eClasses::Now || !Model().broken);
}

TeacherController* ClassRoomController::CurrentTeacher()
{
    return dynamic_cast<TeacherController*>(AssignedPeople().FindFirstAssignedForType(eTavrinPeopleType::Teacher));
}

TeacherController* ClassRoomController::NextOrCurrentTeacher()
{
    TeacherController* next = NextTeacher();
    return next ? next : CurrentTeacher();
}

// Asks the teachers, not the room: the first whose next classroom is this one. Without a workers
// system there is none.
TeacherController* ClassRoomController::FindTeacherForNextClass() const
{
    if (const auto* workers = Services().Find<WorkersSystem>())
        for (TeacherController* teacher : workers->Teachers())
            if (teacher->Teaching().NextClassroom() == this)
                return teacher;
    return nullptr;
}

std::vector<StudentController*> ClassRoomController::AssignedStudents()
{
    std::vector<StudentController*> students;
    for (TavrinPeopleController* person : AssignedPeople().FindPeopleAssignedForType(eTavrinPeopleType::Student))
        students.push_back(static_cast<StudentController*>(person));
    return students;
}

// The lower of two limits: a teacher with 60 in the subject at a faculty that can teach 45 gives
// 45.
float ClassRoomController::GetLearningCap(TeacherController& teacher) const
{
    if (!Faculty())
        return 0;
    return std::min(static_cast<float>(teacher.Stats().GetStat(MainStat())),
        static_cast<float>(Faculty()->Stats().TotalExtraStatWithBonus()));
}

float ClassRoomController::GetLearningBonus() const
{
    const auto& bonuses = Services().Get<BonusRuntimeModel>();
    return bonuses.GetBonusMultiplier(bonuses.FacultyLearningBonus, Faculty() ? Faculty()->Id() : "") *
        bonuses.GetBonusMultiplier(bonuses.StatLearningBonus, MainStat());
}

// The reliefs add up before they divide: 0.15 and 0.1 give 1 / 1.25, so a class tires 0.8 times as
// much.
float ClassRoomController::GetFatigueBonus() const
{
    const auto& bonuses = Services().Get<BonusRuntimeModel>();
    const float relief =
        bonuses.GetBonusAdditiveFloat(bonuses.FacultyClassroomEnergyBonus, Faculty() ? Faculty()->Id() : "") +
        bonuses.GetBonusAdditiveFloat(bonuses.StatClassroomEnergyBonus, MainStat()) +
        bonuses.ClassroomEnergyBonus.AdditiveBonusFloat();
    return 1 / (1 + relief);
}

void ClassRoomController::FinishCurrentClass()
{
    if (TeacherController* teacher = CurrentTeacher())
        ImpartClass(*teacher, AssignedStudents(), Services().Get<TimeService>().GameTime(),
            Services().Get<Settings>().Get<ClassroomSettings>().timeInClassForTotalLearning);
}

void ClassRoomController::ImpartClass(
    TeacherController& teacher, const std::vector<StudentController*>& students, int endTime, int classDuration)
{
    const eStatType subject = MainStat();
    const float cap = GetLearningCap(teacher), bonus = GetLearningBonus();
    const float points = teacher.Teaching().GetTeachingPoints();
    const int motivation = teacher.Teaching().GetMotivationPoints();
    const float fatigue = Services().Get<TeachingManagementService>().FatigueModifier() * GetFatigueBonus();
    for (StudentController* student : students)
    {
        if (student->Model().HasArrivedToClass)
        {
            const float attendance = Attendance(student->Model().StartClassTime, endTime, classDuration);
            const float room = cap - static_cast<float>(student->Stats().GetStat(subject));
            // With 10 points, attendance 0.5 and bonus 1.2 a student would gain 6, but at 47 under
            // a cap of 50 there is room for 3. Over the cap the room is negative, and the outer
            // max keeps the student from losing points. The cast drops fractions.
            const int learned = static_cast<int>(std::max(std::min(points * attendance * bonus, room), 0.f));
            student->ApplyClassResults(subject, attendance, learned, motivation, fatigue);
        }
        student->SendEvent(CLASS_ENDED_EVENT);
    }
    // Looked up anew: the teacher assigned to the room is told, who needn't be the `teacher`
    // passed in.
    if (TeacherController* current = CurrentTeacher())
        current->SendEvent(CLASS_ENDED_EVENT);
}

void ClassRoomController::CheckStudentsAsleep()
{
    const auto& settings = Services().Get<Settings>().Get<ClassroomSettings>();
    // A random number is drawn just for students who are present and tired, and anew at each call,
    // so more frequent calls put more of them to sleep.
    for (StudentController* student : AssignedStudents())
        if (student->Model().HasArrivedToClass &&
            student->Stats().GetStat(eStatType::Energy) < settings.energyThreshold &&
            Services().Get<Random>().Number() < settings.sleepInClassProbability)
            student->SendEvent(FALL_ASLEEP_EVENT);
}
} // namespace Quendel
