#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Observable.h"
#include "game-data/store/StoreRecords.h"

namespace Quendel
{
class Localization;

namespace Inbox
{
/// A key of the game's texts, or a text that comes with its own translations.
struct TextType
{
    bool translate = false; // true: the key counts
    std::string key; // "SHEET/KEY", or a key of the sheet MESSAGES
    OrderedMap<std::string, std::string> translations; // by language: "EN", "PT_BR"

    /// Without a translation for the player's language the English one, and without that nothing.
    std::string GetText(const Localization& texts) const;
    void Describe(Fields& fields);
};

struct BodyType
{
    TextType text;
    std::vector<GachaPrizesModel> loot;
    OrderedMap<std::string, std::string> extra;

    void Describe(Fields& fields);
};

struct Message
{
    enum class MessageType
    {
        NONE,
        MESSAGE,
        REWARDS,
        GACHA,
        FRIEND_REQUEST,
        MESSAGE_FROM,
    };

    std::string id;
    std::string from;
    std::string type;
    TextType title;
    int expiration = 0;
    BodyType body;
    std::string gacha;

    /// NONE for a type that this game doesn't know.
    MessageType GetType() const;
    void Describe(Fields& fields);
};

inline std::vector<std::string_view> Names(Message::MessageType)
{
    return {"NONE", "MESSAGE", "REWARDS", "GACHA", "FRIEND_REQUEST", "MESSAGE_FROM"};
}
} // namespace Inbox

struct InBoxModel
{
    int last_refresh = 0;
    OrderedMap<std::string, Inbox::Message> messages;
    Observable<int> message_count;

    void Describe(Fields& fields);
};
} // namespace Quendel
