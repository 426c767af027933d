/*
 * Names the states between which a student's graphs move, and the state machine that runs them.
 */
#pragma once

#include "campus/people/PeopleControllerAction.h"

namespace Quendel
{
enum class eStudentState
{
    Selector,
    Sleep,
    Study,
    Free,
    Eat,
    Bathroom,
    Extra,
};

inline std::vector<std::string_view> Names(eStudentState)
{
    // Has to keep the order of the enumerators above.
    return {"Selector", "Sleep", "Study", "Free", "Eat", "Bathroom", "Extra"};
}

/// Runs the graphs of content/graphs/student/.
class StudentFSM : public PeopleFSM<eStudentState>
{};
} // namespace Quendel
