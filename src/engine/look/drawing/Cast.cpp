#include "engine/look/drawing/Cast.h"

#include "engine/look/Animator.h"
#include "engine/look/Effects.h"
#include "engine/look/Stage.h"
#include "engine/look/shapes/Body.h"
#include "engine/look/shapes/Marks.h"
#include "engine/look/shapes/Props.h"

#include <algorithm>
#include <cmath>

namespace Quendel::Look
{
namespace
{
constexpr float Steps = 12; // radians of a pose's phase, a second
constexpr float Reach = 3.5f; // metres from its feet within which all of a figure lies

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
    for (Mesh& prop : BuildProps())
        _props.push_back(std::make_shared<Mesh>(std::move(prop)));
}

void Cast::Fill(DrawList& list, const FloorMap& floors, const Sight& sight, float time, bool afar)
{
    _isAfar = afar;
    const bool isForScreen = _stage.DrawingCamera() == _stage.MainCamera();
    _stage.figures.ForEachActive([&](Figure& figure) {
        const Placement placement = PlacementOf(figure.transform);
        const FloorMap::Spot spot = floors.At(placement.at);
        const bool isSeen = !spot.roofed && sight.Sees(placement.at, Reach * placement.size);
        if (isSeen)
        {
            Instance instance{placement.at, placement.turn};
            instance.at.y = std::max({placement.at.y, spot.height, Ground::pathHeight});
            instance.size = placement.size;
            AddFigure(list, figure, instance, spot.lampLight, time);
        }
        if (isForScreen)
            figure.SetVisible(isSeen);
    });
    _stage.particles.ForEachActive([&](const Particles& particles) { AddParticles(list, particles); });
    _stage.badges.ForEachActive([&](const ProgressBadge& badge) {
        Instance instance = Instance::At(PlacementOf(badge.transform));
        instance.turn = 0;
        instance.phase = badge.Progress();
        list.InstancesOf(Layer::Badge, _badge).push_back(instance);
    });
}

const Cast::SharedMesh& Cast::BodyOf(const FigureLook::Cut& cut)
{
    SharedMesh& body = (_isAfar ? _plainBodies : _bodies)[cut];
    if (!body)
        body = std::make_shared<Mesh>(BuildBody(cut, _isAfar));
    return body;
}

void Cast::AddFigure(DrawList& list, const Figure& figure, Instance instance, float lampLight, float time)
{
    const Material& material = _materials.Get(figure.Material());
    const Animator* animator = figure.GetAnimator();
    const FigurePose pose = animator ? animator->State().pose : FigurePose::Stand;
    const FigureLook look = figure.look ? *figure.look : FigureLook::BySeed(figure.outfit, figure.seed);
    int slot = 0;
    for (const vec3 tint : {look.skin, look.top, look.trousers, look.hair})
        instance.SetTint(++slot, tint);
    instance.size *= look.size;
    instance.random = Noise(figure.seed);
    instance.pose = static_cast<float>(pose);
    instance.phase = time * Steps * (animator ? animator->State().pace : 1) + instance.random * 1000;
    instance.SetLampLight(material.lit ? 1 : lampLight);
    if (material.wash.a > 0)
        instance.SetWash(material.wash.Rgba());

    const SharedMesh& body = BodyOf(look.cut);
    const Layer layer = material.clipped ? Layer::Clipped : Layer::Moving;
    list.InstancesOf(layer, body).push_back(instance);
    if (const std::optional<size_t> prop = PropOf(look.cut.outfit, pose))
        list.InstancesOf(layer, _props[*prop]).push_back(instance);
    if (material.outline)
        list.AddOutline(Layer::MovingOutline, body, instance, material.outline->Rgb());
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
