/*
 * Moves a sphere through two overlapping areas and out again, and reads the material of the
 * renderer below it. The first area reaches from -5 to 5 along x, the second from 3 to 13.
 */
#include "base-game/scene-behaviours/InteriorMaterialChanger.h"

#include "engine/TestEngine.h"
#include "engine/look/Renderer.h"

namespace Quendel
{
TEST(InteriorMaterialChanger, IsInsideUntilItHasLeftEveryArea)
{
    TestEngine engine;
    Scene& scene = engine.Load(R"(
        <InteriorArea with="BoxCollider" isTrigger="true" size="10 4 4"/>
        <InteriorArea with="BoxCollider" isTrigger="true" size="10 4 4" position="8 0 0"/>
        <InteriorMaterialChanger with="SphereCollider" isBody="true"><ModelRenderer material="Own"/></InteriorMaterialChanger>)");
    auto& changer = *scene.FindBelow<InteriorMaterialChanger>();
    const auto materialAt = [&](float x) {
        changer.transform.SetPosition({x, 0, 0});
        engine.frames.Play(0.3);
        return changer.object.FindBelow<Renderer>()->Material();
    };

    changer.Initialize();
    // The sphere already stands in the first area, but Initialize alone does not look for areas.
    EXPECT_EQ(changer.object.FindBelow<Renderer>()->Material(), "Outside");
    changer.ForceOverlap();
    EXPECT_EQ(changer.object.FindBelow<Renderer>()->Material(), "Inside");
    // At 0 it is in the first area, at 4 in both, and at 10 only in the second, so leaving one
    // area must not end the inside material.
    for (const float x : {0.f, 4.f, 10.f})
        EXPECT_EQ(materialAt(x), "Inside") << x;
    EXPECT_EQ(materialAt(20), "Outside");
    changer.Dispose();
    // Back inside an area, it keeps its own material, as nothing changes it after Dispose.
    EXPECT_EQ(materialAt(0), "Own");
}
} // namespace Quendel
