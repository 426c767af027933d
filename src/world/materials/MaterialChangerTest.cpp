/*
 * Changes and resets three renderers, one of them excluded by a word and one destroyed after the
 * changer has stored it. The material names are joined into one string, so a single comparison
 * covers them all.
 */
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
    // Two entries, not three: the destroyed renderer is no longer found.
    EXPECT_EQ(Materials(scene), "Highlight;softshadow;");
    changer.ResetMaterial();
    EXPECT_EQ(Materials(scene), "Brick;softshadow;");
}
} // namespace
} // namespace Quendel
