#pragma once

#include "campus/statistics/Statistics.h"

namespace Quendel
{
/// The one place that forms the ids of the campus's statistics. Prerequisites and quests in static-data/ name them, and
/// saves hold them, so none may change.
class TavrinStatisticsFacade : public Service
{
public:
    void Initialize() { ResetThisYearValues(); }
    /// Those who graduated and gave up "this year" are counted for the summary at midnight, from 0 with each start of
    /// the game and each game day. A quest or a prerequisite must not ask for them.
    void ResetThisYearValues();
    /// Before its new students come; there may be none.
    void BeginAcademicYear();

    int GetCompetitionsWon() const { return _statistics->GetInt("COMPETITIONS_WON"); }
    void SetCompetitionsWon(int value) { _statistics->SetInt("COMPETITIONS_WON", value); }
    int GetParticipatedCompetitions() const { return _statistics->GetInt("COMPETITIONS_PARTICIPATED"); }
    void SetParticipatedCompetitions(int competitionsTotal)
    {
        _statistics->SetInt("COMPETITIONS_PARTICIPATED", competitionsTotal);
    }
    double GetMoneyWonInCompetitions() const { return _statistics->GetDouble("COMPETITIONS_MONEY_WON"); }
    void SetMoneyWonInCompetitions(double money) { _statistics->SetDouble("COMPETITIONS_MONEY_WON", money); }
    void AddMoneyWonInCompetitions(double money) { _statistics->AddDouble("COMPETITIONS_MONEY_WON", money); }

    int GetGraduatedStudents() const { return _statistics->GetInt("GRADUATED_STUDENTS"); }
    void SetGraduatedStudents(int students) { _statistics->SetInt("GRADUATED_STUDENTS", students); }
    void AddGraduatedStudents(int students) { _statistics->AddInt("GRADUATED_STUDENTS", students); }
    int GetGraduatedStudentsThisYear() const { return _statistics->GetInt("GRADUATED_STUDENTS_THIS_YEAR"); }
    void SetGraduatedStudentsThisYear(int students) { _statistics->SetInt("GRADUATED_STUDENTS_THIS_YEAR", students); }
    int GetGivenUpStudentsThisYear() const { return _statistics->GetInt("GIVEN_UP_STUDENTS_THIS_YEAR"); }
    void SetGivenUpStudentsThisYear(int students) { _statistics->SetInt("GIVEN_UP_STUDENTS_THIS_YEAR", students); }
    int GetEnrolledStudentsThisYear() const { return _statistics->GetInt("ENROLLED_STUDENTS_THIS_YEAR"); }
    void SetEnrolledStudentsThisYear(int students) { _statistics->SetInt("ENROLLED_STUDENTS_THIS_YEAR", students); }
    int GetEnrolledStudentsLastYear() const { return _statistics->GetInt("ENROLLED_STUDENTS_LAST_YEAR"); }
    void SetEnrolledStudentsLastYear(int students) { _statistics->SetInt("ENROLLED_STUDENTS_LAST_YEAR", students); }

    int GetEnergyLimitUpgraded() const { return _statistics->GetInt("ENERGY_LIMIT"); }
    void SetEnergyLimitUpgraded(int energyLimit) { _statistics->SetInt("ENERGY_LIMIT", energyLimit); }

    /// T_LIBRARY_LVL
    static std::string GenerateZoneGotLevelName(const std::string& zoneId);
    int GetZoneGotLevel(const std::string& zoneId) const;
    void SetZoneGotLevel(const std::string& zoneId, int level);

    /// T_FACULTY_PHILOSOPHY_CLASSROOM_LVL_2_COUNT: how many zones of a type have reached a level. For a zone outside
    /// the faculties `facultyId` is the id of its parent, or "ROOT".
    static std::string GenerateZonesGotLevelCountName(
        const std::string& zoneType, const std::string& facultyId, int level);
    int GetZonesGotLevelCount(const std::string& zoneType, const std::string& facultyId, int level) const;
    void SetZonesGotLevelCount(const std::string& zoneType, const std::string& facultyId, int level, int count);

    /// INVESTIGATION_FINISHED_I_EDITOR_SCHEDULE: the level of a research.
    static std::string GenerateInvestigationFinishedName(const std::string& investigationId);
    int GetInvestigationFinished(const std::string& investigationId) const;
    void SetInvestigationFinished(const std::string& investigationId, int level);

private:
    void Inject(Container& container) override;

    StatisticsSystem* _statistics = nullptr;
};
} // namespace Quendel
