/*
 * Shows one variant of a template family at a time below a parent. Load keeps the current object
 * if its name fits, and otherwise destroys it and makes the new one from the variant's template or
 * the family's.
 */
#include "world/prefab-loader/PrefabCollectionLoader.h"

#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"
#include "engine/objects/Templates.h"

namespace Quendel
{
PrefabCollectionLoader::PrefabCollectionLoader(std::string prefix, GameObject& parent)
    : _prefix(std::move(prefix)), _parent(&parent)
{
    for (GameObject* child : parent.Children())
        if (!_instance && child->name.find(_prefix) != std::string::npos)
            _instance = child;
}

GameObject* PrefabCollectionLoader::Load(std::string_view suffix)
{
    // Both "Dirt" and "Dirt_" with "02" give "Dirt_02".
    const std::string variant = _prefix + (_prefix.ends_with('_') ? "" : "_") + std::string(suffix);
    if (_instance && _instance->name == variant)
        return _instance;
    Unload();

    const Templates& templates = _parent->Services().Get<Templates>();
    const std::string& used = templates.Find(variant) ? variant : _prefix;
    if (!templates.Find(used))
    {
        LogError("No prefab found at path " + variant);
        return nullptr;
    }
    GameObject& made = _parent->Make(used);
    // Named after the variant even if the family's template was used, so the next Load of the same
    // suffix recognizes it.
    made.name = variant;
    made.transform.SetPosition(vec3(0));
    made.transform.SetRotation(quat(1, 0, 0, 0));
    _instance = &made;
    return &made;
}

void PrefabCollectionLoader::Unload()
{
    if (_instance)
        _instance->Destroy();
}

GameObject* PrefabCollectionLoader::InstanceInScene() const
{
    return _instance;
}
} // namespace Quendel
