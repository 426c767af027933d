#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Service.h"

#include <functional>

namespace Quendel
{
class GameObject;

/// The arrow that points at something on the screens.
class ScreenPointerService : public Service
{
public:
    /// Moves there if it is visible already.
    void ShowScreenPointer(GameObject& element, vec2 offset = vec2(0));
    void HideScreenPointer();
};

/// The marker over something on the campus. Both take a second.
class WorldPointerService : public Service
{
public:
    void ShowWorldPointer(vec3 worldPoint, std::function<void()> onFinished, float scaleFactor = 1);
    void HideWorldPointer(std::function<void()> onFinished);
};
} // namespace Quendel
