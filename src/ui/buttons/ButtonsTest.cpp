/*
 * Plays the buttons, the switch and the tabs as a player would, in a list on an open sheet, and
 * checks clicks, sounds, colours and places. Show builds the sheet and waits until it stands
 * still; a test then presses, taps or moves the pointer and lets frames pass. Clicks are noted as
 * frame numbers, so that the rhythm of a held button can be compared exactly. The fixture is also
 * the speaker, which is how the sounds can be read back.
 */
#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollView.h"
#include "engine/sound/TestSpeaker.h"
#include "ui/TestMenus.h"
#include "ui/buttons/ButtonBase.h"
#include "ui/buttons/TabulationButton.h"
#include "ui/buttons/ToggleButton.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;

struct ButtonsTest : TestMenus, Referable, TestSpeaker
{
    ButtonsTest() { engine.services.RebindInstance<ISpeaker>(*this); }

    /// In the list of an open sheet.
    void Show(const std::string& elements)
    {
        // The space of 2000 in a list of 900 gives it something to scroll, so a press has a scroll
        // view to hold still.
        Start(R"(<Sheet id="sheet"><ScrollView id="list" height="900">)" + elements +
            R"(<Space size="2000"/></ScrollView></Sheet>)");
        ui->ShowMenu(The<Menu>("Sheet"));
        Settle();
        // Cleared last, so that a sound made by opening the sheet is not taken for one of the
        // button's.
        sounds.clear();
    }

    /// Notes the frame of each click.
    void Count(Event<>& onClick)
    {
        onClick.Call(this, [this] { clicks.push_back(engine.frames.Count()); });
    }
    // The frames between a click and the one before it. Click must be at least 1, or at throws.
    int64_t FramesBefore(size_t click) const { return clicks.at(click) - clicks.at(click - 1); }
    bool ListScrolls() { return The<ScrollView>("List").enabled; }

    std::vector<int64_t> clicks;
};

TEST_F(ButtonsTest, AGameButtonSoundsAndMayBeDestroyedByItsClick)
{
    Show(R"(<TavrinButton id="b" text="Go" customSoundName="bus_horn" changeTextColor="true" enabledTextColor="leaf"
        disabledTextColor="alarm" interactable="false"/>)");
    auto& button = The<TavrinButton>("B");
    const Theme& theme = engine.services.Get<Theme>();
    // The listener destroys the button from inside its own click, so the event and the button's
    // code after it must bear that.
    button.onClick.Call(this, [&] { button.object.Destroy(); });
    // The button is not interactable yet: this tap may neither destroy it nor sound. That is why
    // one sound is expected at the end, not two.
    player.Tap("B");
    EXPECT_EQ(The<Text>("Label").GetColor(), theme.ParseColor("alarm"));
    button.SetInteractable(true);
    EXPECT_EQ(The<Text>("Label").GetColor(), theme.ParseColor("leaf"));
    player.Tap("B");
    // The reference to the button is dead from here on, so it is looked up by name.
    EXPECT_FALSE(player.Find("B"));
    EXPECT_THAT(sounds, ElementsAre("bus_horn"));
}

TEST_F(ButtonsTest, AHeldGameButtonClicksFasterAndFasterAndOnceMoreWhenLetGo)
{
    Show(R"(<TavrinButtonRepeatable id="b" style="primary"/>)");
    Count(The<Button>("B").onClick);
    player.Press("B");
    // The frame of the press becomes entry 0, so that FramesBefore(1) is the wait from the press
    // to the first click.
    clicks.push_back(engine.frames.Count());
    EXPECT_FALSE(ListScrolls());
    engine.frames.Play(5);
    // These waits fit ClickRepeater's defaults at sixty frames a second: 0.2 s is 12 frames and
    // the pause of 0.5 s is 30. The fourth click waits 0.182 s, or 10.92 frames, which takes 11.
    // The thirteenth waits 0.128 s, which takes 8, and from the twenty-sixth on it is 0.05 s, or
    // 3.
    EXPECT_THAT((std::vector{FramesBefore(1), FramesBefore(2), FramesBefore(3), FramesBefore(4), FramesBefore(13),
                    FramesBefore(26), FramesBefore(40)}),
        ElementsAre(12, 30, 12, 11, 8, 3, 3));
    EXPECT_TRUE(sounds.empty());

    const size_t held = clicks.size();
    player.Release();
    Settle();
    // Letting go adds a click here, and only that one sounds; the repeated ones were silent.
    EXPECT_EQ(clicks.size(), held + 1);
    EXPECT_THAT(sounds, ElementsAre("ui_button_click"));
    EXPECT_TRUE(ListScrolls());
}

TEST_F(ButtonsTest, AHeldButtonLetsGoWhenItsMenuIsClosedOrCoveredOrItIsHidden)
{
    Show(R"(<TavrinButtonRepeatable id="b" style="primary"/>)");
    auto& button = The<TavrinButtonRepeatable>("B");
    Count(button.onClick);
    // Each of these ends with the sheet on top and the button visible again, so the next round
    // starts from the same state.
    const std::function<void()> interruptions[] = {
        [&] {
            Back();
            ui->ShowMenu(The<Menu>("Sheet"));
        },
        [&] {
            ui->ShowMenu(The<Menu>("BinaryChoicePopup"));
            Settle();
            Back();
        },
        [&] {
            button.object.SetActive(false);
            button.object.SetActive(true);
        },
    };
    for (const auto& interrupt : interruptions)
    {
        player.Press("B");
        ASSERT_TRUE(button.IsPressedDown());
        interrupt();
        // The pointer is still down for this second, long enough for several clicks. There must be
        // none, because the press ended with the interruption and does not resume.
        engine.frames.Play(1);
        EXPECT_FALSE(button.IsPressedDown());
        EXPECT_TRUE(ListScrolls());
        // The real release comes after the button has already let go and must not count as a click
        // either.
        player.Release();
        EXPECT_TRUE(clicks.empty());
    }
    // An ordinary tap still works after all three interruptions.
    player.Tap("B");
    EXPECT_EQ(clicks.size(), 1);
}

TEST_F(ButtonsTest, ABadgeShowsWhileThereAreNotifications)
{
    Show(R"(<NotificationButton id="b"/>)");
    auto& button = The<TavrinNotificationButton>("B");
    button.IncreaseNotifications();
    button.IncreaseNotifications();
    button.DecreaseNotifications();
    // Two up and one down leave 1. At zero the badge shows no text rather than a 0, and the icon
    // changes with it.
    EXPECT_EQ(player.TextOf("B"), "1");
    EXPECT_EQ(The<Image>("ButtonIcon").Sprite(), "icon_advice");
    button.DecreaseNotifications();
    EXPECT_EQ(player.TextOf("B"), "");
    EXPECT_EQ(The<Image>("ButtonIcon").Sprite(), "icon_advice_none");
    button.IncreaseNotifications();
    button.ResetNotifications();
    EXPECT_EQ(player.TextOf("B"), "");
}

TEST_F(ButtonsTest, ASwitchSlidesToTheOtherSide)
{
    Show(R"(<Switch id="s" soundOffName="bus_horn"/>)");
    std::vector<bool> told;
    The<ToggleButton>("S").onValueChanged.Call(this, [&](bool isOn) { told.push_back(isOn); });
    EXPECT_EQ(player.PlaceOf("SwitchTransform"), player.PlaceOf("SwitchOnTransform"));
    EXPECT_EQ(The<Image>("BackgroundOff").alpha, 0);
    // No frames are played between the clicks, so each slide is cut short by the next. The switch
    // starts on and an odd number of clicks must leave it off.
    for (int click = 0; click < 3; ++click)
        player.SendClick("S");
    Settle();
    EXPECT_EQ(player.PlaceOf("SwitchTransform"), player.PlaceOf("SwitchOffTransform"));
    EXPECT_EQ(The<Image>("BackgroundOff").alpha, 1);
    EXPECT_THAT(told, ElementsAre(false, true, false));
    EXPECT_THAT(sounds, ElementsAre("bus_horn", "ui_button_click", "bus_horn"));
}

TEST_F(ButtonsTest, TabsShowOnePageHoweverFastTheyAreClicked)
{
    Show(R"(<PageTabs id="tabs"><PageTab id="a" page="pageA"/><PageTab id="b" page="pageB"/><PageTab id="c"/></PageTabs>
        <Stack id="pages"><Text id="pageA" text="A"/><Text id="pageB" text="B" active="false"/></Stack>)");
    auto& tabs = The<TabulationButtonsGroup>("Tabs");
    // Waits for the fades, then checks that tab, page, marker and selection agree. C has no page,
    // so the pages show no text for it.
    const auto expectOpen = [&](const std::string& name) {
        Settle();
        EXPECT_EQ(tabs.CurrentTabButton()->object.name, name);
        EXPECT_EQ(player.TextOf("Pages"), name == "C" ? "" : name);
        EXPECT_NEAR(player.PlaceOf("Tab").x, player.PlaceOf(name).x, 0.1);
        EXPECT_NEAR(The<RectTransform>("Tab").Size().x, The<RectTransform>(name).Size().x, 0.1);
        for (const char* other : {"A", "B", "C"})
            EXPECT_EQ(The<TabulationButton>(other).IsSelected(), other == name);
    };
    expectOpen("A");
    // Choosing the open tab again hides and shows its page in one step. The text is read without
    // settling first, so a gap would be seen.
    tabs.SelectInstantly(0);
    EXPECT_EQ(player.TextOf("Pages"), "A") << "no frame without a page";

    player.Tap("B");
    EXPECT_EQ(player.TextOf("Pages"), "B");
    // B's page is active but still faint, and A stays the current tab until that fade is over.
    EXPECT_LT(The<CanvasGroup>("PageB").alpha, 0.5);
    EXPECT_EQ(tabs.CurrentTabButton()->object.name, "A");
    // Going back in the middle of the fade must finish the change to B first and then leave B.
    player.Tap("A");
    expectOpen("A");

    player.SendClick("C");
    player.SendClick("B");
    expectOpen("B");
    player.Tap("A");
    tabs.SelectInstantly(2);
    // Three tabs have the indices 0 to 2, so 3 and -1 change nothing and C stays open.
    tabs.SelectInstantly(3);
    tabs.SelectInstantly(-1);
    expectOpen("C");
    // Nothing is clicked here: the marker has to follow its tab to the new layout by itself.
    engine.screen.size = {1920, 1080};
    expectOpen("C");
}

TEST_F(ButtonsTest, APlainButtonClicksWhereverItIsLetGoButNotThroughALock)
{
    Show(R"(<ButtonBase id="b" height="120" enabledSprite="good" disabledSprite="warn"/>)");
    auto& button = The<ButtonBase>("B");
    Count(button.onClick);
    player.Press("B");
    Settle();
    EXPECT_EQ(button.transform.Scale(), vec3(0.9f));
    EXPECT_FLOAT_EQ(The<Image>("B").GetColor().r, 0.75f);
    EXPECT_FALSE(ListScrolls());
    // Away from the button, where letting go still clicks a plain one.
    player.MoveTo({5, 5});
    player.Release();
    EXPECT_EQ(clicks.size(), 1);

    player.Press("B");
    // The lock falls between press and release, so this press must end without a click.
    filter.Lock();
    player.Release();
    filter.Unlock();
    button.SetInteractable(false);
    player.Tap("B");
    Settle();
    EXPECT_EQ(clicks.size(), 1);
    EXPECT_THAT(sounds, ElementsAre("ui_button_click"));
    EXPECT_EQ(The<Image>("B").Sprite(), "warn");
    EXPECT_EQ(button.transform.Scale(), vec3(1));
    EXPECT_TRUE(ListScrolls());
}

TEST_F(ButtonsTest, APlainRepeatButtonClicksAtThePressAndPausesOutside)
{
    Show(R"(<ButtonRepeatable id="b" height="120"/>)");
    auto& button = The<ButtonRepeatable>("B");
    Count(button.onClick);
    player.Press("B");
    EXPECT_EQ(clicks.size(), 1);
    // Clicks fall at 0, 0.5 and 0.7 s. The fourth would be due 0.182 s later, after the pointer
    // has left.
    engine.frames.Play(0.8);
    player.MoveTo({5, 5});
    engine.frames.Play(1);
    ASSERT_EQ(clicks.size(), 3);
    EXPECT_THAT((std::vector{FramesBefore(1), FramesBefore(2)}), ElementsAre(30, 12));

    player.MoveTo(player.PlaceOf("B"));
    // Coming back inside has already made the fourth click, since the wait ran on outside. Now the
    // button must let go without a fifth.
    button.SetInteractable(false);
    engine.frames.RunOne();
    EXPECT_FALSE(button.IsPressedDown());
    EXPECT_TRUE(ListScrolls());
    EXPECT_EQ(clicks.size(), 4);
}

TEST_F(ButtonsTest, APlainRepeatButtonStopsUnderThePopupThatItOpened)
{
    Show(R"(<ButtonRepeatable id="b" height="120"/>)");
    auto& button = The<ButtonRepeatable>("B");
    Count(button.onClick);
    player.Press("B");
    ui->ShowMenu(The<Menu>("BinaryChoicePopup"));
    // Without the popup the second click would come after 0.5 s, well within these two.
    engine.frames.Play(2);
    EXPECT_EQ(clicks.size(), 1);
    EXPECT_TRUE(ListScrolls());
}
} // namespace
} // namespace Quendel
