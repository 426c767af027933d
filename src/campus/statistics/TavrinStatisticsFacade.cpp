/*
 * Turns facts about zones, research and students into string ids, under which the StatisticsSystem
 * keeps the values; the facade itself holds only a pointer to it. A getter and its setter form
 * their id with the same function, so both reach the same counter. Inject has to run before
 * either, as the pointer is null until then.
 */
#include "campus/statistics/TavrinStatisticsFacade.h"

#include "engine/data/Text.h"
#include "engine/objects/Container.h"

namespace Quendel
{
void TavrinStatisticsFacade::Inject(Container& container)
{
    container.Fill(_statistics);
}

void TavrinStatisticsFacade::ResetThisYearValues()
{
    SetGraduatedStudentsThisYear(0);
    SetGivenUpStudentsThisYear(0);
}

void TavrinStatisticsFacade::BeginAcademicYear()
{
    // The copy has to come before the reset, or last year would read 0. With 8 enrolled, last year
    // becomes 8 and this year 0; a second call with no enrolment between would make last year 0
    // too.
    SetEnrolledStudentsLastYear(GetEnrolledStudentsThisYear());
    SetEnrolledStudentsThisYear(0);
}

std::string TavrinStatisticsFacade::GenerateZoneGotLevelName(const std::string& zoneId)
{
    return ToUpper(zoneId) + "_LVL";
}

int TavrinStatisticsFacade::GetZoneGotLevel(const std::string& zoneId) const
{
    return _statistics->GetInt(GenerateZoneGotLevelName(zoneId));
}

void TavrinStatisticsFacade::SetZoneGotLevel(const std::string& zoneId, int level)
{
    _statistics->SetInt(GenerateZoneGotLevelName(zoneId), level);
}

std::string TavrinStatisticsFacade::GenerateZonesGotLevelCountName(
    const std::string& zoneType, const std::string& facultyId, int level)
{
    // The faculty leads in the id but is the second parameter. Both are strings, so swapped
    // arguments still compile and quietly name another counter.
    return ToUpper(facultyId) + "_" + ToUpper(zoneType) + "_LVL_" + std::to_string(level) + "_COUNT";
}

int TavrinStatisticsFacade::GetZonesGotLevelCount(
    const std::string& zoneType, const std::string& facultyId, int level) const
{
    return _statistics->GetInt(GenerateZonesGotLevelCountName(zoneType, facultyId, level));
}

void TavrinStatisticsFacade::SetZonesGotLevelCount(
    const std::string& zoneType, const std::string& facultyId, int level, int count)
{
    _statistics->SetInt(GenerateZonesGotLevelCountName(zoneType, facultyId, level), count);
}

std::string TavrinStatisticsFacade::GenerateInvestigationFinishedName(const std::string& investigationId)
{
    return "INVESTIGATION_FINISHED_" + ToUpper(investigationId);
}

int TavrinStatisticsFacade::GetInvestigationFinished(const std::string& investigationId) const
{
    return _statistics->GetInt(GenerateInvestigationFinishedName(investigationId));
}

void TavrinStatisticsFacade::SetInvestigationFinished(const std::string& investigationId, int level)
{
    _statistics->SetInt(GenerateInvestigationFinishedName(investigationId), level);
}
} // namespace Quendel
