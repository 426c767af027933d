#include "world/materials/MaterialChanger.h"

#include "engine/TestEngine.h"
#include "engine/look/Renderer.h"

namespace Quendel
{
namespace
{
std::string Materials(Scene& scene)
{
    std::string all;
    for (const Renderer* renderer : scene.FindAll<Renderer>(Which::All))
        all += renderer->Material() + ";";
    return all;
}

TEST(MaterialChanger, SwapsWhatIsNeitherExcludedNorGoneAndSwapsBack)
{
    TestEngine engine;
    Scene& scene = engine.Load(R"(
        <ModelRenderer material="Brick"/> <ModelRenderer material="softshadow"/> <ModelRenderer id="gone"/>)");
    MaterialChanger changer(scene.FindAll<Renderer>());
    scene.FindNamed("Gone")->Destroy();
    engine.frames.RunOne();

    changer.ChangeMaterial("Highlight", {"fx", "shadow"});
    EXPECT_EQ(Materials(scene), "Highlight;softshadow;");
    changer.ResetMaterial();
    EXPECT_EQ(Materials(scene), "Brick;softshadow;");
}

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
        return Materials(scene);
    };

    changer.Initialize();
    EXPECT_EQ(Materials(scene), "Outside;");
    changer.ForceOverlap();
    EXPECT_EQ(Materials(scene), "Inside;");
    for (const float x : {0.f, 4.f, 10.f})
        EXPECT_EQ(materialAt(x), "Inside;") << x;
    EXPECT_EQ(materialAt(20), "Outside;");
    changer.Dispose();
    EXPECT_EQ(materialAt(0), "Own;");
}
} // namespace
} // namespace Quendel
