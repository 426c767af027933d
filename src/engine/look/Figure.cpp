#include "engine/look/Figure.h"

#include "engine/data/Color.h"
#include "engine/look/Animator.h"
#include "engine/look/Stage.h"
#include "engine/look/shapes/Mesh.h"
#include "engine/objects/GameObject.h"

#include <utility>

namespace Quendel
{
namespace
{
const Registered<Figure> figure;

const std::vector<uint32_t> SkinColors{0xf6cfae, 0xe8b48c, 0xc98d63, 0x96613f, 0xf2c29b, 0x6e452e};
const std::vector<uint32_t> TrouserColors{0x34496b, 0x4b5563, 0x6b4f3a, 0x2f5f8a, 0xd8c7a3};
const std::vector<uint32_t> HairColors{0x33292a, 0x54392c, 0x7d5233, 0xf0c268, 0xb8643a, 0x2b2f3d, 0xe3b25a};
/// In the order of the outfits.
const std::vector<uint32_t> TopColors[] = {
    {0xe9503f, 0x3f8fd6, 0xffc53d, 0x56b870, 0xf47fa4, 0x8b6ad1, 0xff8f3f},
    {0x34496b, 0x7a5238, 0x3f6b55, 0x7d3f55},
    {0xffffff},
    {0x1fa0a8},
    {0xff8a2b},
    {0x6a3fa0, 0x9c2f3f, 0x2b3f7d},
};
} // namespace

FigureLook FigureLook::BySeed(Outfit outfit, int seed)
{
    int question = 0;
    const auto pick = [&](size_t count) { return static_cast<size_t>(Look::Noise(seed, ++question) * 4096) % count; };
    const auto color = [&](const std::vector<uint32_t>& colors) { return Look::Hex(colors[pick(colors.size())]); };
    const bool isStudent = outfit == Outfit::Student;

    FigureLook look;
    look.cut.outfit = outfit;
    look.cut.hair = static_cast<HairStyle>(pick(static_cast<size_t>(HairStyle::Bun) + 1));
    look.cut.skirt = isStudent && look.cut.hair == HairStyle::Long;
    look.cut.mortarboard = outfit == Outfit::Rector;
    if (isStudent && !look.cut.skirt)
        look.cut.bag = pick(2) == 0 ? 0xe4574a : 0xf2b63c;
    if (outfit == Outfit::Teacher || outfit == Outfit::Rector)
        look.cut.tie = 0xd9433a;
    look.skin = color(SkinColors);
    look.top = color(TopColors[static_cast<size_t>(outfit)]);
    look.trousers = outfit == Outfit::Janitor ? look.top * 0.75f : color(TrouserColors);
    look.hair = color(HairColors);
    look.size = (isStudent ? 1.16f : 1.3f) + 0.1f * Look::Noise(seed, ++question);
    return look;
}

void Figure::Describe(Fields& fields)
{
    Renderer::Describe(fields);
    fields("outfit", outfit)("seed", seed);
    std::optional<Color> top;
    FigureLook given = FigureLook::BySeed(outfit, seed);
    fields("top", top)("hair", given.cut.hair)("beard", given.cut.beard);
    if (!top)
        return;
    given.top = top->Rgb();
    look = given;
}

void Figure::Inject(Container& container)
{
    container.Get<Stage>().figures.Add(*this);
}

void Figure::SetVisible(bool isVisible)
{
    if (std::exchange(_isVisible, isVisible) != isVisible)
        visibilityChanged(isVisible);
}

void Figure::OnEnable()
{
    _animator = object.FindAbove<Animator>();
}
} // namespace Quendel
