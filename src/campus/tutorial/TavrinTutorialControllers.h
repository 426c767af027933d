#pragma once

#include "campus/tutorial/TutorialController.h"
#include "campus/tutorial/TutorialIds.h"

namespace Quendel
{
std::unique_ptr<TutorialController> CreateTutorialController(eTavrinTutorial id, Container& container);

/// The lessons and who decides about them.
void InstallTutorials(Container& container);
} // namespace Quendel
