#pragma once

#include "engine/objects/Ref.h"

namespace Quendel
{
class CalendarService;
class StudentController;
class TavrinZoneController;
class TramController;

/// Where a student stands in its career.
class PeopleCalendarSubController
{
public:
    explicit PeopleCalendarSubController(StudentController& student);

    int GetAcademicYearsLeft() const;
    bool Graduate() const { return GetAcademicYearsLeft() == 0; }
    bool IsTheLastYear() const { return GetAcademicYearsLeft() == 1; }

    // The calendar's own.
    int GetCurrentDay() const;
    int GetCareerDurationInYearsWithBonus() const;
    int GetBaseCarrerDuration() const;
    int GetDaysPerAcademicYearWithBonus() const;
    int GetBaseDaysPerAcademicYear() const;
    float GetYearProgress() const;

private:
    StudentController& _student;
    CalendarService& _calendar;
};

/// A student's night: in a residence's bed, or else at home, by tram.
class PeopleSleepSubController
{
public:
    explicit PeopleSleepSubController(StudentController& student) : _student(student) {}

    /// The one it is to board; none once that has gone.
    Ref<TramController> AssignedTram;

    static bool IsZoneResidence(const TavrinZoneController& zone);
    bool IsAssignedInResidence() const;
    /// The first with a free bed, or none.
    TavrinZoneController* FindFreeResidence() const;
    bool NeedToUseTram() const { return FindFreeResidence() == nullptr; }

    bool IsWaitingForTram() const { return _isWaitingForTram; }
    void SetWaitingForTram(bool waiting) { _isWaitingForTram = waiting; }
    bool IsSleeping() const { return _isSleeping; }
    /// Sleep restores its stats. Waking frees its bed.
    void SetSleep(bool sleeping);

private:
    StudentController& _student;
    bool _isWaitingForTram = false;
    bool _isSleeping = false;
};

/// What the cook at its counter tells a student.
class StudentEatSubController
{
public:
    explicit StudentEatSubController(StudentController& student) : _student(student) {}

    void OnServeFinished();
    void OnServeInterrupted();

private:
    StudentController& _student;
};
} // namespace Quendel
