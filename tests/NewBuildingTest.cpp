// The café with which the README shows how to add a building, under another id and on the other side of the campus, so
// that both can stand. The engine has read its texts before a test can add any, so it goes by its key here.

#include "TestGame.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/drawing/Sprites.h"
#include "engine/data/Text.h"
#include "engine/platform/Preferences.h"
#include "world/zones/ZonesSystem.h"

#include <zlib.h>

namespace Quendel
{
namespace
{
// The constructor splices a shape, a table row and a zone into three content files, tied together
// by the id T_TEST_CAFE and the shape's name TestCafe. Tests may edit further, but only before
// Start, which reads these files.
struct NewBuildingTest : testing::Test
{
    NewBuildingTest()
    {
        game.clock.frame = 0.1;
        InsertBefore("</Shapes>", "models/buildings.xml", R"(
            <Shape id="TestCafe" empty="SmallPlot" site="SmallSite" wall="#ffd9dd" roof="#2f9e9e" trim="#ffffff" accent="#e8607a">
              <Storey size="9 3 5" windows="3 2"/> <Door at="0 0 2.5" size="1.6 2"/>
              <Level from="2"><Storey size="9 2.4 5" windows="3 2"/></Level>
              <Top><GableRoof size="10 2 6"/> <Emblem shape="CoffeeCup" at="0 2 0"/></Top>
              <Repeat count="2" step="6" at="0 0 4"><Use shape="Bench" kind="Use"/></Repeat>
            </Shape>)");
        // The row ends with a comma because another row follows it. Costs and durations have one
        // entry per level: the first level takes 900 and 20 seconds, the second 4000 and 60.
        InsertBefore("\"T_LIBRARY\": {", "static-data/zones.json", R"(
            "T_TEST_CAFE": {"id": "T_TEST_CAFE", "type": "Garden", "groupType": "Container", "max_level": 2,
                       "moneyCost": [900, 4000], "build_duration": [20, 60], "buildersNeeded": [1],
                       "localizationKey": "T_TEST_CAFE", "icon": "icon_canteen"},)");
        InsertBefore("</Scene>", "scenes/City01.xml", R"(
            <CampusZone id="T_TEST_CAFE" shape="TestCafe" position="32 0 -25" size="14 6 10" entry="0 0 5">
              <WalkFloor size="14 13"/>
              <PavedWay points="0 2.5  0 6.5  -10.5 6.5"/>
            </CampusZone>)");
    }

    void Edit(const std::string& path, const std::string& from, const std::string& to)
    {
        game.files.Write(path, Replace(game.files.Read(path), from, to));
    }
    void InsertBefore(const std::string& mark, const std::string& path, const std::string& text)
    {
        // The mark is put back behind the new text, so the same mark serves again: a test below
        // inserts before "</Scene>" a second time.
        Edit(path, mark, text + mark);
    }

    // Static, since it runs while the member game is still being constructed, before the fixture's
    // own constructor body. Texts added in that body would come too late.
    static void AddWords(TestFiles& files)
    {
        const std::string mark = "\"T_LIBRARY_NAME\"";
        const std::string words = R"("T_TEST_CAFE_NAME": "Café", "T_TEST_CAFE_DESC": "Coffee between classes.",)";
        files.Write("texts/en.json", Replace(files.Read("texts/en.json"), mark, words + mark));
    }

    // Both the archive's file name and the hash in the bundle table, which have to agree.
    const std::string hash = std::string(32, 'c');
    TestFolder profile;
    TestGame game{profile, {}, AddWords};
};

TEST_F(NewBuildingTest, ThePlayerFindsItBuildsItAndStudentsSitDownThere)
{
    game.Start(TestSave("grown"));
    // Moves the view until the café is on the screen, where it can be tapped.
    game.player.Drag({880, 1200}, {-500, -300});
    game.Wait(4);
    game.TapBuilding("T_TEST_CAFE");
    EXPECT_EQ(game.player.TextOf("BuildMenu/NameLabel"), "Café");
    game.Tap("BuildButton");
    // One second more than the 20 that the first level takes to build.
    game.Wait(21);
    EXPECT_EQ(game.LookOf("T_TEST_CAFE").level, 1);

    const auto& seats = game.Get<ZonesSystem>().Find("T_TEST_CAFE")->Slots();
    // Having a slot assigned is not enough; someone must have arrived and be in it. Students need
    // time to get there, hence up to 180 seconds.
    EXPECT_TRUE(game.PlayUntil([&] { return seats.HasSlot(&SlotController::IsPersonInSlot); }, 180));
}

// The README's activity, in place of the one for extra time: so it needs no name of its own in the code.
TEST_F(NewBuildingTest, StudentsHaveAnActivityOfItsOwnThere)
{
    // The café stands from the start, so this test needs no construction.
    Edit("scenes/City01.xml", R"(id="T_TEST_CAFE")", R"(id="T_TEST_CAFE" initialLevel="1")");
    // The text sought must match the constructor's row to the letter, spaces included. With the id
    // in it, other gardens keep their type.
    Edit("static-data/zones.json", R"("id": "T_TEST_CAFE", "type": "Garden")",
        R"("id": "T_TEST_CAFE", "type": "ChessClub")");
    InsertBefore(
        R"(<On event="EXTRA" to="MaybeExtra"/>)", "graphs/student/Student.xml", R"(<On event="NO" to="Extra"/>)");
    // The file keeps the name of the graph it replaces, though the graph inside has an id of its
    // own. The usual path is FindSeat, Play for 15 seconds, then Done, which applies the stats.
    // Every way out runs ResetStudentState before ReturnToParent, so that no student goes back
    // still holding the café's state. NoSeat and WakeUp also hand their event to the parent, which
    // has to react to it.
    game.files.Write("graphs/student/Student_Extra.xml", R"(
        <Graph id="Student_Chess" start="FindSeat">
          <String name="AssociatedZoneId"/>
          <On event="FREE_ENDED FORCE_EXIT RESTART" to="Leave"/>
          <On event="NO NAVIGATION_ERROR" to="NoSeat"/>
          <On event="TramWakeUp" to="WakeUp"/>
          <State id="FindSeat">
            <FindNearestZoneOfType_PeopleControllerAction zoneType="ChessClub" errorEvent="NO"/>
            <FindSlotInAssignedZone typeToFind="Use"/>
            <HasSlotAssigned NoEvent="NO"/>
            <GoToAssignedSlot/>
            <On event="NAVIGATION_COMPLETED" to="Play"/>
          </State>
          <State id="Play">
            <ReachSlotPeopleControllerAction/><UseAssignedSlot/><SetStudentInFreeZoneState state="true"/>
            <Wait seconds="15"/>
            <On event="FINISHED FREE_ENDED" to="Done"/>
          </State>
          <State id="Done"><ApplyEnergyAndMotivationStats_StudentControllerAction/><ResetStudentState/><ReturnToParent/></State>
          <State id="Leave"><ResetStudentState/><ReturnToParent/></State>
          <State id="NoSeat"><ResetStudentState/><ReturnToParent eventToSend="NO"/></State>
          <State id="WakeUp"><ResetStudentState/><ReturnToParent eventToSend="TramWakeUp"/></State>
        </Graph>)");
    game.Start(TestSave("grown"));
    const auto& seats = game.Get<ZonesSystem>().Find("T_TEST_CAFE")->Slots();
    const auto isTaken = [&] { return seats.HasSlot(&SlotController::IsPersonInSlot); };
    // First somebody has to sit, or the next check would pass at once on an empty café.
    EXPECT_TRUE(game.PlayUntil(isTaken, 180));
    EXPECT_TRUE(game.PlayUntil([&] { return !isTaken(); }, 180)); // they go home at night
}

TEST_F(NewBuildingTest, ItsPictureMayComeFromTheServerLater)
{
    // One red square, so that a single pixel tells whether this picture was drawn. The file's
    // capitals differ from the icon's name, icon_cafe, which must find it all the same.
    game.files.WriteSaved("Icon_Cafe.svg",
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"><rect width="1" height="1" fill="#f00"/></svg>)");
    // Without the archive the read below would have no value, so the test stops here if the shell
    // command fails.
    ASSERT_EQ(
        std::system(
            ("cd " + profile.path + " && mkdir Bundles && tar -cf Bundles/" + hash + ".tar Icon_Cafe.svg").c_str()),
        0);
    const std::string archive = game.files.ReadSaved("Bundles/" + hash + ".tar").value();
    // Taken from the archive as it was just made: tar stores file times and owners, so the sum
    // differs from run to run and can't be written down.
    const auto crc = crc32_z(0, reinterpret_cast<const Bytef*>(archive.data()), archive.size());
    game.files.Write("static-data/bundles.json",
        R"({"cafes": {"name": "cafes", "hash": ")" + hash + R"(", "crc": ")" + std::to_string(crc) + R"("}})");
    // Tells in which bundle the icon is found; the bundle's table then gives the hash, and with it
    // the archive.
    game.services.Get<Preferences>().SetString("icon_cafe", "cafes");
    // The localisation key in front confines the change to the café, as other rows may use the
    // canteen's icon.
    Edit("static-data/zones.json", R"("T_TEST_CAFE", "icon": "icon_canteen")", R"("T_TEST_CAFE", "icon": "icon_cafe")");

    game.Start(TestSave("grown"));
    game.player.Drag({880, 1200}, {-500, -300});
    game.Wait(4);
    game.TapBuilding("T_TEST_CAFE");
    game.Look("cafe");
    const std::string shown = game.player.Get("IconTile/Icon").Get<Image>().Sprite();
    // Red and alpha are both full and sit at opposite ends, so the number reads the same in either
    // byte order.
    EXPECT_EQ(game.Get<Sprites>().Draw(shown, 4).pixels.at(0), 0xFF0000FF) << "opaque red";
}

TEST_F(NewBuildingTest, ALessonsColliderStandsForItsZone)
{
    // The box is so large that a tap aimed at the garden meets it first. The menu that opens must
    // be that of the zone the collider names, not of the one behind it.
    InsertBefore("</Scene>", "scenes/City01.xml", R"(
        <ZoneTutorialCollider with="BoxCollider" layer="Gameplay" size="90 40 90" associatedZoneView="T_TEST_CAFE"/>)");
    game.Start(TestSave("grown"));
    game.TapBuilding("T_GARDEN");
    EXPECT_EQ(game.player.TextOf("BuildMenu/NameLabel"), "Café");
}
} // namespace
} // namespace Quendel
