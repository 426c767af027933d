#pragma once

#include "campus/money/GemsJob.h"
#include "campus/research/InvestigationModel.h"
#include "engine/data/OrderedMap.h"

namespace Quendel
{
class CurrencyService;
class InvestigationSystem;
class ITimeProvider;
class Localization;
class StatisticsSystem;

/// One research of the tree. It runs in real seconds, so also while the game is closed.
class InvestigationController : public Referable
{
public:
    InvestigationController(const TavrinInvestigationStaticModel& row, InvestigationSystem& system);

    const InvestigationModel& Model() const { return _model; }
    /// None if its row names no bonus that exists.
    const BonusController* Bonus() const { return _bonus.Get(); }
    std::string Name() const;
    /// With a {0} for the value of the bonus.
    std::string Description() const;

    std::vector<InvestigationController*> Parents, Childs;
    void AddParent(InvestigationController& parent);

    /// The seconds that are left; below 0 once the end has passed.
    int TimeProgress() const;
    /// From 0 to 1, while it runs.
    float Progress() const;

    /// With that much money. Doesn't look whether another research runs.
    bool CanBeInvestigated(double money) const;
    /// Of the next level.
    bool MeetTheRequiments() const;
    /// False, and nothing happens, unless it can be investigated and no research runs: there is one lab.
    [[nodiscard]] bool BuyLevel();
    /// If it lacks nothing but the lab, the research that runs there. Otherwise none.
    InvestigationController* WaitsFor() const;
    /// For free, and whatever else runs.
    void StartLevelUp();
    /// Does nothing at the last level.
    void FinishLevelUp();
    void Tick();
    /// Leaves the tree, and takes its bonus along.
    void Dispose();

    void Load(const InvestigationSaveModel& saved);
    InvestigationSaveModel Save() const;

private:
    void UpdateBonus();

    InvestigationSystem& _system;
    InvestigationModel _model;
    Ref<BonusController> _bonus;
};

/// All research, in the order of its table.
class InvestigationSystem : public Service
{
public:
    using Filter = std::function<bool(const InvestigationController&)>;

    /// For a level without time it comes after the finish.
    Event<InvestigationController> onInvestigationStartedLeveling;
    /// The level has risen; the bonus follows after this.
    Event<InvestigationController> onInvestigationFinishedLeveling;

    void Initialize();
    /// Withdraws the bonuses.
    void Dispose();
    void Tick();

    std::vector<InvestigationController*> Investigations() const;
    /// None if there is no such research.
    InvestigationController* Find(std::string_view id) const;
    InvestigationController* FindFirst(const Filter& matches) const;
    std::vector<InvestigationController*> FindAll(const Filter& matches) const;
    /// The one that runs, or none.
    InvestigationController* IsAnyInvestigationLeveling() const;
    void RemoveInvestigation(const std::string& id);

    void Load(const InvestigationSystemSaveModel& saved);
    InvestigationSystemSaveModel Save() const;

private:
    friend class InvestigationController;

    void Inject(Container& container) override;
    void LinkTree();

    CurrencyService* _purse = nullptr;
    GameStaticModel* _staticModel = nullptr;
    BonusSystem* _bonusSystem = nullptr;
    StatisticsSystem* _statistics = nullptr;
    ITimeProvider* _time = nullptr;
    Localization* _texts = nullptr;
    OrderedMap<std::string, std::unique_ptr<InvestigationController>> _investigations;
};

/// The level that it works on.
GemsJob JobOf(InvestigationController& research);

void InstallResearch(Container& container);
} // namespace Quendel
