/*
 * Keeps the player's rankings and the time at which each one arrived, to tell when it has expired.
 * RefreshRanking makes a server call that describes this controller as "rankingData"; rankings
 * read that way pass through Describe to SetRankings, which stores and stamps them. Inject must
 * run before the other methods, as they use the clock, settings and call factory unchecked.
 */
#include "game-data/rankings/RankingController.h"

#include "engine/platform/Settings.h"
#include "engine/time/Clock.h"
#include "server-client/CallFactory.h"

namespace Quendel
{
namespace
{
class CallRefreshRanking : public CallBase
{
public:
    CallRefreshRanking() : CallBase("/User/RefreshRanking") {}
    // Dereferences the controller, so Inject has to fill the pointer first.
    void Describe(Fields& fields) override { fields("rankingData", *_rankingData); }

private:
    void Inject(Container& container) override { container.Fill(_rankingData); }

    RankingController* _rankingData = nullptr;
};
} // namespace

void RankingItemModel::Describe(Fields& fields)
{
    fields("id_user", id_user)("nick", nick)("ranking_score", ranking_score);
}

void RankingModel::Describe(Fields& fields)
{
    fields("ranking", ranking)("position", position)("score", score);
}

void RankingSettings::Describe(Fields& fields)
{
    fields("expirationDuration", expirationDuration);
}

void RankingController::Inject(Container& container)
{
    container.Fill(_clock, _callFactory);
    _settings = &container.Get<Settings>().Get<RankingSettings>();
}

bool RankingController::IsRankingExpired(std::string_view rankingId) const
{
    const double* refreshed = _lastRankingRefresh.Find(rankingId);
    // A ranking that never arrived has no time and counts as expired.
    if (!refreshed)
        return true;
    const double age = _clock->UnixTime() - *refreshed;
    // With a duration of 300, an age of 299 is still valid and 300 is expired.
    return age < 0 || age >= _settings->expirationDuration; // below 0, the clock was set back and the age is unknown
}

void RankingController::RefreshRanking(Referable* owner, std::function<void()> onSuccess, std::function<void()> onError)
{
    _callFactory->Create<CallRefreshRanking>()->Call(owner, onSuccess, onError);
}

void RankingController::SetRankings(const OrderedMap<std::string, RankingModel>& rankings)
{
    for (const auto& [id, ranking] : rankings)
    {
        // Only the rankings passed in are replaced and stamped; others keep their data and their
        // old time.
        _rankings[id] = ranking;
        _lastRankingRefresh[id] = _clock->UnixTime();
    }
}

void RankingController::Describe(Fields& fields)
{
    fields.Through("rankings", _rankings, [this](const auto& read) { SetRankings(read); });
}
} // namespace Quendel
