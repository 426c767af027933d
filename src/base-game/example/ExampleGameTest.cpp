// The example game as a player meets it, against its real server.

#include "base-game/example/TestExample.h"
#include "engine/canvas/RecycledList.h"
#include "engine/canvas/ScrollView.h"
#include "engine/outside/notifications/LocalNotifications.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/characters/Character.h"
#include "game-data/store/StoreRecords.h"
#include "rules/buildings/BuildingRecords.h"
#include "rules/resources/ResourcesWarehouse.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::EndsWith;
using testing::HasSubstr;

// Gives each test its own folder and a game on it. The folder is declared first, so it outlives
// the game. Restart closes the old game before it opens the next, so what Hero returned earlier
// must not be used afterwards.
class ExampleGameTest : public testing::Test
{
protected:
    void Restart()
    {
        // Read before the reset, as the clock goes with the game. The new game carries on from the
        // same moment, so balances can be compared.
        const double now = game->clock.unixTime;
        game.reset();
        game.emplace(profile, nullptr, false, now);
    }
    std::string TextOf(std::string_view name) { return game->player.TextOf(name); }

    // Needs the buildings menu open. The template is chosen first, because the create buttons act
    // on that choice.
    void Create(const std::string& templateId, std::string_view button = "CreateButton")
    {
        game->Tap("TemplateIdDropdown");
        game->Look("dropdown");
        game->Tap("Option " + templateId);
        game->Tap(button);
    }

    void Drag(const std::string& item, std::string_view target)
    {
        // The player drags by an offset, so the item's position is taken from the target's. The
        // wait lets the item settle, since PlaceOf allows it less than one unit off its slot.
        const vec2 from = game->player.PlaceOf("Item " + item);
        game->player.Drag(from, game->player.PlaceOf(target) - from, 4);
        game->Wait(0.2);
    }
    /// "InventoryWidget/Slot 0"
    std::string PlaceOf(const std::string& item)
    {
        // The item hangs below its slot, and the widget stands two levels above that. The distance
        // check catches an item that has the right parent but is drawn elsewhere.
        GameObject& slot = *game->player.Get("Item " + item).Parent();
        EXPECT_LT(glm::distance(game->player.PlaceOf("Item " + item), slot.Get<RectTransform>().WorldPosition()), 1);
        return slot.Parent()->Parent()->name + "/" + slot.name;
    }
    Character& Hero() { return *game->Get<CharacterWarehouse>().All().at(0); }

    TestFolder profile;
    std::optional<TestExample> game{std::in_place, profile};
};

TEST_F(ExampleGameTest, BuildsCollectsAndCancelsAndTheServerSaysTheSameAfterARestart)
{
    game->Look("navigation");
    game->Tap("BuildingsButton");
    game->Look("no-buildings");
    EXPECT_EQ(TextOf("ResourcesLabel"), "wood: 500, gold: 200, gems: 50, builder: 2, time: 0");
    game->Tap("BuildButton");
    EXPECT_EQ(TextOf("ResultLabel"), "ERROR: NO BUILDING SELECTED");
    Create("TAVERN");
    EXPECT_EQ(TextOf("ResultLabel"), "ERROR: 204");

    Create("MAIN_BUILDING");
    // Lets the main building finish, so that afterwards the tavern alone holds one of the two
    // builders.
    game->Wait(7);
    Create("TAVERN");
    EXPECT_EQ(TextOf("ResourcesLabel"), "wood: 350, gold: 200, gems: 50, builder: 1, time: 0");
    game->Tap("Cell 1");
    EXPECT_THAT(TextOf("StatsLabel"), EndsWith(", template: TAVERN, level: -1"));
    EXPECT_THAT(TextOf("TimeLeftLabel"), testing::MatchesRegex("BUILD TIME LEFT: (9|10)s, BOOST TIME LEFT: 0s"));
    ASSERT_TRUE(game->PlayUntil([&] { return TextOf("StatsLabel").ends_with("level: 0"); }, 12));

    // Yields ten gold, 200 to 210. The finished tavern has also freed its builder.
    game->Wait(20.1);
    game->Tap("CollectResourcesButton");
    EXPECT_EQ(TextOf("ResultLabel"), "SUCCESS, resources collected: 10, resource id: gold");
    EXPECT_EQ(TextOf("ResourcesLabel"), "wood: 350, gold: 210, gems: 50, builder: 2, time: 0");

    Create("SAWMILL");
    game->Tap("Cell 2");
    game->Look("buildings");
    // The sawmill takes 50 of the 210 gold, and cancelling it must give all 50 back.
    EXPECT_EQ(game->Balance("gold"), 160);
    game->Tap("CancelButton");
    EXPECT_EQ(TextOf("StatsLabel"), "NO BUILDING SELECTED");
    EXPECT_FALSE(game->player.Find("Cell 2"));
    const std::string balances = "wood: 350, gold: 210, gems: 50, builder: 2, time: 0";
    EXPECT_EQ(TextOf("ResourcesLabel"), balances);
    EXPECT_TRUE(game->analytics.All<ErrorEvent>().empty());

    // Kept as text, because the model goes with the game. After the restart the buildings come
    // from the server, so equal text means that both sides agree.
    const std::string buildings = ToJson(game->Get<GameDynamicModel>().buildings);
    Restart();
    game->Tap("BuildingsButton");
    EXPECT_EQ(TextOf("ResourcesLabel"), balances);
    EXPECT_EQ(ToJson(game->Get<GameDynamicModel>().buildings), buildings);
    EXPECT_EQ(Hero().Data->xp.Get(), 15);
}

TEST_F(ExampleGameTest, GemsHurryEachStep)
{
    game->Tap("BuildingsButton");
    Create("MAIN_BUILDING", "CreateInstantlyButton"); // 1 + 1
    Create("TAVERN", "CreateInstantlyButton"); // 1 + 1
    game->Tap("Cell 1");
    game->Tap("BoostProductionButton"); // 2
    EXPECT_THAT(TextOf("TimeLeftLabel"), testing::MatchesRegex(".*BOOST TIME LEFT: (29|30)s"));
    game->Tap("Cell 0");
    game->Tap("BuildButton");
    EXPECT_THAT(TextOf("TimeLeftLabel"), testing::MatchesRegex("BUILD TIME LEFT: (19|20)s.*")) << "of the next level";
    game->Tap("FinishBuildInstantlyButton"); // 2
    EXPECT_EQ(TextOf("StatsLabel"), "MAIN_BUILDING, template: MAIN_BUILDING, level: 1");
    // This brings the sum to 2 + 2 + 2 + 2 + 14 = 22 gems, and 50 - 22 leaves the 28 that the
    // restarted game must show. The refused build after it must therefore cost none.
    game->Tap("BuildInstantlyButton"); // 6 + 6 + 2
    game->Tap("BuildButton");
    EXPECT_EQ(TextOf("ResultLabel"), "ERROR: 207");

    game->Tap("CloseButton");
    game->Tap("BuildingsButton");
    game->Tap("Cell 1");
    EXPECT_THAT(TextOf("StatsLabel"), HasSubstr("TAVERN"));
    Restart();
    EXPECT_EQ(game->Balance("gems"), 28);
}

TEST_F(ExampleGameTest, AnItemDraggedToTheEquipmentIsStillThereAfterARestartAndCounts)
{
    EXPECT_EQ(Hero().GetStatValue(RPG::StatType::MAX_HP), 105);
    game->Tap("InventoryButton");
    Drag("Shield", "EquipmentWidget/Slot 1");
    Drag("Potions", "InventoryWidget/Slot 7");
    Drag("Herbs", "Bin");
    EXPECT_EQ(PlaceOf("Shield"), "EquipmentWidget/Slot 1");
    game->Tap("Item Potions");
    EXPECT_EQ(TextOf("ItemInfo"), "Potions ITEM CONSUMABLE Brewed from two herbs.");
    game->Look("inventory");
    // Slot 0 is empty since the shield left it, so the tap hits no item and closes the info.
    game->Tap("InventoryWidget/Slot 0");
    EXPECT_FALSE(game->player.Find("ItemInfo"));

    Restart();
    game->Tap("InventoryButton");
    EXPECT_EQ(PlaceOf("Shield"), "EquipmentWidget/Slot 1");
    EXPECT_EQ(PlaceOf("Potions"), "InventoryWidget/Slot 7");
    EXPECT_EQ(TextOf("Item Potions"), "3");
    EXPECT_FALSE(game->player.Find("Item Herbs"));
    // The shield is the one change to the equipment, so it accounts for the 25 above the 105 at
    // the start.
    EXPECT_EQ(Hero().GetStatValue(RPG::StatType::MAX_HP), 130);
}

TEST_F(ExampleGameTest, AnItemThatIsDroppedWhereItDoesNotFitGoesBack)
{
    game->Tap("InventoryButton");
    game->Intercept();
    // A slot that does not take a shield, a place another item holds, and a label that is no slot
    // at all.
    for (const char* target : {"EquipmentWidget/Slot 2", "Item Helmet", "InventoryMenu/TitleLabel"})
    {
        Drag("Shield", target);
        EXPECT_EQ(PlaceOf("Shield"), "InventoryWidget/Slot 0") << target;
    }
    game->player.Drag("Item Shield", {30, 0});
    EXPECT_EQ(PlaceOf("Shield"), "InventoryWidget/Slot 0");

    game->player.Press("Item Shield");
    game->player.MoveTo(game->player.PlaceOf("Bin"));
    game->Look("dragging");
    // Back closes the menu in the middle of the drag. The pointer is let go over the bin only
    // afterwards, and that must not throw the shield away.
    game->player.PressKey(Key::Back);
    game->Wait(0.2);
    game->player.Release();
    game->Tap("InventoryButton");
    EXPECT_EQ(PlaceOf("Shield"), "InventoryWidget/Slot 0");
    EXPECT_EQ(game->server.Requests("/index.php/Inventory"), 0);
}

TEST_F(ExampleGameTest, AReplyThatContradictsAMoveRestartsTheGameWithWhatTheServerHas)
{
    // Allowed only until the restart is over, so that a later error counts again.
    game->log.expectsErrors = true;
    game->Tap("InventoryButton");
    // The made-up reply takes the place of the server's, so the move is never stored there. It
    // also empties the equipment and adds an item `ghost`; neither may survive the restart.
    game->Intercept({{"/index.php/InventoryService/Move", TestWebServer::Answer(R"({"result": 1, "errorCode": 99,
        "dynamicData": {"inventories": {"equipment": {"slots": []}}, "items": {"ghost": {"templateId": "HERB"}}}})")}});
    Drag("Shield", "EquipmentWidget/Slot 1");
    game->Wait(1);

    EXPECT_TRUE(game->log.Has("Sync Error event received"));
    // The first login came before Intercept, so this one is the restart's.
    EXPECT_EQ(game->server.Requests("/index.php/User/Login"), 1);
    EXPECT_FALSE(game->player.Find("InventoryMenu"));
    game->log.expectsErrors = false;
    game->Tap("InventoryButton");
    EXPECT_EQ(PlaceOf("Shield"), "InventoryWidget/Slot 0");
    EXPECT_EQ(PlaceOf("Hammer"), "EquipmentWidget/Slot 0");
    EXPECT_FALSE(game->Get<ItemWarehouse>().Find("ghost"));
}

TEST_F(ExampleGameTest, ItsTablesAndFilesAreItsOwn)
{
    EXPECT_FALSE(game->Get<GameStaticModel>().All<InAppStaticModel>().Find("master_pack"));
    EXPECT_EQ(game->Get<GameStaticModel>().All<ResourceStaticModel>().Ids().front(), "wood");
    game.reset();
    std::vector<std::string> saved;
    for (const auto& entry : std::filesystem::directory_iterator(profile.path))
        saved.push_back(entry.path().filename());
    EXPECT_THAT(saved, testing::ElementsAre("example"));
}

TEST_F(ExampleGameTest, TheKeyOneBringsTheMenuBackUnlessTheLoopIsPaused)
{
    game->player.PressKey(Key::Back);
    game->Wait(0.5);
    ASSERT_FALSE(game->player.Find("NavigationMenu"));
    game->Look("main");

    // A paused loop does not tick the UI system, which is where the key is read. The press is
    // lost, not kept for later, so it takes a second one after Resume.
    auto& loop = *game->scenes.Root().FindBelow<ExampleGameplaySystem>();
    loop.Pause();
    game->player.PressKey(Key::One);
    game->Wait(0.5);
    EXPECT_FALSE(game->player.Find("NavigationMenu"));
    loop.Resume();
    game->player.PressKey(Key::One);
    game->Wait(0.5);
    game->Tap("InventoryButton");
    EXPECT_TRUE(game->player.Find("InventoryMenu"));
}

TEST_F(ExampleGameTest, AThousandLevelsNeedOnlyTheRowsInViewAndOneEntersTheSceneAnew)
{
    game->Tap("LevelsButton");
    GameObject& list = game->player.Get("LevelMenu/Scroller");
    EXPECT_THAT(TextOf("LevelMenu/Scroller"), testing::StartsWith("Level 0 Level 1 Level 2"));
    list.Get<ScrollView>().SetVerticalPosition(0);
    game->Wait(0.1);
    game->Look("levels");
    EXPECT_TRUE(game->player.Sees("Level 999"));
    EXPECT_FALSE(game->player.Sees("Level 0"));
    EXPECT_LT(list.FindAll<ListCell>(Which::All).size(), 20u);

    // Hits whichever row lies in the middle; the rows all lead to the same scene.
    game->Tap("LevelMenu/Scroller");
    game->Wait(0.5);
    EXPECT_FALSE(game->player.Find("LevelMenu"));
    game->Tap("InventoryButton");
    EXPECT_TRUE(game->player.Find("InventoryMenu"));
}

TEST_F(ExampleGameTest, TwoTestRemindersFallDueWhileItIsMinimised)
{
    // POSIX counts hours west of Greenwich as positive, so this puts local time twelve hours
    // behind UTC.
    setenv("TZ", "TEST+12", 1); // ten in the morning
    std::string received;
    game->services.Get<INotifications>().received.Call(
        &game->scenes, [&](const Notification& due) { received += due.title + " " + due.text + ". "; });
    game->frames.SetPaused(true);
    // Each pass moves the clock 5 seconds and makes one more reminder due; `received` keeps the
    // earlier text, so the second expectation holds both.
    for (const char* expected : {"TITLE_0 SUBTITLE_0. ", "TITLE_0 SUBTITLE_0. TITLE_1 SUBTITLE_1. "})
    {
        game->clock.unixTime += 5;
        game->frames.RunOne();
        game->frames.RunOne();
        EXPECT_EQ(received, expected);
    }
    EXPECT_EQ(game->services.Get<INotifications>().ScheduledCount(), 0);
    // The variable belongs to the whole process and would shift local time for later tests.
    unsetenv("TZ");
}

TEST_F(ExampleGameTest, AFailedLoginIsShown)
{
    game->log.expectsErrors = true;
    game->Intercept({{"/index.php/User/Login", TestWebServer::Answer(R"({"result": 2, "errorCode": 6})")}});
    game->Get<RestartManager>().Restart();
    game->Wait(1);
    game->Look("login-error");
    EXPECT_THAT(TextOf("LoginError/ErrorCodeLabel"), HasSubstr("6"));
    EXPECT_THAT(TextOf("LoginError"), testing::Not(HasSubstr("campus")));
}
} // namespace
} // namespace Quendel
