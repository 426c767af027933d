/*
 * Takes one inbox through a refresh, a claim and a refused delete in a scripted game. Each round
 * sets up the reply first, then makes the request, and reads the results after AwaitReplies, when
 * the handlers have run.
 */
#include "base-game/inbox/CoreInBoxSystem.h"

#include "services/TestScriptedGame.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;

TEST(InBoxTest, MessagesComeWithARefreshAndGoWithAClaim)
{
    ScriptedGame game;
    const auto inbox = game.services.Create<CoreInBoxSystem>();
    EXPECT_TRUE(inbox->GetSortedMessagesIds().empty());
    EXPECT_EQ(inbox->GetMessageCount(), 0);
    // No inbox exists yet, so this gives null without an error in the log.
    EXPECT_FALSE(inbox->GetMessage("a"));

    game.Answer(R"({"result":1, "dynamicData":{"inbox":{"message_count":3, "messages":
        {"a":{"expiration":300, "from":"Ann"}, "b":{"expiration":100}, "c":{"expiration":200}}}}})");
    inbox->Refresh(&game);
    game.AwaitReplies();
    EXPECT_THAT(inbox->GetMessagesIds(), ElementsAre("a", "b", "c"));
    EXPECT_THAT(inbox->GetSortedMessagesIds(), ElementsAre("b", "c", "a"));
    EXPECT_EQ(inbox->GetMessageCount(), 3);
    EXPECT_EQ(inbox->GetMessage("a")->from, "Ann");

    std::string heard;
    // The reply names b alone, and a and c are gone afterwards: new messages replace the old ones
    // and are not merged with them.
    game.Answer(R"({"result":1, "prizes":[{"json":"gold"}],
        "dynamicData":{"inbox":{"message_count":1, "messages":{"b":{}}}}})");
    inbox->Claim("a", &game, [&](CallInBoxClaim& call) { heard += call.prizes.at(0).json; });
    game.AwaitReplies();
    // The refusal leaves b in the inbox and gives its code, 7, to the fail handler.
    game.Refuse(7);
    inbox->Delete("b", &game, {}, [&](CallBase& call) { heard += std::to_string(call.errorCode); });
    game.AwaitReplies();
    EXPECT_EQ(heard, "gold7");
    EXPECT_THAT(inbox->GetMessagesIds(), ElementsAre("b"));
    EXPECT_THAT(game.sent,
        ElementsAre(R"(/InBox/Refresh {"session":"s"})", R"(/InBox/Claim {"session":"s","message_id":"a"})",
            R"(/InBox/Delete {"session":"s","message_id":"b"})"));

    game.log.expectsErrors = true;
    EXPECT_FALSE(inbox->GetMessage("a"));
    EXPECT_TRUE(game.log.Has("does not contains a message with key: a"));
}
} // namespace
} // namespace Quendel
