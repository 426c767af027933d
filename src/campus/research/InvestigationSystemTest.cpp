/*
 * Tests the research tree against a small JSON table, with the fixture as its clock and a test
 * purse for money. Start fills the static data, initializes the tree and records its events; the
 * tests then move time with TickAt. They cover timing and event order, prices and prerequisites,
 * buying with one lab, mistakes in the table, and loading saves that are out of range.
 */
#include "campus/research/InvestigationSystem.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/money/TestPurse.h"
#include "campus/statistics/Statistics.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/time/TimeProvider.h"
#include "engine/TestEngine.h"
#include "game-data/GameStaticModel.h"

namespace Quendel
{
namespace
{
struct InvestigationSystemTest : testing::Test, ITimeProvider, Referable
{
    int Time() const override { return now; }

    /// The tree has "A", of three levels, and these rows.
    void Start(const std::string& moreRows = "")
    {
        InstallMessageBus(engine.services);
        // The fixture is the clock, so setting now moves time for the whole tree.
        engine.services.RebindInstance<ITimeProvider>(*this);
        engine.services.Bind<GameStaticModel>();
        engine.services.Bind<StatisticsSystem>();
        InstallBonuses(engine.services);
        InstallResearch(engine.services);
        // A has three costs but two times: level 1 comes at once, level 2 takes 60 seconds, and
        // level 3 takes the last entry, 60 again. The odd letter case of the type is deliberate
        // input for the tab lookup.
        FromJson(R"({"bonuses": {"B": {"id": "B", "type": "REPAIR_SPEED", "maxLevel": 3, "bonus": [1, 2, 4]}},
            "investigations": {"A": {"Id": "A", "Bonus": "B", "LevelUpCost": [10, 20, 30], "LevelUpTime": [0, 60],
            "prerequisites_raw": "[X,Y][]", "prerequisitesGoalsToLevelUpRAW": [[3, 1.5], [0]], "type": "eCONOMY"})" +
                moreRows + "}}",
            engine.services.Get<GameStaticModel>());
        engine.services.Fill(tree, statistics);
        // Initialize builds the controllers from the rows, so the JSON has to be read before it.
        tree->Initialize();
        tree->onInvestigationStartedLeveling.Call(this, [this](auto&) { heard += "started "; });
        tree->onInvestigationFinishedLeveling.Call(this, [this](auto&) { heard += "finished "; });
        a = tree->Find("A");
    }
    float Bonus() { return engine.services.Get<BonusRuntimeModel>().RepairSpeed.AdditiveBonusFloat(); }
    void TickAt(int time)
    {
        now = time;
        tree->Tick();
    }

    TestEngine engine;
    TestPurse purse{engine.services};
    InvestigationSystem* tree = nullptr;
    StatisticsSystem* statistics = nullptr;
    InvestigationController* a = nullptr;
    int now = 1000;
    std::string heard;
};

TEST_F(InvestigationSystemTest, LevelsComeAtOnceOrAfterTheirTimeAndEndWithTheLast)
{
    Start();
    a->StartLevelUp();
    // Level 1 takes no time, so the finish is heard before the start.
    EXPECT_EQ(std::exchange(heard, ""), "finished started ");
    EXPECT_EQ(Bonus(), 1);

    // Level 2 starts at 1000 and is due at 1060. At 1015 a quarter of its 60 seconds is over.
    a->StartLevelUp();
    TickAt(1015);
    EXPECT_EQ(a->Progress(), 0.25f);
    // Refused although money abounds, because the research is already running.
    EXPECT_FALSE(a->CanBeInvestigated(1e9));
    TickAt(1060);
    // At exactly 1060 no time is left, yet the level runs on until the clock is past it.
    EXPECT_EQ(tree->IsAnyInvestigationLeveling(), a);
    TickAt(1061);
    EXPECT_EQ(heard, "started finished ");
    EXPECT_EQ(Bonus(), 2);

    // The first call reaches level 3, the last. The second, and the start after it, must change
    // nothing.
    a->FinishLevelUp();
    a->FinishLevelUp();
    a->StartLevelUp();
    TickAt(9999);
    EXPECT_EQ(a->Model().Level, 3);
    EXPECT_FALSE(a->CanBeInvestigated(1e9));
    EXPECT_EQ(Bonus(), 4);
    tree->Dispose();
    EXPECT_EQ(Bonus(), 0);
}

TEST_F(InvestigationSystemTest, EachLevelHasItsOwnPriceAndPrerequisites)
{
    Start();
    EXPECT_EQ(a->Model().StaticModel.tab, eInvestigationType::Economy);
    // The goal of 1.5 for Y comes out as 2, so a value of 1 is not enough below.
    const std::vector<Prerequisite> needs{{"X", 3}, {"Y", 2}};
    EXPECT_EQ(a->Model().GetPrerequisites(), needs);
    statistics->SetInt("X", 3);
    statistics->SetInt("Y", 1);
    EXPECT_FALSE(a->CanBeInvestigated(10));
    statistics->SetInt("Y", 2);
    EXPECT_TRUE(a->CanBeInvestigated(10));

    // X falls short of the first level's goal again, which must not matter for the levels after
    // it.
    statistics->SetInt("X", 0);
    for (const double price : {20, 30}) // the second is beyond the table of prerequisites
    {
        // Raises the level without paying, so the next price applies: 20 for level 2, then 30 for
        // level 3.
        a->FinishLevelUp();
        EXPECT_FALSE(a->CanBeInvestigated(price - 0.5));
        EXPECT_TRUE(a->CanBeInvestigated(price));
    }
}

TEST_F(InvestigationSystemTest, ALevelIsBoughtWithItsMoneyAndWhileTheLabIsFree)
{
    Start(R"(, "B": {"Id": "B", "LevelUpCost": [5], "LevelUpTime": [60]})");
    InvestigationController& b = *tree->Find("B");
    // Of 14, b takes 5 and leaves 9, one short of the 10 that A costs. The refused purchases must
    // leave that 9 untouched.
    purse.Hold(14);
    EXPECT_FALSE(a->BuyLevel()); // it lacks X and Y
    EXPECT_TRUE(b.BuyLevel());
    statistics->SetInt("X", 3);
    statistics->SetInt("Y", 2);
    EXPECT_FALSE(a->BuyLevel()); // b runs
    TickAt(1061);
    EXPECT_FALSE(a->BuyLevel());
    EXPECT_EQ((*purse).MoneyAmount(), 9);
    // Exactly the price is enough, and level 1 is there at once because it takes no time.
    purse.Hold(10);
    EXPECT_TRUE(a->BuyLevel());
    EXPECT_EQ((*purse).MoneyAmount(), 0);
    EXPECT_EQ(a->Model().Level, 1);
}

TEST_F(InvestigationSystemTest, MistakesInTheTableAreNamedAndTheRestOfTheTreeStands)
{
    engine.log.expectsErrors = true;
    // Two rows share the Id C, one parent doesn't exist, the bonus is unknown, and two
    // prerequisites have a single goal.
    Start(R"(, "old": {"Id": "C", "Bonus": "B", "LevelUpCost": [1]}, "C": {"Id": "C", "Bonus": "NO", "LevelUpCost": [2],
        "Parents": ["NONE", "A"], "prerequisites_raw": "[X,Y]", "prerequisitesGoalsToLevelUpRAW": [[1]]})");
    InvestigationController& c = *tree->Find("C");
    EXPECT_TRUE(engine.log.Has("duplicated id: C"));
    EXPECT_TRUE(engine.log.Has("Parent id =NONE. Child id =C."));
    EXPECT_TRUE(engine.log.Has("The research C names the unknown bonus NO"));
    EXPECT_EQ(c.Parents, std::vector{a});
    EXPECT_EQ(a->Childs, std::vector{&c});
    // The one left is A's: the first C row's bonus went with its controller, and the second row's
    // was not created.
    EXPECT_EQ(engine.services.Get<BonusSystem>().Bonuses().size(), 1u);

    // This call also writes the error that the next line looks for. Prerequisites that don't pair
    // up lock nothing.
    EXPECT_TRUE(c.CanBeInvestigated(2));
    EXPECT_TRUE(engine.log.Has("research C needs a goal for each prerequisite of level 1"));
    c.StartLevelUp(); // it has no bonus
    tree->RemoveInvestigation("C");
    EXPECT_TRUE(a->Childs.empty());
}

TEST_F(InvestigationSystemTest, ASaveIsBroughtIntoRange)
{
    Start();
    // Each case has a record, the save expected after loading it, and the bonus. The first has 30
    // of 60 seconds left and stays as it is; the second has far too many and restarts at 1000; the
    // third drops from level 9 to 3 and stops running; the fourth rises to 0.
    const std::tuple<InvestigationSaveModel, const char*, float> cases[] = {
        {{"A", 1, 1030, true}, R"({"Id":"A","Level":1,"TimeFinishLevelUp":1030,"IsLeveling":true})", 1},
        {{"A", 1, 999999, true}, R"({"Id":"A","Level":1,"TimeFinishLevelUp":1060,"IsLeveling":true})", 1},
        {{"A", 9, 5, true}, R"({"Id":"A","Level":3,"TimeFinishLevelUp":5,"IsLeveling":false})", 4},
        {{"A", -1, -5, false}, R"({"Id":"A","Level":0,"TimeFinishLevelUp":0,"IsLeveling":false})", 0},
    };
    for (const auto& [record, kept, bonus] : cases)
    {
        // The cases load into the same tree, so the last one also shows that level 0 takes away a
        // bonus applied before. GONE has no row and must not turn up in the save.
        tree->Load({{{"GONE", 1}, record}});
        EXPECT_EQ(ToJson(tree->Save()), std::string(R"({"InvestigationSaveModels":[)") + kept + "]}");
        EXPECT_EQ(Bonus(), bonus);
    }
}
} // namespace
} // namespace Quendel
