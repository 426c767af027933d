/*
 * Registers the student's state machine and the step by which its graphs change substate.
 */
#include "campus/students/StudentFSM.h"

namespace Quendel
{
namespace
{
const Registered<StudentFSM> studentFsm;

class GoToStudentSubState : public GoToSubStatePeopleControllerAction<eStudentState>
{};
const RegisteredStep<GoToStudentSubState> goToStudentSubState;
} // namespace
} // namespace Quendel
