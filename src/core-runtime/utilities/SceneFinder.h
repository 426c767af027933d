#pragma once

#include "engine/objects/Scenes.h"

namespace Quendel
{
/// The scene of that name at or below an object, also one that is still loading. None if there is none.
Scene* FindScene(GameObject& below, std::string_view name);

/// Lets a service reach a component of a loaded scene. That component has been injected with its scene.
class SceneFinderService : public Service
{
public:
    /// Looks only at the first active object with the tag. None, and an error in the log, if that fails.
    template <class T>
    T* FindImplementationWithTag(std::string_view tag) const
    {
        GameObject* tagged = FindTagged(tag);
        T* found = tagged ? tagged->Find<T>() : nullptr;
        if (tagged && !found)
            LogMissing(std::string(tag) + " with type Quendel::" + std::string(TypeName<T>()));
        return found;
    }

private:
    void Inject(Container& container) override;
    GameObject* FindTagged(std::string_view tag) const;
    static void LogMissing(const std::string& wanted);

    Scenes* _scenes = nullptr;
};
} // namespace Quendel
