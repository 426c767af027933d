/*
 * Hands tokens to the push service of a scripted game and counts the calls that reach the server:
 * before the login, after it, in a new version and after a refusal.
 */
#include "services/push/FirebaseMessagingController.h"

#include "core-runtime/kernel/KernelSettings.h"
#include "engine/outside/notifications/PushMessaging.h"
#include "engine/platform/Preferences.h"
#include "services/TestScriptedGame.h"

namespace Quendel
{
namespace
{
TEST(PushToken, IsUploadedAfterTheLoginOnceAVersionAndAgainAfterAFailure)
{
    ScriptedGame game;
    game.Load("<FirebaseMessagingController/>");
    const Preferences& preferences = game.services.Get<Preferences>();
    const auto uploadsOf = [&](const std::string& token) {
        game.sent.clear();
        game.services.Get<PushMessaging>().tokenReceived(token);
        game.AwaitReplies();
        return game.sent.size();
    };
    game.Answer(R"({"result":1})");
    EXPECT_EQ(uploadsOf("early"), 0);

    game.services.Get<MessageBus>().Notify(LoginOkEvent());
    // Both events ask for the same setup, yet the token below may be uploaded only once.
    game.services.Get<MessageBus>().Notify(EventRequestToken());
    ASSERT_EQ(uploadsOf("first"), 1);
    EXPECT_THAT(game.sent[0], testing::HasSubstr(R"("language":"English","token":"first")"));
    EXPECT_EQ(uploadsOf("second"), 0);
    EXPECT_EQ(preferences.GetString("last_token"), "first");

    // A new version makes even the token that is already stored due again.
    const float oldVersion = std::exchange(game.settings.Get<GameSettings>().APP_VERSION, 7.3f);
    game.log.expectsErrors = true;
    game.Refuse(5);
    EXPECT_EQ(uploadsOf("first"), 1);
    EXPECT_FALSE(preferences.HasKey("last_token"));
    // The refusal removes the token but leaves the old version, so the next token is due on both
    // counts.
    EXPECT_EQ(preferences.GetFloat("last_token_version"), oldVersion);

    game.Answer(R"({"result":1})");
    EXPECT_EQ(uploadsOf("third"), 1);
    EXPECT_EQ(uploadsOf("third"), 0);
    EXPECT_FALSE(game.log.Has("third"));
}
} // namespace
} // namespace Quendel
