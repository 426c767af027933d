#pragma once

#include "engine/look/drawing/Passes.h"

#include <deque>
#include <functional>
#include <optional>

namespace Quendel::Look
{
/// From a draw list to pixels, for pictures of one size.
class WorldRenderer
{
public:
    WorldRenderer(const Passes& passes, GpuMeshes& meshes, glm::ivec2 size);

    glm::ivec2 Size() const { return _samples.Size(); }

    /// All of it anew, with multisampling and soft shadows.
    void DrawFinest(const DrawList& list, const View& view, const RenderTarget& picture);
    /// Without a graphics card. While the camera moves, all of it anew but plainly. While it rests, only what moves,
    /// onto a kept picture of the rest; the next such picture is drawn at its finest, a little in each frame. A
    /// building that changes is patched into the kept picture at once, and gets its shadow with the next one.
    void DrawHurried(const DrawList& list, const View& view, const RenderTarget& picture);

private:
    /// What a picture of the still world shows.
    struct Still
    {
        View view;
        uint64_t version = 0; // of the list, before any patch
        bool fine = false;
        std::shared_ptr<const DrawList> list; // with the patches
    };

    /// Work that is spread over the next frames, one for each.
    using Steps = std::deque<std::function<void()>>;

    /// Draws the still layer in steps of about so many triangles.
    static Steps InSteps(const DrawCalls& calls, size_t triangles, const std::function<void(Passes::Some)>& draw);
    void TakeStep();

    void StartShadows(const DrawList& list, const View& view, float room);
    void FinishShadows();
    /// Into the current target. What `sight` doesn't see is left out.
    void DrawStill(const DrawList& list, const View& view, const mat4& sight, Passes::Shadow shadow);
    void DrawKept(const DrawList& list, const View& view);
    void PatchKept(const DrawList& list);
    void DrawMoving(const DrawList& list, const View& view, Passes::Shadow shadow);
    bool ShouldRefine(const DrawList& list, const View& view) const;
    void StartRefining(const DrawList& list, const View& view);

    const Passes& _passes;
    GpuMeshes& _meshes;
    RenderTarget _samples, _keptPicture;
    std::unique_ptr<ShadowMap> _shadows, _nextShadows;
    DrawCalls _calls; // run at once
    DrawCalls _shadowCalls, _refiningCalls; // run in steps

    mat4 _lastCamera{0};
    std::shared_ptr<const DrawList> _newest; // a copy of the list, made when its still layers change
    std::optional<Still> _kept;
    Still _next;
    Steps _shadowSteps, _pictureSteps; // towards the next of each; the shadows come first
};
} // namespace Quendel::Look
