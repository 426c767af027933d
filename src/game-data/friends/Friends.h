#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Observable.h"

#include <string>

namespace Quendel
{
class Fields;

struct Friend
{
    std::string Nick;
    std::string Avatar;
    int Level = 0;
    int LastConnection = 0;
    bool todayGifted = false;

    void Describe(Fields& fields);
};

/// The player's friends, or the players that the server suggests as friends.
struct FriendModel
{
    OrderedMap<std::string, Friend> friends; // by nick
    int last_refresh = 0;
    Observable<int> count;

    const Friend* GetFriendByNick(std::string_view nick) const { return friends.Find(nick); }
    void Describe(Fields& fields);
};
} // namespace Quendel
