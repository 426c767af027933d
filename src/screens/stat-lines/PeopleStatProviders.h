#pragma once

#include "screens/stat-lines/StatProvider.h"

namespace Quendel
{
class ClassRoomController;
class StudentController;
class TeacherController;

// Ask only for stats that have a row in the table. Somebody who has left the campus reads as 0.

namespace StatsProviderGenerator
{
/// The wage, the subject and the motivation of who teaches there next, or else now. Without either they say "-".
StatProviders GenerateClassroomStats(ClassRoomController& classroom);
/// The six subjects, Techs first.
StatProviders GenerateTeacherStats(TeacherController& teacher, Container& container);

/// The teacher may be none. A wage is written as a cost, and in red unless `clearFormat`.
std::shared_ptr<StatProvider> CreateTeacherStatProvider(
    TeacherController* teacher, eStatType statType, Container& container, bool clearFormat = false);
std::shared_ptr<StatProvider> CreateEmptyStat(eStatType statType, Container& container);

std::shared_ptr<StatProvider> CreateStudentAverageStatProvider(StudentController& student, Container& container);
std::shared_ptr<StatProvider> CreateStudentMotivationStatProvider(StudentController& student, Container& container);
std::shared_ptr<StatProvider> CreateStudentStatChosenStatProvider(
    StudentController& student, eStatType statType, Container& container);
} // namespace StatsProviderGenerator

namespace TeacherStatProviderGenerator
{
/// As GenerateClassroomStats, for the room in which the teacher is now. None without one.
StatProviders GenerateClassroomWithTeacherDisplayerStats(TeacherController& teacher);
/// The six subjects in their usual order.
StatProviders GenerateAssignedTeacherPanelStats(TeacherController& teacher, Container& container);
} // namespace TeacherStatProviderGenerator
} // namespace Quendel
