#pragma once

#include "campus/bonuses/BonusSystem.h"
#include "game-data/GameDynamicModel.h"

namespace Quendel
{
/// A row of the static data's "premiumResearches".
struct CardStaticModel
{
    std::string id;
    int arena = 0;
    int tier = 0;
    std::string iconName;
    std::string bonusId; // a row of "bonuses"
    int maxLevel = 0;
    std::vector<std::vector<float>> prices;
    std::vector<int> fragmentsToLevelUp; // to leave each level from 0: the first list of the prices, rounded

    void Describe(Fields& fields);
};

/// What the player has of one card.
struct CardDynamicModel
{
    std::string id;
    std::string templateId;
    int level = 0;
    int tokens = 0; // fragments

    void Describe(Fields& fields);
};

/// What the server keeps of the player, with the cards.
class TavrinGameDynamicModel : public GameDynamicModel
{
public:
    RecordTable<CardDynamicModel> cards;

    /// A card that the player never had gets a record of level 0.
    CardDynamicModel& FindCardDynamicModel(const std::string& cardId);

    void Clear() override;
    void Describe(Fields& fields) override;
};

struct CardModel : IBonusLevelProvider
{
    explicit CardModel(const CardStaticModel& row) : staticModel(row), id(row.id) {}

    const CardStaticModel& staticModel;
    std::string id;
    int level = 0;
    int fragments = 0;

    int MaxLevel() const { return staticModel.maxLevel; }
    int GetCurrentLevel() const override { return level; }
    /// To leave that level. Beyond the list its nearest entry holds; 0 without a list.
    int GetRequiredFragmentsForLevel(int ofLevel) const;
    int FragmentsRequiredForNextLevel() const { return GetRequiredFragmentsForLevel(level); }
};
} // namespace Quendel
