/*
 * Plays the dialog popups in a scene with taps, keys and stepped frames, and checks which
 * callbacks they bring back. Note makes callbacks that append a word to `heard`, so one string
 * shows both what was called and in which order. Many waits are picked to fall inside or outside a
 * transition, so a changed duration can break a test without a change in the logic.
 */
#include "engine/canvas/Canvas.h"
#include "engine/platform/Localization.h"
#include "ui/TestMenus.h"
#include "ui/dialog/DialogService.h"

namespace Quendel
{
namespace
{
const std::string hello = "INTRO_1_HELLO", withFormat = "STAT_LIMIT_1_FACULTY";

struct DialogTest : TestMenus
{
    DialogTest()
    {
        Start("", R"(<DialogPopup charactersPerSecond="30"/><QuestionPopup/>)");
        dialog = &scene->services.Get<DialogService>();
    }

    auto Note(const std::string& word)
    {
        return [this, word] { heard += word + " "; };
    }
    void Say(const std::string& key, eDialogFaceType face = eDialogFaceType::FACE_1, const std::string& format = "")
    {
        DialogData line{.messageKey = key, .sheet = "TUTORIAL", .format = format, .showRenderTexture = true};
        line.faceType = face;
        dialog->ShowDialog(line, Note(key));
    }
    void TapAnywhere() { player.Tap(vec2(100, 900)); }
    /// Until a tap no longer counts as the rest of a double click.
    void Read() { engine.frames.Play(0.5); }

    std::string TextOf(const std::string& key) { return engine.services.Get<Localization>().Get(key, "TUTORIAL"); }
    /// Those on the screen, of those in the line.
    std::string Letters()
    {
        const auto& label = player.Get("MessageLabel").Get<Text>();
        return label.visibleCharacters >= label.CharacterCount() ? "all" : std::to_string(label.visibleCharacters);
    }
    /// Counted from 1.
    size_t Face()
    {
        const std::vector<GameObject*> poses = player.Get("Character").Children();
        // With no active pose this gives one more than their number.
        return std::ranges::find_if(poses, &GameObject::IsSetActive) - poses.begin() + 1;
    }

    DialogService* dialog = nullptr;
    std::string heard;
};

TEST_F(DialogTest, TheFirstTapShowsTheWholeLineAndTheNextDismissesIt)
{
    Say(hello);
    engine.frames.Play(0.3);
    EXPECT_TRUE(dialog->IsVisible());
    TapAnywhere(); // it still comes
    engine.frames.Play(0.25);
    EXPECT_EQ(Letters(), "0");
    engine.frames.Play(1);
    // One second at 30 characters a second gives about 30. The margin of 2 letters is 2/30 of a
    // second, since typing needn't start exactly when the wait does.
    EXPECT_NEAR(std::stoi(Letters()), 30, 2);
    Back();
    EXPECT_EQ(Stack(), ""); // nobody asks whether to quit

    TapAnywhere();
    EXPECT_EQ(Letters(), "all");
    TapAnywhere(); // the rest of a double click
    EXPECT_EQ(heard, "");
    Read();
    TapAnywhere();
    EXPECT_EQ(heard, hello + " ");
    EXPECT_EQ(player.TextOf("DialogPopup"), TextOf(hello) + " Dean Oakley");

    dialog->HideDialog(Note("hidden"));
    engine.frames.Play(0.3);
    // IsVisible covers the way out as well, until the hide has ended.
    EXPECT_TRUE(dialog->IsVisible());
    engine.frames.Play(0.15);
    EXPECT_FALSE(dialog->IsVisible());
    EXPECT_FALSE(player.Find("DialogPopup"));
    EXPECT_EQ(heard, hello + " hidden ");
}

TEST_F(DialogTest, ATapThatMeantToHurryTheLastLettersLeavesTheLine)
{
    Say(hello);
    engine.frames.Play(1);
    // Frame by frame, to stop right when the last letter shows; the 0.2 seconds after it then lie
    // within the 0.25 in which a tap still counts as hurrying.
    while (Letters() != "all")
        engine.frames.RunOne();
    engine.frames.Play(0.2);
    TapAnywhere();
    TapAnywhere(); // the rest of a double click
    EXPECT_EQ(heard, "");
    Read();
    TapAnywhere();
    EXPECT_EQ(heard, hello + " ");
}

TEST_F(DialogTest, EnterAndTheSpaceBarDoWhatATapDoes)
{
    Say(hello);
    engine.frames.Play(1);
    player.PressKey(Key::Enter);
    EXPECT_EQ(Letters(), "all");
    Read();
    player.Type("x");
    EXPECT_EQ(heard, "");
    player.Type(" ");
    EXPECT_EQ(heard, hello + " ");
}

TEST_F(DialogTest, ALineTakesThePlaceOfTheOneBefore)
{
    Say(hello, eDialogFaceType::FACE_2);
    engine.frames.Play(1);
    EXPECT_EQ(Face(), 2);
    Say(withFormat, eDialogFaceType::FACE_6, "Library");
    engine.frames.Play(0.1);
    // The face changes together with the text, once the old line has faded out.
    EXPECT_EQ(Face(), 2);
    TapAnywhere();
    engine.frames.Play(0.3);
    EXPECT_EQ(Face(), 6);
    EXPECT_EQ(player.TextOf("MessageLabel"), FormatText(TextOf(withFormat), "Library"));
    EXPECT_NE(Letters(), "all");
    TapAnywhere();
    Read();
    TapAnywhere();
    // The first key is missing, as its callback was replaced before a tap could call it.
    EXPECT_EQ(heard, withFormat + " ");
}

TEST_F(DialogTest, TwoTapsInOneFrameDismissOneLine)
{
    const auto sayNext = [this] { Say(withFormat); };
    dialog->ShowDialog({.messageKey = hello, .sheet = "TUTORIAL"}, sayNext);
    engine.frames.Play(1);
    TapAnywhere();
    Read();
    // The first click runs sayNext inside the event, and that show marks the popup as changing at
    // once, so the second click is dropped. Had it dismissed the new line too, its key would be in
    // `heard`.
    player.SendClick("DialogBackgroundButton");
    player.SendClick("DialogBackgroundButton");
    engine.frames.Play(1);
    EXPECT_EQ(player.TextOf("MessageLabel"), TextOf(withFormat));
    EXPECT_EQ(heard, "");
}

TEST_F(DialogTest, ALineThatIsSaidDuringAHideComesAsANewOne)
{
    Say(hello);
    engine.frames.Play(1);
    Say(withFormat);
    engine.frames.Play(0.1); // half faded
    dialog->HideDialog(Note("never"));
    engine.frames.Play(0.3);
    // The hide is still under way. This show kills it, so "never" isn't heard, and as the popup
    // was hiding it comes in whole instead of only swapping its line.
    Say(hello);
    engine.frames.Play(0.7);
    EXPECT_EQ(heard, "");
    // A killed fade leaves its alpha halfway, so each part must have been brought back to full.
    for (const char* part : {"BackgroundContainer", "LineContainer", "Picture"})
        EXPECT_EQ(player.Get(part).Get<CanvasGroup>().alpha, 1) << part;
    TapAnywhere();
    Read();
    TapAnywhere();
    EXPECT_EQ(heard, hello + " ");
}

TEST_F(DialogTest, AQuestionWaitsForItsAnswerAndForWhoeverHidesIt)
{
    QuestionData question;
    question.messageKey = hello;
    question.sheet = "TUTORIAL";
    question.noKey = "INTRO_2_FACULTY";
    question.yesKey = "CH_TUTORIAL_NAME";
    dialog->ShowQuestion(question, Note("yes"), Note("no"));
    engine.frames.Play(0.3);
    player.Tap("YesButton"); // it still comes
    engine.frames.Play(0.2);
    EXPECT_EQ(heard, "");
    EXPECT_FALSE(dialog->IsVisible()); // that is about lines

    player.Tap("NoButton");
    player.Tap("YesButton");
    // An answer doesn't close the question, so both taps are heard.
    EXPECT_EQ(heard, "no yes ");
    dialog->HideQuestion(Note("hidden"));
    Settle();
    EXPECT_EQ(heard, "no yes hidden ");
    EXPECT_FALSE(player.Find("QuestionPopup"));
}
} // namespace
} // namespace Quendel
