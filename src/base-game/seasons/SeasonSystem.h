#pragma once

#include "base-game/LazySequence.h"
#include "game-data/seasons/Season.h"

namespace Quendel
{
class Clock;
class RankingController;
class ServerTimeController;

/// Where the present period of a season stands, and what a player has earned in it. The device's date picks the period,
/// and the server's clock says how far it is. All spans are seconds; an unknown season gives 0, false or nothing.
class SeasonSystem : public Service
{
public:
    std::shared_ptr<Season> GetFirstNotFinishedSeason() const;

    int CalculateDuration(std::string_view seasonId, bool includePreSeason) const;
    int CalculatePreSeasonDuration(std::string_view seasonId) const;
    /// Negative before the start.
    int CalculateSecondsElapsed(std::string_view seasonId, bool includePreSeason) const;
    int CalculateSecondsRemaining(std::string_view seasonId) const;
    int CalculatePreSeasonSecondsRemaining(std::string_view seasonId) const;
    /// The pre-season is over.
    bool HasStarted(std::string_view seasonId) const;
    bool IsPreSeason(std::string_view seasonId) const;
    /// A monthly season rests on the last day of its month.
    bool HasFinished(std::string_view seasonId) const;

    /// The first of the season's rewards that fits the player's place in the cached ranking, or none.
    Season::Reward SelectReward(std::string_view userId, std::string_view rankingId, std::string_view seasonId) const;
    /// One for each named ranking of the season, also where that is none.
    LazySequence<Season::Reward> SelectRewards(std::string userId, std::string seasonId) const;

private:
    struct Period
    {
        int start;
        int preSeasonEnd;
        int end;

        int Start(bool includePreSeason) const { return includePreSeason ? start : preSeasonEnd; }
    };

    void Inject(Container& container) override;
    Period PeriodOf(const Season& season) const;
    std::optional<Period> FindPeriod(std::string_view seasonId) const;

    SeasonsWarehouse* _seasonsWarehouse = nullptr;
    RankingController* _rankingController = nullptr;
    ServerTimeController* _serverTime = nullptr;
    Clock* _clock = nullptr;
};

/// The game registers its seasons and their rewards in the two warehouses, and then resolves the seasons.
void InstallSeasons(Container& container);
} // namespace Quendel
