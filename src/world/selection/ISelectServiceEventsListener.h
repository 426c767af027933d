#pragma once

namespace Quendel
{
class GameObject;

/// The game's answer to a tap on the world, for a screen that leads the player somewhere.
class ISelectServiceEventsListener
{
public:
    virtual ~ISelectServiceEventsListener() = default;
    /// As a tap on it, but without the pause that taps need between them.
    virtual void SelectSceneObject(GameObject& sceneObject) = 0;
};
} // namespace Quendel
