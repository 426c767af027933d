// The way of a player: start, build, leave, come back.

#include "TestGame.h"

#include "engine/canvas/Slider.h"
#include "engine/data/Json.h"
#include "engine/graphics/Display.h"
#include "engine/look/Figure.h"
#include "game-data/save/LocalSave.h"

namespace Quendel
{
namespace
{
// Plays the game from the outside, by taps, drags and labels, and compares what the player sees
// with what is saved. Each test has one profile folder, and several games may open it one after
// the other; that is how a return to the campus is played. BuildAndLeave makes the first visit and
// hands back the second at which it ended, from which a test sets the clock of the next visit.
// Only one game at a time may use the folder, so earlier ones end with their block.
struct FirstCampusTest : testing::Test
{
    /// The player starts the next level of mathematics on the grown campus, which costs 88,000 and takes 7 minutes,
    /// watches for so long, and closes the window.
    double BuildAndLeave(double seconds)
    {
        TestGame game(profile);
        game.clock.frame = 0.1;
        game.Start(TestSave("grown"));
        game.TapBuilding(mathematics);
        game.player.Tap("UpgradeButton");
        game.Wait(seconds);
        game.Quit();
        moneyLeft = game.Money();
        return game.clock.unixTime;
    }

    TestFolder profile;
    double moneyLeft = 0;
};

JsonValue SavedCampus(TestGame& game)
{
    return game.Saved()["cities"]["1"];
}

std::vector<vec3> PlacesOfPeople(TestGame& game)
{
    // Hidden people are left out, as FindAll is not asked for all of them.
    std::vector<vec3> places;
    for (const Figure* figure : game.scenes.Root().FindAll<Figure>())
        places.push_back(figure->transform.WorldPosition());
    return places;
}

/// How many pixels of a small picture differ clearly.
int Difference(const Snapshot& one, const Snapshot& other)
{
    int count = 0;
    // Four values make a pixel, and only the first of them is compared. Both pictures must have
    // the same size.
    for (size_t i = 0; i < one.pixels.size(); i += 4)
        count += std::abs(one.pixels[i] - other.pixels[i]) > 60;
    return count;
}
} // namespace

TEST_F(FirstCampusTest, AnEmptyProfileGoesFromTheSplashScreenToOneFacultyAndNobodyEnrolled)
{
    TestGame game(profile);
    game.frames.RunOne();
    const Bar& progress = *game.player.Get("Splash").FindBelow<Bar>();
    // The first frame must not show a bar that is already half full.
    EXPECT_LT(progress.Value(), 0.5f);
    ASSERT_TRUE(game.PlayUntil([&] { return progress.Value() == 1; }));

    game.Start();
    EXPECT_LT(game.frames.Seconds(), 1.5);
    // Looks among hidden objects too: the start scene has to be gone, not just out of sight.
    EXPECT_FALSE(game.scenes.Root().FindNamed("Start", Which::All));
    EXPECT_EQ(game.player.TextOf("MoneyLabel"), "3,000");
    EXPECT_EQ(game.Counts(), "0 / 12 students, 15 gems, 1/1 builders");
    EXPECT_TRUE(game.player.TextOf("ClockLabel").starts_with("12:0"));

    // Quitting writes the save that is read next.
    game.Quit();
    JsonValue campus = SavedCampus(game);
    for (const auto* id : {"T_FACULTY_PHILOSOPHY", "T_CLASSROOM_THEORY_PHILOSOPHY_1", "T_RECTORATE", "T_GARDEN"})
        EXPECT_EQ(campus["zones"][id]["level"], JsonValue(1)) << id;
    // Counts by the beginning of the id, so a second faculty of whatever subject would be noticed.
    const auto isFaculty = [](const auto& zone) { return zone.first.starts_with("T_FACULTY"); };
    EXPECT_EQ(std::ranges::count_if(*campus["zones"].If<JsonValue::Members>(), isFaculty), 1);
}

TEST_F(FirstCampusTest, AGrownCampusIsAliveAndCanBeLookedAround)
{
    TestGame game(profile);
    game.Start(TestSave("grown"));
    EXPECT_EQ(game.player.TextOf("MoneyLabel"), "250,000");
    EXPECT_EQ(game.Counts(), "144 / 144 students, 15 gems, 1/1 builders");
    EXPECT_TRUE(game.player.TextOf("ClockLabel").starts_with("12:0"));

    const std::vector<vec3> before = PlacesOfPeople(game);
    // 15 seconds are one game hour, hence the clock's step from 12 to 13.
    game.Wait(15);
    EXPECT_TRUE(game.player.TextOf("ClockLabel").starts_with("13:0"));
    const std::vector<vec3> after = PlacesOfPeople(game);
    ASSERT_EQ(before.size(), 151u); // with the rector; the teachers are out of sight at lunch
    int moved = 0;
    // The number of people in sight may change within the hour, so only places that both lists
    // have are compared.
    for (size_t i = 0; i < std::min(before.size(), after.size()); ++i)
        moved += glm::distance(before[i], after[i]) > 2;
    EXPECT_GT(moved, 40); // about half, by chance

    const vec2 seenAt = game.PixelOf(mathematics);
    game.player.Drag({540, 900}, {-200, 0});
    game.Wait(0.5);
    // The building follows the finger's 200 pixels to the left; 10 are allowed for inexactness.
    EXPECT_LT(game.PixelOf(mathematics).x, seenAt.x - 190);
    // A drag that passes over buildings must not count as a tap on one.
    EXPECT_FALSE(game.player.Find("BuildMenu"));
}

TEST_F(FirstCampusTest, ATappedBuildingGrowsALevelAndLooksIt)
{
    TestGame game(profile);
    game.clock.frame = 0.1;
    // A small screen keeps the two snapshots small: 270 by 480 are 129,600 pixels, of which more
    // than 3,000 must change.
    game.screen.size = {270, 480};
    game.Start(TestSave("grown"));
    game.TapBuilding(mathematics);
    EXPECT_EQ(game.player.TextOf("BuildMenu/NameLabel"), "Mathematics Faculty");
    EXPECT_EQ(game.player.TextOf("BuildMenu/LevelLabel"), "Level 3");
    EXPECT_EQ(game.player.TextOf("Offer"), "7m Level up 88,000");
    EXPECT_FALSE(game.player.Find("TopBar/LevelLabel"));
    const Snapshot opened = game.services.Get<Display>().TakeSnapshot().value();

    game.Tap("UpgradeButton");
    game.Wait(0.5);
    // 250,000 less the price of 88,000.
    EXPECT_EQ(game.player.TextOf("MoneyLabel"), "162,000");
    EXPECT_EQ(game.Counts(), "144 / 144 students, 15 gems, 0/1 builders");
    EXPECT_EQ(game.player.TextOf("BuildMenu/TimeLabel"), "6m 59s");
    // While the work goes on, the old building stays as it is.
    EXPECT_EQ(game.LookOf(mathematics).form, ShapeForm::Built);
    EXPECT_GT(Difference(opened, game.services.Get<Display>().TakeSnapshot().value()), 3000);

    // 6m 59s are 419 seconds; 410 later 9 are left, and the next 10 end the work.
    game.Wait(410);
    EXPECT_EQ(game.player.TextOf("BuildMenu/TimeLabel"), "9s");
    game.Wait(10);
    EXPECT_EQ(game.player.TextOf("BuildMenu/LevelLabel"), "Level 4");
    game.Tap("CloseButton");
    EXPECT_EQ(game.LookOf(mathematics).level, 4);
    EXPECT_EQ(game.LookOf(mathematics).form, ShapeForm::Built);
    // Nobody has quit yet, so the finished level must have been saved by itself.
    EXPECT_EQ(SavedCampus(game)["zones"][mathematics]["level"], JsonValue(4));
}

TEST_F(FirstCampusTest, TheMenuSaysWhyABuildingCannotGrowAndTakesNoMoney)
{
    TestGame game(profile);
    game.Start(TestSave("grown"));
    game.TapBuilding("T_FACULTY_ECONOMICS");
    EXPECT_TRUE(game.player.Sees("Highest level"));
    game.Back();

    game.TapBuilding("T_FACULTY_ENGINEERING");
    EXPECT_EQ(game.player.TextOf("NoMeetRequirementsTab"), "Needed first - Contests entered: 0/2\n");
    game.Back();

    game.LookAt("T_RECTORATE");
    game.TapBuilding("T_RECTORATE");
    game.Tap("UpgradeButton");
    // The purse holds 250,000 of the 420,000. The tap on the button changes nothing but may not
    // take money either, which the last sum shows.
    EXPECT_EQ(game.player.TextOf("Offer"), "30m Level up 420,000 You need 170,000 more.");
    game.Back();

    game.LookAt("T_GYM");
    game.TapBuilding("T_GYM");
    // Two clicks without a wait between them must start one construction. It costs 45,000, which
    // is all that is missing from the 250,000 at the end.
    game.player.SendClick("UpgradeButton");
    game.player.SendClick("UpgradeButton");
    game.Wait(0.1);
    game.Back();
    game.LookAt(mathematics);
    game.TapBuilding(mathematics);
    game.Tap("UpgradeButton");
    EXPECT_TRUE(game.player.Sees("All builders are busy"));
    EXPECT_EQ(game.player.TextOf("MoneyLabel"), "205,000");

    // The first steps back close what is open; with nothing left to close, the game asks about
    // leaving.
    for (int key = 0; key < 3; ++key)
        game.Back();
    EXPECT_TRUE(game.player.Sees("Leave the campus?"));
}

TEST_F(FirstCampusTest, TheNextStartFindsTheSameCampusAndTheConstructionHasGoneOn)
{
    const double left = BuildAndLeave(140); // a third of its time

    TestGame game(profile);
    // The construction has 420 - 140 - 50 = 230 seconds left, and the start takes a few more, so
    // the menu shows 3m 4x.
    game.clock.unixTime = left + 50;
    game.Start();
    EXPECT_TRUE(game.log.Has("Using GameData from cache!"));
    // The construction goes on while the game is closed, but no hours are booked for the time
    // away.
    EXPECT_EQ(game.Money(), moneyLeft);
    EXPECT_EQ(game.Counts(), "144 / 144 students, 15 gems, 0/1 builders");
    // The campus clock stood still meanwhile: 140 seconds of play are nine hours and twenty
    // minutes after noon, and the 50 away add nothing.
    EXPECT_TRUE(game.player.TextOf("ClockLabel").starts_with("21:3")) << game.player.TextOf("ClockLabel");
    game.TapBuilding(mathematics);
    EXPECT_TRUE(game.player.TextOf("BuildMenu/TimeLabel").starts_with("3m 4"))
        << game.player.TextOf("BuildMenu/TimeLabel");

    // Compares the save before and after quitting. What moves with every second is blanked in
    // both, so that anything else that differs is a loss.
    JsonValue before = SavedCampus(game);
    game.Quit();
    JsonValue after = SavedCampus(game);
    for (JsonValue* campus : {&before, &after})
    {
        (*campus)["timestamp"] = (*campus)["zones"][mathematics]["buildJob"] = JsonValue();
        for (JsonValue& student : *(*campus)["peoplePersistentModel"]["studentPersistentModels"].If<JsonValue::List>())
            for (const char* changed : {"associatedZoneId", "Stats", "StatFractions"})
                student[changed] = JsonValue(); // they have walked on, and tired
    }
    EXPECT_EQ(before.Dump(), after.Dump());
}

TEST_F(FirstCampusTest, AConstructionFinishesWhileTheGameIsClosed)
{
    const double left = BuildAndLeave(1);
    TestGame game(profile);
    // Thirty days, far more than the seven minutes that the work still needed.
    game.clock.unixTime = left + 30 * 86400;
    game.Start();
    EXPECT_EQ(game.LookOf(mathematics).level, 4);
    EXPECT_EQ(game.player.TextOf("BuildersLabel"), "1/1");
}

TEST_F(FirstCampusTest, AClockThatWasSetBackCostsNoProgress)
{
    {
        TestGame first(profile); // leaves a copy on the server
        first.Start(TestSave("grown"));
        // Losing the focus sends the save to the server, and the second of waiting lets it get
        // there.
        first.frames.SetFocused(false);
        first.Wait(1);
        first.Quit();
    }
    for (const bool builds : {true, false})
    {
        TestGame game(profile);
        // Both rounds run a day before the date of the server's copy. If the later date won, the
        // second round would find no construction.
        game.clock.unixTime -= 86400;
        game.Start();
        game.TapBuilding(mathematics);
        if (builds)
            game.Tap("UpgradeButton");
        // The first round starts the work with its full 7 minutes. The second opens with the same
        // early clock and must find it running, neither lost nor longer.
        EXPECT_TRUE(game.player.TextOf("BuildMenu/TimeLabel").starts_with(builds ? "7m" : "6m 5"));
        game.Quit();
    }
}

TEST_F(FirstCampusTest, ALostSaveFileComesBackFromTheServer)
{
    std::string file;
    {
        TestGame first(profile);
        first.Start(TestSave("grown"));
        first.TapBuilding(mathematics);
        first.Tap("UpgradeButton");
        first.Back();
        file = first.Get<LocalSave>().Name();
        // Written last and without a quit, which would put a good save over it.
        first.files.WriteSaved(file, "scribble");
    }
    TestGame game(profile);
    // The unreadable file is reported as an error, which belongs to this test.
    game.log.expectsErrors = true;
    game.Start();
    // The copy holds the purchase too: 250,000 less 88,000.
    EXPECT_EQ(game.player.TextOf("MoneyLabel"), "162,000");
    game.Quit();
    // The broken file is set aside under another name, not thrown away.
    EXPECT_EQ(game.files.ReadSaved(file + ".damaged"), "scribble");
}
} // namespace Quendel
