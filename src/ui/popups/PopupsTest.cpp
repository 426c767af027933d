/*
 * Shows the binary choice, the choice and the loading popup through their controllers and checks
 * when their callbacks run and which taps close them. Each test starts with no menus of its own in
 * the scene. Callbacks made by Note add a word and the stack of that moment to one string, so it
 * tells both the order of the answers and what was still open.
 */
#include "engine/canvas/Image.h"
#include "ui/TestMenus.h"
#include "ui/popups/BinaryChoicePopup.h"
#include "ui/popups/ChoicePopup.h"
#include "ui/popups/LoadingPopup.h"

namespace Quendel
{
namespace
{
struct PopupsTest : TestMenus
{
    PopupsTest() { Start(""); }

    template <class T>
    T& Get()
    {
        return scene->services.Get<T>();
    }
    auto Note(const char* word)
    {
        // The stack is read when the callback runs, not when it is made.
        return [this, word] { heard += word + (" over '" + Stack() + "' "); };
    }

    std::string heard;
};

TEST_F(PopupsTest, TheLoadingPopupStartsItsCallOnceItIsUpAndOnlyItsCallerClosesIt)
{
    auto& loading = Get<LoadingPopupController>();
    loading.Show(Note("call"));
    // Asked for while the first is still opening, so its callback must never be heard.
    loading.Show(Note("second call"));
    EXPECT_EQ(heard, "");
    Settle();
    EXPECT_EQ(player.TextOf("LoadingPopup"), "One moment Waiting for the answer");

    // Neither the back key nor a tap outside may close it.
    Back();
    player.Tap(vec2(20, 20));
    Settle();
    EXPECT_EQ(Stack(), "LoadingPopup");

    loading.Close(Note("reply"));
    Settle();
    EXPECT_EQ(heard, "call over 'LoadingPopup' reply over '' ");
}

TEST_F(PopupsTest, TheLoadingPopupIsOnlySeenOnceTheAnswerTakesLong)
{
    auto& loading = Get<LoadingPopupController>();
    const auto isSeen = [&] { return loading.View().object.Get<CanvasGroup>().alpha > 0; };
    loading.Show(nullptr);
    // 0.45 seconds is just short of the 0.5 after which it appears. The 0.1 after Close goes past
    // that mark, but by then the popup is on its way out and must stay unseen.
    engine.frames.Play(0.45);
    EXPECT_EQ(Stack(), "LoadingPopup");
    EXPECT_FALSE(isSeen());
    loading.Close();
    engine.frames.Play(0.1);
    EXPECT_EQ(Stack(), "");
    EXPECT_FALSE(isSeen());

    loading.Show(nullptr);
    // The wait starts from zero at each show, and 0.8 seconds is enough to be seen.
    engine.frames.Play(0.8);
    EXPECT_TRUE(isSeen());
}

TEST_F(PopupsTest, TheLoadingPopupClosesAfterAQuestionThatHasOpenedOverIt)
{
    auto& loading = Get<LoadingPopupController>();
    loading.Show(nullptr, "Saving", "Nearly there");
    Settle();
    EXPECT_EQ(player.TextOf("LoadingPopup"), "Saving Nearly there");
    Get<BinaryChoicePopupController>().Show({.message = "Really?"});
    // The question is opening on top, so this only notes the wish. The reply comes after Back has
    // closed the question.
    loading.Close(Note("reply"));
    Settle();
    EXPECT_EQ(Stack(), "LoadingPopup BinaryChoicePopup");
    Back();
    Settle();
    EXPECT_EQ(heard, "reply over '' ");
    EXPECT_FALSE(filter.IsFilterEnabled());
}

TEST_F(PopupsTest, AStrayTapClosesOnlyWhatThePlayerHasOpened)
{
    // Covers four cases: opened by the player or by itself, tapped beside the popup or on its
    // button. Only the one that opened by itself must still be there after the tap, and a later
    // tap on the button closes it.
    for (const bool opensByItself : {false, true})
        for (const bool isBeside : {false, true})
        {
            Get<BinaryChoicePopupController>().Show({.message = "News", .opensByItself = opensByItself});
            engine.frames.Play(isBeside ? 1 : 0.3); // on it, only one that comes too soon is stray
            isBeside ? player.Tap(vec2(20, 20)) : player.Tap("ConfirmButton");
            Settle();
            EXPECT_EQ(Stack(), opensByItself ? "BinaryChoicePopup" : "") << isBeside;
            if (opensByItself)
                player.Tap("ConfirmButton");
            Settle();
            EXPECT_EQ(Stack(), "");
        }
}

TEST_F(PopupsTest, AChoiceTellsWhichButtonClosedItAndForgetsTheIconBefore)
{
    const auto ask = [&](bool showIcon, const char* icon) {
        Get<ChoicePopupController>().Show({"Tea?", "It is hot.", "No", "Yes", Note("yes"), Note("no"), showIcon, icon});
        engine.frames.Play(0.6);
    };
    const auto tap = [&](const char* button) {
        player.Tap(button);
        Settle();
    };
    ask(true, "icon_gem");
    EXPECT_EQ(player.TextOf("ChoicePopup"), "Tea? It is hot. Yes No");
    EXPECT_EQ(The<Image>("PopupIcon").Sprite(), "icon_gem");
    tap("ConfirmButton");
    ask(true, "");
    // The icon of the template is back, although the question before has replaced it.
    EXPECT_EQ(The<Image>("PopupIcon").Sprite(), "icon_prestige");
    tap("RejectButton");
    ask(false, "icon_gem");
    EXPECT_FALSE(player.Find("PopupIcon"));
    Back();
    // Closing with the back key has added no third word.
    EXPECT_EQ(heard, "yes over '' no over '' ");
}
} // namespace
} // namespace Quendel
