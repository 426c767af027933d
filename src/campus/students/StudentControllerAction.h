#pragma once

#include "campus/people/PeopleControllerAction.h"
#include "campus/students/StudentController.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Random.h"
#include "engine/platform/Settings.h"

namespace Quendel
{
/// What a step of a student's graph has at hand. It throws in the graph of anybody else.
template <class Kind>
class StudentStep : public Kind
{
protected:
    StudentController& Student() const { return this->template Person<StudentController>(); }
    int Stat(eStatType stat) const { return Student().Stats().GetStat(stat); }
    int Now() const { return Get<TimeService>().GameTime(); }
    bool Chance(float probability) const { return Get<Random>().Number() < probability; }

    template <class T>
    T& Get() const
    {
        return this->Person().Services().template Get<T>();
    }
    template <class T>
    const T& Setting() const
    {
        return Get<Settings>().template Get<T>();
    }
};

using StudentControllerAction = StudentStep<InstantPeopleControllerAction>;
using ConditionalStudentControllerAction = StudentStep<ConditionalPeopleControllerAction>;
/// One that never finishes.
using LastingStudentControllerAction = StudentStep<PeopleControllerAction>;
} // namespace Quendel
