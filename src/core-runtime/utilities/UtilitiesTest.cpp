#include "core-runtime/CoreRuntime.h"
#include "core-runtime/utilities/ColorTools.h"
#include "core-runtime/utilities/EnumBaseType.h"
#include "core-runtime/utilities/NativeAlert.h"
#include "core-runtime/utilities/ObjectPool.h"
#include "core-runtime/utilities/RandomIdGenerator.h"
#include "core-runtime/utilities/SceneFinder.h"
#include "engine/TestEngine.h"
#include "engine/canvas/PointerHandlers.h"
#include "engine/data/Json.h"
#include "engine/platform/Localization.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
struct Fruit : EnumBaseType<Fruit>
{
    static const Fruit APPLE, NONE;
    static Fruit GetDefaultValue() { return NONE; }
};
const Fruit Fruit::APPLE = Define("Apple");
const Fruit Fruit::NONE = Define("NONE");

struct Nut : EnumBaseType<Nut>
{
    static const Nut HAZEL;
    static Nut GetDefaultValue() { return HAZEL; }
};
const Nut Nut::HAZEL = Define("HAZEL");

struct TropicalFruit : Fruit
{
    static inline const Fruit MANGO = Define("MANGO");
};

struct UtilitiesTest : testing::Test
{
    UtilitiesTest() { InstallCoreRuntime(engine.services); }

    TestEngine engine{{.templates = "<Template id='ToyCrate'><Object/></Template>"}};
};
} // namespace

TEST_F(UtilitiesTest, ATypedEnumerationIsReadByNameAndFallsBackToItsDefault)
{
    engine.log.expectsErrors = true;
    std::vector<Fruit> basket;
    FromJson(R"([" apple ", "Mango", "hazel"])", basket);
    EXPECT_EQ(basket, (std::vector{Fruit::APPLE, TropicalFruit::MANGO, Fruit::NONE}));
    EXPECT_EQ(engine.log.text, "hazel is not defined for type Quendel::Fruit\n");
    EXPECT_EQ(ToJson(basket), R"(["APPLE","MANGO","NONE"])");

    EXPECT_EQ(Nut::HAZEL.Value(), Fruit::APPLE.Value() + 2);
    EXPECT_EQ(Fruit::APPLE.CompareTo(Fruit::NONE), 1);
    EXPECT_TRUE(Fruit::NONE < Fruit::APPLE);
}

TEST_F(UtilitiesTest, TheFinderLooksOnlyAtTheFirstActiveObjectWithTheTag)
{
    engine.log.expectsErrors = true;
    Scene& scene = engine.Load(R"(<Object tag="Store" active="false"/> <ObjectPool id="open" tag="Store"/>
                   <Object tag="Shed"/> <ObjectPool tag="Shed"/>)");
    EXPECT_EQ(FindImplementationWithTag<ObjectPool>(scene, "Store")->object.name, "Open");
    EXPECT_FALSE(FindImplementationWithTag<ObjectPool>(scene, "Barn"));
    EXPECT_FALSE(FindImplementationWithTag<ObjectPool>(scene, "Shed"));
    EXPECT_EQ(engine.log.text,
        "FATAL: Unable to find gameobject with tag Barn\n"
        "FATAL: Unable to find gameobject with tag Shed with type Quendel::ObjectPool\n");
}

TEST_F(UtilitiesTest, AnObjectPoolParksWhatIsReturnedAndTakesAllItsObjectsWithIt)
{
    Scene& scene = engine.Load(
        R"(<ObjectPool prefab="ToyCrate" initialElements="3" pooledPosition="0 -9 0"> <Object id="old"/> </ObjectPool>)");
    ObjectPool& owner = *scene.FindBelow<ObjectPool>();
    Pool<GameObject>& pool = owner.objects;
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
        EXPECT_EQ(crate->transform.WorldPosition().y, reparents ? -9 : 1);
        EXPECT_EQ(&pool.Take(), crate);
    }

    EXPECT_FALSE(pool.Return(scene) || pool.Unregister(scene));
    EXPECT_TRUE(pool.Unregister(pool.Take()));
    EXPECT_EQ(pool.Size(), 2u);
    owner.object.Destroy();
    engine.frames.RunOne();
    EXPECT_FALSE(crate);
}

TEST_F(UtilitiesTest, ADragTurnsTheTargetAboutItsOwnUpAxis)
{
    Scene& scene =
        engine.Load(R"(<RotateTargetByTouch> <Object id="target" rotation="0 0 90"/> </RotateTargetByTouch>)");
    scene.FindBelow<IDragHandler>()->OnDrag({.delta = {90, 30}});
    EXPECT_NEAR(scene.FindNamed("Target")->transform.WorldForward().y, -1, 1e-5);
}

TEST_F(UtilitiesTest, ColoursConvertAndDiffer)
{
    const Color black{0, 0, 0}, white, red{1, 0, 0}, orange = Tools::HexToRGB("ff800040");
    EXPECT_EQ(orange, (Color{1, 128 / 255.f, 0, 1}));
    EXPECT_EQ(Tools::ColorToHex({1, 0.502f, 0, 0.5f}), "FF8000");
    EXPECT_THROW(Tools::HexToRGB("FF80"), std::invalid_argument);
    EXPECT_EQ(Tools::Distance(black, white), 765);
    EXPECT_EQ(Tools::ColorDistance(orange, orange), 0);
    EXPECT_NEAR(Tools::ColorDistance(red, orange), 67.23, 0.01);
    EXPECT_NEAR(Tools::ColorDistance(orange, red), 68.49, 0.01);
}

TEST_F(UtilitiesTest, IdsOfOneSecondDiffer)
{
    const std::string id = RandomIdGenerator::GenerateNewId(engine.clock, engine.random);
    EXPECT_THAT(id, testing::MatchesRegex("ID1700000000-[0-9]{6,10}"));
    EXPECT_NE(id, RandomIdGenerator::GenerateNewId(engine.clock, engine.random));
}

TEST_F(UtilitiesTest, AlertsHaveTheirTextsButAreOnlyLogged)
{
    const auto pressed = [](const std::string& button) { ADD_FAILURE() << button; };
    NativeAlert::ShowQuitAlert(engine.services.Get<Localization>(), pressed);
    NativeAlert::ShowDisconnectionAlert(engine.services.Get<Localization>(), pressed);
    EXPECT_EQ(engine.log.text, "ShowAlert\nShowAlert\n");
}
} // namespace Quendel
