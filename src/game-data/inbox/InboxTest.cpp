/*
 * Checks how a message's texts are chosen for a player whose language is ES, and how its type
 * string is read.
 */
#include "game-data/inbox/Inbox.h"

#include "engine/TestEngine.h"
#include "engine/platform/Localization.h"

namespace Quendel::Inbox
{
TEST(Inbox, ATextIsAKeyOrBringsItsTranslations)
{
    TestEngine engine;
    engine.files.Write("texts/en.json", R"({"MESSAGES": {"HI": "Hello"}, "UI": {"HI": "Hi"}})");
    // ES has no texts of its own here, so the "Hello" and "Hi" expected below can only come from
    // the English file.
    engine.files.Write("texts/es.json", "{}");
    auto& texts = engine.services.Get<Localization>();
    ASSERT_TRUE(texts.SwitchLanguage("ES"));

    const std::pair<TextType, std::string> cases[] = {
        {{true, "HI"}, "Hello"},
        {{true, "UI/HI"}, "Hi"},
        {{true, "UI/HI/MORE"}, "Hi"},
        {{true, ""}, ""},
        {{false, "HI", {{"EN", "Welcome"}, {"ES", "Hola"}}}, "Hola"},
        {{false, "HI", {{"DE", "Hallo"}, {"EN", "Welcome"}}}, "Welcome"},
        {{false, "HI"}, ""},
    };
    for (const auto& [text, shown] : cases)
        EXPECT_EQ(text.GetText(texts), shown) << text.key;
}

TEST(Inbox, AMessagesTypeIgnoresCaseAndSpaces)
{
    // The value differs from the enum's name in both case and outer spaces, so this covers both at
    // once.
    EXPECT_EQ(Message{.type = " Friend_request "}.GetType(), Message::MessageType::FRIEND_REQUEST);
    EXPECT_EQ(Message{.type = "POSTCARD"}.GetType(), Message::MessageType::NONE);
}
} // namespace Quendel::Inbox
