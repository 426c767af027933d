/*
 * Holds what a player owns beside resources: looks up and fills the slots of inventories, moves
 * the times of buildings when the clock has gone back, and writes the belongings into a login's
 * reply.
 */
#include "game-server/Belongings.h"

#include <algorithm>

namespace Quendel::Server
{
void OwnCharacter::Describe(Fields& fields)
{
    fields("templateId", templateId)("level", level)("xp", xp)("inventories", inventories);
}

void OwnItem::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("quantity", quantity);
    fields("stats_modified", stats_modified)("stats_modified_values", stats_modified_values);
}

void OwnInventory::Slot::Describe(Fields& fields)
{
    fields("position", position)("itemId", itemId);
}

std::string OwnInventory::ItemAt(int position) const
{
    const auto found = std::ranges::find(slots, position, &Slot::position);
    return found == slots.end() ? "" : found->itemId;
}

void OwnInventory::Put(int position, const std::string& itemId)
{
    // Removing first keeps one entry at most for each position. A refilled slot goes to the end,
    // so find slots by position, never by index.
    std::erase_if(slots, [position](const Slot& slot) { return slot.position == position; });
    if (!itemId.empty())
        slots.push_back({position, itemId});
}

void OwnInventory::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("level", level)("slots", slots);
}

void OwnSale::Describe(Fields& fields)
{
    fields("id", id)("in_app", in_app)("start_time", start_time)("end_time", end_time);
    fields("sale_description", sale_description);
}

void Belongings::MoveBackTo(int now, int lastSession)
{
    // The later of the two times is the furthest the clock is known to have been. With 1000 and
    // 1200 and now 900, it was 300 ahead: a start at 950 becomes 650, and 250 seconds have passed,
    // as before.
    const int ahead = std::max(buildingTime, lastSession) - now;
    if (ahead <= 0)
        return;
    // 0 stands for a time that isn't set and has to stay 0.
    const auto moveBack = [ahead](int& time) { time -= time > 0 ? ahead : 0; };
    moveBack(buildingTime);
    for (auto& [id, building] : buildings)
    {
        moveBack(building.startBuildTime);
        moveBack(building.lastProductionTime);
        moveBack(building.boostStartTime);
    }
}

void Belongings::AddTo(JsonValue& dynamicData, const std::string& accountId) const
{
    dynamicData["main_player"] = ToJsonValue(character);
    // Set after the character is written, since that assignment replaces the whole value; the
    // character's record has no id of its own.
    dynamicData["main_player"]["id"] = "MAIN_PLAYER-" + accountId;
    dynamicData["buildings"] = ToJsonValue(buildings);
    dynamicData["items"] = ToJsonValue(items);
    dynamicData["inventories"] = ToJsonValue(inventories);
}

void Belongings::Describe(Fields& fields)
{
    fields("character", character)("buildings", buildings)("items", items)("inventories", inventories);
    fields("sales", sales)("buildingTime", buildingTime);
}
} // namespace Quendel::Server
