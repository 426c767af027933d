#include "engine/look/Stage.h"

#include "engine/look/Camera.h"
#include "engine/look/drawing/WorldDrawer.h"
#include "engine/objects/Container.h"

namespace Quendel
{
void Stage::Inject(Container& container)
{
    container.Get<Display>().Add(Display::Pass::World, this, [&container] { return Look::MakeWorldDrawer(container); });
}

bool Stage::IsUnderRoof(vec3 place) const
{
    return std::ranges::any_of(roofs, [at = vec2(place.x, place.z)](const Roof& roof) {
        return glm::all(glm::lessThanEqual(glm::abs(at - roof.middle), roof.half));
    });
}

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
