#pragma once

#include "ui/shell/TavrinUISystem.h"

namespace Quendel
{
/// Opens two screens with made-up values over each other, in any scene that has an initialised UI system: the
/// teachers, and the answer to an offer. `./play --scene Menus` shows them. They are there to copy from.
void OpenSampleMenus(TavrinUISystem& uiSystem);
} // namespace Quendel
