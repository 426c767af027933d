/*
 * Gives the members of a chest's kind and of the player's chest their keys in the data, for
 * reading and writing alike.
 */
#include "game-data/chests/Chest.h"

#include "engine/data/Fields.h"

namespace Quendel
{
void ChestStaticModel::Describe(Fields& fields)
{
    fields("id", id)("gacha", gacha)("time_to_open", time_to_open)("icon", icon)("name", name);
}

void ChestDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("arena", arena);
    fields("isOpening", isOpening)("startOpenTime", startOpenTime)("finishOpenTime", finishOpenTime);
}
} // namespace Quendel
