#include "engine/look/Stage.h"

#include "engine/data/Log.h"
#include "engine/look/Camera.h"
#include "engine/look/drawing/WorldDrawer.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Frames.h"

namespace Quendel
{
void Stage::Inject(Container& container)
{
    container.Fill(_display);
    _display->Add(Display::Pass::World, this, [&container] { return Look::MakeWorldDrawer(container); });
    container.Get<Frames>().On(Frames::Drawing, this, [this](float) { FillPictures(); });
}

void Stage::FillPictures()
{
    cameras.ForEachActive([this](Camera& camera) {
        if (!camera.enabled || !camera.targetTexture)
            return;
        _photographer = &camera;
        try
        {
            if (auto picture = _display->TakeSnapshot(Display::Pass::World, camera.targetTexture->size))
                camera.targetTexture = std::make_shared<Snapshot>(std::move(*picture));
        }
        catch (...)
        {
            LogException(camera.object.Path() + ", making its picture");
            camera.enabled = false;
        }
        _photographer = nullptr;
    });
}

bool Stage::IsHiddenByRoof(vec3 place, vec3 eye) const
{
    constexpr float overEaves = 1.5f; // metres: a roof hides more than its walls would
    const vec3 sight = eye - place;
    return std::ranges::any_of(roofs, [&](const Roof& roof) {
        const auto covers = [&](vec3 at) {
            return glm::all(glm::lessThanEqual(glm::abs(vec2(at.x, at.z) - roof.middle), roof.half));
        };
        const float rise = roof.eaves + overEaves - place.y;
        return covers(place) || (rise > 0 && rise < sight.y && covers(place + sight * (rise / sight.y)));
    });
}

Camera* Stage::MainCamera() const
{
    Camera* first = nullptr;
    cameras.ForEachActive([&](Camera& camera) {
        if (!first && camera.enabled && !camera.targetTexture)
            first = &camera;
    });
    return first;
}
} // namespace Quendel
