/*
 * Runs the bonus system against a test engine and checks the values that arrive in the runtime
 * model's buckets. The fixture plays the level provider for each bonus it creates and counts the
 * applied events, so a test sets the level, applies and reads the bucket.
 */
#include "campus/bonuses/BonusSystem.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/stats/StatType.h"
#include "engine/TestEngine.h"
#include "game-data/GameStaticModel.h"

namespace Quendel
{
namespace
{
struct BonusSystemTest : testing::Test, Referable, IBonusLevelProvider
{
    BonusSystemTest()
    {
        engine.services.Bind<GameStaticModel>();
        InstallBonuses(engine.services);
        System().onBonusApplied.Call(this, [this](const BonusController&) { ++applied; });
    }

    // Puts a row into the static data and creates its bonus without applying it. Ids follow the
    // number of existing bonuses, B0 and then B1, so a removal before another Add could repeat an
    // id. All rows carry the same faculty, which matters only to the FACULTY types.
    BonusController& Add(const std::string& type, std::vector<float> values)
    {
        const std::string id = "B" + std::to_string(System().Bonuses().size());
        const TavrinBonusStaticModel row{id, static_cast<int>(values.size()), values, type, "", "T_FACULTY_ARTS"};
        Rows().Set(id, std::make_shared<TavrinBonusStaticModel>(row));
        return *System().Create(id, *this);
    }

    int GetCurrentLevel() const override { return level; }
    StaticTable<TavrinBonusStaticModel>& Rows()
    {
        return engine.services.Get<GameStaticModel>().All<TavrinBonusStaticModel>();
    }
    BonusSystem& System() { return engine.services.Get<BonusSystem>(); }
    BonusRuntimeModel& Buckets() { return engine.services.Get<BonusRuntimeModel>(); }

    TestEngine engine;
    // Shared by all bonuses of a test.
    int level = 1;
    int applied = 0;
};
} // namespace

TEST_F(BonusSystemTest, ALevelReplacesTheOneBeforeAndTheLastValueHoldsBeyondTheList)
{
    BonusController& bonus = Add("EAT_BONUS", {0.1f, 0.2f, 0.3f});
    EXPECT_EQ(Buckets().EatBonus.PercentageBonus(), 1);
    // Each tuple is a level, the value applied and the value shown as next. At level 1 these are
    // the first and second entries, and at 9 both stay at the last. The bucket matches the single
    // value each time, which shows that applying again replaces and doesn't add.
    for (const auto& [at, value, next] : {std::tuple{0, 0.1f, 0.1f}, {1, 0.1f, 0.2f}, {3, 0.3f, 0.3f}, {9, 0.3f, 0.3f}})
    {
        level = at;
        bonus.Apply();
        EXPECT_EQ(Buckets().EatBonus.AdditiveBonusFloat(), value) << at;
        EXPECT_EQ(bonus.Model().CurrentBonus(), next) << at;
    }
}

TEST_F(BonusSystemTest, RowsAddUpUntilTheyAreRemoved)
{
    const AccumulatedBonus& years = Buckets().AcademicYearsBonus;
    Add("ACADEMIC_YEARS", {2.5f}).Apply();
    // 2.5 lies halfway and rounds to the even 2. With the second row the sum is 3.5, which rounds
    // to 4, and the multiplier is 1 + 3.5.
    EXPECT_EQ(years.AdditiveBonus(), 2);
    Add("ACADEMIC_YEARS", {1}).Apply();
    EXPECT_EQ(years.AdditiveBonus(), 4);
    EXPECT_EQ(years.PercentageBonus(), 4.5f);

    System().Remove([](const BonusController& bonus) { return bonus.Model().Template.id == "B0"; });
    EXPECT_EQ(years.AdditiveBonusFloat(), 1);
    System().Dispose();
    EXPECT_EQ(years.AdditiveBonusFloat(), 0);
    EXPECT_TRUE(System().Bonuses().empty());
    // Two calls of Apply; neither Remove nor Dispose raises the event.
    EXPECT_EQ(applied, 2);
}

// The learning types share a beginning, so this also shows that a longer ending isn't taken for
// the shorter one. Keys without a bonus read as a multiplier of 1 or an addition of 0.
TEST_F(BonusSystemTest, ATypeReachesOnlyItsOwnKey)
{
    Add("TECHS_LEARNING", {0.25f}).Apply();
    Add("TECHS_LEARNING_CAPACITY", {8}).Apply();
    Add("FACULTY_ENERGY", {0.5f}).Apply();
    Add("CHEF_MAX_CAPACITY", {2}).Apply();

    const BonusRuntimeModel& all = Buckets();
    EXPECT_EQ(all.GetBonusMultiplier(all.StatLearningBonus, eStatType::Techs), 1.25f);
    EXPECT_EQ(all.GetBonusMultiplier(all.StatLearningBonus, eStatType::Arts), 1);
    EXPECT_EQ(all.GetBonusAdditiveFloat(all.StatLearningCapacity, eStatType::Techs), 8);
    EXPECT_EQ(all.GetBonusMultiplier(all.FacultyClassroomEnergyBonus, "T_FACULTY_ARTS"), 1.5f);
    EXPECT_EQ(all.GetBonusAdditive(all.WorkersMaxCapacityBonus, "Chef"), 2);
    EXPECT_EQ(all.GetBonusAdditive(all.WorkersMaxCapacityBonus, "Janitor"), 0);
}

TEST_F(BonusSystemTest, AnUnknownTypeIsAnErrorButThoseOfTheGameAreNot)
{
    FromJson(engine.files.Find("static-data/bonuses.json").value(), Rows());
    for (const std::string& id : Rows().Ids())
        EXPECT_TRUE(System().Create(id, *this));
    // An id without a row gives null, and the next line shows that this isn't logged as an unknown
    // type.
    EXPECT_FALSE(System().Create("B_NONE", *this));
    ASSERT_FALSE(engine.log.Has("No correct type"));

    engine.log.expectsErrors = true;
    // Types are matched by exact case. The bonus has no bucket, yet its event is still raised,
    // hence the count of 1.
    Add("eat_bonus", {1}).Apply();
    EXPECT_TRUE(engine.log.Has("No correct type found named: eat_bonus"));
    EXPECT_EQ(applied, 1);
}
} // namespace Quendel
