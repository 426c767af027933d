/*
 * Describes the card rows and the player's card records to the data layer, and works out how many
 * fragments a level takes. Rows are matched to records by card id, and a record is made at its
 * first lookup.
 */
#include "campus/cards/CardModel.h"

#include "engine/objects/GameObject.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
const StaticSection<CardStaticModel> cardsSection("premiumResearches");

/// In the scene Boot, since the login brings the player's cards.
class TavrinGlobalGameDataInstaller : public Component
{
    void Install(Container& container) override { container.Rebind<TavrinGameDynamicModel, GameDynamicModel>(); }
};
const Registered<TavrinGlobalGameDataInstaller> tavrinGlobalGameDataInstaller;
} // namespace

void CardStaticModel::Describe(Fields& fields)
{
    fields("id", id)("arena", arena)("tier", tier)("iconName", iconName)("bonusId", bonusId)("maxLevel", maxLevel);
    fields("prices", prices);
    if (!fields.IsReading() || prices.empty())
        return;
    // Emptied first, so that reading a row twice doesn't double the list. It is filled only on
    // reading, as it derives from the prices and isn't a field of its own.
    fragmentsToLevelUp.clear();
    for (const float price : prices.front())
        fragmentsToLevelUp.push_back(static_cast<int>(std::lrint(price)));
}

void CardDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("level", level)("tokens", tokens);
}

CardDynamicModel& TavrinGameDynamicModel::FindCardDynamicModel(const std::string& cardId)
{
    // The lookup itself adds the missing record, so callers always get a reference that they can
    // read or change.
    if (!cards.Find(cardId))
        cards.Set(cardId, std::make_shared<CardDynamicModel>(CardDynamicModel{cardId, cardId}));
    return *cards.Find(cardId);
}

void TavrinGameDynamicModel::Clear()
{
    GameDynamicModel::Clear();
    cards.Clear();
}

void TavrinGameDynamicModel::Describe(Fields& fields)
{
    GameDynamicModel::Describe(fields);
    fields("premiumResearches", cards);
}

int CardModel::GetRequiredFragmentsForLevel(int ofLevel) const
{
    const std::vector<int>& needed = staticModel.fragmentsToLevelUp;
    // With the list 10, 20, 40, level -1 gives 10 and level 5 gives 40. The empty list is handled
    // first, as clamp needs an upper bound that isn't below the lower.
    return needed.empty() ? 0 : needed[std::clamp(ofLevel, 0, static_cast<int>(needed.size()) - 1)];
}
} // namespace Quendel
