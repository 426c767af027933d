#include "core-runtime/utilities/SceneFinder.h"

namespace Quendel
{
Scene* FindScene(GameObject& below, std::string_view name)
{
    for (GameObject* object : below.Tree(Which::All))
        if (Scene* scene = object->name == name ? dynamic_cast<Scene*>(object) : nullptr)
            return scene;
    return nullptr;
}
} // namespace Quendel
