/*
 * Binds the friend records' members to their serialized names. The names mostly match, but the
 * member count goes by "friendsCount".
 */
#include "game-data/friends/Friends.h"

#include "engine/data/Fields.h"

namespace Quendel
{
void Friend::Describe(Fields& fields)
{
    fields("Nick", Nick)("Avatar", Avatar)("Level", Level);
    fields("LastConnection", LastConnection)("todayGifted", todayGifted);
}

void FriendModel::Describe(Fields& fields)
{
    fields("friends", friends)("last_refresh", last_refresh)("friendsCount", count);
}
} // namespace Quendel
