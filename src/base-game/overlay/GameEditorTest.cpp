/*
 * Tests the overlay's editor on a bare engine: the long press that shows it, the menu bar with its
 * stack of menus, and the number fields. The fixture registers three menus that write each opening
 * and closing into one shared string, so a test can compare the exact order of events. Clicks go
 * in as raw pointer events, which also tells whether the overlay took them from the game.
 */
#include "base-game/overlay/GameEditor.h"

#include "base-game/overlay/GameEditorUI.h"
#include "engine/TestEngine.h"
#include "engine/canvas/TestPlayer.h"

namespace Quendel
{
namespace
{
/// Notes when it opens and closes. Its first row is a number.
struct NotedMenu : IGameEditorMenu
{
    // Keeps references to the string and the number of the fixture, so both must outlive the menu.
    NotedMenu(std::string name, std::string& notes, float& number) : name(std::move(name)), notes(notes), number(number)
    {}

    std::string Name() const override { return name; }
    bool ShowInMenuBar() const override { return name != "Hidden"; }
    void Enable() override { notes += "+" + name; }
    void Disable() override { notes += "-" + name; }
    void DrawEditor() override { number = GameEditorUI::FloatField("N", number); }

    std::string name;
    std::string& notes;
    float& number;
};

struct GameEditorTest : testing::Test
{
    GameEditorTest()
    {
        for (const char* name : {"A", "Hidden", "B"})
            editor.RegisterMenu(std::make_unique<NotedMenu>(name, notes, number));
    }

    // Presses at one point, moves by the drift at once, and holds still for the given time before
    // letting go.
    void Hold(double seconds, float drift = 0)
    {
        player.Press(vec2(400, 300));
        player.MoveTo(vec2(400 + drift, 300));
        engine.frames.Play(seconds);
        player.Release();
    }

    /// From the top left. Returns whether the game saw it.
    bool Click(float x, float y)
    {
        Input& input = engine.services.Get<Input>();
        // Down and Up arrive in the same frame. The overlay passes on one button change at a time,
        // so the frames played below let it see the release as well.
        for (const auto phase : {PointerEvent::Down, PointerEvent::Up})
            input.Send(PointerEvent{phase, vec2(x, static_cast<float>(engine.screen.size.y) - y)});
        engine.frames.RunOne();
        // Asked right after the one frame that held the click, before further frames can change
        // the answer.
        const bool isSeen = input.IsTouched();
        engine.frames.Play(0.1);
        return isSeen;
    }

    // Declared before the engine, and so destroyed after it and the menus that refer to them.
    std::string notes;
    float number = -2.5f;
    TestEngine engine;
    TestPlayer player{engine};
    GameEditor& editor = *engine.Load("<GameEditor/>").FindBelow<GameEditor>();
};

TEST_F(GameEditorTest, OnlyALongStillPressShowsAndHidesIt)
{
    Hold(0.9);
    Hold(0.9);
    // Long enough, but a drift of 2 is too much, while the 1.5 below still counts as still. The
    // two holds of 0.9 seconds do not add up either.
    Hold(1.1, 2);
    EXPECT_FALSE(editor.isShown);
    // Three seconds show it once; the same press does not hide it again.
    Hold(3, 1.5);
    EXPECT_TRUE(editor.isShown);
    Hold(1.1);
    EXPECT_FALSE(editor.isShown);
}

TEST_F(GameEditorTest, TheBarOpensAndClosesMenusAndTheGameSeesOnlyTheOtherClicks)
{
    // While the overlay is hidden, even a click where the bar would be belongs to the game.
    EXPECT_TRUE(Click(50, 25));
    Hold(1.1);
    EXPECT_TRUE(Click(50, 400));
    EXPECT_FALSE(Click(50, 25));
    // Menu A is open now and covers this point, which the game still got before; 300 to the right
    // is outside of it.
    EXPECT_FALSE(Click(50, 400));
    EXPECT_TRUE(Click(300, 400));
    Click(160, 25);
    EXPECT_EQ(std::exchange(notes, ""), "+A-A+B");

    editor.PushMenu("Hidden");
    for (int i = 0; i < 3; ++i)
        editor.PopMenu();
    // Hidden closes B, the first pop brings B back, and the second brings back A, which lay below
    // B. The third adds nothing, since the last menu is not popped.
    EXPECT_EQ(std::exchange(notes, ""), "-B+Hidden-Hidden+B-B+A");
    engine.frames.RunOne();
    Click(50, 25);
    // A click on the open menu's own button closes it.
    EXPECT_EQ(notes, "-A");
    EXPECT_THROW(editor.PushMenu("C"), std::logic_error);
    EXPECT_THROW(editor.RegisterMenu(std::make_unique<NotedMenu>("A", notes, number)), std::logic_error);
}

TEST_F(GameEditorTest, ANumberChangesOnlyWhenItIsTypedIn)
{
    editor.isShown = true;
    editor.PushMenu("A");
    engine.frames.Play(0.1);
    EXPECT_EQ(number, -2.5f);

    // Puts the cursor behind "-2.5". Two backspaces leave "-2", the typed text makes it "-2x7.25",
    // and without the x that reads as -27.25.
    Click(200, 60);
    for (int i = 0; i < 2; ++i)
        player.PressKey(Key::Backspace);
    engine.frames.Play(0.1);
    player.Type("x7.25");
    engine.frames.Play(0.1);
    EXPECT_EQ(number, -27.25f);
}

TEST(GameEditorUI, NumberFieldsKeepTheirValueForWhatIsNoNumber)
{
    using namespace GameEditorUI;
    // Foreign letters are dropped first, so "12a3" is 123. What is still no number, or does not
    // fit an int like 99999999999, gives the 9 passed as the value before.
    for (const auto& [typed, number] :
        std::map<std::string, int>{{"12a3", 123}, {"-45", -45}, {"-", 9}, {"", 9}, {"1-2", 9}, {"99999999999", 9}})
        EXPECT_EQ(ReadInt(typed, 9), number) << typed;
    for (const auto& [typed, number] : std::map<std::string, float>{{".5", 0.5f}, {"1.", 1}, {"1.2.3", 9}, {"", 9}})
        EXPECT_EQ(ReadFloat(typed, 9), number) << typed;
    // A zero before the point is dropped, and at least one digit after it stays.
    for (const auto& [number, text] :
        std::map<float, std::string>{{0.5f, ".5"}, {2, "2.0"}, {-3.14f, "-3.14"}, {100, "100.0"}})
        EXPECT_EQ(FloatText(number), text);
}
} // namespace
} // namespace Quendel
