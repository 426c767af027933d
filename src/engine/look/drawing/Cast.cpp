#include "engine/look/drawing/Cast.h"

#include "engine/look/Animator.h"
#include "engine/look/Effects.h"
#include "engine/look/Stage.h"
#include "engine/look/shapes/Body.h"
#include "engine/look/shapes/Marks.h"

#include <algorithm>
#include <cmath>

namespace Quendel::Look
{
namespace
{
constexpr float Steps = 12; // radians of a pose's phase, a second

bool IsSeated(FigurePose pose)
{
    return pose >= FigurePose::Sit && pose <= FigurePose::Eat;
}

/// One of a burst, so many seconds after it has left. It flies up and outwards, tumbles, and shrinks at the end.
Instance ParticleAt(const Particles& particles, int number, float age)
{
    const float around = Noise(number, 1) * FullTurn;
    const vec3 out(std::sin(around), 0, std::cos(around));
    const vec3 velocity =
        (out * Noise(number, 2) * 0.7f + vec3(0, 0.6f + 0.4f * Noise(number, 3), 0)) * particles.speed;

    Instance instance;
    instance.at = out * particles.radius * std::sqrt(Noise(number, 4)) + velocity * age;
    instance.at.y -= particles.gravity * age * age / 2;
    instance.turn = around + age * 14 * (Noise(number, 5) - 0.5f);
    instance.size = particles.size * (0.7f + 0.6f * Noise(number, 6)) * std::min(1.0f, 3 - 3 * age / particles.seconds);
    if (!particles.colors.empty())
        instance.SetTint(1, particles.colors[number % particles.colors.size()].Rgb());
    return instance;
}
} // namespace

Cast::Cast(const Stage& stage, Materials& materials)
    : _stage(stage),
      _materials(materials),
      _footShade(std::make_shared<Mesh>(BuildFootShade())),
      _particle(std::make_shared<Mesh>(BuildParticle())),
      _badge(std::make_shared<Mesh>(BuildProgressBadge()))
{
    for (Mesh& body : BuildBodies())
        _bodies.push_back(std::make_shared<Mesh>(std::move(body)));
}

void Cast::Fill(DrawList& list, const FloorMap& floors, float time)
{
    constexpr size_t MostKept = 20'000;
    if (_people.size() > MostKept)
        _people.clear();

    _stage.figures.ForEachActive([&](const Figure& figure) { AddFigure(list, figure, floors, time); });
    _stage.particles.ForEachActive([&](const Particles& particles) { AddParticles(list, particles); });
    _stage.badges.ForEachActive([&](const ProgressBadge& badge) {
        Instance instance = Instance::At(PlacementOf(badge.transform));
        instance.turn = 0;
        instance.phase = badge.Progress();
        list.InstancesOf(Layer::Badge, _badge).push_back(instance);
    });
}

const Cast::Person& Cast::PersonOf(const Figure& figure)
{
    const auto [entry, isNew] = _people.try_emplace(int64_t{figure.seed} * 16 + static_cast<int>(figure.outfit));
    Person& person = entry->second;
    if (!isNew)
        return person;
    const Looks looks = LooksOf(figure.outfit, figure.seed);
    person.body = looks.body;
    person.instance.size = looks.size;
    person.instance.random = looks.random;
    for (int slot = 1; slot <= 4; ++slot)
        person.instance.SetTint(slot, looks.tints[slot - 1]);
    return person;
}

void Cast::AddFigure(DrawList& list, const Figure& figure, const FloorMap& floors, float time)
{
    const Placement placement = PlacementOf(figure.transform);
    const FloorMap::Spot spot = floors.At(placement.at);
    if (spot.roofed)
        return;

    const Material& material = _materials.Get(figure.Material());
    const Animator* animator = figure.GetAnimator();
    const FigurePose pose = animator ? animator->State().pose : FigurePose::Stand;
    auto [body, instance] = PersonOf(figure);
    instance.at = placement.at;
    instance.at.y = std::max({placement.at.y, spot.height, Ground::pathHeight});
    instance.turn = placement.turn;
    instance.size *= placement.size;
    instance.pose = static_cast<float>(pose);
    instance.phase = time * Steps * (animator ? animator->State().pace : 1) + instance.random * 100;
    instance.SetLampLight(material.lit ? 1 : spot.lampLight);
    if (material.wash.a > 0)
        instance.SetWash(material.wash.Rgba());

    list.InstancesOf(material.clipped ? Layer::Clipped : Layer::Moving, _bodies[body]).push_back(instance);
    if (material.outline)
        list.AddOutline(Layer::MovingOutline, _bodies[body], instance, material.outline->Rgb());
    if (!IsSeated(pose) && !material.clipped)
        list.InstancesOf(Layer::FootShade, _footShade).push_back({instance.at + vec3(0, 0.05f, 0)});
}

void Cast::AddParticles(DrawList& list, const Particles& particles) const
{
    if (!particles.IsPlaying() || particles.seconds <= 0)
        return;
    const Placement placement = PlacementOf(particles.transform);
    for (int number = 0; number < particles.count; ++number)
    {
        const double age = particles.Age() - (particles.loops ? particles.seconds * number / particles.count : 0);
        if (age < 0)
            continue;
        Instance instance = ParticleAt(particles, number, static_cast<float>(std::fmod(age, particles.seconds)));
        instance.at = placement.at + instance.at * placement.size;
        list.InstancesOf(Layer::Particle, _particle).push_back(instance);
    }
}
} // namespace Quendel::Look
