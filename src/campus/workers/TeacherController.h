#pragma once

#include "campus/people/PeopleStats.h"
#include "campus/workers/WorkerController.h"

namespace Quendel
{
class ClassRoomController;
class FacultyController;
class TeacherController;

struct TeacherModel : WorkerModel
{
    static constexpr auto UNASSIGNED_CLASSROOM = "NOT_ASSIGNED";

    using WorkerModel::WorkerModel;

    std::string exchangeId; // the server's id of a teacher who was won in a spin
    std::string CurrentAssignedClassroom = UNASSIGNED_CLASSROOM;
    std::string NextAssignedClassroom = UNASSIGNED_CLASSROOM;
    bool IsResting = false;
    Ref<FacultyController> CurrentFaculty; // where its graph last brought it

    bool HasExangeId() const { return !exchangeId.empty(); }
    void SetSalary(float salary) { _salary = salary; }
};

struct TeacherPersistentModel : TavrinPeoplePersistentModel
{
    std::string exchangeId = "";
    float salary = 0;
    std::string assignedClassroom = "NOT_ASSIGNED";
    OrderedMap<std::string, TeacherStatPersistentModel> stats = {}; // by the name of their eStatType

    void Describe(Fields& fields);
};

/// A teacher's classroom. The player chooses the next one at any time; it becomes the current one at the full hour.
class PeopleTeachingSubController
{
public:
    explicit PeopleTeachingSubController(TeacherController& teacher) : _teacher(teacher) {}

    // Each may be none.
    ClassRoomController* ClassroomAssigned() const;
    ClassRoomController* NextClassroom() const;
    SlotController* RestSlot() const;

    bool IsAssociated() const { return ClassroomAssigned() || NextClassroom(); }
    bool HasNextClassroom() const { return NextClassroom() != nullptr; }
    /// It has a classroom, and it is the time for lessons.
    bool IsTeaching() const;

    /// Whoever else was to teach there next hour has no classroom then.
    void AssignClassroom(const std::string& zoneId);
    void UnassignClassroom() { SetNextClassroom(nullptr, TeacherModel::UNASSIGNED_CLASSROOM); }
    /// Each full hour.
    void ApplyCachedClassroom();
    /// To that of the current classroom's faculty.
    void UpdateRestSlot();

    /// What a whole class gives each student; 0 without a classroom.
    float GetTeachingPoints() const;
    int GetMotivationPoints() const;

private:
    void SetNextClassroom(ClassRoomController* classroom, const std::string& zoneId);

    TeacherController& _teacher;
    Ref<ClassRoomController> _classroom, _nextClassroom;
    Ref<SlotController> _restSlot;
};

class TeacherController : public WorkerController
{
public:
    TeacherController(std::unique_ptr<TeacherModel> model, Container& services)
        : WorkerController(std::move(model), services)
    {}

    TeacherModel& Model() const { return static_cast<TeacherModel&>(WorkerController::Model()); }
    PeopleTeachingSubController& Teaching() { return _teaching; }
    const PeopleTeachingSubController& Teaching() const { return _teaching; }
    PeopleStatsSubController& Stats() { return _stats; }
    const PeopleStatsSubController& Stats() const { return _stats; }
    eRarityType Rarity() const { return static_cast<eRarityType>(_stats.GetStat(eStatType::Rarity)); }
    std::pair<eRarityType, eStatType> GetVisualKind() const override
    {
        return {Rarity(), _stats.GetHighestAcademitStat()};
    }

    /// The faculty around the zone that it is associated with, or none.
    FacultyController* AssociatedFaculty();
    /// Puts it on the faculty's first TeacherSpawnPoint. False if there is none.
    bool TeleportTo(const FacultyController& faculty);

    TeacherPersistentModel GenerateSaveModel() const;
    /// Right after it was hired with the record's stats, look and name.
    void LoadDataFromPersistent(const TeacherPersistentModel& saved);

private:
    void InitializeInternal() override;
    void DisposeInternal() override;

    PeopleTeachingSubController _teaching{*this};
    PeopleStatsSubController _stats{*this};
};
} // namespace Quendel
