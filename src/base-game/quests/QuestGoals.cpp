/*
 * Tells how far the goal of a quest has come. A table leads from the name of a check to a function
 * that reads one number from the game's services; CheckGoal compares it with the target, and
 * GetCurrentProgress takes off what was there at the start. Completed quests have no number and
 * are checked apart from the table. A name that is not in the table never meets a goal and counts
 * as 0 in the progress.
 */
#include "base-game/quests/QuestGoals.h"

#include "base-game/Warehouses.h"
#include "base-game/buildings/Building.h"
#include "engine/objects/Container.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/characters/Character.h"
#include "game-data/seasons/Season.h"
#include "game-data/statistics/Statistics.h"
#include "rules/Numbers.h"
#include "server-client/UserModel.h"

namespace Quendel
{
namespace
{
int ResourceAmount(Container& services, const std::string& resource)
{
    return services.Get<UserModel>().GetResourceAmount(resource);
}

int ProgressAmount(Container& services, const std::string& id)
{
    const ProgressDynamicModel* record = services.Get<GameDynamicModel>().progress.Find(id);
    // No record yet means no progress, not an error.
    return record ? record->currentLevel : 0;
}

int CollectedAmount(Container& services, const std::string& resource)
{
    // Collected amounts are kept as progress under a derived id: "wood" is looked up as
    // "wood_COLLECTED".
    return ProgressAmount(services, resource + "_COLLECTED");
}

/// As it is shown, from 1.
template <class Warehouse>
int HighestLevel(Container& services, const std::string& templateId)
{
    // Remains 0 if none is owned. Levels are stored from 0, so one at its lowest level already
    // gives 1 and can be told from none.
    int highest = 0;
    for (const auto& owned : services.Get<Warehouse>().All())
        if (owned->Template->id == templateId)
            highest = std::max(highest, owned->Level() + 1);
    return highest;
}

/// A stack counts as one.
int ItemQuantity(Container& services, const std::string& templateId)
{
    const auto isOne = [&](const Item& item) { return item.Template->id == templateId; };
    return static_cast<int>(services.Get<ItemWarehouse>().Find(isOne).size());
}

int StatisticValue(Container& services, const std::string& id)
{
    return services.Get<Frameworks::StatisticsSystem>().GetProgressValue(id, 0);
}

// The position, from 0, of the arena whose range holds the player's elo. The parameter is there
// only to fit the table.
int ArenaIndex(Container& services, const std::string&)
{
    const int elo = services.Get<UserModel>().elo.Get();
    int found = 0, index = 0;
    for (const auto& [id, arena] : services.Get<GameStaticModel>().All<ArenaStaticModel>())
    {
        // The upper end is excluded, so with ranges 0 to 100 and 100 to 200 an elo of 100 gives
        // index 1. If no range fits the result is 0, the same as for the first arena.
        if (arena->min_elo <= elo && elo < arena->max_elo)
            found = index;
        ++index;
    }
    return found;
}

// A new check needs only a function of this signature and a row here.
constexpr std::pair<std::string_view, int (*)(Container&, const std::string&)> measures[] = {
    {"CHECK_RESOURCE_AMOUNT", ResourceAmount},
    {"CHECK_RESOURCE_COLLECTION_AMOUNT", CollectedAmount},
    {"CHECK_PROGRESS_AMOUNT", ProgressAmount},
    {"CHECK_BUILDING_LEVEL", HighestLevel<BuildingWarehouse>},
    {"CHECK_CHARACTER_LEVEL", HighestLevel<CharacterWarehouse>},
    {"CHECK_ITEM_QUANTITY", ItemQuantity},
    {"CHECK_STATISTIC", StatisticValue},
    {"CHECK_ARENA_LEVEL", ArenaIndex},
};
} // namespace

std::optional<int> QuestGoals::Measure(std::string_view checkType, const std::string& parameter) const
{
    for (const auto& [name, measure] : measures)
        if (name == checkType)
            return measure(*_services, parameter);
    return std::nullopt;
}

bool QuestGoals::CheckGoal(std::string_view checkType, const std::string& parameter, int target) const
{
    if (checkType == "CHECK_QUEST_COMPLETED")
    {
        // A quest that is not found counts as not completed.
        const auto quest = _services->Get<QuestsWarehouse>().Find(parameter);
        return quest && quest->Data->is_completed.Get();
    }
    const auto current = Measure(checkType, parameter);
    // An unknown check fails even for a target of 0, because the missing value is tested first.
    return current && *current >= target;
}

int QuestGoals::GetCurrentProgress(
    std::string_view checkType, Quest::EContext context, const std::string& parameter, int initial) const
{
    // A double, so that the subtraction cannot overflow an int before SaturatedInt limits it.
    const double current = Measure(checkType, parameter).value_or(0);
    // With 50 now and 30 at the start, a LOCAL goal shows 20 and any other 50. It goes below zero
    // if the amount has fallen since.
    const int start = context == Quest::EContext::LOCAL ? initial : 0;
    return SaturatedInt(current - start);
}
} // namespace Quendel
