#pragma once

#include "engine/objects/Ref.h"

#include <string>

namespace Quendel
{
class GameObject;

/// Keeps one object of a family of templates below a parent: `Load("02")` of the family "Dirt" shows "Dirt_02".
/// A template that is named just like the family stands in for every variant that has none of its own.
class PrefabCollectionLoader
{
public:
    /// Adopts the first child whose name contains the prefix.
    PrefabCollectionLoader(std::string prefix, GameObject& parent);

    /// Keeps the object if it is that variant already. None, with an error in the log, if there is no such template.
    GameObject* Load(std::string_view suffix);
    void Unload();

    GameObject* InstanceInScene() const;

private:
    std::string _prefix;
    Ref<GameObject> _parent;
    Ref<GameObject> _instance;
};
} // namespace Quendel
