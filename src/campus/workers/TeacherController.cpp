/*
 * Keeps a teacher's classroom in two stages and derives from it where the teacher rests and what a
 * lesson is worth. A choice goes into the next classroom, and ApplyCachedClassroom turns it into
 * the current one. Teaching, points and the rest slot depend on the current one, while the
 * classroom bubbles are refreshed when the next one changes. Saving and loading go through the
 * next classroom as well.
 */
#include "campus/workers/TeacherController.h"

#include "campus/schedule/Schedule.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/data/Log.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
// Accepts no zone and then returns no faculty, so callers can pass an association unchecked.
FacultyController* FacultyAround(const TavrinZoneController* zone)
{
    return zone ? zone->Hierarchy().FindParent<FacultyController>() : nullptr;
}

SlotController* SpawnPointOf(const FacultyController& faculty)
{
    return faculty.Slots().FindSlot(SlotOf(eSlotType::TeacherSpawnPoint));
}
} // namespace

void TeacherPersistentModel::Describe(Fields& fields)
{
    TavrinPeoplePersistentModel::Describe(fields);
    fields("exchangeId", exchangeId)("salary", salary)("assignedClassroom", assignedClassroom)("stats", stats);
}

ClassRoomController* PeopleTeachingSubController::ClassroomAssigned() const
{
    return _classroom;
}

ClassRoomController* PeopleTeachingSubController::NextClassroom() const
{
    return _nextClassroom;
}

SlotController* PeopleTeachingSubController::RestSlot() const
{
    // A slot without a view counts as none, because callers go straight to the view's position.
    return _restSlot && _restSlot->View() ? _restSlot.Get() : nullptr;
}

bool PeopleTeachingSubController::IsTeaching() const
{
    const int now = _teacher.Services().Get<TimeService>().GameTime();
    return _classroom &&
        _teacher.Services().Get<TavrinScheduleService>().IsScheduleEventActive(eScheduleType::study, now);
}

void PeopleTeachingSubController::AssignClassroom(const std::string& zoneId)
{
    auto* classroom = _teacher.Services().Get<ZonesSystem>().Find<ClassRoomController>(zoneId);
    // The previous choice is withdrawn before this one is entered. If A teaches in a room and B is
    // assigned to it, A loses it as next but keeps it as current until the classrooms are applied.
    if (TeacherController* other = classroom ? classroom->NextTeacher() : nullptr)
        other->Teaching().UnassignClassroom();
    SetNextClassroom(classroom, zoneId);
}

void PeopleTeachingSubController::SetNextClassroom(ClassRoomController* classroom, const std::string& zoneId)
{
    ClassRoomController* before = std::exchange(_nextClassroom, classroom);
    _teacher.Model().NextAssignedClassroom = zoneId;
    // Both the room that was given up and the new one are refreshed, after the reference and the
    // model have changed. Either may be none.
    for (ClassRoomController* changed : {before, classroom})
        if (changed)
            changed->ZoneWidgets().RefreshBubbleProfessor();
}

void PeopleTeachingSubController::ApplyCachedClassroom()
{
    // The next classroom isn't cleared, so without a new choice the teacher keeps the same room
    // hour after hour.
    _teacher.Model().CurrentAssignedClassroom = _teacher.Model().NextAssignedClassroom;
    _classroom = _nextClassroom;
    _teacher.ZoneAssociated().AssociateZone(_classroom);
}

void PeopleTeachingSubController::UpdateRestSlot()
{
    // On this and the two failures below, the former rest slot stays in place.
    if (!_classroom)
        return;
    const FacultyController* faculty = FacultyAround(_classroom);
    if (!faculty)
        return LogError("No assigned classroom, can't assign a valid restslot");
    SlotController* slot = SpawnPointOf(*faculty);
    if (!slot)
        return LogError("The faculty does not have a valid teacher slot point.");
    _restSlot = slot;
}

float PeopleTeachingSubController::GetTeachingPoints() const
{
    if (!_classroom)
        return 0;
    const int points = _teacher.Stats().GetDeltaPointsForSubject(_classroom->MainStat());
    // The modifier is a share on top of the points: 0.5 turns 10 points into 15, and 0 leaves them
    // at 10.
    return (_teacher.Services().Get<TeachingManagementService>().SubjectModifier() + 1) * static_cast<float>(points);
}

int PeopleTeachingSubController::GetMotivationPoints() const
{
    return _classroom ? _teacher.Stats().GetDeltaPointsForSubject(eStatType::Motivation) : 0;
}

void TeacherController::InitializeInternal()
{
    WorkerController::InitializeInternal();
    _stats.Initialize();
}

void TeacherController::DisposeInternal()
{
    // Gives up the next classroom first, so that its bubble is refreshed before the teacher is
    // taken down.
    _teaching.UnassignClassroom();
    WorkerController::DisposeInternal();
    _stats.Dispose();
}

FacultyController* TeacherController::AssociatedFaculty()
{
    return FacultyAround(ZoneAssociated().AssociatedZone());
}

bool TeacherController::TeleportTo(const FacultyController& faculty)
{
    const SlotController* slot = SpawnPointOf(faculty);
    if (slot)
        Navigation().Teleport(slot->View()->Position(), slot->View()->Rotation());
    return slot != nullptr;
}

TeacherPersistentModel TeacherController::GenerateSaveModel() const
{
    TeacherPersistentModel saved{TavrinPeoplePersistentModel::Of(Model())};
    saved.exchangeId = Model().exchangeId;
    saved.salary = Model().Salary();
    // Saves the next classroom, not the current one. If these are room 2 and room 1, the loaded
    // teacher has room 2 as both, because loading applies it at once.
    saved.assignedClassroom = Model().NextAssignedClassroom;
    for (const auto& [type, value] : _stats.GetAllStats())
        saved.stats[std::string(NameOf(type))] = {value, _stats.GetDeltaPointsForSubject(type)};
    return saved;
}

void TeacherController::LoadDataFromPersistent(const TeacherPersistentModel& saved)
{
    // A negative salary in the record becomes 0.
    Model().SetSalary(std::max(saved.salary, 0.f));
    Model().exchangeId = saved.exchangeId;
    _teaching.AssignClassroom(saved.assignedClassroom);
    _teaching.ApplyCachedClassroom();
}
} // namespace Quendel
