/*
 * Puts a recording desk in place of the real one and compares the calls it hears, in order, while
 * the account changes and push messages arrive.
 */
#include "services/support/HelpshiftProvider.h"

#include "engine/outside/notifications/PushMessaging.h"
#include "engine/outside/support/Support.h"
#include "engine/platform/Preferences.h"
#include "server-client/UserModel.h"
#include "services/TestBoot.h"

namespace Quendel
{
namespace
{
// Each call adds to one text, so the order is checked along with the content.
struct Desk : ISupport
{
    void Login(const std::string& identifier, const std::string&) override { heard += "login " + identifier + "; "; }
    void RegisterDeviceToken(const std::string& token) override { heard += "token " + token + "; "; }
    void HandlePush(const std::map<std::string, std::string>& data) override { heard += data.at("text") + "; "; }
    void ShowFaqs(const std::string& section, const JsonValue& options) override
    {
        // One option stands for the whole set. Dump writes it as JSON, which is why the expected
        // text has quotes around it.
        heard += "faqs " + section + " " + options.Find("enableContactUs")->Dump();
    }
    void ShowConversation(const JsonValue&) override { heard += "conversation"; }

    std::string heard;
};

TEST(HelpDesk, OpensAsTodaysAccountAndGetsOnlyItsOwnPushMessages)
{
    // Declared before the game, which keeps a pointer to it.
    Desk desk;
    TestBoot game;
    game.services.RebindInstance<ISupport>(desk);
    game.services.Get<UserModel>().id_user = "1";
    const auto help = game.services.Create<HelpshiftProvider>();
    help->ShowConversation();
    // The first login comes from waking, the second from opening the screen. No token is stored
    // yet, so none is heard. The exchange empties the record for the next step.
    EXPECT_EQ(std::exchange(desk.heard, ""), "login 1; login 1; conversation");

    // The account changes while the service lives on, and the next screen must log in as "2".
    game.services.Get<UserModel>().id_user = "2";
    game.services.Get<Preferences>().SetString("last_token", "kept");
    help->ShowFAQS("shop");
    EXPECT_EQ(std::exchange(desk.heard, ""), R"(login 2; token kept; faqs shop "after_viewing_faqs")");

    PushMessaging& push = game.services.Get<PushMessaging>();
    push.tokenReceived("new");
    push.messageReceived({"desk", {{"origin", "helpshift"}, {"text", "an answer"}}});
    push.messageReceived({"game", {{"origin", "other"}, {"text", "news"}}});
    // A message without an origin must be passed over like one with another origin. Just the first
    // of the three is heard below.
    push.messageReceived({"game", {{"text", "more news"}}});
    EXPECT_EQ(desk.heard, "token new; an answer; ");
}
} // namespace
} // namespace Quendel
