#pragma once

#include "game-data/DataWarehouse.h"

namespace Quendel
{
class Fields;

/// A band of ratings, and what a win in it brings.
struct ArenaStaticModel
{
    std::string id;
    int min_elo = 0;
    int max_elo = 0; // the first that is outside
    std::string gacha_on_win;

    void Describe(Fields& fields);
};

enum class ESeasonMode
{
    Synchronous,
    Asynchronous,
};

inline std::vector<std::string_view> Names(ESeasonMode)
{
    return {"Synchronous", "Asynchronous"};
}

enum class ESeasonPeriod
{
    DAILY,
    WEEKLY,
    MONTHLY,
};

inline std::vector<std::string_view> Names(ESeasonPeriod)
{
    return {"DAILY", "WEEKLY", "MONTHLY"};
}

/// A recurring period of rankings.
struct SeasonStaticModel
{
    std::string id;
    std::string mode;
    bool elo_reduction = false;
    std::string prizes_prefix; // what the ids of its rewards contain
    std::vector<std::string> ranking_names;
    std::string start; // the period's name
    std::vector<int> ignore_week_days;
    std::string language_key;
    bool delete_ranking = false;
    int elo_base = 0;
    float elo_reduce = 0;
    int pre_season_duration = 0; // seconds from the start of each period

    void Describe(Fields& fields);
};

/// What a season gives for a top percentage, a position or a band of ratings; 0 is a criterion that isn't used.
struct SeasonRewardStaticModel
{
    std::string id;
    int percent = 0;
    int position = 0;
    int min_elo = 0;
    int max_elo = 0; // the first that is outside
    std::vector<std::string> resources;
    std::vector<int> amounts;
    std::vector<std::string> items;
    std::vector<int> item_amounts;
    std::string gacha;
    std::string rank;

    // Outside its list a resource is "none", an item empty, an amount 0.
    std::string GetResourceName(int index) const;
    int GetResourceAmount(int index) const;
    std::string GetItemName(int index) const;
    int GetItemAmount(int index) const;
    void Describe(Fields& fields);
};

/// A season with its rewards.
class Season
{
public:
    using Reward = std::shared_ptr<const SeasonRewardStaticModel>;

    explicit Season(SeasonStaticModel definition) : Template(std::move(definition)) {}

    /// A name that is not known gives the first mode or period.
    ESeasonMode Mode() const;
    ESeasonPeriod Period() const;
    /// Empty outside the list.
    std::string GetRankingName(int rankingPosition) const;
    bool IsWeekDayIgnored(int dayIndex) const;

    void AddReward(Reward reward);
    bool HasReward(const Reward& reward) const;
    const std::vector<Reward>& Rewards() const { return _rewards; }

    const SeasonStaticModel Template;

private:
    std::vector<Reward> _rewards;
};

using SeasonRewardsWarehouse = DataWarehouse<SeasonRewardStaticModel>;

/// Gives each season its rewards, in the order of their warehouse.
class SeasonsWarehouse : public DataWarehouse<Season>
{
public:
    bool ResolveReferences(Season& season) override;

private:
    void Inject(Container& container) override;

    SeasonRewardsWarehouse* _rewards = nullptr;
};
} // namespace Quendel
