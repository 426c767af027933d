#include "campus-game/GameSystem.h"
#include "screens/tutorial/TutorialAction.h"

namespace Quendel
{
namespace
{
// Between these two the campus stands still.
const RegisteredStep<TutorialCall<GameSystem, &GameSystem::Pause>> pauseGame("PauseGame");
const RegisteredStep<TutorialCall<GameSystem, &GameSystem::Resume>> resumeGame("ResumeGame");
} // namespace
} // namespace Quendel
