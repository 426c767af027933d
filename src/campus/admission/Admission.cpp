/*
 * Works out how many students apply and how many are admitted, then makes them. The cut-off mark
 * shapes the stats of one sample student; the campus's prestige against that student's gives the
 * applications, and the free seats limit the admissions. GetAdmissions tries another mark by the
 * same path, and AdmitNewStudents turns the result into students.
 */
#include "campus/admission/Admission.h"

#include "campus/admission/StatsGenerator.h"
#include "campus/admission/StudentSpawnService.h"
#include "campus/prestige/Prestige.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/zones/ZoneStats.h"
#include "engine/platform/Settings.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
void AdmissionSettings::Describe(Fields& fields)
{
    fields("InitialCutOff", InitialCutOff);
}

void StudentAdmissionService::Inject(Container& container)
{
    _services = &container;
    SetCutOff(container.Get<Settings>().Get<AdmissionSettings>().InitialCutOff);
}

void StudentAdmissionService::SetCutOff(int cutOff)
{
    _cutOff = std::clamp(cutOff, 1, MAX_CUT_OFF);
}

void StudentAdmissionService::Load(int saved)
{
    // 0 keeps the mark that Inject took from the settings; SetCutOff would turn it into 1.
    if (saved != 0)
        SetCutOff(saved);
}

Admissions StudentAdmissionService::GetCurrentAdmissions()
{
    const StatModels student =
        _services->Get<StatsGeneratorService>().GenerateStats(eTavrinPeopleType::Student, CUTOFF_STATS_GENERATOR_TYPE);
    const StatModel* prestige = student.Find(TavrinStatStaticModelsService::STAT_PRESTIGE_ID);
    return CalculateAdmissions(static_cast<float>(_services->Get<PrestigeProvider>().GetCurrentPrestige()),
        prestige ? prestige->value : 0, StudentCap(_services->Get<ZonesSystem>()), EnrolledStudentsWithotGraduated());
}

Admissions StudentAdmissionService::GetAdmissions(int trialCutOff)
{
    const int current = _cutOff;
    // The generator reads the mark through CutOff(), so the trial has to stand in _cutOff while
    // the sample is drawn. A trial outside the range counts as its nearest limit: 600 is tried as
    // 500.
    SetCutOff(trialCutOff);
    const Admissions trial = GetCurrentAdmissions();
    _cutOff = current;
    return trial;
}

int StudentAdmissionService::EnrolledStudentsWithotGraduated() const
{
    return static_cast<int>(std::ranges::count_if(_services->Get<StudentSystem>().Students(),
        [](const StudentController* student) { return !student->Calendar().Graduate(); }));
}

void StudentAdmissionService::AdmitNewStudents()
{
    const int admissions = std::max(GetCurrentAdmissions().admissions, 0);
    for (int i = 0; i < admissions; ++i)
        if (_services->Get<StudentSystem>().StudentsSpawned())
            AdmitByTram();
        else
            _services->Get<StudentSpawnService>().CreateStudent(0);
    // CreateStudent has already added each of its students to this number and SpawnStudent has
    // not, so it is set after the loop: both ways then end at the same count.
    _services->Get<TavrinStatisticsFacade>().SetEnrolledStudentsThisYear(admissions);
    onStudentsAdmitted();
}

void StudentAdmissionService::AdmitByTram()
{
    if (StudentController* student = _services->Get<StudentSpawnService>().SpawnStudent(0))
    {
        student->Model().NewStudent = true;
        student->Sleep().SetSleep(true);
        if (student->View())
            student->View()->Hide();
    }
}

Admissions CalculateAdmissions(float campusPrestige, int studentPrestige, int seats, int enrolled)
{
    constexpr float most = StudentAdmissionService::MAX_ADMISSIONS;
    // The lowest marks give students without any prestige: they are content with every campus.
    const float excess =
        studentPrestige > 0 ? (campusPrestige / static_cast<float>(studentPrestige) * 100 - 100) / 100 : most;
    // With prestige 300 against 100 and 100 seats the excess is 2, so 200 apply; at 50 against 100
    // it is -0.5, and nobody does. The limits come before the cast, since a float beyond the range
    // of int has no defined result.
    const int applications = static_cast<int>(std::clamp(excess * static_cast<float>(seats), 0.f, most));
    return {applications, std::min(applications, seats - enrolled)};
}

void InstallAdmission(Container& container)
{
    container.Bind<StatsGeneratorService>();
    container.Bind<StudentSpawnService>();
    container.Bind<StudentAdmissionService>();
}
} // namespace Quendel
