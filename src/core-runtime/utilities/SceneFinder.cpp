#include "core-runtime/utilities/SceneFinder.h"

#include "engine/data/Log.h"

namespace Quendel
{
Scene* FindScene(GameObject& below, std::string_view name)
{
    for (GameObject* object : below.Tree(Which::All))
        if (Scene* scene = object->name == name ? dynamic_cast<Scene*>(object) : nullptr)
            return scene;
    return nullptr;
}

void SceneFinderService::Inject(Container& container)
{
    container.Fill(_scenes);
}

GameObject* SceneFinderService::FindTagged(std::string_view tag) const
{
    GameObject* tagged = _scenes->Root().FindTagged(tag);
    if (!tagged)
        LogMissing(std::string(tag));
    return tagged;
}

void SceneFinderService::LogMissing(const std::string& wanted)
{
    LogError("FATAL: Unable to find gameobject with tag " + wanted);
}
} // namespace Quendel
