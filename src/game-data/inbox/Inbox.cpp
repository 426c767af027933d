/*
 * Chooses the text that an inbox message shows, turns its type string into an enum value, and
 * binds the inbox records to their serialized names.
 */
#include "game-data/inbox/Inbox.h"

#include "core-runtime/formats/TextConversions.h"
#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/platform/Localization.h"

namespace Quendel
{
namespace Inbox
{
std::string TextType::GetText(const Localization& texts) const
{
    if (!translate)
    {
        // With translations DE and EN and the language ES, EN is looked up. If that is missing
        // too, Find gives null and the text is empty.
        const std::string* text = translations.Find(translations.contains(texts.Language()) ? texts.Language() : "EN");
        return text ? *text : "";
    }
    if (key.empty())
    {
        LogInfo("#InBox# The translation key of the title is empty or null, but the 'translate' field is set to true.");
        return "";
    }
    const std::vector<std::string> pieces = Split(key, '/');
    // "UI/HI" looks up HI in the sheet UI, while "HI" alone is sought in MESSAGES. Pieces after
    // the second are ignored.
    return pieces.size() < 2 ? texts.Get(key, "MESSAGES") : texts.Get(pieces[1], pieces[0]);
}

void TextType::Describe(Fields& fields)
{
    fields("translate", translate)("key", key)("translations", translations);
}

void BodyType::Describe(Fields& fields)
{
    fields("text", text)("loot", loot)("extra", extra);
}

Message::MessageType Message::GetType() const
{
    return ToEnum(Trim(type), MessageType::NONE);
}

void Message::Describe(Fields& fields)
{
    fields("id", id)("from", from)("type", type)("title", title);
    fields("expiration", expiration)("body", body)("gacha", gacha);
}
} // namespace Inbox

void InBoxModel::Describe(Fields& fields)
{
    fields("last_refresh", last_refresh)("messages", messages)("message_count", message_count);
}
} // namespace Quendel
