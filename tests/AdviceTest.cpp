// The light bulb: what runs, what to do next, and the way there.

#include "TestGame.h"

#include "campus/advice/BuildAdvice.h"
#include "campus/research/InvestigationSystem.h"
#include "engine/canvas/Image.h"
#include "ui/shell/TavrinUISystem.h"

#include <set>

namespace Quendel
{
namespace
{
struct AdviceTest : testing::Test
{
    AdviceTest() { game.clock.frame = 0.1; }

    void Start(const GamePersistentModel& save)
    {
        game.Start(save);
        game.Wait(0.5);
    }
    std::string Text(std::string_view name) { return game.player.TextOf(name); }
    bool IsLit() { return game.player.Get("BuildAdviceButton/Icon").Get<Image>().Sprite() == "icon_advice"; }
    void CloseAll()
    {
        // Three tries at most, so a menu that Back does not close cannot keep the loop going for
        // ever.
        for (int menus = 0; menus < 3 && game.Get<TavrinUISystem>().TopMostMenu(); ++menus)
            game.Back();
    }
    /// The button of the menu on top that starts a construction.
    std::string OfferedButton()
    {
        // Needs an open menu, as the pointer is not checked. The result is a path such as
        // BuildMenu/BuildButton; without a BuildButton it names UpgradeButton unchecked.
        const std::string menu = game.Get<TavrinUISystem>().TopMostMenu()->object.name;
        return menu + (game.player.Find(menu + "/BuildButton") ? "/BuildButton" : "/UpgradeButton");
    }

    // Declared before the game, which is given the folder: members are built in this order and
    // destroyed in reverse, so the folder outlives the game.
    TestFolder profile;
    TestGame game{profile};
};

TEST_F(AdviceTest, WithoutMoneyThereIsNoneUntilSomeComes)
{
    Start(TestSave("grown").WithStudents(0).WithMoney(1));
    EXPECT_FALSE(IsLit());
    game.Tap("BuildAdviceButton");
    for (const char* note : {"NoBuildInProgress", "NoBuildAdvice", "NoResearchAdvice"})
        EXPECT_TRUE(game.player.Find(note)) << note;
    EXPECT_FALSE(game.player.Find("GoButton"));

    // The popup is still open, so the advice has to come by itself. With the 1 from the save there
    // is 5,201, enough for either research, and the dearer one is advised.
    game.Get<CurrencyService>().AddMoney(5200, "", eCurrencyConcept::Hack);
    game.Wait(0.1);
    EXPECT_EQ(Text("InvestigationAdvice"), "Tidy books. 5,000 2m Show me"); // not the one for 4,000
    game.Back();
    EXPECT_TRUE(IsLit());
}

TEST_F(AdviceTest, WhatRunsIsListedUntilItEndsAndIsNotAdvised)
{
    Start(TestSave("grown").WithStudents(0));
    game.Tap("BuildAdviceButton");
    const std::string title = Text("BuildingAdvice/BuildTitle");
    game.Tap("BuildingAdvice/GoButton");
    game.Wait(1);
    game.Tap(OfferedButton());
    CloseAll();
    game.Get<CurrencyService>().AddMoney(250000, "", eCurrencyConcept::Hack);

    game.Tap("BuildAdviceButton");
    EXPECT_EQ(Text("BuildingsInProgress/BuildTitle"), title);
    EXPECT_NE(Text("BuildingAdvice/BuildTitle"), title);
    EXPECT_FALSE(game.player.Find("Separator"));
    const std::string left = Text("RemainingTime");
    game.Wait(2);
    EXPECT_NE(Text("RemainingTime"), left);

    game.Get<InvestigationSystem>().Find("I_EARNINGS_1")->StartLevelUp();
    game.Wait(0.1);
    EXPECT_EQ(Text("InvestigationsInProgress/BuildTitle"), "Tidy books.");
    EXPECT_TRUE(game.player.Find("Separator"));
    // This ends the construction but not the research, so the list of buildings goes while the
    // note that nothing runs must stay away.
    game.Get<ZonesSystem>().Tick(1e6);
    game.Wait(0.1);
    EXPECT_FALSE(game.player.Find("BuildingsInProgress"));
    EXPECT_FALSE(game.player.Find("NoBuildInProgress"));
}

TEST_F(AdviceTest, AResearchOpensOverItsTab)
{
    Start(TestSave("grown").WithStudents(0).WithMoney(5200));
    game.Tap("BuildAdviceButton");
    game.Tap("InvestigationAdvice/GoButton");
    game.Wait(1);
    EXPECT_EQ(Text("InvestigationInfoPopup/NameLabel"), "Tidy books");
    game.Tap("InvestigateButton");
    // One Back closes the popup over the tab, the second the tab itself.
    game.Back();
    EXPECT_TRUE(game.player.Find("I_EARNINGS_1/ProgressBar"));
    game.Back();
    EXPECT_TRUE(game.player.Find("ResearchBar"));
}

/// A player who does nothing but follow the advice, from a new campus until there is none.
TEST_F(AdviceTest, EachConstructionThatIsAdvisedIsTheOneThatItsButtonThenStarts)
{
    TestSave save("grown");
    // A new city replaces the grown one, and the high statistics keep requirements such as
    // graduates from stopping the advice.
    save.City() = TavrinCityPersistentModel(1e9);
    save.statistics.intValues = {
        {"GRADUATED_STUDENTS", 999}, {"COMPETITIONS_WON", 99}, {"COMPETITIONS_PARTICIPATED", 99}};
    Start(save);

    std::set<std::string> followed;
    for (TavrinZoneController* zone; (zone = game.Get<BuildAdviceService>().GetBuildingAdvice());)
    {
        const std::string id = zone->Id();
        // A zone goes through the menus at most twice, once unbuilt and once built: T_GYM would be
        // stored as "T_GYM new", then as "T_GYM", and from the next level on the insertion fails
        // and Raise takes over.
        if (!followed.insert(id + (zone->IsBuilt() ? "" : " new")).second)
        {
            game.Raise(id); // the same way as before
            continue;
        }
        SCOPED_TRACE(id + " at level " + std::to_string(zone->Level()));
        game.Tap("BuildAdviceButton");
        EXPECT_TRUE(Text("BuildingAdvice/BuildTitle").starts_with(zone->Name()));
        game.Tap("BuildingAdvice/GoButton");
        game.Wait(0.5);
        ASSERT_TRUE(game.Get<TavrinUISystem>().TopMostMenu());
        game.player.Tap(OfferedButton());
        // The button must have led to the advised zone and no other. Finishing at once then frees
        // the builder for the next round.
        ASSERT_TRUE(zone->Build().IsBuilding());
        zone->Build().FinishBuildingProcess();
        CloseAll();
    }
    // Running out of advice is right only when nothing is left to build.
    for (const TavrinZoneController* zone : game.Get<ZonesSystem>().Find<TavrinZoneController>())
        EXPECT_TRUE(zone->IsAtMaxLevel()) << zone->Id();
}
} // namespace
} // namespace Quendel
