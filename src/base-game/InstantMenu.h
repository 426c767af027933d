#pragma once

#include "ui/UITools.h"
#include "ui/menus/Menu.h"

namespace Quendel
{
/// A menu that comes and goes without an animation.
class InstantMenu : public Menu
{
    Tween ShowInternal() override { return UI::Sequence(*this); }
    Tween HideInternal() override { return UI::Sequence(*this); }
};
} // namespace Quendel
