/*
 * Checks the helpers for pools, colours, ids and alerts against a test engine that each test gets
 * anew. The pool test follows one crate as it is taken, returned and at last destroyed with its
 * owner. The others compare results with fixed numbers and texts.
 */
#include "base-game/utilities/ColorTools.h"
#include "base-game/utilities/NativeAlert.h"
#include "base-game/utilities/ObjectPool.h"
#include "base-game/utilities/RandomIdGenerator.h"
#include "engine/TestEngine.h"
#include "engine/platform/Localization.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
struct ToolsTest : testing::Test
{
    TestEngine engine{{.templates = "<Template id='ToyCrate'><Object/></Template>"}};
};

TEST_F(ToolsTest, AnObjectPoolParksWhatIsReturnedAndTakesAllItsObjectsWithIt)
{
    Scene& scene = engine.Load(
        R"(<ObjectPool prefab="ToyCrate" initialElements="3" pooledPosition="0 -9 0"> <Object id="old"/> </ObjectPool>)");
    ObjectPool& owner = *scene.FindBelow<ObjectPool>();
    Pool<GameObject>& pool = owner.objects;
    // The child that was there counts towards the initial elements: one old and two new make 3,
    // not 4.
    EXPECT_EQ(pool.Size(), 3u);

    const Ref<GameObject> crate = &pool.Take();
    EXPECT_EQ(crate->name, "Old");
    for (const bool reparents : {true, false})
    {
        crate->SetParent(scene);
        crate->transform.SetPosition(vec3(1));
        pool.reparentOnFree = reparents;
        EXPECT_TRUE(pool.Return(*crate));
        EXPECT_FALSE(crate->IsActive());
        EXPECT_EQ(crate->Parent(), reparents ? &owner.object : &scene);
        // Parked below the owner, the crate moves to the pooled position. Left where it is, it
        // keeps the height of 1 set above.
        EXPECT_EQ(crate->transform.WorldPosition().y, reparents ? -9 : 1);
        EXPECT_EQ(&pool.Take(), crate);
    }

    EXPECT_FALSE(pool.Return(scene) || pool.Unregister(scene));
    EXPECT_TRUE(pool.Unregister(pool.Take()));
    // Taken objects count too: of 3, one is unregistered, and the crate in use is among the 2
    // left.
    EXPECT_EQ(pool.Size(), 2u);
    owner.object.Destroy();
    engine.frames.RunOne();
    // The crate was out of the pool at the time, and still goes with it.
    EXPECT_FALSE(crate);
}

TEST_F(ToolsTest, ColoursConvertAndDiffer)
{
    const Color black{0, 0, 0}, white, red{1, 0, 0}, orange = Tools::HexToRGB("ff800040");
    // The last two digits, an alpha of 40, are dropped.
    EXPECT_EQ(orange, (Color{1, 128 / 255.f, 0, 1}));
    EXPECT_EQ(Tools::ColorToHex({1, 0.502f, 0, 0.5f}), "FF8000");
    EXPECT_THROW(Tools::HexToRGB("FF80"), std::invalid_argument);
    EXPECT_EQ(Tools::Distance(black, white), 765);
    EXPECT_EQ(Tools::ColorDistance(orange, orange), 0);
    EXPECT_NEAR(Tools::ColorDistance(red, orange), 67.23, 0.01);
    EXPECT_NEAR(Tools::ColorDistance(orange, red), 68.49, 0.01);
}

TEST_F(ToolsTest, IdsOfOneSecondDiffer)
{
    const std::string id = RandomIdGenerator::GenerateNewId(engine.clock, engine.random);
    // A number from 100000 to 2147483647 has six to ten digits.
    EXPECT_THAT(id, testing::MatchesRegex("ID1700000000-[0-9]{6,10}"));
    EXPECT_NE(id, RandomIdGenerator::GenerateNewId(engine.clock, engine.random));
}

TEST_F(ToolsTest, AlertsHaveTheirTextsButAreOnlyLogged)
{
    // Any press fails the test.
    const auto pressed = [](const std::string& button) { ADD_FAILURE() << button; };
    NativeAlert::ShowQuitAlert(engine.services.Get<Localization>(), pressed);
    NativeAlert::ShowDisconnectionAlert(engine.services.Get<Localization>(), pressed);
    EXPECT_EQ(engine.log.text, "ShowAlert\nShowAlert\n");
}
} // namespace
} // namespace Quendel
