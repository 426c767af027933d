/*
 * Places the present period of a repeating season on the calendar and measures it in seconds.
 * BoundsOf turns the device's date into calendar bounds, PeriodOf adds the pre-season, and the
 * queries hold the result against the server's time. No period is stored: each query looks its
 * season up by id and computes the bounds again, so the answer moves to the next period with the
 * device's date. Rewards are chosen from the cached ranking by SelectReward, which SelectRewards
 * calls lazily for one named ranking after another.
 */
#include "base-game/seasons/SeasonSystem.h"

#include "engine/objects/Container.h"
#include "engine/time/Clock.h"
#include "game-data/rankings/RankingController.h"
#include "server-client/ServerTimeController.h"

namespace Quendel
{
namespace
{
// The start is part of the period, the end is not. A period that is neither daily nor weekly
// counts as monthly.
std::pair<DateTime, DateTime> BoundsOf(ESeasonPeriod period, DateTime now)
{
    using namespace std::chrono;
    const sys_days today = floor<days>(now);
    if (period == ESeasonPeriod::DAILY)
        return {today, today + days(1)};
    // Sunday 14 April 2024, 23:00, is still in the week from Monday the 8th, which ends an hour
    // later.
    if (period == ESeasonPeriod::WEEKLY)
        return {StartOfWeek(now, Monday), StartOfWeek(now, Monday) + weeks(1)};
    const year_month_day date(today);
    // The end is the midnight at which the last day begins, so April runs from the 1st to the 30th
    // and has 29 days.
    return {sys_days(date.year() / date.month() / 1), sys_days(date.year() / date.month() / last)};
}

/// Only the first criterion that the reward sets counts.
bool Fits(const SeasonRewardStaticModel& reward, const RankingModel& ranking, int index)
{
    const int score = ranking.GetRankingItem(index).ranking_score;
    // The upper bound is exclusive, so neighbouring bands can share a limit: 2000 is outside 1000
    // to 2000.
    if (reward.min_elo > 0 || reward.max_elo > 0)
        return reward.min_elo <= score && score < reward.max_elo;
    if (reward.position > 0)
        return index < reward.position;
    const int lastIndex = std::max(ranking.GetRankingCount() - 1, 1); // who is alone is at the top
    // Of ten players, index 1 stands at 1 / 9 = 11.1 percent and index 2 at 22.2, so a reward for
    // 20 percent reaches only the first two.
    const float percent = static_cast<float>(index) / static_cast<float>(lastIndex) * 100;
    // A reward without a criterion fits nobody, not even the leader at 0 percent.
    return reward.percent > 0 && percent <= static_cast<float>(reward.percent);
}
} // namespace

void InstallSeasons(Container& container)
{
    container.Bind<SeasonsWarehouse>();
    container.Bind<SeasonRewardsWarehouse>();
    container.Bind<SeasonSystem>();
}

void SeasonSystem::Inject(Container& container)
{
    container.Fill(_seasonsWarehouse, _rankingController, _serverTime, _clock);
}

SeasonSystem::Period SeasonSystem::PeriodOf(const Season& season) const
{
    const auto [start, end] = BoundsOf(season.Period(), ToDateTime(_clock->Timestamp()));
    return {ToTimestamp(start), ToTimestamp(start) + season.Template.pre_season_duration, ToTimestamp(end)};
}

std::optional<SeasonSystem::Period> SeasonSystem::FindPeriod(std::string_view seasonId) const
{
    const auto season = _seasonsWarehouse->Find(seasonId);
    return season ? std::optional(PeriodOf(*season)) : std::nullopt;
}

// Goes by the warehouse's order, not by which season ends first. Null when all have ended.
std::shared_ptr<Season> SeasonSystem::GetFirstNotFinishedSeason() const
{
    for (const auto& season : _seasonsWarehouse->All())
        if (_serverTime->Time() < PeriodOf(*season).end)
            return season;
    return nullptr;
}

int SeasonSystem::CalculateDuration(std::string_view seasonId, bool includePreSeason) const
{
    const auto period = FindPeriod(seasonId);
    return period ? period->end - period->Start(includePreSeason) : 0;
}

int SeasonSystem::CalculatePreSeasonDuration(std::string_view seasonId) const
{
    const auto period = FindPeriod(seasonId);
    return period ? period->preSeasonEnd - period->start : 0;
}

int SeasonSystem::CalculateSecondsElapsed(std::string_view seasonId, bool includePreSeason) const
{
    const auto period = FindPeriod(seasonId);
    return period ? _serverTime->Time() - period->Start(includePreSeason) : 0;
}

// Not clamped: with the device at 23:30 and the server an hour ahead, a daily season gives -1800.
int SeasonSystem::CalculateSecondsRemaining(std::string_view seasonId) const
{
    const auto period = FindPeriod(seasonId);
    return period ? period->end - _serverTime->Time() : 0;
}

int SeasonSystem::CalculatePreSeasonSecondsRemaining(std::string_view seasonId) const
{
    return std::max(-CalculateSecondsElapsed(seasonId, false), 0);
}

bool SeasonSystem::HasStarted(std::string_view seasonId) const
{
    const auto period = FindPeriod(seasonId);
    return period && _serverTime->Time() >= period->preSeasonEnd;
}

// An unknown season has 0 seconds elapsed and so isn't in pre-season.
bool SeasonSystem::IsPreSeason(std::string_view seasonId) const
{
    return CalculateSecondsElapsed(seasonId, false) < 0;
}

bool SeasonSystem::HasFinished(std::string_view seasonId) const
{
    const auto period = FindPeriod(seasonId);
    return period && _serverTime->Time() >= period->end;
}

// The rewards are the outer loop, so their order in the season decides when several fit. A player
// missing from the ranking gets none.
Season::Reward SeasonSystem::SelectReward(
    std::string_view userId, std::string_view rankingId, std::string_view seasonId) const
{
    const auto season = _seasonsWarehouse->Find(seasonId);
    const RankingModel* ranking = _rankingController->GetRanking(rankingId);
    if (!season || !ranking)
        return nullptr;
    for (const Season::Reward& reward : season->Rewards())
        for (int index = 0; index < ranking->GetRankingCount(); ++index)
            if (ranking->GetRankingItem(index).id_user == userId && Fits(*reward, *ranking, index))
                return reward;
    return nullptr;
}

// Takes its strings by value, since the walks come after this call has returned. The sequence also
// keeps this, so the system must outlive it.
LazySequence<Season::Reward> SeasonSystem::SelectRewards(std::string userId, std::string seasonId) const
{
    return LazySequence<Season::Reward>([=, this] {
        // Each walk looks the season up anew and has its own position, so one sequence can be
        // walked repeatedly.
        return [=, this, season = _seasonsWarehouse->Find(seasonId), next = size_t{0}]() mutable {
            while (season && next < season->Template.ranking_names.size())
                if (const std::string& name = season->Template.ranking_names[next++]; !name.empty())
                    return std::optional(SelectReward(userId, name, seasonId));
            // An empty optional ends the walk, while an optional that holds a null reward stands
            // for a ranking without one.
            return std::optional<Season::Reward>();
        };
    });
}
} // namespace Quendel
