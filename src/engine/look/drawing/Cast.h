#pragma once

#include "engine/look/drawing/DrawList.h"
#include "engine/look/drawing/FloorMap.h"
#include "engine/look/drawing/Materials.h"

#include <unordered_map>

namespace Quendel
{
class Figure;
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

    /// `time` is in seconds, and moves the limbs.
    void Fill(DrawList& list, const FloorMap& floors, float time);

private:
    struct Person
    {
        size_t body;
        Instance instance;
    };

    const Person& PersonOf(const Figure& figure);
    void AddFigure(DrawList& list, const Figure& figure, const FloorMap& floors, float time);
    void AddParticles(DrawList& list, const Particles& particles) const;

    const Stage& _stage;
    Materials& _materials;
    std::vector<std::shared_ptr<const Mesh>> _bodies;
    std::shared_ptr<const Mesh> _footShade, _particle, _badge;
    std::unordered_map<int64_t, Person> _people; // by outfit and seed
};
} // namespace Quendel::Look
