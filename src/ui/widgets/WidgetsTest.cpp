/*
 * Drives the carousel, the name field and the drifting background through a loaded canvas with
 * simulated input. CarouselTest fills an icon picker, lets it settle, and compares both its look
 * and the full list of indices it reported. That list also reveals selections that were told twice
 * or not at all, which the final look can't.
 */
#include "ui/TestMenus.h"
#include "ui/widgets/BackgroundParallax.h"
#include "ui/widgets/BannerNameSelectionWidget.h"
#include "ui/widgets/PaginationScroll.h"

namespace Quendel
{
namespace
{
struct WidgetsTest : TestMenus, Referable
{
    void Show(const std::string& elements) { engine.Load("<Canvas><Column>" + elements + "</Column></Canvas>"); }
};

struct CarouselTest : WidgetsTest
{
    CarouselTest()
    {
        Show(R"(<IconCarousel id="picker"/>)");
        picker = &The<PaginationScrollSelectionWidget>("Picker");
        picker->Initialize();
        picker->onSelected.Call(this, [this](int index) { selected.push_back(index); });
    }

    void Fill(int icons)
    {
        picker->SetData(icons, "icon_crest_");
        picker->Refresh();
        Settle();
    }

    /// "-o-", and the icon that rests in the middle of the screen.
    std::string Look()
    {
        // One character for each dot, then the sprite of an icon whose centre is within half a
        // unit of x = 540. If the carousel stopped between two cards, the name would be missing.
        std::string look;
        for (const Image* dot : player.Get("IconDots").FindAll<Image>())
            look += dot->Sprite() == "page_dot_open" ? "o" : "-";
        for (Icon* icon : picker->object.FindAll<Icon>())
            if (std::abs(icon->rect.WorldPosition().x - 540) < 0.5f)
                look += " " + icon->Sprite();
        return look;
    }

    Ref<PaginationScrollSelectionWidget> picker;
    std::vector<int> selected;
};

TEST_F(CarouselTest, SnapsToTheNearestCard)
{
    Fill(5);
    EXPECT_EQ(Look(), "o---- icon_crest_1");
    constexpr float card = 348;
    for (const auto& [cards, look] : {std::pair{0.4f, "o---- icon_crest_1"}, {1.6f, "--o-- icon_crest_3"},
             {9.f, "----o icon_crest_5"}, {-0.6f, "---o- icon_crest_4"}})
    {
        // Dragging to the left leads to later cards, hence the minus. Each drag starts where the
        // last one settled: 0.4 falls back to card 0, 1.6 reaches 2, 9 stops at the last card, and
        // 0.6 back from 4 gives 3.4 and so 3.
        player.Drag("PaginationScroll", {-cards * card, 0});
        Settle();
        EXPECT_EQ(Look(), look);
    }
    engine.services.Get<Input>().SendWheel(1);
    Settle();
    EXPECT_EQ(Look(), "--o-- icon_crest_3");

    // 0.625 * 4 is exactly 2.5, midway between two cards, and the lower one has to win. No Settle
    // is needed before the check, since a selection is reported when its snap begins.
    The<ScrollView>("PaginationScroll").SetHorizontalPosition(0.625);
    The<PaginationScroll>().OnEndDrag({});
    // The first 0 comes from Refresh, the second from the short drag that fell back: selecting the
    // same card again is reported again.
    EXPECT_EQ(selected, (std::vector{0, 0, 2, 4, 3, 2, 2}));
}

TEST_F(CarouselTest, ATappedCardComesToTheMiddle)
{
    Fill(5);
    for (const auto& [icon, look] : {std::pair{"icon_crest_2", "-o--- icon_crest_2"}, {"icon_crest_2", "-o--- icon_crest_2"},
             {"icon_crest_1", "o---- icon_crest_1"}})
    {
        for (Icon* card : picker->object.FindAll<Icon>())
            if (card->Sprite() == icon)
                player.Tap(card->rect.WorldPosition());
        Settle();
        EXPECT_EQ(Look(), look);
    }
    // One entry from Refresh and two from the taps that moved the carousel; the second tap hit the
    // card already in the middle and adds none.
    EXPECT_EQ(selected, (std::vector{0, 1, 0}));
}

TEST_F(CarouselTest, TakesAnyNumberOfCards)
{
    // With no cards SelectElement returns early, so neither dots nor listeners hear of a
    // selection.
    Fill(0);
    EXPECT_EQ(Look(), "");
    EXPECT_TRUE(selected.empty());
    Fill(1);
    // A single card makes Place() 0 however far the drag goes, so it snaps back to itself.
    player.Drag("PaginationScroll", {-400, 0});
    Settle();
    EXPECT_EQ(Look(), "o icon_crest_1");

    The<PaginationScroll>().refreshCentered = true;
    // The middle is the count divided by 2, rounded down: 6 gives index 3, the fourth icon, and 4
    // gives index 2, the third.
    Fill(6);
    EXPECT_EQ(Look(), "---o-- icon_crest_4");
    Fill(4);
    EXPECT_EQ(Look(), "--o- icon_crest_3");
    EXPECT_EQ(picker->SelectedIndex(), 2);

    // A second life after Dispose has to bind the handler and the pool again. refreshCentered
    // belongs to the carousel and stays on, so 3 / 2 selects index 1.
    picker->Dispose();
    picker->Initialize();
    Fill(3);
    EXPECT_EQ(Look(), "-o- icon_crest_2");
}

TEST_F(WidgetsTest, TheNameFieldTellsOfEachKeyOnceWhileItIsSubscribed)
{
    Show(R"(<NameField id="name"/>)");
    auto& widget = The<BannerNameSelectionWidget>("Name");
    widget.Initialize();
    // Initialize has subscribed already; if this second call added another listener, each name
    // would be told twice.
    widget.SubscribeToEvents();
    std::string told;
    widget.onNameTyped.Call(this, [&](const std::string& name) { told += name + " "; });
    player.Tap("NameInputField");
    player.Type("Oak");
    widget.UnSubscribeToEvents();
    // Typed after the widget stopped listening, so it reaches neither the event nor the stored
    // name.
    player.Type("s");
    EXPECT_EQ(told, "O Oa Oak ");
    EXPECT_EQ(widget.CampusName(), "Oak");
}

TEST_F(WidgetsTest, TheBackgroundKeepsItsTilesShapeAndWrapsBothWays)
{
    Show(
        R"(<BackgroundParallax id="b" texture="icon_student" baseTile="2 4" uvOrigin="0.95 0.05" offsetSpeed="0.1 -0.1"/>)");
    auto& background = The<BackgroundParallax>("B");
    const RawImage& image = The<RawImage>("B");
    // Both screens keep a tile at 540 by 480 pixels: 1080 / 2 and 2340 / 4.875 on the tall one,
    // 1620 / 3 and 1920 / 4 on the wide one.
    for (const auto& [screen, tiles] : {std::pair{glm::ivec2(1080, 2340), vec2(2, 4.875)}, {{1620, 1920}, {3, 4}}})
    {
        engine.screen.size = screen;
        background.ShowParallax(false);
        EXPECT_EQ(image.uvSize, tiles);
    }
    // One second takes x from 0.95 to 1.05, which wraps to 0.05, and y from 0.05 to -0.05, which
    // wraps to 0.95.
    background.Tick(1);
    EXPECT_NEAR(image.uvOrigin.x, 0.05, 1e-5);
    EXPECT_NEAR(image.uvOrigin.y, 0.95, 1e-5);
}
} // namespace
} // namespace Quendel
