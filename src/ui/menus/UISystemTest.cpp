/*
 * Runs a small scene of sheets and popups, built from markup, and checks the stack of menus:
 * order, focus, the input lock, the back key, events and restarts. The fixture shows the main menu
 * and waits until it is at rest. Tests then open, close and tap, let the frames run with Settle,
 * and compare the outcome with ExpectAtRest. Callbacks append words to one shared string, so a
 * single comparison covers which of them ran and in what order.
 */
#include "ui/TestMenus.h"
#include "ui/popups/BinaryChoicePopup.h"

namespace Quendel
{
namespace
{
std::string story;

// Declared ahead because view and controller name each other as template arguments.
class ToldMenuController;

// The view writes bare words and its controller the same words after "c.", so the story shows
// which of the two heard of a step first.
class ToldMenu : public MenuView<ToldMenuController>
{
    void PreShow() override { story += "PreShow "; }
    void PostShow() override { story += "PostShow "; }
    void PreHide() override { story += "PreHide "; }
    void PostHide() override { story += "PostHide "; }
    void GainFocusInternal() override { story += "GainFocus "; }
    void LoseFocusInternal() override { story += "LoseFocus "; }
    void OnGameMinuteElapsed(int time) override { story += std::to_string(time) + " "; }
};

class ToldMenuController : public MenuController<ToldMenu>
{
public:
    // Raised by the test itself, once with the menu open and again after it has closed, to see
    // whether the subscription below has ended with the menu.
    Event<> news;

private:
    void SubscribeToEventsInternal() override
    {
        Listen(news, [] { story += "news "; });
    }
    void PreShow() override { story += "c.PreShow "; }
    void PostShow() override { story += "c.PostShow "; }
    void PreHide() override { story += "c.PreHide "; }
    void PostHide() override { story += "c.PostHide "; }
};

const Registered<ToldMenu> toldMenu;

struct UISystemTest : TestMenus
{
    UISystemTest()
    {
        // The string is global and outlives a fixture, so words of an earlier test would still be
        // in it.
        story.clear();
        // Tests look these elements up with a capital first letter: the id "openButton" is found
        // as "OpenButton", and "a" as "A".
        Start(R"(
            <Sheet id="a"><TitleBar text="A"/><TavrinButton id="openButton" style="primary"/></Sheet>
            <Sheet id="b" height="fill"><TitleBar text="B"/><Stack id="nested" sortingOrder="2"/></Sheet>
            <Popup id="c"><Text text="C"/></Popup>
            <Popup id="told" view="ToldMenu"/>)",
            R"(<TavrinMenu id="mainMenu"><TavrinButton id="hudButton" left="0" top="300" style="primary" width="200"/></TavrinMenu>
            <Stack id="topBar"/>)");
        ui->ShowMainMenu();
        Settle();
    }

    Menu& Named(std::string_view name) { return The<Menu>(name); }
    // Each menu comes to rest before the next one opens. Tests about overlapping transitions call
    // ShowMenu directly instead.
    void Open(std::initializer_list<const char*> names)
    {
        for (const char* name : names)
        {
            ui->ShowMenu(Named(name));
            Settle();
        }
    }

    /// Nothing moves or is locked, exactly these are shown, and only the last has the focus.
    void ExpectAtRest(const std::string& stack)
    {
        EXPECT_EQ(Stack(), stack);
        EXPECT_FALSE(filter.IsFilterEnabled());
        const std::vector<Menu*> open = ui->MenusStack();
        // Goes through the menus of the container rather than those of the stack, so a menu that
        // has left the stack but is still visible, active or focused fails too.
        for (Menu* menu : The<RectTransform>("MenusContainer").object.FindAll<Menu>(Which::All))
        {
            SCOPED_TRACE(menu->object.name);
            const bool isOpen = std::ranges::count(open, menu) > 0;
            EXPECT_FALSE(menu->IsTransitioning());
            EXPECT_EQ(menu->IsVisible(), isOpen);
            EXPECT_EQ(menu->IsActive(), isOpen);
            EXPECT_EQ(menu->HasFocus(), menu == ui->TopMostMenu());
        }
    }

    int HeaderOrder() { return The<Canvas>("TopBar").sortingOrder; }
};

TEST_F(UISystemTest, TheBackKeyClosesOneMenuAfterTheOtherAndThenAsksToQuit)
{
    Open({"A", "B", "C"});
    EXPECT_EQ(Named("A").SortingOrder(), 100);
    EXPECT_EQ(Named("B").SortingOrder(), 101);
    // The nested canvas keeps its own order of 2 on top of that of its menu: 101 + 2 = 103. That
    // is above C at 102.
    EXPECT_EQ(The<Canvas>("Nested").sortingOrder, 103);
    EXPECT_EQ(Named("C").SortingOrder(), 102);
    EXPECT_EQ(ui->NextMenuInStack(), &Named("B"));

    // The header lies one above the topmost sheet: 101 over A at 100, and 102 over B at 101. The
    // popup C doesn't raise it, and with nothing open it drops to 99. The Back after the empty row
    // is the one that brings up the question.
    for (const auto& [stack, header] : {std::pair{"A B C", 102}, {"A B", 102}, {"A", 101}, {"", 99}})
    {
        ExpectAtRest(stack);
        EXPECT_EQ(HeaderOrder(), header);
        Back();
    }
    ExpectAtRest("BinaryChoicePopup");
    EXPECT_EQ(player.TextOf("TitleLabel"), "Leave the campus?");
    // Back on the question itself only closes it. The next Back has to ask again before the quit
    // can be confirmed.
    Back();
    ExpectAtRest("");

    Back();
    player.Tap("ConfirmButton");
    const double tapped = engine.frames.Seconds();
    // Ends the run after 5 seconds if the confirmed quit never comes. The check below then fails,
    // as more than 1 second has passed, where the test would otherwise hang.
    engine.frames.On(Frames::End, ui, [&](float) {
        if (engine.frames.Seconds() > tapped + 5)
            engine.frames.Quit();
    });
    engine.frames.Run();
    EXPECT_LT(engine.frames.Seconds(), tapped + 1) << "it has quit by itself";
}

TEST_F(UISystemTest, AQuestionTellsItsAnswerWhenItHasClosed)
{
    const auto ask = [&] {
        // The answers write the stack as they find it. "yes " with nothing between word and space
        // proves that the popup had already left the stack.
        scene->services.Get<BinaryChoicePopupController>().Show({.message = "Sure?",
            .onConfirm = [&] { story += "yes" + Stack() + " "; },
            .onCancel = [&] { story += "no" + Stack() + " "; }});
        Settle();
    };
    for (const char* button : {"ConfirmButton", "CancelButton"})
    {
        ask();
        player.SendClick(button);
        // The second click meets a popup that is already closing and must not add a second answer.
        player.SendClick(button);
        Settle();
    }
    ask();
    // A tap beside the popup closes it too, but adds neither word.
    player.Tap(vec2(20, 20));
    Settle();
    EXPECT_EQ(story, "yes no ");
    ExpectAtRest("");
}

TEST_F(UISystemTest, AControllerAndItsViewHearEverythingInOrder)
{
    auto& controller = scene->services.Get<ToldMenuController>();
    ui->onMenuOpen.Call(ui.Get(), [](Menu*) { story += "open "; });
    ui->onMenuClosed.Call(ui.Get(), [](Menu*) { story += "closed "; });

    controller.ShowMenu();
    // Only the controller's PreShow runs within the call. The view's hooks and the rest follow in
    // later frames.
    EXPECT_EQ(std::exchange(story, ""), "c.PreShow ");
    Settle();
    controller.news();
    ui->OnGameMinuteElapsed(1030);
    EXPECT_EQ(std::exchange(story, ""), "PreShow PostShow GainFocus open c.PostShow news 1030 ");

    // Complete brings the hide to its end without a frame in between. The news and the minute 1031
    // after it must leave no trace in the story.
    controller.HideMenu().Complete();
    controller.news();
    ui->OnGameMinuteElapsed(1031);
    EXPECT_EQ(story, "LoseFocus PreHide c.PreHide PostHide c.PostHide closed ");
    ExpectAtRest("");

    const std::string hidden = std::exchange(story, "");
    // The first round closes with the back key and must tell the same story as HideMenu did. The
    // second disposes of the whole system: the same hooks run in the same order, but "closed " is
    // not heard.
    for (const bool instantly : {false, true})
    {
        controller.ShowMenu().Complete();
        story.clear();
        instantly ? ui->Dispose() : Back();
        controller.news();
        EXPECT_EQ(story, instantly ? "LoseFocus PreHide c.PreHide PostHide c.PostHide " : hidden);
    }
}

TEST_F(UISystemTest, OnlyTheTopMenuAndTheMainMenuAreTicked)
{
    Open({"A", "C"});
    const float covered = Named("A").VisibleElapsedTime();
    engine.frames.Play(1);
    // A is covered by C, so its time stands still during the second played, while C and the main
    // menu go on counting.
    EXPECT_EQ(Named("A").VisibleElapsedTime(), covered);
    EXPECT_GT(Named("C").VisibleElapsedTime(), 1);
    EXPECT_GT(ui->MainMenu()->VisibleElapsedTime(), 1.7);
    EXPECT_EQ(Named("B").VisibleElapsedTime(), 0);
}

TEST_F(UISystemTest, WhatCannotBeDoneIsOnlyLogged)
{
    engine.log.expectsErrors = true;
    Open({"A", "B"});
    ui->ShowMenu(Named("A"));
    ui->HideMenu(Named("A"));
    ui->HideMenu(Named("C"));
    // These two calls go past the UI system straight to the menu, which has to refuse by itself.
    Named("B").Show();
    Named("C").Hide();
    ui->ShowMenu(Named("Told"));
    // The refused hide isn't made up for later, so Told still ends up on the stack.
    ui->HideMenu(Named("Told")); // before its show has even begun
    Settle();
    ExpectAtRest("A B Told");
    for (const char* line :
        {"#UI# Menu is already somewhere in the menus stack.", "#UI# Menu A is not the top most menu.",
            "#UI# Menu C is not on the menus stack.", "#UI# Element B is already visible.",
            "#UI# Element C is already hidden.", "#UI# Menu Told is transitioning."})
        EXPECT_TRUE(engine.log.Has(line)) << line;
}

TEST_F(UISystemTest, TransitionsThatOverlapKeepTheLockToTheEndAndOneFocus)
{
    Open({"A"});
    ui->ShowMenu(Named("B"));
    engine.frames.Play(0.1);
    ui->ShowMenu(Named("C"));
    // B started 0.1 seconds before C and is visible first. The lock must outlast it, as C is still
    // moving.
    ASSERT_TRUE(engine.PlayUntil([&] { return Named("B").IsVisible(); }));
    EXPECT_TRUE(filter.IsFilterEnabled());
    Settle();
    ExpectAtRest("A B C");

    // None of the three calls waits for the one before. The hides take C and then B off, and Told
    // lands on A.
    ui->HideTopMostMenu();
    ui->HideTopMostMenu();
    ui->ShowMenu(Named("Told"));
    Settle();
    ExpectAtRest("A Told");
}

TEST_F(UISystemTest, NothingReactsWhileAMenuMoves)
{
    int clicks = 0;
    for (const char* button : {"HudButton", "OpenButton"})
        The<Button>(button).onClick.Call(ui.Get(), [&] { ++clicks; });
    ui->ShowMenu(Named("A"));
    engine.frames.RunOne();
    // Even frames click a button of the sheet, odd ones its close button, and the back key comes
    // with each. If one got through, A would not be at rest on the stack afterwards.
    for (int frame = 0; frame < 10; ++frame)
    {
        player.SendClick(frame % 2 == 0 ? "OpenButton" : "CloseButton");
        player.PressKey(Key::Back);
    }
    Settle();
    ExpectAtRest("A");

    // Sent without waiting in between: the first click starts the hide, and the others fall into
    // it and must do nothing.
    player.SendClick("CloseButton");
    player.SendClick("OpenButton");
    player.SendClick("CloseButton");
    player.PressKey(Key::Back);
    Settle();
    ExpectAtRest("");
    EXPECT_EQ(clicks, 0);
    // Shows that the listener does count, without which the 0 above would prove nothing.
    player.Tap("HudButton");
    EXPECT_EQ(clicks, 1);
}

TEST_F(UISystemTest, NothingIsStuckAfterAPlayerWhoHammersOnEverything)
{
    Random& random = engine.random;
    The<Button>("HudButton").onClick.Call(ui.Get(), [&] { ui->ShowMenu(Named("A")); });
    The<Button>("OpenButton").onClick.Call(ui.Get(), [&] { ui->ShowMenu(Named(random.Integer(0, 2) == 0 ? "B" : "C")); });
    Input& input = engine.services.Get<Input>();
    const std::vector<std::string> targets{"HudButton", "OpenButton", "CloseButton", "BackgroundCloseButton"};
    for (int frame = 0; frame < 4000; ++frame)
    {
        // Phase, place and pointer are drawn independently, so a release without a press, or a
        // press that is never released, can occur.
        for (int event = random.Integer(0, 4); event > 0; --event)
            if (const std::string& name = random.Pick(targets); player.Find(name))
                input.Send({PointerEvent::Phase(random.Integer(0, 3)), player.PlaceOf(name), random.Integer(-1, 1)});
        if (random.Integer(0, 60) == 0)
            input.Send(Key::Back);
        engine.frames.RunOne();
    }
    // Lifts what the random phases may have left pressed, before the buttons are checked.
    for (const int pointer : {-1, 0})
        input.Send({PointerEvent::Up, vec2(0), pointer});
    Settle();

    // The number of menus is read once, so the loop ends even if one refuses to close.
    // ExpectAtRest then reports it.
    for (size_t open = ui->MenusStack().size(); open > 0; --open)
        Back();
    ExpectAtRest("");
    for (TavrinButton* button : scene->FindAll<TavrinButton>(Which::All))
        EXPECT_NE(button->CurrentState(), Button::State::Pressed) << button->object.Path();
    player.Tap("HudButton");
    Settle();
    ExpectAtRest("A");
}

TEST_F(UISystemTest, TheBackKeyDuringAPressLeavesNoButtonHeld)
{
    Open({"A"});
    auto& button = The<TavrinButton>("OpenButton");
    button.onClick.Call(ui.Get(), [] { story += "click "; });
    button.onClickUp.Call(ui.Get(), [] { story += "up "; });
    player.Press("OpenButton");
    Back();
    Open({"A"});
    player.Release();
    EXPECT_NE(button.CurrentState(), Button::State::Pressed);
    // The button hears of its release exactly once, though its menu closed and reopened under the
    // finger, and no click comes of it.
    EXPECT_EQ(story, "up ");
    ExpectAtRest("A");
}

TEST_F(UISystemTest, ALessonsFilterHoldsTheBackKeyAndSurvivesTheEndOfAHide)
{
    Open({"A"});
    // With only this button let through, the back key is held off and A stays.
    filter.clickableObject = "OpenButton";
    Back();
    EXPECT_EQ(Stack(), "A");

    filter.clickableObject = InputConstants::BACK_BUTTON_NAME;
    // Locks from within the closing of a menu. The end of the hide must not lift a filter that was
    // set meanwhile.
    ui->onMenuClosed.Call(ui.Get(), [&](Menu*) { filter.Lock(); });
    Back();
    EXPECT_EQ(Stack(), "");
    EXPECT_EQ(filter.clickableObject, InputConstants::LOCK_ALL_FILTER);

    Open({"A"});
    Named("A").onHide.Call(ui.Get(), [&](Menu*) { filter.clickableObject = "HudButton"; });
    // The listener from above would lock again and overwrite the name set in onHide.
    ui->onMenuClosed.ForgetAll();
    Back();
    EXPECT_EQ(filter.clickableObject, "HudButton");
}

TEST_F(UISystemTest, ARestartInTheMiddleOfATransitionLeavesNothingStuck)
{
    Open({"A", "B"});
    // Leaves B on its way out and C on its way in when the system is restarted.
    ui->HideTopMostMenu();
    ui->ShowMenu(Named("C"));
    engine.frames.Play(0.1);
    ui->Dispose();
    ui->Initialize();
    Settle();
    ExpectAtRest("");
    Open({"C", "B"});
    // B was cut off in the middle of its hide, so its content has to be back in place when it is
    // shown again.
    EXPECT_EQ(Named("B").object.FindNamed("Content")->Get<RectTransform>().AnchoredPosition(), vec2(0));
    player.Tap("CloseButton");
    Settle();
    ExpectAtRest("C");

    ui->ShowMenu(Named("A"));
    engine.frames.RunOne();
    // Destroyed while it is being shown, the menu must drop off the stack and give the focus back
    // to C.
    Named("A").object.Destroy();
    Settle();
    ExpectAtRest("C");

    ui->HideTopMostMenu();
    // The hide can't reach its normal end any more, yet the lock has to go.
    scene->Destroy();
    engine.frames.RunOne();
    EXPECT_FALSE(filter.IsFilterEnabled());
}

TEST_F(UISystemTest, TheMainMenuEndsAsTheLastCallWanted)
{
    ui->HideMainMenu([] { story += "hidden "; });
    EXPECT_FALSE(engine.log.Has("ignored")); // a lesson hides it, and the next one again
    ui->ShowMainMenu([] { story += "shown "; });
    Settle();
    // Already shown, so the callback runs within the call: the check follows without a Settle.
    ui->ShowMainMenu([] { story += "there "; });
    EXPECT_EQ(story, "hidden shown there ");
    EXPECT_TRUE(ui->MainMenu()->IsActive() && ui->MainMenu()->HasFocus());

    ui->HideMainMenu();
    Settle();
    ui->ShowMainMenu();
    ui->HideMainMenu();
    Settle();
    EXPECT_FALSE(ui->MainMenu()->IsActive() || ui->MainMenu()->HasFocus());
}

TEST_F(UISystemTest, WithoutANotchEverythingMovesUpByTheRoomForOne)
{
    engine.screen.size = {1080, 2340};
    // The screen is 2340 high. With a notch of 90 the top lies 80 above that, with 140 exactly on
    // it.
    for (const auto& [notch, top] : {std::pair{90, 2420}, {140, 2340}})
    {
        engine.screen.notch = notch;
        ui->Initialize();
        EXPECT_EQ(The<RectTransform>("TopBar").WorldCorners()[1].y, top);
        for (const char* area : {"MenusContainer", "MainMenu"})
        {
            // The bottom stays at 0, so these areas grow taller and are not shifted.
            EXPECT_EQ(The<RectTransform>(area).WorldCorners()[0].y, 0);
            EXPECT_EQ(The<RectTransform>(area).WorldCorners()[1].y, top);
        }
    }
}
} // namespace
} // namespace Quendel
