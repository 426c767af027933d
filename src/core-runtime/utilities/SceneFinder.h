#pragma once

#include "engine/data/Log.h"
#include "engine/objects/Scenes.h"

namespace Quendel
{
/// The scene of that name at or below an object, also one that is still loading. None if there is none.
Scene* FindScene(GameObject& below, std::string_view name);

/// Lets a service reach a component of a loaded scene, such as the view of its city. It looks only at the first active
/// object with the tag. None, and an error in the log, if that fails.
template <class T>
T* FindImplementationWithTag(GameObject& scene, std::string_view tag)
{
    GameObject* tagged = scene.FindTagged(tag);
    T* found = tagged ? tagged->Find<T>() : nullptr;
    if (!found)
        LogError("FATAL: Unable to find gameobject with tag " + std::string(tag) +
            (tagged ? " with type Quendel::" + std::string(TypeName<T>()) : ""));
    return found;
}
} // namespace Quendel
