/*
 * Each way to get a student goes through Make, which finds a free id, has the person made, rolls
 * the stats and only then adds the student to the StudentSystem. The callers add what differs: a
 * place in the world, the count of the year, or the saved state.
 */
#include "campus/admission/StudentSpawnService.h"

#include "campus/admission/StatsGenerator.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "engine/data/Log.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
void StudentSpawnService::Inject(Container& container)
{
    container.Fill(_people, _generator, _students, _statistics);
}

StudentController* StudentSpawnService::Make(int visualId, const std::string& templateId)
{
    // Somebody else may hold an id already. With 0 and 1 taken the first student gets 2, and
    // _lastId stands at 3 as the next to try.
    int id = _lastId++;
    while (_people->Find(id))
        id = _lastId++;
    // The cast gives null both when nobody was made and when the template made another kind of
    // person.
    auto* student = dynamic_cast<StudentController*>(_people->Spawn(id, templateId));
    if (!student)
    {
        _people->Despawn(id); // whoever else was made
        LogError("Error: Student controller not created for template id :" + templateId);
        return nullptr;
    }
    student->Model().visualId = visualId;
    for (const auto& [stat, model] : _generator->GenerateStats(eTavrinPeopleType::Student))
        student->Stats().SetStat(ToStat(stat), model.value);
    _students->Add(*student);
    return student;
}

StudentController* StudentSpawnService::SpawnStudent(int visualId)
{
    StudentController* student = Make(visualId);
    if (student)
        student->SpawnInWorld();
    return student;
}

StudentController* StudentSpawnService::CreateStudent(int visualId)
{
    _statistics->SetEnrolledStudentsThisYear(_statistics->GetEnrolledStudentsThisYear() + 1);
    return Make(visualId);
}

StudentController* StudentSpawnService::RestoreStudent(const StudentPersistentModel& saved)
{
    StudentController* student = Make(std::max(saved.visualId, 0));
    if (student)
        student->Load(saved);
    return student;
}
} // namespace Quendel
