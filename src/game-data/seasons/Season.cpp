/*
 * Turns the records of arenas, seasons and rewards into typed answers, and links seasons to their
 * rewards. The container first fills in the rewards' warehouse; resolving a season then walks
 * through that warehouse and hands over the rewards whose ids match. The walk sees what is
 * registered at that moment, so rewards have to be there before seasons are resolved.
 */
#include "game-data/seasons/Season.h"

#include "core-runtime/formats/TextConversions.h"
#include "engine/data/Fields.h"
#include "engine/objects/Container.h"
#include "game-data/EntryOr.h"

namespace Quendel
{
void ArenaStaticModel::Describe(Fields& fields)
{
    fields("id", id)("min_elo", min_elo)("max_elo", max_elo)("gacha_on_win", gacha_on_win);
}

void SeasonStaticModel::Describe(Fields& fields)
{
    fields("id", id)("mode", mode)("elo_reduction", elo_reduction)("prizes_prefix", prizes_prefix);
    fields("ranking_names", ranking_names)("start", start)("ignore_week_days", ignore_week_days);
    fields("language_key", language_key)("delete_ranking", delete_ranking);
    fields("elo_base", elo_base)("elo_reduce", elo_reduce)("pre_season_duration", pre_season_duration);
}

std::string SeasonRewardStaticModel::GetResourceName(int index) const
{
    return EntryOr(resources, index, "none");
}

// Names and amounts are separate lists, looked up one by one: with resources {"gems", "wood"} and
// amounts {5}, index 1 gives "wood" and 0.
int SeasonRewardStaticModel::GetResourceAmount(int index) const
{
    return EntryOr(amounts, index);
}

std::string SeasonRewardStaticModel::GetItemName(int index) const
{
    return EntryOr(items, index);
}

int SeasonRewardStaticModel::GetItemAmount(int index) const
{
    return EntryOr(item_amounts, index);
}

void SeasonRewardStaticModel::Describe(Fields& fields)
{
    fields("id", id)("percent", percent)("position", position)("min_elo", min_elo)("max_elo", max_elo);
    fields("resources", resources)("amounts", amounts)("items", items)("item_amounts", item_amounts);
    fields("gacha", gacha)("rank", rank);
}

ESeasonMode Season::Mode() const
{
    // The text is matched without regard to case; the second argument is the fallback.
    return ToEnum(Template.mode, ESeasonMode::Synchronous);
}

ESeasonPeriod Season::Period() const
{
    return ToEnum(Template.start, ESeasonPeriod::DAILY);
}

std::string Season::GetRankingName(int rankingPosition) const
{
    return EntryOr(Template.ranking_names, rankingPosition);
}

bool Season::IsWeekDayIgnored(int dayIndex) const
{
    return std::ranges::count(Template.ignore_week_days, dayIndex) > 0;
}

void Season::AddReward(Reward reward)
{
    // A null is dropped, so readers of Rewards() needn't check for one. A duplicate is not refused
    // here: ResolveReferences() asks HasReward() first.
    if (reward)
        _rewards.push_back(std::move(reward));
}

bool Season::HasReward(const Reward& reward) const
{
    // Compares pointers, not contents: two records with equal fields are two rewards.
    return std::ranges::count(_rewards, reward) > 0;
}

void SeasonsWarehouse::Inject(Container& container)
{
    container.Fill(_rewards);
}

bool SeasonsWarehouse::ResolveReferences(Season& season)
{
    // The text may stand anywhere in the id, and case counts. An empty prefix is found in every
    // id, so such a season gets all rewards. HasReward() keeps a repeated pass from adding any
    // twice.
    for (const auto& reward : _rewards->All())
        if (reward->id.find(season.Template.prizes_prefix) != std::string::npos && !season.HasReward(reward))
            season.AddReward(reward);
    // A season that matched no reward counts as resolved too.
    return true;
}
} // namespace Quendel
