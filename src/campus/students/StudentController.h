#pragma once

#include "campus/people/PeopleStats.h"
#include "campus/people/TavrinPeopleController.h"
#include "campus/students/StudentModel.h"
#include "campus/students/StudentSubControllers.h"

namespace Quendel
{
/// A student. What it does when is in content/graphs/student/, whose steps are in DaySteps.cpp and NightSteps.cpp.
class StudentController : public TavrinPeopleController
{
public:
    StudentController(std::unique_ptr<StudentModel> model, Container& services)
        : TavrinPeopleController(std::move(model), services)
    {}

    StudentModel& Model() const { return static_cast<StudentModel&>(TavrinPeopleController::Model()); }
    PeopleStatsSubController& Stats() { return _stats; }
    const PeopleStatsSubController& Stats() const { return _stats; }
    const PeopleCalendarSubController& Calendar() const { return _calendar; }
    PeopleSleepSubController& Sleep() { return _sleep; }
    const PeopleSleepSubController& Sleep() const { return _sleep; }
    StudentEatSubController& Eat() { return _eat; }

    /// It has neither finished nor given up. Only such students pay, and are saved.
    bool IsEnrolled() const { return !Model().GaveUp && !_calendar.Graduate(); }

    /// Each minute: its stats drift, and once an hour it may give up.
    void OnUnifiedTimeElapsed(int unifiedTime);
    void CheckMotivation();
    /// It leaves when its graph next chooses what to do.
    void GiveUp();
    /// `attendance` runs from 0 to 1, and `fatigue` multiplies the energy that an hour takes.
    void ApplyClassResults(eStatType subject, float attendance, int learned, int motivation, float fatigue);

    StudentPersistentModel GenerateSaveModel() const;
    void Load(const StudentPersistentModel& saved);

private:
    void InitializeInternal() override;
    void DisposeInternal() override;

    PeopleStatsSubController _stats{*this};
    PeopleCalendarSubController _calendar{*this};
    PeopleSleepSubController _sleep{*this};
    StudentEatSubController _eat{*this};
};

/// The part of a stay, from 0 to 1, that counts. The durations are divided as they are written: 1 h 10 min is 110.
float Attendance(int startTime, int endTime, int durationForTotal);
} // namespace Quendel
