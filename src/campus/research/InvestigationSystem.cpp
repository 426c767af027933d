/*
 * Runs the research tree: builds a controller for each static row, links parents and children,
 * sells levels, and finishes them as the clock passes their end. A purchase goes from BuyLevel
 * through StartLevelUp to the model, and Tick later calls FinishLevelUp, which raises the level,
 * tells the listeners and updates the bonus. Controllers reach the purse, clock, statistics and
 * bonuses through the system that owns them, so Inject must have filled it before Initialize
 * creates them. Load expects the tree to be built, since it looks its records up there.
 */
#include "campus/research/InvestigationSystem.h"

#include "campus/money/CurrencyService.h"
#include "campus/research/ScheduleUnlocks.h"
#include "campus/statistics/Statistics.h"
#include "core-runtime/time/TimeProvider.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/platform/Localization.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>

namespace Quendel
{
// The bonus gets _model as its level provider, so _model has to stay declared before _bonus and
// live as long as the bonus does.
InvestigationController::InvestigationController(const TavrinInvestigationStaticModel& row, InvestigationSystem& system)
    : _system(system), _model(row), _bonus(system._bonusSystem->Create(row.Bonus, _model))
{
    if (!_bonus && !row.Bonus.empty())
        LogError("The research " + row.Id + " names the unknown bonus " + row.Bonus);
}

std::string InvestigationController::Name() const
{
    return _system._texts->Get(_model.Id() + "_NAME", "INVESTIGATIONS");
}

std::string InvestigationController::Description() const
{
    return _system._texts->Get(_model.Id() + "_DESC", "INVESTIGATIONS");
}

// Links both directions with raw pointers; Dispose undoes both.
void InvestigationController::AddParent(InvestigationController& parent)
{
    Parents.push_back(&parent);
    parent.Childs.push_back(this);
}

int InvestigationController::TimeProgress() const
{
    return _model.TimeFinishLevelUp - _system._time->Time();
}

float InvestigationController::Progress() const
{
    const int duration = _model.LevelUpTime(_model.Level + 1);
    // Avoids a division by zero for levels that take no time.
    if (duration <= 0)
        return 1;
    // With 60 seconds in all and 45 left this gives 1 - 45/60 = 0.25. The clamp holds it at 1 once
    // the end has passed and the time left is negative.
    return std::clamp(1 - static_cast<float>(TimeProgress()) / static_cast<float>(duration), 0.f, 1.f);
}

bool InvestigationController::CanBeInvestigated(double money) const
{
    // The prerequisites come last: GetPrerequisites may log an error, and at the last level there
    // is no next one to ask about.
    return !_model.IsAtMaxLevel() && !_model.IsLeveling && money >= _model.LevelUpCost() && MeetTheRequiments();
}

bool InvestigationController::MeetTheRequiments() const
{
    return _system._statistics->Unmet(_model.GetPrerequisites()).empty();
}

bool InvestigationController::BuyLevel()
{
    CurrencyService& purse = *_system._purse;
    // SpendMoney stands last, so money is taken after the other conditions have passed, and a
    // failed payment starts nothing.
    if (_system.IsAnyInvestigationLeveling() || !CanBeInvestigated(purse.MoneyAmount()) ||
        !purse.SpendMoney(_model.LevelUpCost(), "", eCurrencyConcept::ZoneUpgrade))
        return false;
    StartLevelUp();
    return true;
}

InvestigationController* InvestigationController::WaitsFor() const
{
    // A research that is itself running fails CanBeInvestigated, so it isn't reported as waiting
    // for itself.
    return CanBeInvestigated(_system._purse->MoneyAmount()) ? _system.IsAnyInvestigationLeveling() : nullptr;
}

void InvestigationController::StartLevelUp()
{
    if (_model.IsAtMaxLevel())
        return;
    // A level without time skips StartLeveling, so IsLeveling isn't set and no Tick is needed to
    // complete it.
    if (_model.LevelUpTime(_model.Level + 1) == 0)
        FinishLevelUp();
    else
        _model.StartLeveling(_system._time->Time());
    _system.onInvestigationStartedLeveling(*this);
}

void InvestigationController::FinishLevelUp()
{
    if (_model.IsAtMaxLevel())
        return;
    // The level must rise before UpdateBonus, which decides by IsUnlocked. LevelUp also clears the
    // running flag, so listeners find this research idle.
    _model.LevelUp();
    _system.onInvestigationFinishedLeveling(*this);
    UpdateBonus();
}

void InvestigationController::Tick()
{
    // The comparison is strict: a finish time of 1060 still runs at 1060 and ends at 1061.
    if (_model.IsLeveling && TimeProgress() < 0)
        FinishLevelUp();
}

void InvestigationController::UpdateBonus()
{
    if (!_bonus)
        return;
    if (_model.IsUnlocked())
        _bonus->Apply();
    else
        _bonus->Remove();
}

void InvestigationController::Load(const InvestigationSaveModel& saved)
{
    _model.Load(saved);
    // More time left than the level takes can't be right. At 1000, a saved finish of 999999 for a
    // 60 second level restarts it, to end at 1060.
    if (_model.IsLeveling && TimeProgress() > _model.LevelUpTime(_model.Level + 1)) // the clock was turned back
        _model.StartLeveling(_system._time->Time());
    UpdateBonus();
}

InvestigationSaveModel InvestigationController::Save() const
{
    return {_model.Id(), _model.Level, _model.TimeFinishLevelUp, _model.IsLeveling};
}

void InvestigationController::Dispose()
{
    // Exchange empties the own list first and the loop walks the old one, while this controller is
    // erased from its neighbours' lists.
    for (InvestigationController* parent : std::exchange(Parents, {}))
        std::erase(parent->Childs, this);
    for (InvestigationController* child : std::exchange(Childs, {}))
        std::erase(child->Parents, this);
    _system._bonusSystem->Remove([this](const BonusController& bonus) { return &bonus == _bonus.Get(); });
}

void InvestigationSystem::Inject(Container& container)
{
    container.Fill(_purse, _staticModel, _bonusSystem, _statistics, _time, _texts);
}

void InvestigationSystem::Initialize()
{
    for (const auto& [key, row] : _staticModel->All<TavrinInvestigationStaticModel>())
    {
        // Looks by Id and not by the table's key, as two keys may carry the same Id. The later row
        // wins; the earlier controller is disposed first so that its bonus doesn't stay behind.
        if (InvestigationController* twin = Find(row->Id))
        {
            LogError("Overwriting existent investigation. Check statics for duplicated id: " + row->Id);
            twin->Dispose();
        }
        _investigations[row->Id] = std::make_unique<InvestigationController>(*row, *this);
    }
    // Linking waits until the rows are in, so a parent may stand below its child in the table.
    LinkTree();
}

void InvestigationSystem::LinkTree()
{
    for (const auto& [id, research] : _investigations)
        for (const std::string& parentId : research->Model().StaticModel.Parents)
            if (InvestigationController* parent = Find(parentId))
                research->AddParent(*parent);
            else
                LogError("Invalid parent in statics. Parent id =" + parentId + ". Child id =" + id + ".");
}

void InvestigationSystem::Dispose()
{
    // Disposing touches the lists of parents and children, so the controllers must still exist
    // until the last one is done; clear comes after.
    for (const auto& [id, research] : _investigations)
        research->Dispose();
    _investigations.clear();
}

void InvestigationSystem::RemoveInvestigation(const std::string& id)
{
    if (InvestigationController* research = Find(id))
        research->Dispose();
    _investigations.erase(id);
}

void InvestigationSystem::Tick()
{
    for (const auto& [id, research] : _investigations)
        research->Tick();
}

InvestigationController* InvestigationSystem::Find(std::string_view id) const
{
    const auto* found = _investigations.Find(id);
    return found ? found->get() : nullptr;
}

InvestigationController* InvestigationSystem::FindFirst(const Filter& matches) const
{
    for (const auto& [id, research] : _investigations)
        if (matches(*research))
            return research.get();
    return nullptr;
}

std::vector<InvestigationController*> InvestigationSystem::FindAll(const Filter& matches) const
{
    std::vector<InvestigationController*> found;
    for (const auto& [id, research] : _investigations)
        if (matches(*research))
            found.push_back(research.get());
    return found;
}

std::vector<InvestigationController*> InvestigationSystem::Investigations() const
{
    return FindAll([](const InvestigationController&) { return true; });
}

InvestigationController* InvestigationSystem::IsAnyInvestigationLeveling() const
{
    // StartLevelUp doesn't look at the lab, so more than one may run; this gives the first in
    // table order.
    return FindFirst([](const InvestigationController& research) { return research.Model().IsLeveling; });
}

void InvestigationSystem::Load(const InvestigationSystemSaveModel& saved)
{
    // A record with an unknown id is skipped with a warning and is missing from the next save.
    // Research without a record keeps its present state.
    for (const InvestigationSaveModel& record : saved.InvestigationSaveModels)
        if (InvestigationController* research = Find(record.Id))
            research->Load(record);
        else
            LogWarning("Trying to load data from an investigation not present in the statics. Id" + record.Id);
}

InvestigationSystemSaveModel InvestigationSystem::Save() const
{
    InvestigationSystemSaveModel saved;
    for (const auto& [id, research] : _investigations)
        saved.InvestigationSaveModels.push_back(research->Save());
    return saved;
}

GemsJob JobOf(InvestigationController& research)
{
    // Asked anew at each call: once the research is gone or idle, the time left reads 0 and
    // finishing does nothing.
    const auto running = [remembered = Ref<InvestigationController>(&research)] {
        return remembered && remembered->Model().IsLeveling ? remembered.Get() : nullptr;
    };
    // The id carries the level already reached, so work from level 1 to 2 on "A" is "research A
    // 1". The next level thereby gets another id.
    return {
        .id = "research " + research.Model().Id() + " " + std::to_string(research.Model().Level),
        .secondsLeft = [running] { return running() ? running()->TimeProgress() : 0; },
        .finish =
            [running] {
                if (running())
                    running()->FinishLevelUp();
            },
    };
}

void InstallResearch(Container& container)
{
    container.Bind<InvestigationSystem>();
    container.Bind<TavrinScheduleUnlockedProvider>();
}
} // namespace Quendel
