#pragma once

#include "engine/objects/Service.h"
#include "game-data/RecordTable.h"

namespace Quendel
{
struct BuildingDynamicModel;
struct CharacterDynamicModel;
struct ChestDynamicModel;
struct FriendModel;
struct InBoxModel;
struct IncrementalSaleDynamicModel;
struct InventoryDynamicModel;
struct ItemDynamicModel;
struct QuestDynamicModel;
struct QuestGroupDynamicModel;
struct SaleDynamicModel;
struct StatisticsDynamicModel;

struct PlayerDynamicModel
{
    std::vector<std::string> ownedCharactersId;
    std::vector<std::string> ownedItemsId;
    std::vector<std::string> ownedBuildingsId;

    void Describe(Fields& fields);
};

struct ProgressDynamicModel
{
    std::string id;
    int currentLevel = 0;

    void Describe(Fields& fields);
};

/// What the server keeps of the player, as its replies bring it under "dynamicData". A reply changes the records that
/// are held, so who points to one or watches it sees the news; only the sales are replaced.
///
/// A game with more kinds of records derives from it, and binds its class under this one too.
class GameDynamicModel : public Service
{
public:
    GameDynamicModel();

    /// The ids of the characters without the main one.
    std::vector<std::string> Characters() const;
    CharacterDynamicModel* GetMainCharacter() { return characters.Find(main_player_id); }
    /// The first such inventory, or none.
    InventoryDynamicModel* GetInventoryByTemplateId(std::string_view templateId);
    /// -1 without a record.
    int GetProgressLevel(std::string_view templateId) const;
    std::vector<std::shared_ptr<BuildingDynamicModel>> GetBuildingsArray() const;

    /// Empties the tables. The inbox and the friends stay.
    virtual void Clear();
    virtual void Describe(Fields& fields);

    std::string main_player_id;
    RecordTable<PlayerDynamicModel> players;
    RecordTable<CharacterDynamicModel> characters;
    RecordTable<ItemDynamicModel> items;
    RecordTable<BuildingDynamicModel> buildings;
    RecordTable<InventoryDynamicModel> inventories;
    RecordTable<ProgressDynamicModel> progress; // by template id
    RecordTable<StatisticsDynamicModel> statistics;
    RecordTable<QuestDynamicModel> quests;
    RecordTable<QuestGroupDynamicModel> questGroups;
    RecordTable<SaleDynamicModel, Filling::Replace> sales;
    RecordTable<IncrementalSaleDynamicModel, Filling::Replace> incrementalSales;
    RecordTable<ChestDynamicModel> playerChests;
    RecordTable<ChestDynamicModel> freeChests;

    // None until a reply brings them. Each later reply gives them a new content, and their watchers stay.
    std::shared_ptr<InBoxModel> inbox;
    std::shared_ptr<FriendModel> friends;
    std::shared_ptr<FriendModel> suggested_friends;

private:
    template <class Action>
    void ForEachTable(Action action);
};
} // namespace Quendel
