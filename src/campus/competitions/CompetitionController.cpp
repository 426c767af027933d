/*
 * Takes a competition from open, through running, to collected. Entering graduates fills the free
 * places, pays the cost and sets the two timestamps; whether it runs or has finished is worked out
 * from these, the duration and the clock. A competitor's score is set when it is added, and its
 * prize depends on how near that score comes to the high score, which outlasts those who leave.
 * CompetitionSystem hears of arrivals, departures, the start and claimed prizes, in each case
 * after the model has changed.
 */
#include "campus/competitions/CompetitionController.h"

#include "campus/competitions/CompetitionFactory.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "engine/objects/Container.h"
#include "game-data/save/SaveService.h"
#include "server-client/ServerTimeController.h"

#include <algorithm>

namespace Quendel
{
// Each bound belongs to the easier level: 1.0 is still medium, 1.05 is high and 1.2 is very_high.
eDifficulty CompetitionModel::DifficultyLevel() const
{
    if (difficulty <= 0.8f)
        return eDifficulty::low;
    if (difficulty <= 1.0f)
        return eDifficulty::medium;
    return difficulty <= 1.1f ? eDifficulty::high : eDifficulty::very_high;
}

void CompetitionController::Inject(Container& container)
{
    container.Fill(_clock, _currency, _save, _statistics, _system);
}

bool CompetitionController::HasFinished() const
{
    return HasStarted() && _model.endTimestamp < _clock->Time();
}

int CompetitionController::SecondsLeft() const
{
    return std::max(_model.endTimestamp - _clock->Time(), 0);
}

bool CompetitionController::CanAffordCompetition() const
{
    return _currency->MoneyAmount() >= _model.cost;
}

void CompetitionController::AddCompetitor(const GraduatePtr& competitor)
{
    GraduateModel& graduate = competitor->Model();
    if (std::ssize(_model.competitors) >= _model.competitorCap || graduate.competition)
        return;
    // The score has to be set before the high score and the ranking, which both read it.
    graduate.score = CalculatePoints(competitor.get());
    graduate.competition = this;
    _model.competitors[graduate.ID] = competitor;
    _model.highScore = std::max(_model.highScore, graduate.score);
    RefreshRanking();
    _system->onCompetitorAdded(*this, *competitor);
}

GraduatePtr CompetitionController::PopCompetitor(const std::string& id)
{
    if (!_model.competitors.contains(id))
        return nullptr;
    // Holds the graduate past the erase, for the handlers and for the caller.
    const GraduatePtr competitor = _model.competitors.at(id);
    _model.competitors.erase(id);
    competitor->Model().competition = nullptr;
    _system->onCompetitorLeaves(*this, *competitor);
    return competitor;
}

void CompetitionController::PopAllCompetitors()
{
    // Goes over a copy, because PopCompetitor erases from the map, and the id it is given has to
    // outlive that erase.
    for (const auto& [id, competitor] : OrderedMap(_model.competitors))
        PopCompetitor(id);
}

int CompetitionController::CalculatePoints(const GraduateController* competitor) const
{
    if (!competitor)
        return 0;
    float points = 0;
    for (const auto& [stat, value] : competitor->GetAcademicStats())
    {
        const bool isMain = std::ranges::count(_model.mainStats, stat) > 0;
        points += static_cast<float>(value) * (isMain ? _row.mainStatBonus : _row.secondaryStatBonus);
    }
    // Whole division, so a motivation of 250 counts as 2. The 1 added below gives a competitor
    // whose stats are all 0 a score of 1, and the cast drops any fraction.
    const int fullHundreds = competitor->GetStatValue(eStatType::Motivation) / 100;
    return static_cast<int>(points + _row.motivationBonus * static_cast<float>(fullHundreds) + 1);
}

void CompetitionController::RefreshRanking()
{
    std::vector<GraduateModel*> ranking;
    for (const auto& [id, competitor] : _model.competitors)
        ranking.push_back(&competitor->Model());
    // Stable, so of two equal scores the one who came first ranks higher. Position 0 is the best.
    std::ranges::stable_sort(ranking, std::greater(), &GraduateModel::score);
    for (int position = 0; GraduateModel * graduate : ranking)
        graduate->position = position++;
}

bool CompetitionController::CanEnter(const std::vector<GraduatePtr>& graduates) const
{
    const auto isFree = [](const GraduatePtr& graduate) { return graduate && !graduate->Model().competition; };
    // Empty entries and graduates who compete elsewhere don't count. With a cap of 4 and the rival
    // already in, the list has to bring exactly three free graduates.
    return !HasStarted() && CanAffordCompetition() &&
        std::ssize(_model.competitors) + std::ranges::count_if(graduates, isFree) == _model.competitorCap;
}

bool CompetitionController::Enter(const std::vector<GraduatePtr>& graduates)
{
    if (!CanEnter(graduates))
        return false;
    _save->SaveAfter([&] { // it runs on while the game is closed, in whatever way
        // All are added before the start, since StartCompetition refuses while a place is free.
        for (const GraduatePtr& graduate : graduates)
            if (graduate)
                AddCompetitor(graduate);
        if (StartCompetition())
            _statistics->SetParticipatedCompetitions(_statistics->GetParticipatedCompetitions() + 1);
    });
    return true;
}

bool CompetitionController::StartCompetition()
{
    // SpendMoney stands last in the chain, so nothing is paid for a competition that has started
    // or isn't full.
    if (HasStarted() || std::ssize(_model.competitors) != _model.competitorCap ||
        !_currency->SpendMoney(_model.cost, "", eCurrencyConcept::CompetitionEntryCost))
        return false;
    _model.startTimestamp = _clock->Time();
    // HasStarted tests for exactly this sum, so whoever moves one of the two times has to move the
    // other as well.
    _model.endTimestamp = _model.startTimestamp + _model.duration;
    _system->onCompetitionStarted(*this);
    return true;
}

std::optional<int> CompetitionController::TierOf(const GraduateController& competitor) const
{
    const auto highScore = static_cast<float>(_model.highScore);
    // The first tier within reach is taken. With a high score of 200 and a difference of 0.1, that
    // tier needs 180 points or more.
    for (int tier = 0; tier < std::ssize(_row.tiersScoreDiff); ++tier)
        if (highScore - _row.tiersScoreDiff[tier] * highScore <= static_cast<float>(competitor.Model().score))
            return tier;
    return std::nullopt;
}

double CompetitionController::CalculatePrizeFor(const GraduateController& competitor) const
{
    const std::optional<int> tier = TierOf(competitor);
    // The tier is an index into the other list too, which Describe requires to be of the same
    // length.
    return tier ? _model.prize * _row.tiersPrizePercent[*tier] : 0;
}

double CompetitionController::GetPrizeForCompetitor(const std::string& id) const
{
    const GraduatePtr* competitor = _model.competitors.Find(id);
    return competitor ? CalculatePrizeFor(**competitor) : 0;
}

int CompetitionController::GetVirtualPosition(const GraduateController& competitor) const
{
    return TierOf(competitor).value_or(static_cast<int>(_model.competitors.size()));
}

std::vector<const GraduateController*> CompetitionController::OwnCompetitors() const
{
    std::vector<const GraduateController*> graduates;
    for (const auto& [id, competitor] : _model.competitors)
        if (id.find(CompetitionFactory::CPU_COMPETITOR_ID) == id.npos)
            graduates.push_back(competitor.get());
    return graduates;
}

double CompetitionController::OwnPrize() const
{
    double best = 0;
    for (const GraduateController* graduate : OwnCompetitors())
        best = std::max(best, CalculatePrizeFor(*graduate));
    return best;
}

int CompetitionController::OwnPosition() const
{
    int best = NO_POSITION;
    for (const GraduateController* graduate : OwnCompetitors())
        best = std::min(best, GetVirtualPosition(*graduate));
    return best;
}

std::optional<double> CompetitionController::ClaimPrize(const std::string& id)
{
    const GraduatePtr competitor = HasFinished() ? PopCompetitor(id) : nullptr;
    if (!competitor)
        return std::nullopt;
    // This still works after the pop, since the score stays with the graduate and the high score
    // with the competition.
    const double prize = CalculatePrizeFor(*competitor);
    // Once the last graduate has claimed, the rival alone is left and goes too. It is erased
    // directly, so onCompetitorLeaves isn't raised for it.
    if (_model.competitors.size() == 1)
        _model.competitors.erase(CompetitionFactory::CPU_COMPETITOR_ID); // a graduate waits for its own prize
    _system->onPrizeClaimed(*this, *competitor, prize);
    return prize;
}
} // namespace Quendel
