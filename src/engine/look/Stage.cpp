#include "engine/look/Stage.h"

#include "engine/Container.h"
#include "engine/look/Camera.h"

namespace Quendel
{
void Stage::Inject(Container&) {}

Camera* Stage::MainCamera() const
{
    Camera* first = nullptr;
    cameras.ForEachActive([&](Camera& camera) {
        if (!first && camera.enabled)
            first = &camera;
    });
    return first;
}
} // namespace Quendel
