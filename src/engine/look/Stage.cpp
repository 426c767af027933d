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
                *camera.targetTexture = std::move(*picture);
        }
        catch (...)
        {
            LogException(camera.object.Path() + ", making its picture");
            camera.enabled = false;
        }
        _photographer = nullptr;
    });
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
        if (!first && camera.enabled && !camera.targetTexture)
            first = &camera;
    });
    return first;
}
} // namespace Quendel
