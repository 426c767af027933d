#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Service.h"

#include <functional>
#include <string>

namespace Quendel
{
class CallFactory;
class Clock;
class Fields;

struct RankingItemModel
{
    std::string id_user;
    std::string nick;
    int ranking_score = 0;

    void Describe(Fields& fields);
};

struct RankingModel
{
    std::vector<RankingItemModel> ranking; // the best first
    int position = 0;
    int score = 0;

    int GetRankingCount() const { return static_cast<int>(ranking.size()); }
    const RankingItemModel& GetRankingItem(int index) const { return ranking.at(static_cast<size_t>(index)); }
    void Describe(Fields& fields);
};

struct RankingSettings
{
    float expirationDuration = 1800; // real seconds

    void Describe(Fields& fields);
};

/// The server's leaderboards, as its replies bring them under "rankingData", and how old each is.
class RankingController : public Service
{
public:
    /// None if it never came. Valid until the next reply.
    const RankingModel* GetRanking(std::string_view rankingId) const { return _rankings.Find(rankingId); }
    bool IsRankingExpired(std::string_view rankingId) const;
    /// The server sends all rankings. At most one of the two is called, and neither if the owner is gone by then.
    void RefreshRanking(Referable* owner, std::function<void()> onSuccess = {}, std::function<void()> onError = {});

    /// Each replaces the ranking of its id as a whole, and is fresh from now on. The others stay.
    void SetRankings(const OrderedMap<std::string, RankingModel>& rankings);
    void Describe(Fields& fields);

private:
    void Inject(Container& container) override;

    Clock* _clock = nullptr;
    CallFactory* _callFactory = nullptr;
    const RankingSettings* _settings = nullptr;

    OrderedMap<std::string, RankingModel> _rankings;
    OrderedMap<std::string, double> _lastRankingRefresh;
};
} // namespace Quendel
