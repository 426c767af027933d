// What opens by itself comes over anything that the player may be doing. All can then be read and answered by mouse,
// and what was open before still is.

#include "TestGame.h"

#include "core-runtime/time/TimeService.h"
#include "game-data/save/SaveService.h"

#include <sstream>

namespace Quendel
{
namespace
{
// A grown campus prepared so that a note, a lesson and the day's summary can all be called up over
// a chosen set of open menus. Visit opens those menus and LeaveMenus closes them by the exits that
// a player has.
struct Visitor : TestGame
{
    explicit Visitor(const TestFolder& profile) : TestGame(profile)
    {
        // The settings and the save must be ready before Start, which takes them in. The save's
        // tutorial part is emptied so that no earlier progress keeps the lesson from coming.
        clock.frame = 0.1;
        services.Get<Settings>().Get<TutorialSettings>().tutorials = {{eTavrinTutorial::VAULT_FULL, 2}};
        TestSave save = TestSave("grown").WithMoney(7000);
        save.tutorial = {};
        save.City().investigations.InvestigationSaveModels = {{.Id = "I_EDITOR_SCHEDULE", .Level = 1}};
        Start(save);
        Wait(1);
    }

    bool Sees(const char* name) { return player.Find(name) != nullptr; }

    /// Taps one thing after the other, buildings too.
    void Visit(const std::string& way)
    {
        // Names are split at blanks, so an empty way taps nothing and leaves the bare campus. A
        // name counts as a building only if it begins with T_, so Tile_T_LIBRARY_SHELVES is tapped
        // as a button.
        std::istringstream names(way);
        for (std::string name; names >> name;)
            name.starts_with("T_") ? LookAt(name), TapBuilding(name) : Tap(name);
    }

    void LeaveMenus()
    {
        for (int taps = 0; !OpenMenus().empty(); ++taps)
        {
            // The exit is looked for under the top menu's name, so that a button of the same name
            // in a menu below isn't pressed instead.
            const std::string top = Get<UISystem>().TopMostMenu()->object.name;
            for (const char* exit : {"CancelButton", "CloseButton", "ExtendedCloseButton", "TeachersCloseButton"})
                if (Sees((top + "/" + exit).c_str()))
                {
                    Tap(top + "/" + exit);
                    break;
                }
            // Without a known exit nothing is tapped and the loop would run forever. The count
            // ends it, and the message names the menus still open.
            ASSERT_LT(taps, 10) << "there is no way out of " << OpenMenus();
        }
    }
};
} // namespace

TEST(OpensByItselfTest, ANoteALessonAndTheDaysSummaryComeOneAfterAnotherOverWhateverIsOpen)
{
    TestFolder profile;
    Visitor game(profile);
    for (const char* way : {"", "T_RECTORATE", "T_LIBRARY Tile_T_LIBRARY_SHELVES", "EnergyPlusButton",
             "ManagementButton LessButton", "ManagementButton StudentsTab BoardButton",
             "ScheduleButton EditorButton Hour_0", "CompetitionButton CompetitionWidget", "QuestsButton",
             "TeachersMenu TeachersTab TeacherListElement", "EmployeesButton", "InvestigationsButton I_CLASS_ENERGY",
             "BoosterButton", "BuildAdviceButton", "SettingsButton", "ShopButton"})
    {
        SCOPED_TRACE(way);
        // Forgets the lesson taught in the round before, so that it can come again.
        game.Get<TavrinTutorialProgressService>().Load({});
        // Takes back what the last round left above 7000, so that the 501 coins below start from
        // the same sum each time.
        EXPECT_TRUE(game.Get<CurrencyService>().SpendMoney(game.Money() - 7000, "", eCurrencyConcept::Hack));
        game.Visit(way);
        const std::string open = game.OpenMenus();

        // All three causes come without a wait between them, so the order of what shows is the
        // game's own choice.
        game.Get<SaveService>().onSaveLost("/home/player/save");
        game.Get<CurrencyService>().AddMoney(501, "", eCurrencyConcept::Hack);
        game.Get<TimeService>().onGameDayElapsed(0);
        game.Wait(6);
        EXPECT_TRUE(game.player.Sees("Your save is damaged"));
        EXPECT_FALSE(game.Sees("DialogPopup"));
        game.Tap("BinaryChoicePopup/ConfirmButton");
        EXPECT_EQ(game.OpenMenus(), open);

        game.LeaveMenus();
        game.Wait(1);
        // The lesson waited until the note was answered and the menus were left. The summary
        // follows only when its last line is tapped away.
        ASSERT_TRUE(game.Sees("DialogPopup"));
        while (game.Sees("DialogPopup"))
            game.Tap("DialogBackgroundButton");
        EXPECT_TRUE(game.Sees("DaySummary"));
        game.Wait(5);
        EXPECT_FALSE(game.Sees("DaySummary"));
        // An ordinary button must work again, so nothing invisible is left lying over the screen.
        game.Tap("EnergyPlusButton");
        EXPECT_EQ(game.OpenMenus(), "EnergyMenu");
        game.LeaveMenus();
    }
}
} // namespace Quendel
