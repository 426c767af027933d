#include "engine/look/drawing/WorldRenderer.h"

#include <utility>

namespace Quendel::Look
{
namespace
{
constexpr GLbitfield ColorAndDepth = GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT;
constexpr size_t TrianglesPerStep = 9000;
/// A change of the light that the eye begins to notice.
constexpr float LightStep = 0.015f;

// How many times wider than the view a shadow map is made, and how wide it may become by zooming in.
constexpr float FineRoom = 1.12f, MostFineRoom = 1.4f;
constexpr float PlainRoom = 1.7f, MostPlainRoom = 3.5f;
constexpr float FineSunDrift = 0.004f, PlainSunDrift = 0.2f;
} // namespace

WorldRenderer::WorldRenderer(const Passes& passes, GpuMeshes& meshes, glm::ivec2 size)
    : _passes(passes),
      _meshes(meshes),
      _samples(size, 4),
      _keptPicture(size),
      _shadows(std::make_unique<ShadowMap>()),
      _nextShadows(std::make_unique<ShadowMap>())
{}

void WorldRenderer::DrawFinest(const DrawList& list, const View& view, const RenderTarget& picture)
{
    _pictureSteps.clear();
    if (!_shadows->Serves(view, list.stillVersion, MostFineRoom, FineSunDrift))
    {
        StartShadows(list, view, FineRoom);
        FinishShadows();
    }
    DrawStill(list, view, _samples, Passes::Shadow::Soft);
    DrawMoving(list, view, Passes::Shadow::Soft);
    _samples.CopyTo(picture);
}

void WorldRenderer::DrawHurried(const DrawList& list, const View& view, const RenderTarget& picture)
{
    View calm = view;
    calm.time = 0; // wind and clouds would jump from one kept picture to the next

    const bool moves = view.matrix != std::exchange(_lastCamera, view.matrix);
    if (moves || !_kept)
    {
        _pictureSteps.clear();
        if (moves && _shadowSteps.empty() && !_shadows->Serves(view, list.stillVersion, MostPlainRoom, PlainSunDrift))
            StartShadows(list, view, PlainRoom);
        _shadows->IsAimed() ? TakeStep() : FinishShadows();
        DrawStill(list, calm, moves ? picture : _keptPicture, Passes::Shadow::Hard);
        _kept = moves ? std::nullopt : std::optional(Still{calm, list.stillVersion, false});
    }
    else if (ShouldRefine(list, view))
        StartRefining(list, calm);
    else
        TakeStep();

    if (_kept)
        _keptPicture.CopyTo(picture, ColorAndDepth);
    else
        picture.Begin();
    DrawMoving(list, calm, Passes::Shadow::Hard);
}

void WorldRenderer::TakeStep()
{
    Steps& steps = _shadowSteps.empty() ? _pictureSteps : _shadowSteps;
    if (steps.empty())
        return;
    steps.front()();
    steps.pop_front();
}

void WorldRenderer::StartShadows(const DrawList& list, const View& view, float room)
{
    _nextShadows->Aim(view, list.stillVersion, room);
    _shadowCalls.Take(list, Layer::Still, Layer::Still, _nextShadows->Matrix(), _meshes, TrianglesPerStep / 2);
    _shadowSteps = InSteps(_shadowCalls, TrianglesPerStep * 3 / 2,
        [this](Passes::Some some) { _passes.Shadows(*_nextShadows, _shadowCalls, some); });
    _shadowSteps.push_back([this] { std::swap(_shadows, _nextShadows); });
}

void WorldRenderer::FinishShadows()
{
    while (!_shadowSteps.empty())
        TakeStep();
}

void WorldRenderer::DrawStill(const DrawList& list, const View& view, const RenderTarget& target, Passes::Shadow shadow)
{
    _stillCalls.Take(list, Layer::Still, Layer::StillOutline, view.matrix, _meshes);
    target.Begin();
    _passes.Clear(view);
    _passes.Solids(view, *_shadows, shadow, _stillCalls, _stillCalls.Of(Layer::Still));
    _passes.StillMarks(view, _stillCalls);
}

void WorldRenderer::DrawMoving(const DrawList& list, const View& view, Passes::Shadow shadow)
{
    _movingCalls.Take(list, Layer::Moving, Layer::Badge, view.matrix, _meshes);
    _passes.Moving(view, *_shadows, shadow, _movingCalls);
}

/// A picture under way is given up only if it would bring no news of the buildings, so that one always gets done.
bool WorldRenderer::ShouldRefine(const DrawList& list, const View& view) const
{
    const bool outdated = list.stillVersion != _kept->version;
    if (!_pictureSteps.empty())
        return outdated && _next.version == _kept->version;
    return outdated || !_kept->fine || view.light.DistanceTo(_kept->view.light) > LightStep;
}

void WorldRenderer::StartRefining(const DrawList& list, const View& view)
{
    _next = {view, list.stillVersion, true};
    _shadowSteps.clear();
    if (!_shadows->Serves(view, list.stillVersion, MostFineRoom, FineSunDrift))
        StartShadows(list, view, FineRoom);

    _stillCalls.Take(list, Layer::Still, Layer::StillOutline, view.matrix, _meshes, TrianglesPerStep / 3);
    _samples.Begin();
    _passes.Clear(view);
    _pictureSteps = InSteps(_stillCalls, TrianglesPerStep, [this](Passes::Some some) {
        _samples.Begin();
        _passes.Solids(_next.view, *_shadows, Passes::Shadow::Soft, _stillCalls, some);
    });
    _pictureSteps.push_back([this] {
        _samples.Begin();
        _passes.StillMarks(_next.view, _stillCalls);
    });
    _pictureSteps.push_back([this] {
        _samples.CopyTo(_keptPicture, ColorAndDepth);
        _kept = _next;
    });
}

WorldRenderer::Steps WorldRenderer::InSteps(
    const DrawCalls& calls, size_t triangles, const std::function<void(Passes::Some)>& draw)
{
    Steps steps;
    for (Passes::Some rest = calls.Of(Layer::Still); !rest.empty();)
    {
        size_t count = 0;
        for (size_t taken = 0; count < rest.size() && taken < triangles; ++count)
            taken += rest[count].triangles * rest[count].instances;
        steps.push_back([draw, some = rest.first(count)] {
            draw(some);
            glFlush(); // or a driver that works in software saves it all up for the last step
        });
        rest = rest.subspan(count);
    }
    return steps;
}
} // namespace Quendel::Look
