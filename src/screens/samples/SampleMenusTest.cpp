/*
 * Checks that the sample screens open in order, close with the back key and still work after a
 * long run of random input. The fixture opens both before each test, and the tests then act
 * through the player, raw input and the UI system.
 */
#include "screens/samples/SampleMenus.h"

#include "ui/TestMenus.h"

namespace Quendel
{
namespace
{
struct SampleMenusTest : TestMenus
{
    SampleMenusTest()
    {
        Start("");
        OpenSampleMenus(*ui);
        // Gives the teachers time to appear, since only then does the offer open.
        engine.frames.Play(1);
    }

    const std::string all = "SampleTeachersMenu SampleOfferPopup";
};

TEST_F(SampleMenusTest, CloseWithTwoBackKeysAndOpenAgainByTheirButtons)
{
    EXPECT_EQ(Stack(), all);
    for (const char* left : {"SampleTeachersMenu", "", "BinaryChoicePopup", ""})
    {
        Back();
        EXPECT_EQ(Stack(), left);
    }

    // Shows the teachers directly, so no offer follows by itself and the button has to make it.
    // Two presses raise 320 to 340.
    ui->ShowMenu(The<Menu>("SampleTeachersMenu"));
    for (const char* button : {"MoreButton", "MoreButton", "OfferButton"})
    {
        Settle();
        player.Tap(button);
    }
    Settle();
    EXPECT_EQ(Stack(), all);
    EXPECT_EQ(player.TextOf("WageLabel"), "−340/h");
}

TEST_F(SampleMenusTest, SurviveAPlayerWhoHammersOnEverything)
{
    Input& input = engine.services.Get<Input>();
    Random& random = engine.random;
    const std::vector<std::string> targets{
        "CloseButton", "HireTab", "StaffTab", "MoreButton", "OfferButton", "ContinueButton", "Carousel", "Switch"};
    for (int frame = 0; frame < 4000; ++frame)
    {
        if (!ui->TopMostMenu() && !filter.IsFilterEnabled())
            OpenSampleMenus(*ui);
        for (int event = random.Integer(0, 4); event > 0; --event)
            if (const std::string& name = random.Pick(targets); player.Find(name))
                input.Send({PointerEvent::Phase(random.Integer(0, 3)), player.PlaceOf(name), random.Integer(-1, 1)});
        if (random.Integer(0, 60) == 0)
            input.Send(Key::Back);
        engine.frames.RunOne();
    }
    // The random events may end with a pointer still down. Letting go here makes the later check
    // for pressed buttons meaningful.
    for (const int pointer : {-1, 0})
        input.Send({PointerEvent::Up, vec2(0), pointer});
    engine.frames.Play(1);

    EXPECT_FALSE(filter.IsFilterEnabled());
    // The count is taken once, beforehand: one Back too many would open BinaryChoicePopup, as the
    // first test shows.
    for (size_t open = ui->MenusStack().size(); open > 0; --open)
        Back();
    EXPECT_FALSE(scene->FindBelow<Menu>());
    for (TavrinButton* button : scene->FindAll<TavrinButton>(Which::All))
        EXPECT_NE(button->CurrentState(), Button::State::Pressed) << button->object.Path();
    OpenSampleMenus(*ui);
    engine.frames.Play(1);
    EXPECT_EQ(Stack(), all);
}
} // namespace
} // namespace Quendel
