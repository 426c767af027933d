#pragma once

#include "engine/look/Figure.h"
#include "engine/look/drawing/DrawList.h"
#include "engine/look/drawing/FloorMap.h"
#include "engine/look/drawing/Materials.h"
#include "engine/look/drawing/Sight.h"

#include <map>

namespace Quendel
{
class Particles;
class Stage;
} // namespace Quendel

namespace Quendel::Look
{
/// Turns the figures, particles and badges of the stage into a draw list.
class Cast
{
public:
    Cast(const Stage& stage, Materials& materials);

    /// Tells each figure whether the screen shows it. `time` is in seconds, and moves the limbs. From `afar` the bodies
    /// are plainer, which spares a machine without a graphics card a third of a crowd's triangles.
    void Fill(DrawList& list, const FloorMap& floors, const Sight& sight, float time, bool afar = false);

private:
    using SharedMesh = std::shared_ptr<const Mesh>;

    const SharedMesh& BodyOf(const FigureLook::Cut& cut);
    void AddFigure(DrawList& list, const Figure& figure, Instance instance, float lampLight, float time);
    void AddParticles(DrawList& list, const Particles& particles) const;

    const Stage& _stage;
    Materials& _materials;
    std::map<FigureLook::Cut, SharedMesh> _bodies, _plainBodies;
    bool _isAfar = false;
    std::vector<SharedMesh> _props;
    SharedMesh _footShade, _particle, _badge;
};
} // namespace Quendel::Look
