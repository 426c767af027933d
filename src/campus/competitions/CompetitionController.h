#pragma once

#include "campus/competitions/CompetitionGenerator.h"
#include "campus/graduates/GraduateController.h"
#include "engine/data/OrderedMap.h"
#include "engine/objects/Service.h"

#include <optional>

namespace Quendel
{
class CompetitionSystem;
class CurrencyService;
class ServerTimeController;

struct CompetitionModel
{
    int startTimestamp = 0; // on the server's clock; both are 0 until it starts
    int endTimestamp = 0;
    int duration = 0; // seconds
    eCompetitionType type = eCompetitionType::unknown;
    std::vector<eStatType> mainStats; // the subjects it favours; the player enters one graduate for each
    double cost = 0;
    double prize = 0;
    float difficulty = 0;
    int userPrestige = 0; // when it was made
    int competitorCap = 0; // as many as it needs to start, the rival among them
    OrderedMap<std::string, GraduatePtr> competitors; // by id, in the order in which they came
    int highScore = 0; // of all who were ever in it
};

/// One competition: open, then running, then finished until its prize is collected.
class CompetitionController : public Service
{
public:
    CompetitionController(CompetitionModel model, const CompetitionGeneratorStaticModel& row)
        : _model(std::move(model)), _row(row)
    {}

    /// Keeps an open one from the clean-up, while the player chooses whom to enter. It isn't saved.
    bool PreventDelete = false;

    CompetitionModel& Model() { return _model; }
    const CompetitionModel& Model() const { return _model; }

    bool HasStarted() const { return _model.endTimestamp == int64_t{_model.startTimestamp} + _model.duration; }
    /// From the second after its end.
    bool HasFinished() const;
    /// Of a running one; never below 0.
    int SecondsLeft() const;
    bool CanAffordCompetition() const;

    /// Nothing happens if it is full, or if the graduate competes already.
    void AddCompetitor(const GraduatePtr& competitor);
    /// None if nobody here has that id. The high score stays.
    GraduatePtr PopCompetitor(const std::string& id);
    void PopAllCompetitors();
    int CalculatePoints(const GraduateController* competitor) const;
    void RefreshRanking();

    /// Only if it is full and can be afforded. Charges nothing: who starts it pays its cost.
    void StartCompetition();

    double CalculatePrizeFor(const GraduateController& competitor) const;
    /// 0 if nobody here has that id.
    double GetPrizeForCompetitor(const std::string& id) const;
    /// The best tier that it reaches, from 0; the number of competitors if it reaches none.
    int GetVirtualPosition(const GraduateController& competitor) const;
    /// Lets one competitor go, and says what it has won. None before the end. Pays nothing.
    std::optional<double> ClaimPrize(const std::string& id);

private:
    void Inject(Container& container) override;
    std::optional<int> TierOf(const GraduateController& competitor) const;

    ServerTimeController* _clock = nullptr;
    CurrencyService* _currency = nullptr;
    CompetitionSystem* _system = nullptr;

    CompetitionModel _model;
    const CompetitionGeneratorStaticModel& _row;
};
} // namespace Quendel
