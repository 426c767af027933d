/*
 * Plays both kinds of growing button through a simulated player and checks their final sizes,
 * texts and events. Show puts the markup into a sheet and opens it; each test then taps or calls
 * the buttons and lets things settle before it looks.
 */
#include "base-game/buttons/ButtonToggle.h"
#include "base-game/buttons/TabButton.h"
#include "ui/TestMenus.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;

struct GrowingButtons : TestMenus, Referable
{
    void Show(const std::string& elements)
    {
        Start(R"(<Sheet id="sheet">)" + elements + "</Sheet>");
        ui->ShowMenu(The<Menu>("Sheet"));
        Settle();
    }
};

TEST_F(GrowingButtons, GrowingTabsKeepOneSelected)
{
    std::string tabs;
    for (const std::string id : {"a", "b", "c"})
        tabs += "<TabButton id='" + id + R"(' nonSelectedWidth="150" selectedWidth="300">
            <Stack id="resizableArea" width="150" height="120">
              <Text id="nonSelectedArea" text="off"/><Text id="selectedArea" text="on" active="false"/>
            </Stack></TabButton>)";
    Show(R"(<TabButtonsGroup id="tabs" flow="row">)" + tabs + "</TabButtonsGroup>");
    auto& group = The<TabButtonsGroup>("Tabs");
    group.Initialize();
    std::vector<int> told;
    // Attached after Initialize, which clears this event and selects the first tab; that first
    // selection is therefore not in told.
    group.onTabSelected.Call(this, [&](int index) { told.push_back(index); });
    Settle();
    // A is selected already, so this tap changes nothing and adds no index.
    player.Tap("A");
    player.Tap("B");
    player.Tap("C"); // while the others rest
    Settle();
    EXPECT_EQ(player.TextOf("Tabs"), "off on off");
    EXPECT_EQ(The<RectTransform>("B").Size().x, 300);

    // Two clicks with no settling between them: A reports 0 and C reports 2, and C's selection
    // cancels the step by which A would have deselected it.
    player.SendClick("A");
    player.SendClick("C");
    // One past the last index, so nothing is selected or reported.
    group.Select(3);
    Settle();
    EXPECT_EQ(player.TextOf("Tabs"), "off off on");
    EXPECT_EQ(The<RectTransform>("A").Size().x, 150);
    EXPECT_THAT(told, ElementsAre(1, 0, 2));
}

TEST_F(GrowingButtons, AToggleExpandsWhileItIsOn)
{
    Show(R"(<Row><ButtonToggle id="t" width="120" height="120" normal.size="120 120" normal.background="row"
        expanded.size="300 120" expanded.background="good" expanded.labelColor="#00FF00">
        <Text id="label"/><Stack id="nameGroup" alpha="0"/></ButtonToggle></Row>)");
    auto& toggle = The<ButtonToggle>("T");
    int deselected = 0;
    toggle.onDeselected.Call(this, [&] { ++deselected; });
    player.Tap("T");
    Settle();
    EXPECT_EQ(toggle.rect.Size(), vec2(300, 120));
    EXPECT_EQ(The<Image>("T").Sprite(), "good");
    EXPECT_EQ(The<Text>("Label").GetColor().Hex(), "#00FF00");
    EXPECT_EQ(The<CanvasGroup>("NameGroup").alpha, 1);

    toggle.Deselect();
    // The toggle is off by now, so its value doesn't change and the event is counted once.
    toggle.Deselect();
    Settle();
    EXPECT_EQ(toggle.rect.Size(), vec2(120, 120));
    EXPECT_EQ(The<Image>("T").Sprite(), "row");
    EXPECT_EQ(The<CanvasGroup>("NameGroup").alpha, 0);
    EXPECT_EQ(deselected, 1);
}
} // namespace
} // namespace Quendel
