/*
 * Checks transitions frame by frame, from single tweens to the animations of whole menus and the
 * particle effects. A test loads a small scene, runs an exact number of frames and compares what
 * it sees, for the groups as one line of rounded numbers. The expected values therefore depend on
 * the easing, the usual duration and the engine's frame length, and a change to one of these moves
 * them.
 */
#include "ui/UIAnimations.h"

#include "ui/TestMenus.h"
#include "ui/effects/ParticleUIEffects.h"

namespace Quendel
{
namespace
{
using namespace UIAnimations;

struct UIAnimationsTest : TestMenus
{
    /// In whole units and hundredths.
    static std::string LookOf(CanvasGroup& group)
    {
        // Rounding keeps small float errors out of the comparison: an alpha of 0.75 reads 75, a
        // scale of 1.0875 reads 109.
        std::string look = group.IsActive() ? "on" : "off";
        const vec2 at = group.rect.AnchoredPosition();
        const vec2 size = group.rect.Size();
        for (const float value : {group.alpha * 100, at.x, at.y, size.x, size.y, group.transform.Scale().x * 100})
            look += " " + std::to_string(std::lround(value));
        return look;
    }

    void PlayFrames(int count)
    {
        while (count-- > 0)
            engine.frames.RunOne();
    }
};

TEST_F(UIAnimationsTest, EachPassesItsMiddleAndEndsWhereItShould)
{
    const struct
    {
        bool startsActive;
        // A plain function pointer, so the lambdas below can't capture anything and get the group
        // as their argument.
        Tween (*make)(CanvasGroup&);
        // Three quarters of the way, by the easing: alpha from 0.6 to 1 reads 90, x from 0 to 400
        // reads 300. The bounce is at 1 - 2.7 * 0.125 + 1.7 * 0.25 = 1.0875 there, hence 109.
        const char* middle; // active, alpha, x, y, width, height, scale
        const char* end;
    } cases[] = {
        {false, [](auto& it) { return FadeIn(it); }, "on 90 10 50 80 40 100", "on 100 10 50 80 40 100"},
        {true, [](auto& it) { return FadeOut(it); }, "on 15 10 50 80 40 100", "off 0 10 50 80 40 100"},
        {false, [](auto& it) { return AppearVertical(it, -400, 0); }, "on 75 10 -100 80 40 100",
            "on 100 10 0 80 40 100"},
        {true, [](auto& it) { return DisappearVertical(it, 0, -200); }, "on 25 10 -100 80 40 100",
            "off 0 10 -150 80 40 100"},
        {false, [](auto& it) { return AppearHorizontal(it, 0, 400); }, "on 75 300 50 80 40 100",
            "on 100 400 50 80 40 100"},
        {true, [](auto& it) { return DisappearHorizontal(it, 0, 400); }, "on 25 300 50 80 40 100",
            "off 0 400 50 80 40 100"},
        {false, [](auto& it) { return ResizeHorizontal(it, 0, 400); }, "off 60 10 50 300 40 100",
            "off 60 10 50 400 40 100"},
        {true, [](auto& it) { return ResizeVertical(it, 0, 400); }, "on 60 10 50 80 300 100", "on 60 10 50 80 400 100"},
        {false, [](auto& it) { return AppearResizingHorizontal(it, 0, 400); }, "on 75 10 50 300 40 100",
            "on 100 10 50 400 40 100"},
        {true, [](auto& it) { return DisappearResizingHorizontal(it, 400, 0); }, "on 25 10 50 100 40 100",
            "off 0 10 50 0 40 100"},
        {false, [](auto& it) { return BouncyScaleIn(it); }, "on 60 10 50 80 40 109", "on 60 10 50 80 40 100"},
        {true, [](auto& it) { return BouncyScaleOut(it); }, "on 60 10 50 80 40 109", "off 60 10 50 80 40 0"},
    };
    for (const auto& [startsActive, make, middle, end] : cases)
    {
        Scene& stage =
            engine.Load(R"(<Canvas><Stack id="it" x="0" y="0" width="80" height="40" alpha="0.6"/></Canvas>)");
        auto& group = The<CanvasGroup>("It");
        // Off the origin, so that ways counted from the current place differ from those given
        // outright. The alpha of 0.6 likewise shows which transitions leave it alone.
        group.rect.SetAnchoredPosition({10, 50});
        group.object.SetActive(startsActive);
        const std::string before = LookOf(group);
        make(group);
        // Making a tween must change nothing yet; the first values come with the frames.
        EXPECT_EQ(LookOf(group), before);
        PlayFrames(6);
        EXPECT_EQ(LookOf(group), middle);
        PlayFrames(6);
        EXPECT_EQ(LookOf(group), end);
        // The next case loads a group of the same name, which The would otherwise confuse with
        // this one.
        stage.Destroy();
    }
}

TEST_F(UIAnimationsTest, MenusComeAndGoTheSameWayEveryTime)
{
    // The slides start 500 units away: three quarters of the way in leaves 125, three quarters of
    // the way out makes 375.
    const struct
    {
        std::string animation;
        const char* coming;
        const char* going;
    } cases[] = {
        {"ShowUpMenuAnimation", "on 75 0 0 80 40 109", "on 25 0 0 80 40 109"},
        {"SlideBottomMenuAnimation", "on 75 0 -125 80 40 100", "on 25 0 -375 80 40 100"},
        {"SlideTopMenuAnimation", "on 75 0 125 80 40 100", "on 25 0 375 80 40 100"},
    };
    for (const auto& [animation, coming, going] : cases)
    {
        Start("<TavrinMenu id='m' active='false' with='" + animation +
            R"('><Dim id="background" name="Shade"/><Stack id="content" name="Card" width="80" height="40"/></TavrinMenu>)");
        // The second round would show a scale, place or alpha that the first had left behind.
        for (int round = 0; round < 2; ++round)
        {
            ui->ShowMenu(The<Menu>("M"));
            PlayFrames(6);
            EXPECT_EQ(LookOf(The<CanvasGroup>("Card")), coming);
            EXPECT_NEAR(The<CanvasGroup>("Shade").alpha, 0.75, 0.01);
            Settle();
            EXPECT_EQ(LookOf(The<CanvasGroup>("Card")), "on 100 0 0 80 40 100");
            ui->HideTopMostMenu();
            PlayFrames(6);
            EXPECT_EQ(LookOf(The<CanvasGroup>("Card")), going);
            Settle();
        }
        // The menu was just hidden by its animation, so showing it at once has to undo what that
        // did to the card.
        The<Menu>("M").ShowInstantly();
        EXPECT_EQ(LookOf(The<CanvasGroup>("Card")), "on 100 0 0 80 40 100");
        scene->Destroy();
    }
}

TEST_F(UIAnimationsTest, StarsComeAtTheirRateWhileOneIsFree)
{
    engine.Load(
        R"(<Canvas><StarsParticleUIEffect id="stars" x="0" y="0" width="200" height="100" fadeAnimationCurve="0 1 0">
        <Star/><Star/><Star/></StarsParticleUIEffect></Canvas>)");
    auto& effect = The<StarsParticleUIEffect>("Stars");
    const std::vector<Image*> stars = effect.object.FindAll<Image>(Which::All);
    Random& chance = engine.services.Get<Random>();
    // A copy of the shared generator. If both give the same number at the end, the effect has
    // drawn nothing from the game's own chance.
    Random untouched = chance;
    effect.Stop();
    effect.Play();
    std::vector<int> births;
    for (int frame = 0; frame < 35; ++frame)
    {
        effect.Tick(0);
        // A scale of exactly 0 marks a star in the frame of its birth; resting stars have a scale
        // of 1.
        if (std::ranges::any_of(stars, [](Image* star) { return star->transform.Scale().x == 0; }))
            births.push_back(frame);
        engine.frames.RunOne();
    }
    // Births are nine frames apart while a star is free. The fourth would be due at 27, but all
    // three are in use until 30.
    EXPECT_EQ(births, (std::vector{0, 9, 18, 30}));
    // Stopping must leave each star invisible, at full scale and within the effect's area.
    effect.Stop();
    for (Image* star : stars)
    {
        EXPECT_TRUE(effect.rect.Covers(star->rect.LocalPosition()));
        EXPECT_EQ(star->alpha, 0);
        EXPECT_EQ(star->transform.Scale(), vec3(1));
    }
    EXPECT_EQ(chance.Number(), untouched.Number());
}

TEST_F(UIAnimationsTest, AGlintWaitsAndTravelsUntilItIsStopped)
{
    engine.Load(R"(<Canvas><Stack x="0" y="0" width="600" height="100"><Glint id="glint"/></Stack></Canvas>)");
    auto& effect = The<BarParticleUIEffect>("Glint");
    auto& glint = The<Image>("UiParticle");
    effect.Play();
    PlayFrames(100);
    // Playing again starts the wait anew. Had the first 100 frames counted, the glint would not be
    // at x 0 after another 120.
    effect.Play();
    for (int round = 0; round < 2; ++round)
    {
        // One round is 80 + 40 + 30 = 150 frames, and both rounds must look alike.
        PlayFrames(80);
        EXPECT_EQ(glint.alpha, 0);
        PlayFrames(40);
        EXPECT_NEAR(glint.alpha, 0.4, 0.01);
        EXPECT_NEAR(glint.rect.LocalPosition().x, 0, 1);
        PlayFrames(30);
    }
    // Stops in the middle of a third round. 150 frames later the glint would be at its brightest
    // again if it still ran.
    PlayFrames(120);
    effect.Stop();
    PlayFrames(150);
    EXPECT_EQ(glint.alpha, 0);
}
} // namespace
} // namespace Quendel
