/*
 * Each test loads one widget from markup through Show, drives it with its public methods or a tap,
 * and reads back its text, colours, sprites or a count. Some pin down repeated, null or unknown
 * input, where the widget keeps its last good look or answers just once. Services that a widget
 * asks for are bound before it is used.
 */
#include "campus/people/AvatarStaticModel.h"
#include "campus/stats/StatModel.h"
#include "engine/canvas/Image.h"
#include "engine/data/Json.h"
#include "game-data/GameStaticModel.h"
#include "screens/widgets/AvatarVisualWidget.h"
#include "screens/widgets/CareerTagWidget.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "screens/widgets/VideoButtonWidget.h"
#include "ui/TestMenus.h"

namespace Quendel
{
namespace
{
struct SmallWidgetsTest : TestMenus, Referable
{
    template <class T>
    T& Show(const std::string& element)
    {
        return *engine.Load("<Canvas><Row x='0' y='0'>" + element + "</Row></Canvas>").FindBelow<T>();
    }
};

TEST_F(SmallWidgetsTest, AnAmountHasItsSignAndItsColour)
{
    auto& label = Show<MoneyLabelWidget>("<Text with='MoneyLabelWidget'/>");
    const auto reads = [&] { return label.MoneyAmount().GetText() + " " + label.MoneyAmount().GetColor().Hex(); };
    // Zero is a case of its own: it has the plus sign of a gain, but a third colour.
    for (const auto& [amount, text] : {std::pair{1500, "+1,500 #1F7D40"}, {-250, "-250 #C23530"}, {0, "+0 #56647F"}})
    {
        label.SetAmount(amount);
        EXPECT_EQ(reads(), text);
    }
    label.SetAmountAnimated(900, -300, 0.3f);
    // The label is read after Settle, so it is the last amount, -300, that counts and not the 900
    // before it.
    Settle();
    EXPECT_EQ(reads(), "-300 #C23530");
}

TEST_F(SmallWidgetsTest, AnAvatarHasItsLayersFromBackToFrontAndKeepsThemForNobody)
{
    auto& avatar = Show<AvatarVisualWidget>("<AvatarVisualWidget/>");
    // The fields are filled in the reverse of the order expected below, so the order comes from
    // the widget.
    AvatarStaticModel model;
    model.jacket = "avatar_jacket_navy";
    model.hair = "avatar_hair_side_grey";
    model.body = "avatar_body_2";
    avatar.SetData(&model);
    avatar.SetData(nullptr);
    EXPECT_EQ(avatar.object.Get<Image>().Sprite(), "avatar_body_2 avatar_hair_side_grey avatar_jacket_navy");
}

TEST_F(SmallWidgetsTest, AnUnknownCareerLeavesTheTagAsItWas)
{
    engine.services.Bind<GameStaticModel>();
    FromJson(R"({"stats": {"arts": {"icon": "icon_knowledge_arts"}}})", engine.services.Get<GameStaticModel>());
    auto& tag = Show<CareerTagWidget>("<CareerTagWidget/>");
    tag.SetCareer("Arts");
    // The next call logs an error on purpose, because the data above has arts alone.
    engine.log.expectsErrors = true;
    tag.SetCareer("Magic");
    EXPECT_TRUE(engine.log.Has("Couldn't find magic on stat static models"));
    EXPECT_EQ(player.TextOf("CareerTagWidget"), "Arts degree");
    EXPECT_EQ(tag.object.Get<Image>().GetColor().Hex(), "#CB3B74");
    EXPECT_EQ(The<Image>("TypeIcon").Sprite(), "icon_knowledge_arts");
}

TEST_F(SmallWidgetsTest, AVideoButtonRewardsOnceATapHoweverOftenItWasInitialised)
{
    engine.services.Bind<VideoService>();
    auto& button = Show<VideoButtonWidget>("<VideoButtonWidget interactable='false'/>");
    int rewards = 0;
    button.onVideoWatched.Call(this, [&] { ++rewards; });
    button.Initialize("SPIN");
    // The second call must not add a second handler, or one tap would count two rewards.
    button.Initialize("SPIN");
    player.Tap("VideoButtonWidget");
    EXPECT_EQ(rewards, 0);
    button.Refresh();
    player.Tap("VideoButtonWidget");
    EXPECT_EQ(rewards, 1);
}
} // namespace
} // namespace Quendel
