/*
 * Loads the static data in two forms: one text bundle for the game, and typed rows for the server.
 * The constructor lists the folder once and uses that list for both, so they cover the same files.
 * The bundle's checksum and name are derived from its finished text. Each row type names its JSON
 * fields in Describe, where some also check or convert what they read.
 */
#include "game-server/Tables.h"

#include "engine/data/Crypto.h"
#include "engine/data/JsonFile.h"
#include "engine/data/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Settings.h"

#include <algorithm>
#include <climits>

namespace Quendel::Server
{
namespace
{
const std::string folder = "static-data";
const std::string ending = ".json";

struct GameServerSettings
{
    Table<Table<int>> gachas;
    Table<std::vector<Prize>> prizes;
    std::optional<Belongings> newPlayer;

    void Describe(Fields& fields) { fields("gachas", gachas)("prizes", prizes)("newPlayer", newPlayer); }
};

/// Joins the texts as they are, so that the game can tell the line of a value that it can't take.
std::string JoinSections(const Files& files, const std::vector<std::string>& paths)
{
    std::vector<std::string> sections;
    for (const std::string& path : paths)
        if (path.ends_with(ending))
        {
            // Cuts the folder, the slash and the ending: "static-data/spins.json" has 22
            // characters, so 22 - 11 - 1 - 5 = 5 are taken from position 12, which gives "spins".
            const std::string name = path.substr(folder.size() + 1, path.size() - folder.size() - 1 - ending.size());
            const std::string text = files.Read(path);
            ReadJsonFile(path, text, [](Fields&) {}); // one that is no JSON would spoil the whole bundle
            // Dump puts the name in quotes, so the section reads "spins":{…} and the commas of
            // Join make the sections members of one object.
            sections.push_back(JsonValue(name).Dump() + ":" + text);
        }
    return R"({"gameData":{)" + Join(sections, ",") + "}}";
}
} // namespace

void ConfigRow::Describe(Fields& fields)
{
    // The field is a text that itself holds JSON, so it is parsed a second time below.
    std::string tokens = "{}";
    fields("required_version", required_version)("fire_teacher_tokens", tokens);
    try
    {
        FromJson(tokens, fireTeacherTokens);
    }
    catch (const JsonError& error)
    {
        // Passes the error of the inner text on through fields, with the name of the field that
        // holds it.
        fields.Fail(std::string("has a broken fire_teacher_tokens: ") + error.what());
    }
}

void ItemRow::Describe(Fields& fields)
{
    fields("categories", categories);
}

bool InventoryRow::Takes(const ItemRow& item, int position, int level) const
{
    // The group of the slot is bound as the first argument, so isAllowed can be asked about the
    // word ALL and about the item's categories alike.
    const auto isAllowed = std::bind_front(EqualIgnoringCase, AtLevel<std::string>(slot_groups, position, "ALL"));
    // Positions count from 0: a size of 4 takes 0 to 3. An item without categories fits only where
    // the group is ALL.
    return position >= 0 && position < AtLevel(size, level) &&
        (isAllowed("ALL") || std::ranges::any_of(item.categories, isAllowed));
}

void InventoryRow::Describe(Fields& fields)
{
    fields("size", size)("slot_groups", slot_groups);
}

void InAppRow::Describe(Fields& fields)
{
    int number = 0;
    for (Grant& grant : grants)
    {
        // Counts from 1, so the grants are read from resource1 and amount1 up to resource3 and
        // amount3.
        const std::string suffix = std::to_string(++number);
        fields("resource" + suffix, grant.resource)("amount" + suffix, grant.amount);
    }
}

void InGameRow::Describe(Fields& fields)
{
    fields("resource", resource)("amount", amount)("result_resource", result_resource)("amount_result", amount_result);
}

void Prize::Describe(Fields& fields)
{
    fields("type", type)("json", json)("value", value)("highlight", highlight);
}

int SpinRow::FreeAgainAfter(int launchTime) const
{
    // Adds in 64 bits and then caps: 2000000000 + 1000000000 gives 2147483647. As a sum of ints it
    // would overflow.
    return static_cast<int>(std::min<int64_t>(int64_t{launchTime} + freeLaunchInterval, INT_MAX));
}

void SpinRow::Describe(Fields& fields)
{
    fields("active", active)("start_date", start_date)("end_date", end_date);
    fields("freeLaunch", freeLaunch)("freeLaunchInterval", freeLaunchInterval);
    fields("gacha", gacha)("resource", resource)("amount", amount);
}

void QuestRow::Describe(Fields& fields)
{
    fields("resolved_at_server", resolved_at_server)("goal_parameter", goal_parameter);
    fields("reward_resource", reward_resource)("reward_amount", reward_amount)("reward_gacha", reward_gacha);
    // The lists belong together by position, so two resources with one amount are reported when
    // the quest is read, not when its reward is due.
    if (reward_resource.size() != reward_amount.size())
        fields.Fail("should have one reward_amount for each reward_resource");
}

void QuestGroupRow::Describe(Fields& fields)
{
    fields("active_on_register", active_on_register)("end_date", end_date)("quests", quests);
}

Tables::Tables(const Files& files)
{
    const std::vector<std::string> paths = files.List(folder);
    bundle = JoinSections(files, paths);
    bundleCrc = Crypto::Md5Hex(bundle);
    // The name contains the start of the checksum, so a change in the data brings a new name with
    // it.
    bundleName = "gameData-" + bundleCrc.substr(0, 8) + ending;

    // The table's type is left open, so one reader serves all row types. A section without a file
    // leaves its table as it was, which is empty here.
    const auto readSection = [&](const std::string& name, auto& table) {
        const std::string path = folder + "/" + name + ending;
        if (std::ranges::count(paths, path) > 0) // as the bundle: no table of another game
            ReadJsonFile(path, files.Read(path), [&](Fields& fields) { fields.Visit(table); });
    };
    Table<ConfigRow> configs;
    readSection("config", configs);
    // This section is a table like the others, of which the server keeps the one row named config.
    config = configs["config"];
    readSection("resources", resources);
    readSection("inApps", inApps);
    readSection("inGames", inGames);
    readSection("spins", spins);
    readSection("quests", quests);
    readSection("questGroups", questGroups);
    readSection("buildings", buildings);
    readSection("items", items);
    readSection("inventories", inventories);

    // These come from the settings instead of the static data folder, which is what keeps the
    // weights out of the bundle.
    const GameServerSettings settings = Settings(files).Get<GameServerSettings>();
    newPlayer = settings.newPlayer;
    gachas = settings.gachas;
    prizes = settings.prizes;
}

std::string Tables::PremiumResource() const
{
    // The first premium resource in the table's order wins. Without one, the id is empty.
    for (const auto& [id, resource] : resources)
        if (resource.premium)
            return id;
    return "";
}
} // namespace Quendel::Server
