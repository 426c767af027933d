// The player builds: through the menu of a building, the menu of a room, and the popup that finishes for gems.

#include "TestGame.h"

#include "campus/builders/Builders.h"
#include "campus/money/CurrencyService.h"
#include "campus/statistics/Statistics.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ZoneSelectService.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/canvas/Text.h"
#include "engine/look/Figure.h"
#include "game-server/LocalGameServer.h"
#include "screens/zone/GenericZoneMenu.h"
#include "server-client/CallEvents.h"
#include "server-client/CallFactory.h"
#include "ui/UITools.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/camera/CameraService.h"
#include "world/zones/ZonesSystem.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::HasSubstr;

// The tests act through taps and read the texts on the screen, but also ask the zones and the
// services, so a menu that looks right over a wrong state still fails.
struct BuildingMenusTest : testing::Test
{
    BuildingMenusTest() { game.clock.frame = 0.05; }

    int Gems() { return game.Get<CurrencyService>().GemsAmount(); }
    std::string Text(std::string_view name) { return game.player.TextOf(name); }

    /// The zones that are outlined, or shown as a ghost.
    std::string Marked()
    {
        // Zones whose scenery is not loaded are skipped. One selected zone gives for example
        // "T_CANTEEN_TABLES Highlight"; several are joined in the order of the zones system, and
        // none gives an empty string.
        std::vector<std::string> marked;
        for (const ZoneController* zone : game.Get<ZonesSystem>().All())
            if (GameObject* scenery = zone->BaseView()->LevelInstance())
                if (const std::string& material = scenery->Get<ModelRenderer>().Material();
                    material == "Highlight" || material == "Placeholder")
                    marked.push_back(zone->Id() + " " + material);
        return Join(marked, ", ");
    }

    /// Looks at a building and taps it.
    void Open(std::string_view id)
    {
        // The tap goes to a point on the screen, so the building has to be in view first.
        game.LookAt(id);
        game.TapFloorOf(id);
    }
    void TapTile(const std::string& id) { game.Tap("Tile_" + id); }
    void PayGems()
    {
        // The path names the popup because menus beneath it stay open. The wait gives the server
        // time to answer and the menus time to follow.
        game.Tap("GemsPurchasePopup/BuyButton");
        game.Wait(1);
    }
    void SkipConstructions()
    {
        // A million seconds outlast the constructions of these tests. Just one frame follows, so
        // that a test can still act in the moment right after the end.
        game.Get<ZonesSystem>().Tick(1e6);
        game.frames.RunOne();
    }

    /// On the grown campus, mathematics takes 7 minutes, which cost 5 gems.
    void AskToFinishMathematics()
    {
        // Leaves the construction running and the popup with its price open. A failed ASSERT
        // returns from this helper only, not from the test that called it.
        game.Start(TestSave("grown").WithStudents(0));
        Open(mathematics);
        game.Tap("UpgradeButton");
        game.Tap("CompleteButton");
        ASSERT_EQ(Text("BuyButton"), "Finish 5");
    }

    void ExpectPlainCampus()
    {
        // A selection or an input filter that was left behind would not show on the screen, so
        // both are asked for directly.
        EXPECT_EQ(game.OpenMenus(), "");
        EXPECT_EQ(Marked(), "");
        EXPECT_TRUE(game.player.Find("ClockLabel"));
        EXPECT_FALSE(game.Get<ZoneSelectService>().IsEdificeSelected());
        EXPECT_FALSE(game.Get<FilteredInputModule>().IsFilterEnabled());
    }

    // The folder comes first because the game is built with it and must be destroyed before it.
    TestFolder profile;
    TestGame game{profile};
};

TEST_F(BuildingMenusTest, ANewPlayerBuildsTheBoardAndTheSecondRoom)
{
    game.Start();
    const float zoom = game.Get<CameraService>().ZoomFactor();
    Open(philosophy);
    EXPECT_EQ(Text("BuildMenu/NameLabel") + ", " + Text("BuildMenu/LevelLabel"), "Philosophy Faculty, Level 1");
    EXPECT_EQ(Text("FacultyInfoTab"), "Letters degree Places 12");

    game.TapFloorOf(firstRoom);
    // The menu of the room lies over that of the building, which stays open for the way back.
    ASSERT_EQ(game.OpenMenus(), "BuildMenu GenericZoneMenu");
    EXPECT_EQ(Text("Elements"), "1 0");
    TapTile(firstBoard);
    EXPECT_EQ(Text("GenericZoneMenu/Offer"), "6s Build 300");
    // What is not built yet is shown as a ghost while it is selected; a built zone gets the
    // outline instead.
    EXPECT_EQ(Marked(), firstBoard + std::string(" Placeholder"));
    double money = game.Money();
    game.player.Tap("GenericZoneMenu/BuildButton");
    EXPECT_EQ(game.Money(), money - 300);
    EXPECT_EQ(game.Get<BuildersService>().Builders().front().WorkingZone(), &game.Zone(firstBoard));
    game.Wait(1);
    EXPECT_EQ(Text("BuildersLabel"), "0/1");
    EXPECT_EQ(Text("GenericZoneMenu/Offer"), "5s Finish 1");
    // Together with the second above this makes 6.5 seconds, just past the 6 that the board takes,
    // so the builder is free and the next level is on offer.
    game.Wait(5.5);
    EXPECT_EQ(Text("GenericZoneMenu/Offer"), "30s Level up 1,000");
    EXPECT_EQ(Text("BuildersLabel"), "1/1");

    // This button goes back one menu, to the building, while ExtendedCloseButton further down
    // leaves both at once.
    game.Tap("ExtendedBackButton");
    ASSERT_EQ(game.OpenMenus(), "BuildMenu");
    EXPECT_EQ(Marked(), philosophy + std::string(" Highlight"));
    game.TapFloorOf(secondRoom);
    // A room that is not built has no tab for a teacher; the tab must appear in the open menu once
    // the work is done.
    EXPECT_FALSE(game.player.Find("TeacherTabulationButton"));
    money = game.Money();
    game.player.Tap("GenericZoneMenu/BuildButton");
    EXPECT_EQ(game.Money(), money - 1200);
    game.Wait(13);
    EXPECT_TRUE(game.player.Find("TeacherTabulationButton"));
    game.Back();
    // The first room gave the 12 places seen at the start, and the second doubles them.
    EXPECT_EQ(Text("SeatsLabel"), "24");
    EXPECT_TRUE(Text("StudentsLabel").ends_with("24")) << Text("StudentsLabel");

    game.TapFloorOf(secondRoom);
    game.Tap("ExtendedCloseButton");
    ExpectPlainCampus();
    // Opening a building moves the camera, and closing it has to bring back the zoom from before.
    EXPECT_NEAR(game.Get<CameraService>().ZoomFactor(), zoom, 1e-3);
}

TEST_F(BuildingMenusTest, WithTheBuilderBusyGemsFinishTheOtherConstructionAndThisOneStarts)
{
    game.Start(TestSave("grown").WithStudents(0));
    Open(philosophy);
    game.TapFloorOf(firstRoom);
    // Keeps the only builder busy in another building, so that the upgrade of mathematics meets
    // the popup.
    game.Tap("GenericZoneMenu/UpgradeButton");
    game.Tap("ExtendedCloseButton");

    Open(mathematics);
    const double money = game.Money();
    game.Tap("UpgradeButton");
    EXPECT_EQ(Text("PopupTitle"), "All builders are busy");
    EXPECT_EQ(Text("ElementTab"), "Philosophy Faculty, " + game.Zone(firstRoom).Name());
    // Going back declines the offer, and the upgrade that waited for it must not start.
    game.Back();
    EXPECT_FALSE(game.Zone(mathematics).IsBuilding());

    game.Tap("UpgradeButton");
    PayGems();
    EXPECT_EQ(game.OpenMenus(), "BuildMenu");
    // The save has 15 gems, so finishing the room took 4 of them. Mathematics itself is paid with
    // money.
    EXPECT_EQ(Text("GemsLabel"), "11");
    EXPECT_NEAR(game.Money(), money - 88000, 2000); // an hour's balance may have come
    EXPECT_EQ(game.Zone(firstRoom).Level(), 4);
    // The same builder has moved on, without a second tap on the upgrade.
    EXPECT_EQ(game.Get<BuildersService>().Builders().front().WorkingZone(), &game.Zone(mathematics));
    EXPECT_TRUE(game.player.Find("BuildMenu/CompleteButton"));
}

TEST_F(BuildingMenusTest, WhatWaitedForTheBuilderDoesNotStartWithoutItsMoney)
{
    game.Start(TestSave("grown").WithStudents(0));
    Open("T_GYM");
    game.Tap("UpgradeButton");
    game.Back();
    Open(mathematics);
    game.Tap("BuildMenu/UpgradeButton");
    // The money goes while the popup is open, after the upgrade was asked for. Only 10 are left,
    // so the gems still finish the gym but mathematics cannot be paid.
    EXPECT_TRUE(game.Get<CurrencyService>().SpendMoney(game.Money() - 10, "", eCurrencyConcept::Unknown));
    PayGems();
    EXPECT_EQ(game.Zone("T_GYM").Level(), 3);
    EXPECT_FALSE(game.Zone(mathematics).IsBuilding());
}

TEST_F(BuildingMenusTest, AFacultyFinishedForGemsKeepsItsMenuAndAnotherBuildingClosesIt)
{
    AskToFinishMathematics();
    PayGems();
    // 5 of the 15 gems are gone. The statistic of the current amount follows, while that of the
    // highest amount stays at 15.
    EXPECT_EQ(Gems(), 10);
    EXPECT_EQ(game.Get<StatisticsSystem>().GetDouble("CURRENT_PREMIUM_CURRENCY_GEMS"), 10);
    EXPECT_EQ(game.Get<StatisticsSystem>().GetDouble("MAX_REACH_PREMIUM_CURRENCY_GEMS"), 15);
    JsonValue saved = game.Saved(); // a crash now must not cost the gems
    EXPECT_EQ(saved["cities"]["1"]["zones"][mathematics]["level"], JsonValue(4));
    EXPECT_EQ(Text("BuildMenu/LevelLabel"), "Level 4");
    game.Back();

    // Unlike the faculty above, the residence closes its menu when its construction is finished
    // for gems.
    Open("T_RESIDENCE");
    game.Tap("UpgradeButton");
    game.Tap("CompleteButton");
    PayGems();
    EXPECT_EQ(game.Zone("T_RESIDENCE").Level(), 3);
    ExpectPlainCampus();
}

TEST_F(BuildingMenusTest, TheClockBehindTheOfferOfGemsGoesOn)
{
    AskToFinishMathematics();
    game.Wait(20);
    ASSERT_TRUE(game.player.Find("GemsPurchasePopup"));
    auto& clock = game.player.Get("BuildMenu/TimeLabel").Get<Quendel::Text>();
    // The remaining time is rounded up as on the label, so a clock that stood still behind the
    // popup would be 20 seconds off.
    EXPECT_EQ(clock.PlainText(), UI::ShortTime(clock, std::ceil(game.Zone(mathematics).Build().RemainingTime())));
}

TEST_F(BuildingMenusTest, ATapOnFinishAsTheConstructionEndsBuysNoOtherLevel)
{
    game.Start();
    Open(philosophy);
    game.TapFloorOf(firstRoom);
    TapTile(firstBoard);
    game.Tap("GenericZoneMenu/BuildButton");
    // The place is kept as a point because the button itself goes away when the construction ends,
    // and the one for the next level rises there.
    const vec2 button = game.player.PlaceOf("GenericZoneMenu/CompleteButton");
    const double money = game.Money();
    SkipConstructions();
    // This tap comes one frame after the change and was meant for the old button, so it must not
    // spend anything.
    game.player.Tap(button);
    EXPECT_EQ(game.Money(), money);
    game.Wait(0.6);
    // The same point works after 0.6 seconds, which shows that the earlier tap did hit the new
    // button and was held off.
    game.player.Tap(button);
    EXPECT_LT(game.Money(), money);
}

TEST_F(BuildingMenusTest, AConstructionThatEndsWhileTheServerIsAskedGivesOneLevel)
{
    AskToFinishMathematics();
    // Ends the construction just as the call sets out, so the answer finds nothing left to finish.
    // Level 3 must become 4 and not 5.
    game.Get<MessageBus>().Subscribe<CallStartedEvent>(
        &game.scenes, [&](const CallStartedEvent&) { game.Get<ZonesSystem>().Tick(1e6); });
    PayGems();
    EXPECT_EQ(game.OpenMenus(), "BuildMenu");
    EXPECT_EQ(game.Zone(mathematics).Level(), 4);
    EXPECT_FALSE(game.Zone(mathematics).IsBuilding());
}

TEST_F(BuildingMenusTest, ThePriceIsThatOfTheMomentOfPayingAndNothingIfNoTimeIsLeft)
{
    AskToFinishMathematics();
    game.player.Tap("BuyButton");
    // The construction ends after the tap but before the game had time to pay, so there is nothing
    // to charge for and the 15 gems stay.
    SkipConstructions();
    game.Wait(1.5);
    EXPECT_EQ(game.OpenMenus(), "BuildMenu");
    EXPECT_EQ(Gems(), 15);
    EXPECT_EQ(game.Zone(mathematics).Level(), 4);
}

TEST_F(BuildingMenusTest, TheOfferOfGemsGetsCheaperAndClosesWhenTheWorkIsDone)
{
    AskToFinishMathematics();
    // Of the 420 seconds about 20 are left, and the price falls from 5 gems to 1 while the popup
    // is open.
    game.Get<ZonesSystem>().Tick(400);
    game.Wait(0.3);
    EXPECT_EQ(Text("BuyButton"), "Finish 1");
    SkipConstructions();
    game.Wait(0.7);
    EXPECT_EQ(game.OpenMenus(), "BuildMenu");
    EXPECT_EQ(Text("BuildMenu/LevelLabel"), "Level 4");
}

TEST_F(BuildingMenusTest, ARefusedOrUnansweredCallCostsNothingAndSaysSo)
{
    AskToFinishMathematics();
    // Pays, expects the given words and closes the message. The construction still runs afterwards
    // and its menu is open, so the check can be used again.
    const auto expectFailure = [&](const char* words) {
        PayGems();
        EXPECT_EQ(game.OpenMenus(), "BuildMenu BinaryChoicePopup");
        EXPECT_TRUE(game.player.Sees(words));
        EXPECT_TRUE(game.Zone(mathematics).IsBuilding());
        game.Tap("ConfirmButton");
        EXPECT_EQ(game.OpenMenus(), "BuildMenu");
    };
    game.log.expectsErrors = true;

    // Without an answer the game cannot know whether the server took the gems, hence other words
    // than for a refusal.
    game.Get<LocalGameServer>().Stop();
    expectFailure("you pay only once");
    EXPECT_EQ(Gems(), 15);

    game.Get<LocalGameServer>().Start();
    // Takes 14 of the 15 gems directly at the server. At most 1 is left there, too few for the
    // price of 5, while the game still counts 15 and makes the offer, so the refusal has to come
    // from the server.
    const auto elsewhere = game.Get<CallFactory>().Create<WithCommand<CallBase, "User/UsePremium">>();
    elsewhere->AddParameter("amount", 14); // of which the game hears nothing
    elsewhere->Call(&game.application);
    game.Tap("CompleteButton");
    expectFailure("nothing was paid");
}

TEST_F(BuildingMenusTest, ADoubleClickOnABuildingBuysNothing)
{
    game.Start(TestSave("grown").WithStudents(0));
    for (const std::string& id : {mathematics, std::string("T_GYM")})
    {
        Open(id);
        // The menu is opened once just to learn where its button lies, then closed again for the
        // real taps.
        const vec2 button = game.player.PlaceOf("UpgradeButton");
        game.Back();

        // The building lies just where the button will rise.
        CameraService& camera = game.Get<CameraService>();
        camera.SetZoomFactor(0.1f); // from farther off it could not go far enough
        const vec3 middle = camera.ViewportToWorldPoint({0.5f, 0.5f});
        const vec2 pixel = button + vec2(0, 30);
        const vec3 underButton = camera.ViewportToWorldPoint(pixel / vec2(game.screen.size));
        // With the main menu hidden, none of its parts can take the tap that is meant for the
        // building.
        game.Get<TavrinUISystem>().MainMenu()->object.SetActive(false);
        // Shifts the camera by the distance between the middle of the view and the point under the
        // button. If that point lies 10 to the right of the middle, the camera looks 10 to the
        // left of the building, which then appears under the button.
        camera.CenterOn(game.Zone(id).View()->transform.WorldPosition() + middle - underButton, 0);
        game.Wait(0.1);

        game.player.Tap(pixel);
        game.Wait(0.3);
        // The second click of the pair falls on the button that has just risen and must be
        // ignored.
        game.player.Tap(pixel);
        game.Wait(0.6);
        ASSERT_TRUE(game.player.Find("UpgradeButton")) << id;
        EXPECT_FALSE(game.Zone(id).IsBuilding()) << id;
        // A later tap on the same pixel does start the work, which proves that the pixel was on
        // the button all along.
        game.player.Tap(pixel);
        EXPECT_TRUE(game.Zone(id).IsBuilding()) << id;
        // Frees the builder, or the next building would meet the popup for busy builders.
        SkipConstructions();
        game.Back();
    }
}

TEST_F(BuildingMenusTest, TheMenusSayWhyAZoneCannotGrow)
{
    game.Start(TestSave("grown").WithStudents(0).WithLevel("T_FACULTY_ARTS", 0));
    Open("T_FACULTY_ARTS");
    EXPECT_EQ(Text("BuildMenu/TitleLabel") + " " + Text("SeatsLabel"), "New building +12");
    // The number of graduates asked for is left open, as it may change with the game's data; the 0
    // is what the player has.
    EXPECT_THAT(Text("RequirementsLabel"), testing::MatchesRegex("- Graduates: 0/[0-9]+\n"));
    EXPECT_FALSE(game.player.Find("Offer"));
    game.Back();

    Open(philosophy);
    game.TapFloorOf(secondRoom);
    const std::string itsBoard = std::string(secondRoom) + "_BOARD";
    game.Tap("GenericZoneMenu/UpgradeButton");
    EXPECT_FALSE(game.player.Find("BalloonGroup"));
    // While the room is being raised its board has to wait, and the tap on the button below must
    // do nothing.
    TapTile(itsBoard);
    EXPECT_EQ(Text("ReasonLabel"), "The place around it is still being built.");
    game.Tap("GenericZoneMenu/UpgradeButton");
    EXPECT_EQ(game.OpenMenus(), "BuildMenu GenericZoneMenu");

    SkipConstructions();
    game.Tap("GenericZoneMenu/UpgradeButton");
    EXPECT_TRUE(game.Zone(itsBoard).Build().IsBuilding());
    // The rule holds the other way round too: with the board under construction, neither the room
    // nor the building around it can grow.
    TapTile(secondRoom);
    EXPECT_EQ(Text("ReasonLabel"), "Something in here is still being built.");
    game.Back();
    EXPECT_TRUE(game.player.Find("BuildingInfoTab"));
    EXPECT_FALSE(game.player.Find("Offer"));
}

TEST_F(BuildingMenusTest, WhatIsBrokenSaysSoUntilItIsRepaired)
{
    game.Start(TestSave("grown").WithStudents(0));
    for (const std::string id : {"T_LIBRARY", "T_GYM", "T_CANTEEN"})
    {
        Open(id);
        // The state changes behind an open menu, so the menu has to notice both the damage and the
        // repair by itself.
        game.Zone(id).Repairs().SetAsBroken();
        game.Wait(0.5);
        EXPECT_TRUE(game.player.Sees("Broken. Nobody can use it")) << id;
        game.Zone(id).Repairs().Repair();
        game.Wait(0.5);
        EXPECT_FALSE(game.player.Sees("Broken. Nobody can use it")) << id;
        game.Back();
    }
}

TEST_F(BuildingMenusTest, ATapOnABathroomOrOnAnotherBuildingChangesNothing)
{
    game.Start();
    Open(philosophy);
    game.TapFloorOf("T_BATHROOM_PHILOSOPHY");
    // A zone without children has nothing to show in a menu of its own, so it is logged and not
    // selected.
    EXPECT_TRUE(game.log.Has("Zone T_BATHROOM_PHILOSOPHY has no children"));
    EXPECT_FALSE(game.Get<ZoneSelectService>().IsRoomSelected());
    // While one building is open, a tap on another one neither closes it nor selects the other.
    game.TapFloorOf("T_GARDEN");
    EXPECT_EQ(game.OpenMenus(), "BuildMenu");
    EXPECT_EQ(game.Get<ZoneSelectService>().GetEdificeSelected(), &game.Zone(philosophy));
    game.Tap("BuildMenu/CloseButton");
    ExpectPlainCampus();
}

TEST_F(BuildingMenusTest, ThoseWhoWorkIndoorsShowOnlyWhileTheBuildingIsOpened)
{
    // Counts by outfit over the whole scene, so builders that were shown twice would be noticed as
    // well.
    const auto builders = [&] {
        return std::ranges::count_if(game.scenes.Root().FindAll<Figure>(),
            [](const Figure* figure) { return figure->outfit == Outfit::Builder; });
    };
    game.Start(TestSave("grown").WithStudents(0));
    Open(philosophy);
    game.TapFloorOf(firstRoom);
    TapTile(firstBoard);
    game.Tap("GenericZoneMenu/UpgradeButton");
    EXPECT_EQ(builders(), 3);
    // The work goes on behind the closed walls: the three are hidden here, not dismissed, and are
    // there again when the building is opened.
    game.Tap("ExtendedCloseButton");
    EXPECT_EQ(builders(), 0);
    Open(philosophy);
    EXPECT_EQ(builders(), 3);
}

TEST_F(BuildingMenusTest, ATapOnTheFurnitureOfABuildingJustFinishedShowsItsTile)
{
    game.Start(TestSave("grown").WithStudents(0).WithLevel("T_CANTEEN", 0));
    const float zoom = game.Get<CameraService>().ZoomFactor();
    Open("T_CANTEEN");
    game.Tap("BuildMenu/BuildButton");
    SkipConstructions();
    // The canteen has tiles of its own, so the tap opens the menu for rooms with no menu of a
    // building beneath it, and a single Back leads to the campus.
    game.TapFloorOf("T_CANTEEN_TABLES");
    EXPECT_EQ(game.OpenMenus(), "GenericZoneMenu");
    EXPECT_EQ(Marked(), "T_CANTEEN_TABLES Highlight");
    EXPECT_FALSE(game.player.Find("ClockLabel"));
    game.Back();
    ExpectPlainCampus();
    EXPECT_NEAR(game.Get<CameraService>().ZoomFactor(), zoom, 1e-3);
}

TEST_F(BuildingMenusTest, ATeacherIsShownAndRemovedOnlyAfterAQuestion)
{
    game.Start();
    auto& room = game.Zone<ClassRoomController>(firstRoom);
    auto& teacher = static_cast<TeacherController&>(game.Get<WorkersSystem>().Hire(eWorkerType::Teacher));
    teacher.Stats().SetStat(eStatType::Salary, 120);
    // Makes the teacher the next one of the room; the current one changes only when a class
    // begins, hence the wait below.
    teacher.Teaching().AssignClassroom(firstRoom);
    Open(philosophy);
    game.TapFloorOf(firstRoom);
    std::string tabs;
    // Collects the words of all switches in one string, so a tab that is announced twice would
    // show as TEACHERTEACHER.
    game.Get<GenericZoneMenuController>().onZoneMenuTabSwitch.Call(
        &game.scenes, [&](const std::string& word) { tabs += word; });
    game.Tap("TeacherTabulationButton");
    EXPECT_EQ(tabs, "TEACHER");
    EXPECT_THAT(Text("TeacherZoneSubmenu"), HasSubstr("Starts with the next class."));
    ASSERT_TRUE(game.PlayUntil([&] { return room.CurrentTeacher() != nullptr; }, 20));
    EXPECT_THAT(Text("TeacherZoneSubmenu"),
        testing::AllOf(HasSubstr("Teaches in this room. Wage -120/h Letters"), testing::EndsWith("Remove Replace")));

    // The panel shows only while the button is held, so press and release are sent separately.
    game.player.Press("InfoButton");
    game.Wait(0.3);
    EXPECT_THAT(Text("TeacherStatsPanelWidget"), testing::MatchesRegex("Tech [0-9]+ Science [0-9]+ Arts .*"));
    game.player.Release();
    game.Wait(0.3);
    EXPECT_EQ(Text("TeacherStatsPanelWidget"), "");

    // The removal asks first, and cancelling must leave the teacher assigned.
    game.Tap("RemoveButton");
    game.Tap("CancelButton");
    EXPECT_TRUE(room.NextTeacher());
    game.Tap("RemoveButton");
    game.Tap("ConfirmButton");
    EXPECT_FALSE(room.NextTeacher());
    // Removal clears the next teacher at once, but the class under way is still taught to its end.
    // The tab therefore says "Last class", and "Vacant" only later.
    EXPECT_THAT(Text("TeacherZoneSubmenu"),
        testing::AllOf(
            HasSubstr("No teacher Last class"), testing::EndsWith("Wage - Letters - Motivation - Remove Assign")));
    // With no next teacher there is nothing to remove, so no question may open.
    game.Tap("RemoveButton");
    EXPECT_EQ(game.OpenMenus(), "BuildMenu GenericZoneMenu");

    ASSERT_TRUE(game.PlayUntil([&] { return game.player.Sees("No teacher Vacant"); }, 20));
}

TEST_F(BuildingMenusTest, APlayerWhoHammersOnEverythingIsNeverStuckAndGetsNothingFree)
{
    game.Start(TestSave("grown").WithStudents(0).WithLevel("T_LIBRARY", 0));
    // Money enough that no construction fails for want of it.
    game.Get<CurrencyService>().Load({"Money", 1e8});
    game.LookAt(philosophy);
    // UpgradeButton stands here twice, as firstRoom does among the zones, to be picked more often.
    const std::vector<std::string> buttons{"BuildButton", "UpgradeButton", "UpgradeButton", "CompleteButton",
        "BuyButton", "ExtendedBackButton", "ExtendedCloseButton", "CloseButton", "TeacherTabulationButton",
        "ClassRoomTabulationButton", "Tile_" + std::string(firstBoard)};
    const std::vector<std::string> zones{firstRoom, firstRoom, secondRoom, "T_GARDEN", "T_CANTEEN", "T_LIBRARY"};

    int started = 0, finished = 0, paid = 0;
    game.Get<ZonesSystem>().onZoneBuildStarted.Call(&game.scenes, [&](ZoneController&) { ++started; });
    game.Get<ZonesSystem>().onZoneBuildFinished.Call(&game.scenes, [&](ZoneController&) { ++finished; });
    // A comparison counts as 1 or 0, so paid grows by one for each spending with the tag
    // ZoneUpgrade.
    game.Get<CurrencyService>().OnAmountSpent().Call(
        &game.scenes, [&](double, double, const auto&, const std::string& tag) { paid += tag == "ZoneUpgrade"; });

    Input& input = game.services.Get<Input>();
    // The fixed seed makes the same choices in each run, so a failure can be repeated.
    Random random(2);
    for (int frame = 0; frame < 2000; ++frame)
    {
        for (int click = random.Integer(0, 3); click > 0; --click)
            if (const std::string& name = random.Pick(buttons); game.player.Find(name))
                game.player.SendClick(name);
        // Press and release arrive in the same frame, and the pixel may lie under an open menu, so
        // the tap can hit either.
        if (random.Integer(0, 3) == 0)
            for (const vec2 pixel = game.PixelOf(random.Pick(zones));
                const auto phase : {PointerEvent::Down, PointerEvent::Up})
                input.Send({phase, pixel});
        if (random.Integer(0, 30) == 0 && game.OpenMenus() != "")
            input.Send(Key::Back);
        game.Get<ZonesSystem>().Tick(random.Integer(0, 10));
        game.frames.RunOne();
        // Holds after each frame: a construction that has started and not finished keeps exactly
        // one builder busy.
        ASSERT_EQ(started - finished, std::ssize(game.Get<BuildersService>().BusyBuilders())) << frame;
    }
    // Guards the next check, which would also pass with 0 and 0 if the clicks had built nothing.
    EXPECT_GT(started, 3);
    EXPECT_EQ(paid, started);
    game.Wait(1.5);
    for (int key = 0; key < 5 && game.OpenMenus() != ""; ++key)
        game.Back();
    ExpectPlainCampus();
}

/// The parameter is the window's size.
struct EveryZoneTest : BuildingMenusTest, testing::WithParamInterface<std::pair<int, int>>
{
    /// The one that the top menu shows, as far as its requirements let it.
    void Raise(TavrinZoneController& zone, const std::string& menu)
    {
        // Ends at the last level, or earlier when the menu makes no offer because a requirement is
        // not met; a later round then tries again.
        while (game.player.Find(menu + "/Offer") && !zone.IsAtMaxLevel())
        {
            const int level = zone.Level();
            game.Tap(menu + (level == 0 ? "/BuildButton" : "/UpgradeButton"));
            SkipConstructions();
            game.Wait(0.6); // the next offer takes no tap at once
            // One tap must give exactly one level. Without this check a tap that does nothing
            // would repeat the loop for ever.
            ASSERT_EQ(zone.Level(), level + 1) << zone.Id();
        }
    }
    void RaiseTiles(TavrinZoneController& zone)
    {
        // The zone goes first, then its children through their tiles, while the same menu stays
        // open.
        Raise(zone, "GenericZoneMenu");
        for (TavrinZoneController* thing : zone.Children())
        {
            game.player.Tap("Tile_" + thing->Id());
            Raise(*thing, "GenericZoneMenu");
        }
        game.Back();
    }
    void RaiseBuilding(TavrinZoneController& building)
    {
        Open(building.Id());
        ASSERT_EQ(game.Get<ZoneSelectService>().GetEdificeSelected(), &building) << building.Id();
        // A building such as the canteen opens directly with tiles and has no rooms to enter.
        if (game.OpenMenus() == "GenericZoneMenu")
            return RaiseTiles(building);
        Raise(building, "BuildMenu");
        // Rooms without children, such as the bathroom, are left out because a tap does not open
        // them.
        for (TavrinZoneController* room : building.Children())
            if (building.IsBuilt() && !room->Children().empty() && !room->IsAtMaxLevel())
            {
                game.TapFloorOf(room->Id());
                ASSERT_EQ(game.Get<ZoneSelectService>().RoomSelected(), room) << room->Id();
                RaiseTiles(*room);
            }
        game.Back();
    }
};

TEST_P(EveryZoneTest, IsRaisedToItsLastLevelByTaps)
{
    // Set before the start, so that the game comes up with the window that is tested.
    game.screen.size = {GetParam().first, GetParam().second};
    game.clock.frame = 0.1;
    game.Start();
    CurrencySaveModel riches;
    riches.amount = 1e9;
    game.Get<CurrencyService>().Load(riches);
    for (const char* statistic : {"COMPETITIONS_PARTICIPATED", "GRADUATED_STUDENTS"})
        game.Get<StatisticsSystem>().SetInt(statistic, 1000);

    // Asked anew for each round, as the list gets shorter and newly built zones let others grow.
    const auto unfinished = [&] {
        return game.Get<ZonesSystem>().Find<TavrinZoneController>([](auto& zone) { return !zone.IsAtMaxLevel(); });
    };
    for (int round = 0; round < 6; ++round) // buildings wait for each other
        for (TavrinZoneController* zone : unfinished())
        {
            // Climbs from an unfinished zone to the building it stands in, since taps have to
            // begin there. A zone whose parent is not built, or one that was finished earlier in
            // this round, still has a parent afterwards and is skipped.
            while (!zone->IsAtMaxLevel() && zone->HasParent() && zone->Parent()->IsBuilt())
                zone = zone->Parent();
            if (zone->HasParent())
                continue;
            // An ASSERT in the helpers leaves only the helper, so this is what stops the test
            // itself.
            ASSERT_NO_FATAL_FAILURE(RaiseBuilding(*zone));
        }
    // Names each zone that is left with its level, which tells more than one failed check would.
    for (const TavrinZoneController* zone : unfinished())
        ADD_FAILURE() << zone->Id() << " stays at level " << zone->Level();
    EXPECT_FALSE(game.log.Has("TO MUCH STATS")) << "a menu has room for three of a zone's values";
    ExpectPlainCampus();
}

// The menus are laid out once on an upright screen and once on a wide one, and their buttons must
// be within reach on both.
INSTANTIATE_TEST_SUITE_P(
    OnAPhoneAndADesktop, EveryZoneTest, testing::Values(std::pair{360, 780}, std::pair{1280, 720}));
} // namespace
} // namespace Quendel
