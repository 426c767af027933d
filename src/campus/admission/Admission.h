#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class Fields;

struct AdmissionSettings
{
    int InitialCutOff = 1;

    void Describe(Fields& fields);
};

struct Admissions
{
    int applications = 0;
    int admissions = 0; // negative while there are more students than seats
};

/// Who comes at the new year. A higher cut-off mark brings better students, and fewer: they apply as far as the
/// campus's prestige exceeds their own, and at twice theirs there are as many as it has seats.
class StudentAdmissionService : public Service
{
public:
    /// After each new year's admission, even of nobody.
    Event<> onStudentsAdmitted;

    static constexpr int MAX_CUT_OFF = 500, MAX_ADMISSIONS = 1000;
    static constexpr auto CUTOFF_STATS_GENERATOR_TYPE = "cutoff";

    int CutOff() const { return _cutOff; }
    /// Kept between 1 and the maximum.
    void SetCutOff(int cutOff);

    /// Each call draws anew the student with whom the campus is compared.
    Admissions GetCurrentAdmissions();
    /// What another cut-off would bring.
    Admissions GetAdmissions(int trialCutOff);
    /// Those who gave up take a seat until they have left.
    int EnrolledStudentsWithotGraduated() const;

    /// At the new year: new students fill the free seats. They come by tram, or later with all the others if nobody
    /// is in the world yet.
    void AdmitNewStudents();

    int Save() const { return _cutOff; }
    /// A save that has no mark has 0.
    void Load(int saved);

private:
    void Inject(Container& container) override;
    void AdmitByTram();

    Container* _services = nullptr;
    int _cutOff = 0;
};

/// The rule itself.
Admissions CalculateAdmissions(float campusPrestige, int studentPrestige, int seats, int enrolled);

/// Admission, and the making of students.
void InstallAdmission(Container& container);
} // namespace Quendel
