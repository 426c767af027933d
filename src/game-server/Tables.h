#pragma once

#include "game-server/Belongings.h"
#include "rules/resources/ResourcesWarehouse.h"

#include <optional>
#include <string>

namespace Quendel
{
class Fields;
class Files;
} // namespace Quendel

/// The rows of the static data, as far as the server reads them.
namespace Quendel::Server
{
template <class Row>
using Table = OrderedMap<std::string, Row>;

struct ConfigRow
{
    float required_version = 0;
    Table<int> fireTeacherTokens; // by rarity

    void Describe(Fields& fields);
};

struct ItemRow
{
    std::vector<std::string> categories;

    void Describe(Fields& fields);
};

struct InventoryRow
{
    std::vector<int> size; // by level
    std::vector<std::string> slot_groups;

    bool Takes(const ItemRow& item, int position, int level) const;
    void Describe(Fields& fields);
};

struct InAppRow
{
    struct Grant
    {
        std::string resource; // "-" for none
        int amount = 0;
    };
    Grant grants[3];

    void Describe(Fields& fields);
};

struct InGameRow
{
    std::string resource;
    int amount = 0;
    std::string result_resource;
    int amount_result = 0;

    void Describe(Fields& fields);
};

/// The account counts it among its resources, under the id in `json`.
struct Prize
{
    std::string type;
    std::string json;
    int value = 0;
    bool highlight = false;

    void Describe(Fields& fields);
};

struct SpinRow
{
    bool active = false;
    int64_t start_date = 0;
    int64_t end_date = 0;
    bool freeLaunch = false;
    int freeLaunchInterval = 0; // seconds
    std::string gacha;
    std::string resource;
    int amount = 0;

    int FreeAgainAfter(int launchTime) const;
    void Describe(Fields& fields);
};

struct QuestRow
{
    bool resolved_at_server = false;
    std::vector<std::string> goal_parameter;
    std::vector<std::string> reward_resource;
    std::vector<int> reward_amount;
    std::string reward_gacha; // a spin's id

    /// The one that is complete when the others of its group are claimed.
    bool IsGroupReward() const { return !goal_parameter.empty() && goal_parameter.front() == "SUBQUEST_COMPLETED"; }
    void Describe(Fields& fields);
};

struct QuestGroupRow
{
    bool active_on_register = false;
    int64_t end_date = 0;
    std::vector<std::string> quests;

    void Describe(Fields& fields);
};

/// content/static-data/ and content/settings/GameServerSettings.json. It never changes once it is read.
struct Tables
{
    /// A file that can't be read throws, with its name.
    explicit Tables(const Files& files);

    /// {"gameData": {…}}, with each file as the section of its name.
    std::string bundle;
    std::string bundleCrc;
    std::string bundleName;

    ConfigRow config;
    Table<ResourceStaticModel> resources;
    Table<InAppRow> inApps;
    Table<InGameRow> inGames;
    Table<SpinRow> spins;
    Table<QuestRow> quests;
    Table<QuestGroupRow> questGroups;
    Table<BuildingStaticModel> buildings;
    Table<ItemRow> items;
    Table<InventoryRow> inventories;
    /// What a new account starts with, beside the initial resources. None in the campus.
    std::optional<Belongings> newPlayer;
    /// For each gacha, the weight of each kind of draw. The game never gets these.
    Table<Table<int>> gachas;
    /// What a kind of draw brings. One that isn't here is a kind of teacher.
    Table<std::vector<Prize>> prizes;

    std::string PremiumResource() const;
};
} // namespace Quendel::Server
