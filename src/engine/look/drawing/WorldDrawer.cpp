#include "engine/look/drawing/WorldDrawer.h"

#include "engine/look/Camera.h"
#include "engine/look/ShaderGlobals.h"
#include "engine/look/Stage.h"
#include "engine/look/drawing/Cast.h"
#include "engine/look/drawing/Scenery.h"
#include "engine/look/drawing/WorldRenderer.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"
#include "engine/time/Frames.h"

#include <cmath>
#include <utility>

namespace Quendel::Look
{
namespace
{
/// Of a metre, below which nobody can tell a plainer body.
constexpr float FarPixels = 14;

class WorldDrawer : public Drawer
{
public:
    explicit WorldDrawer(Container& services)
        : _stage(services.Get<Stage>()),
          _globals(services.Get<ShaderGlobals>()),
          _frames(services.Get<Frames>()),
          _materials(services.Get<Shapes>()),
          _scenery(_stage, services.Get<Shapes>(), _materials),
          _cast(_stage, _materials),
          _passes(services.Get<Files>())
    {}

    /// The roofs are told before the screens are laid out, whose labels may lie under one.
    bool Prepare() override
    {
        const Camera* camera = _stage.MainCamera();
        const bool sawWorld = std::exchange(_seesWorld, camera != nullptr);
        if (camera)
        {
            Gather(*camera);
            TellRoofs();
        }
        return _seesWorld || sawWorld;
    }

    void Draw(const RenderTarget& picture, Care care) override
    {
        const Camera* camera = _stage.DrawingCamera();
        if (!camera)
            return;
        if (camera->targetTexture) // only the screen's picture was prepared
            Gather(*camera);

        std::optional<WorldRenderer>& renderer = camera->targetTexture ? _pictureRenderer : _renderer;
        if (!renderer || renderer->Size() != picture.Size())
            renderer.emplace(_passes, _meshes, picture.Size());
        if (care == Care::Finest)
            renderer->DrawFinest(_list, _view, picture);
        else
            renderer->DrawHurried(_list, _view, picture);
    }

private:
    void Gather(const Camera& camera)
    {
        constexpr double Round = 3600; // seconds; a float would grow too coarse for smooth movement
        View view(camera, _globals, static_cast<float>(std::fmod(_frames.Seconds(), Round)));
        view.wash = _materials.Get(camera.effectMaterial).wash.Rgba();
        _view = view;

        _list.ClearMoving();
        _scenery.Fill(_list, glm::degrees(std::atan2(-view.right.z, view.right.x)), view.time);
        _cast.Fill(_list, _scenery.Floors(), Sight(view.matrix), view.time, view.pixelsPerMetre < FarPixels);
    }

    void TellRoofs()
    {
        _stage.roofs.clear();
        for (const Floor& floor : _scenery.EachFloor())
            if (floor.roofed)
                _stage.roofs.push_back({{floor.at.x, floor.at.z}, floor.half, floor.at.y + floor.wallHeight});
    }

    Stage& _stage;
    const ShaderGlobals& _globals;
    const Frames& _frames;
    Materials _materials;
    Scenery _scenery;
    Cast _cast;
    View _view;
    DrawList _list;
    Passes _passes;
    GpuMeshes _meshes;
    std::optional<WorldRenderer> _renderer;
    std::optional<WorldRenderer> _pictureRenderer; // apart, so that the screen's keeps what it has drawn
    bool _seesWorld = false;
};
} // namespace

std::unique_ptr<Drawer> MakeWorldDrawer(Container& services)
{
    return std::make_unique<WorldDrawer>(services);
}
} // namespace Quendel::Look
