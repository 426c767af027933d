#pragma once

#include "engine/data/Json.h"
#include "engine/data/OrderedMap.h"
#include "rules/buildings/BuildingRecords.h"

namespace Quendel::Server
{
// Each is written as the game's record of that kind, so a reply takes it as it is.

struct OwnCharacter
{
    std::string templateId;
    int level = 0;
    int xp = 0;
    std::vector<std::string> inventories;

    void Describe(Fields& fields);
};

struct OwnItem
{
    std::string id;
    std::string templateId;
    int quantity = 1;
    std::vector<std::string> stats_modified;
    std::vector<std::string> stats_modified_values;

    void Describe(Fields& fields);
};

struct OwnInventory
{
    struct Slot
    {
        int position = 0;
        std::string itemId;

        void Describe(Fields& fields);
    };

    std::string id;
    std::string templateId;
    int level = 0;
    std::vector<Slot> slots;

    /// An empty id stands for an empty slot.
    std::string ItemAt(int position) const;
    void Put(int position, const std::string& itemId);
    void Describe(Fields& fields);
};

/// An offer of a pack, until it is bought or over.
struct OwnSale
{
    std::string id;
    std::string in_app;
    int start_time = 0;
    int end_time = 0;
    std::string sale_description;

    bool IsOn(int now) const { return start_time <= now && now < end_time; }
    void Describe(Fields& fields);
};

/// What a player of a game with the base game's systems owns beside resources.
struct Belongings
{
    OwnCharacter character;
    OrderedMap<std::string, BuildingDynamicModel> buildings;
    OrderedMap<std::string, OwnItem> items;
    OrderedMap<std::string, OwnInventory> inventories;
    OrderedMap<std::string, OwnSale> sales;
    int buildingTime = 0; // of the last operation on a building

    /// If the clock was ahead when the account was last heard of, and has been set right: what was left then is left
    /// now.
    void MoveBackTo(int now, int lastSession);
    /// All but the sales, to the "dynamicData" of a login.
    void AddTo(JsonValue& dynamicData, const std::string& accountId) const;
    void Describe(Fields& fields);
};
} // namespace Quendel::Server
