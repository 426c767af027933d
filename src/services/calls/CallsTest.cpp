/*
 * Checks what the calls send and what their replies change, against a scripted server. Answer sets
 * the reply, Send or a friends operation makes the request, and AwaitReplies lets it finish before
 * anything is compared. The text of the requests is compared whole, including the order of the
 * keys.
 */
#include "game-data/GameDynamicModel.h"
#include "game-data/friends/Friends.h"
#include "server-client/CallEvents.h"
#include "server-client/CallFactory.h"
#include "server-client/UserModel.h"
#include "services/TestScriptedGame.h"
#include "services/calls/BuildingCalls.h"
#include "services/calls/GeneralCalls.h"
#include "services/calls/ItemCalls.h"
#include "services/calls/RewardCalls.h"
#include "services/friends/FriendsSystem.h"
#include "services/user/AccountCalls.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
class CallsTest : public testing::Test
{
protected:
    template <class K>
    std::shared_ptr<K> Send(const std::function<void(K&)>& prepare = [](K&) {})
    {
        const auto call = game.services.Get<CallFactory>().Create<K>();
        // Parameters have to be set before Call, which sends the request.
        prepare(*call);
        call->Call(&game);
        game.AwaitReplies();
        // The call is returned after its reply has been handled, so tests can read the fields that
        // it filled.
        return call;
    }

    ScriptedGame game;
    // Must stay below game, whose services it is taken from.
    MessageBus& bus = game.services.Get<MessageBus>();
};

TEST_F(CallsTest, TheSessionAndNumbersStandWhereAndHowTheServerExpectsThem)
{
    game.Answer(R"({"result":1})");
    Send<CallCreate>([](CallCreate& call) {
        call.SetStaticId("mill");
        call.SetTime(5);
    });
    // Whether a number goes out as text depends on the call: this quantity is "2", but
    // current_level below is a plain 3.
    Send<CallRemove>([](CallRemove& call) { call.SetQuantity(2); });
    Send<CallProgressSet>([](CallProgressSet& call) { call.SetCurrentLevel(3); });
    Send<CallUserUpdateToken>([](CallUserUpdateToken& call) { call.SetToken("t"); });
    // The echo is the one request here without a session.
    Send<CallEcho>([](CallEcho& call) { call.SetVoice("hi"); });
    EXPECT_THAT(game.sent,
        testing::ElementsAre(R"(BuildingService/Create {"session":"s","templateId":"mill","Time":"5"})",
            R"(/InventoryService/Remove {"session":"s","quantity":"2"})",
            R"(Progress/Set {"current_level":3,"session":"s"})",
            R"(User/UpdateToken {"id_user":"","session":"s","platform":"ANDROID","token":"t"})",
            R"(echo {"voice":"hi"})"));
}

TEST_F(CallsTest, AReplyFillsOnlyWhatItsCallDeclares)
{
    // One reply with more fields than any of the calls declares. CallSwap takes the message but no
    // player data, CallCollect reads player, and CallCraftItem reads model.
    game.Answer(
        R"({"result":1, "productionValue":7, "message":"m", "player":{"elo":1}, "model":{"elo":2}, "command":"x"})");
    const UserModel& user = game.services.Get<UserModel>();
    EXPECT_EQ(Send<CallSwap>()->message, "m");
    EXPECT_EQ(user.elo.Get(), 0);
    const auto collect = Send<CallCollect>();
    EXPECT_EQ(collect->productionValue, 7);
    // The reply's own command, x, must not overwrite the address.
    EXPECT_EQ(collect->command, "/BuildingService/Collect");
    EXPECT_EQ(user.elo.Get(), 1);
    Send<CallCraftItem>();
    EXPECT_EQ(user.elo.Get(), 2);
}

TEST_F(CallsTest, PrizesAreOnTheBusBeforeTheSuccessAndNeverAfterARefusal)
{
    std::string heard;
    bus.Subscribe<EventGachaCallSuccessful>(&game, [&](const auto& event) { heard += event.prizes.at(0).json + " "; });
    bus.Subscribe<OnCallBaseOk>(&game, [&](const auto&) { heard += "ok "; });
    ASSERT_TRUE(game.Boot());
    // Drops what the boot's own calls have put on the bus.
    heard.clear();
    // Sent before the test sets a successful answer, and must leave nothing in heard.
    Send<CallSpinLaunch>([](CallSpinLaunch& call) { call.SetSpin("TEACHER_GACHA_SPIN_TOKENS"); });
    game.Answer(R"({"result":1, "prizes":[{"json":"gold"}]})");
    Send<CallFinishOpen>();
    Send<CallStartOpen>();
    // The first gold ok is from CallFinishOpen, with the prizes ahead of the success.
    // CallStartOpen gets the same reply but adds only ok.
    EXPECT_EQ(heard, "gold ok ok ");
}

TEST_F(CallsTest, FriendsOperationsReportAndFillTheFriends)
{
    std::vector<int> outcomes;
    // Success is noted as 0 and a failure as its error code, so one list shows both the results
    // and their order.
    const CallOutcome outcome{&game, [&] { outcomes.push_back(0); }, [&](int code) { outcomes.push_back(code); }};
    FriendsSystem& friends = game.services.Get<FriendsSystem>();
    game.Answer(R"({"result":1, "dynamicData":{"friends":{"friends":{"Ann#1":{"Level":4}}}}})");
    friends.AcceptFriend("Ann#1", "m1", outcome);
    game.AwaitReplies();
    game.Answer(R"({"result":2, "errorCode":1506})");
    friends.DeleteFriends({"Bo#2", "Cy#3"}, outcome);
    game.AwaitReplies();

    EXPECT_THAT(outcomes, testing::ElementsAre(0, 1506));
    // The friends in the reply's dynamicData have reached the game's model, not just the call.
    EXPECT_EQ(game.services.Get<GameDynamicModel>().friends->GetFriendByNick("Ann#1")->Level, 4);
    EXPECT_THAT(game.sent,
        testing::ElementsAre(R"(Friends/Accept {"session":"s","nick":"Ann#1","message_id":"m1"})",
            R"(Friends/Delete {"session":"s","nicks":["Bo#2","Cy#3"]})"));
}
} // namespace
} // namespace Quendel
