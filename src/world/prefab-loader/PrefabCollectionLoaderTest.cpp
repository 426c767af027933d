/*
 * Checks that a loader keeps at most one variant of a name family in its scene. A variant that
 * already stands there is found again, asking for another replaces it, and asking for a missing
 * one leaves none. A template that bears the bare family name serves for missing variants.
 */
#include "world/prefab-loader/PrefabCollectionLoader.h"

#include "engine/TestEngine.h"

namespace Quendel
{
namespace
{
const std::string templates = R"(
    <Template id="Pot_01"><Object tag="first" position="5 0 0"/></Template>
    <Template id="Pan"><Object tag="any"/></Template>
    <Template id="Pan_02"><Object tag="second"/></Template>)";

TEST(PrefabCollectionLoader, KeepsOneVariantAndNoneIfItsTemplateIsMissing)
{
    TestEngine engine({.templates = templates});
    Scene& shelf = engine.Load(R"(<Object name="Cup"/> <Object name="Pot_03"/>)");
    const Ref<GameObject> placed = shelf.FindNamed("Pot_03");
    PrefabCollectionLoader loader("Pot_", shelf);
    EXPECT_EQ(loader.Load("03"), placed.Get());

    const Ref<GameObject> first = loader.Load("01");
    EXPECT_FALSE(placed);
    // The template says 5 0 0, yet the loader puts the object at zero.
    EXPECT_EQ(first->transform.Position(), vec3(0));
    EXPECT_EQ(loader.Load("01"), first.Get());

    engine.log.expectsErrors = true;
    EXPECT_FALSE(loader.Load("02"));
    EXPECT_TRUE(engine.log.Has("No prefab found at path Pot_02"));
    // The cup alone is left: the failed load has also taken Pot_01 away.
    EXPECT_EQ(shelf.Children().size(), 1u);
}

TEST(PrefabCollectionLoader, TheFamilysOwnTemplateStandsInForMissingVariants)
{
    TestEngine engine({.templates = templates});
    PrefabCollectionLoader loader("Pan", engine.Load(""));
    EXPECT_EQ(loader.Load("01")->tag, "any");
    EXPECT_EQ(loader.InstanceInScene()->name, "Pan_01");
    EXPECT_EQ(loader.Load("02")->tag, "second");
}
} // namespace
} // namespace Quendel
