#pragma once

#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class PeopleSystem;
class StatsGeneratorService;
class StudentController;
class StudentSystem;
class TavrinStatisticsFacade;
struct StudentPersistentModel;

/// Makes the campus's students, with the stats that the cut-off mark gives. Their ids only grow.
class StudentSpawnService : public Service
{
public:
    static constexpr auto TEMPLATE = "TAVRIN_STUDENT";

    // Each may give none. A visual id of 0 leaves the look to chance.
    /// In the world, where it waits for TramWakeUp or LOAD.
    StudentController* SpawnStudent(int visualId);
    /// Out of the world; it counts as enrolled this year.
    StudentController* CreateStudent(int visualId);
    /// Out of the world; it doesn't count.
    StudentController* RestoreStudent(const StudentPersistentModel& saved);
    /// As little. None, with an error, if the row is not a student's.
    StudentController* Make(int visualId, const std::string& templateId = TEMPLATE);

private:
    void Inject(Container& container) override;

    PeopleSystem* _people = nullptr;
    StatsGeneratorService* _generator = nullptr;
    StudentSystem* _students = nullptr;
    TavrinStatisticsFacade* _statistics = nullptr;
    int _lastId = 0;
};
} // namespace Quendel
