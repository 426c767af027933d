/*
 * Holds the game's definitions in one type-erased table per section and fills them from a JSON
 * bundle. The StaticSection objects below, and those of other source files, register their
 * sections during static initialisation, and the constructor then makes a table for each, so an
 * index into Sections() is also one into _tables. A bundle goes through Set to Describe, which
 * hands each table the part under its key. SetAndSave keeps a bundle that could be read in the
 * preferences, and UseBundleInCache takes it from there at a later start.
 */
#include "game-data/GameStaticModel.h"

#include "core-runtime/assets/BundleModel.h"
#include "engine/data/Crypto.h"
#include "engine/data/JsonFile.h"
#include "engine/objects/Container.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Preferences.h"
#include "game-data/characters/CharacterRecords.h"
#include "game-data/chests/Chest.h"
#include "game-data/items/ItemRecords.h"
#include "game-data/quests/Quest.h"
#include "game-data/seasons/Season.h"
#include "game-data/store/StoreRecords.h"
#include "rules/buildings/BuildingRecords.h"
#include "rules/resources/ResourcesWarehouse.h"

namespace Quendel
{
namespace
{
// The row type alone leads to a section, so a type can serve just one: a second StaticSection of
// plain strings would redirect GetCrc to its own table.
const StaticSection<std::string> crcList("crcList");
const StaticSection<InAppStaticModel> inApps("inApps");
const StaticSection<InGameStaticModel> inGames("inGames");
const StaticSection<ResourceStaticModel> resources("resources");
const StaticSection<CharacterStaticModel> characters("characters");
// Not in reportedAs, so a level curve that Find misses gives null without a log line or an event.
const StaticSection<LevelingStaticModel> leveling("leveling");
const StaticSection<ItemStaticModel> items("items");
const StaticSection<BuildingStaticModel> buildings("buildings");
const StaticSection<InventoryStaticModel> inventories("inventories");
const StaticSection<ConfigurationStaticModel> config("config");
const StaticSection<GachaSpinStaticModel> spins("spins");
const StaticSection<BundleModel> bundles("bundles");
const StaticSection<ArenaStaticModel> arenas("arenas");
const StaticSection<QuestGroupStaticModel> questGroups("questGroups");
const StaticSection<QuestStaticModel> quests("quests");
const StaticSection<ChestStaticModel> chests("chests");

/// The sections whose missing rows are reported, and what the report calls a row.
constexpr std::pair<std::string_view, std::string_view> reportedAs[] = {
    {"crcList", "Crc"},
    {"inApps", "InApp"},
    {"inGames", "InGame"},
    {"resources", "Resource"},
    {"characters", "Character"},
    {"items", "Item"},
    {"buildings", "Building"},
    {"inventories", "Inventory"},
    {"config", "Configuration"},
    {"spins", "Spin"},
    {"bundles", "Bundle"},
    {"arenas", "Arena"},
    {"questGroups", "QuestGroup"},
    {"quests", "Quest"},
    {"chests", "Chest"},
};

const std::string userIdKey = "lpid";
// These three are written together by CacheBundle, and the content counts only while the other two
// match it.
const std::string bundleNameKey = "gdbn";
const std::string bundleCrcKey = "gdc";
const std::string bundleContentKey = "gdf";

std::string FileOf(std::string_view section)
{
    return "static-data/" + std::string(section) + ".json";
}

/// " (static-data/zones.json:12)". A bundle holds the text of each file as it is, right after the name of its section.
std::string PlaceOf(const std::exception& error, const std::string& bundle)
{
    // Only a misfit knows its path. Text that isn't JSON at all, or an error outside a section,
    // gets no place.
    const auto* misfit = dynamic_cast<const JsonMisfit*>(&error);
    if (!misfit || misfit->path.size() < 2 || misfit->path[0] != "gameData")
        return "";
    const JsonPath& path = misfit->path;
    const int line = LineOf(bundle, path) - LineOf(bundle, {path[0], path[1]}) + 1;
    return " (" + FileOf(path[1]) + ":" + std::to_string(std::max(line, 1)) + ")";
}
} // namespace

// A key that the data leaves out keeps the default from the header, since each filling reads into
// a fresh row.
void ConfigurationStaticModel::Describe(Fields& fields)
{
    fields("evolution_reset", evolution_reset);
    fields("video_ads_enabled", video_ads_enabled)("max_daily_video_ads", max_daily_video_ads);
    fields("video_ad_providers_order", video_ad_providers_order);
    fields("required_version", required_version)("max_history_messages", max_history_messages);
    fields("clan_creation_resource", clan_creation_resource);
    fields("clan_creation_resource_amount", clan_creation_resource_amount);
    fields("clan_creation_min_level", clan_creation_min_level)("clan_join_min_hours", clan_join_min_hours);
    fields("clan_expel_min_hours", clan_expel_min_hours)("clan_max_members", clan_max_members);
    fields("gift_resources", gift_resources)("gift_values", gift_values);
}

std::vector<GameStaticModel::Section>& GameStaticModel::Sections()
{
    // Made at the first call, so a StaticSection can register from any source file, whichever is
    // initialised first.
    static std::vector<Section> sections;
    return sections;
}

GameStaticModel::GameStaticModel()
{
    // A section registered after this point gets no table in this model, and asking for its rows
    // throws from at().
    for (const Section& section : Sections())
        _tables.push_back(section.make());
}

void GameStaticModel::Inject(Container& container)
{
    container.Fill(_preferences, _analyticsProvider);
}

void* GameStaticModel::Table(std::optional<size_t> place, std::string_view rowType) const
{
    // The place is empty until a StaticSection of that row type has been constructed.
    if (!place)
        throw std::logic_error("no section of the static data holds rows of " + std::string(rowType) +
            ": name one with a StaticSection in that type's .cpp");
    // The caller casts this back to its table type. That fits because the same StaticSection set
    // the place and supplied make().
    return _tables.at(*place).get();
}

void GameStaticModel::SendMissingDefinitionError(size_t place, std::string_view id) const
{
    for (const auto& [key, elementType] : reportedAs)
    {
        // Compares keys, not row types, so a richer row type of "spins" is reported as "Spin" too.
        // A key without an entry passes silently.
        if (key != Sections()[place].key)
            continue;
        const auto message = "Missing static of type " + std::string(elementType) + " with id " + std::string(id);
        _analyticsProvider->SendEvent(ErrorEvent{"MISSING_STATIC", ErrorEvent::ESeverity::Critical, message});
        LogError(message);
    }
}

void GameStaticModel::FailForMissingRow(size_t place, std::string_view id)
{
    // Require has called Find before, so for a reported section the event and the log line precede
    // this exception.
    throw std::runtime_error(FileOf(Sections()[place].key) + " lacks the row \"" + std::string(id) + "\"");
}

std::string GameStaticModel::GetCrc(std::string_view id) const
{
    const std::string* crc = Find<std::string>(id);
    return crc ? *crc : "";
}

std::vector<ResourceStaticModel> GameStaticModel::GetResourcesArray() const
{
    std::vector<ResourceStaticModel> rows;
    for (const auto& [id, resource] : All<ResourceStaticModel>())
        rows.push_back(*resource);
    return rows;
}

std::string GameStaticModel::GetPremiumResourceId() const
{
    // Goes through All, not Find, so having no premium resource isn't reported.
    for (const auto& [id, resource] : All<ResourceStaticModel>())
        if (resource->premium)
            return resource->id;
    return "";
}

std::string GameStaticModel::LocalUserId() const
{
    // Kept in the preferences and not in a table, so neither Describe nor Clear touches it.
    return _preferences->GetString(userIdKey);
}

void GameStaticModel::SetLocalUserId(const std::string& id)
{
    _preferences->SetString(userIdKey, id);
}

bool GameStaticModel::Set(const Target& target, const std::string& content)
{
    try
    {
        // The whole text is parsed before any row changes. After that rows are filled one by one:
        // those ahead of a failing row keep their new values, while the failing one keeps its old
        // values.
        ReadJson(JsonValue::Parse(content), target);
        return true;
    }
    catch (const std::exception& error)
    {
        LogError("UNABLE TO DESERIALIZE GAME STATIC DATA CONTENT. FORCING RELOAD. " + std::string(error.what()) +
            PlaceOf(error, content));
        return false;
    }
}

std::optional<std::string> GameStaticModel::CachedBundle(const std::string& bundleName, const std::string& crc) const
{
    // Another name or CRC is the normal case after a data update, so it isn't logged.
    if (_preferences->GetString(bundleNameKey) != bundleName || _preferences->GetString(bundleCrcKey) != crc)
        return std::nullopt;
    std::string content = _preferences->GetString(bundleContentKey);
    // The stored CRC tells only what was once written. Hashing the text again shows whether it is
    // still the same.
    if (const std::string local = Crypto::Md5Hex(content); local != crc)
    {
        LogInfo("GameData cache file wrong CRC. Local=" + local + " Remote=" + crc + " Requesting a new file.");
        return std::nullopt;
    }
    LogInfo("Using GameData from cache! " + bundleName);
    return content;
}

void GameStaticModel::CacheBundle(const std::string& bundleName, const std::string& content)
{
    _preferences->SetString(bundleNameKey, bundleName);
    // Computed here, not taken from the server, so a later start finds the bundle only if the
    // server's CRC is the MD5 of this very text.
    _preferences->SetString(bundleCrcKey, Crypto::Md5Hex(content));
    _preferences->SetString(bundleContentKey, content);
    LogInfo("New game data used and saved for next boot ups " + bundleName);
}

void GameStaticModel::Clear()
{
    // The tables stay, so places remain valid, but the rows go: unlike a new filling, this ends
    // the life of rows that nobody else shares.
    for (size_t i = 0; i < _tables.size(); ++i)
        Sections()[i].clear(_tables[i].get());
}

void GameStaticModel::Describe(Fields& fields)
{
    // Two sections may have the same key; each then reads the same JSON object into rows of its
    // own type.
    for (size_t i = 0; i < _tables.size(); ++i)
        Sections()[i].describe(_tables[i].get(), fields, Sections()[i].key);
}
} // namespace Quendel
