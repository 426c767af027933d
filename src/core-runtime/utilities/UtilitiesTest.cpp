#include "core-runtime/CoreRuntime.h"
#include "core-runtime/tasks/Task.h"
#include "core-runtime/utilities/EnumBaseType.h"
#include "core-runtime/utilities/SceneFinder.h"
#include "engine/TestEngine.h"
#include "engine/data/Json.h"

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

    TestEngine engine;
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
    Scene& scene = engine.Load(R"(<Object tag="Store" active="false"/> <Task id="open" tag="Store"/>
                   <Object tag="Shed"/> <Task tag="Shed"/>)");
    EXPECT_EQ(FindImplementationWithTag<Task>(scene, "Store")->object.name, "Open");
    EXPECT_FALSE(FindImplementationWithTag<Task>(scene, "Barn"));
    EXPECT_FALSE(FindImplementationWithTag<Task>(scene, "Shed"));
    EXPECT_EQ(engine.log.text,
        "FATAL: Unable to find gameobject with tag Barn\n"
        "FATAL: Unable to find gameobject with tag Shed with type Quendel::Task\n");
}
} // namespace Quendel
