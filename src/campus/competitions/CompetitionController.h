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
class SaveService;
class ServerTimeController;
class TavrinStatisticsFacade;

/// How hard a competition is, in the words that the player reads.
enum class eDifficulty
{
    low,
    medium,
    high,
    very_high,
};

inline std::vector<std::string_view> Names(eDifficulty)
{
    return {"low", "medium", "high", "very_high"};
}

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

    eDifficulty DifficultyLevel() const;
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

    /// They and those who are in it make it full, none of them competes yet, and the money is there. A free place may
    /// be among them.
    bool CanEnter(const std::vector<GraduatePtr>& graduates) const;
    /// Adds them, pays, starts it and saves. False, and nothing happens, unless that CanEnter.
    [[nodiscard]] bool Enter(const std::vector<GraduatePtr>& graduates);
    /// Pays its cost. False, and nothing happens, unless it is full and can be afforded.
    [[nodiscard]] bool StartCompetition();

    double CalculatePrizeFor(const GraduateController& competitor) const;
    /// 0 if nobody here has that id.
    double GetPrizeForCompetitor(const std::string& id) const;
    /// The best tier that it reaches, from 0; the number of competitors if it reaches none.
    int GetVirtualPosition(const GraduateController& competitor) const;
    /// The player's, in the order in which they were entered.
    std::vector<const GraduateController*> OwnCompetitors() const;
    // Only the best of them counts: 0 and NO_POSITION if none is in it.
    double OwnPrize() const;
    int OwnPosition() const;
    static constexpr int NO_POSITION = 100;
    /// Lets one competitor go, and says what it has won by itself. None before the end. Pays nothing: the player
    /// collects a whole competition, with CompetitionSystem::Collect.
    std::optional<double> ClaimPrize(const std::string& id);

private:
    void Inject(Container& container) override;
    std::optional<int> TierOf(const GraduateController& competitor) const;

    ServerTimeController* _clock = nullptr;
    CurrencyService* _currency = nullptr;
    SaveService* _save = nullptr;
    TavrinStatisticsFacade* _statistics = nullptr;
    CompetitionSystem* _system = nullptr;

    CompetitionModel _model;
    const CompetitionGeneratorStaticModel& _row;
};
} // namespace Quendel
