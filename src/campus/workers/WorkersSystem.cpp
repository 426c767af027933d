/*
 * Keeps the staff in two indexes, the controllers by person id and the ids by type, which Hire and
 * Dismiss change together. Buy and EnsureMinWorkersAreHired both end in Hire, with and without
 * payment. A teacher with an exchange id leaves by a longer way through FireTeacher: it sends a
 * noted call, and the handler that Initialize defines dismisses them when the answer comes.
 */
#include "campus/workers/WorkersSystem.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/money/CurrencyService.h"
#include "campus/workers/ChefService.h"
#include "campus/workers/JanitorService.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/workers/WorkerSpawnServices.h"
#include "engine/data/Text.h"
#include "game-data/GameStaticModel.h"
#include "game-data/save/NotedCalls.h"
#include "server-client/CallFactory.h"
#include "services/calls/ModelCall.h"

#include <stdexcept>

namespace Quendel
{
namespace
{
struct CallTeacherExchange : ModelCall
{
    CallTeacherExchange() : ModelCall("Teacher/Exchange", {Fills::player}) {}

    static constexpr auto kind = "teacher exchange";

    void SetId(const std::string& exchangeId) { AddParameter("id", exchangeId); }
    void SetRarity(eRarityType rarity) { AddParameter("rarity", ToLower(NameOf(rarity))); }
};
} // namespace

void WorkersSystem::Inject(Container& container)
{
    _services = &container;
}

void WorkersSystem::Initialize()
{
    // The handler gets an exchange id and not a teacher, because a noted call can be answered
    // after a restart, when the teacher has to be found again among those loaded.
    _services->Get<NotedCalls>().Define<CallTeacherExchange>(CallTeacherExchange::kind,
        [this](CallTeacherExchange&, const std::string& exchangeId) { OnTeacherExchanged(exchangeId); });
}

DefaultWorkerSpawnService& WorkersSystem::GetSpawnService(eWorkerType type) const
{
    switch (type)
    {
    case eWorkerType::Teacher: return _services->Get<TeacherSpawnService>();
    case eWorkerType::Chef: return _services->Get<ChefSpawnService>();
    case eWorkerType::Janitor: return _services->Get<JanitorSpawnService>();
    // Unknown ends here. Hire asks for the service first, so it throws before anything is listed.
    default: throw std::invalid_argument("A worker is a teacher, a chef or a janitor.");
    }
}

bool WorkersSystem::CanBuy(eWorkerType type) const
{
    // Exactly the price is enough: at a price of 100, 100 will do and 99 will not.
    return !IsWorkersCountAtMax(type) && _services->Get<CurrencyService>().MoneyAmount() >= RowOf(type).initialMoney;
}

bool WorkersSystem::Buy(eWorkerType type)
{
    // The money goes before the hire, so a payment that fails leaves the staff as it was. At the
    // limit, SpendMoney is not even called.
    if (!CanBuy(type) ||
        !_services->Get<CurrencyService>().SpendMoney(
            RowOf(type).initialMoney, "Workers", eCurrencyConcept::WorkerHire))
        return false;
    Hire(type);
    return true;
}

WorkerController& WorkersSystem::Hire(eWorkerType type, const StatModels& stats, int visualId, int nameId)
{
    WorkerController& worker = GetSpawnService(type).Spawn(type, stats, visualId, nameId);
    // Both indexes are filled before the event, so that a listener already finds the worker in the
    // counts and lists.
    _workersInScene[worker.Id()] = &worker;
    _idsByType[type].push_back(worker.Id());
    onWorkerHired(worker);
    return worker;
}

void WorkersSystem::Fire(eWorkerType type)
{
    // Does not ask CanFire: a caller who wants to keep the last worker has to check that first.
    if (GetWorkersHiredCount(type) > 0)
        Dismiss(*GetWorkers(type).front());
}

void WorkersSystem::FireTeacher(TeacherController& teacher)
{
    if (!teacher.Model().HasExangeId())
        return Dismiss(teacher);
    // The failure callback keeps its own copy of the id and no reference to the teacher, who may
    // be gone when it runs.
    const std::string exchangeId = teacher.Model().exchangeId;
    const auto call = _services->Get<CallFactory>().Create<CallTeacherExchange>();
    call->SetId(exchangeId);
    call->SetRarity(teacher.Rarity());
    _services->Get<NotedCalls>().Send(
        CallTeacherExchange::kind, exchangeId, call, this, {}, [=, this] { onTeacherExchangedFail(exchangeId); });
}

bool WorkersSystem::IsExchangeUnanswered(const TeacherController& teacher) const
{
    return _services->Get<NotedCalls>().IsNoted(CallTeacherExchange::kind, teacher.Model().exchangeId);
}

void WorkersSystem::OnTeacherExchanged(const std::string& exchangeId)
{
    // Listeners are told while the teacher is still listed. If nobody has the id any more, the
    // event is all that happens.
    onTeacherExchanged(exchangeId);
    if (TeacherController* teacher = FindTeacherByExchangeId(exchangeId))
        Dismiss(*teacher);
}

void WorkersSystem::Dismiss(WorkerController& worker)
{
    // Erasing doubles as the test for being listed, so a second dismissal neither despawns nor
    // announces the worker again.
    if (!_workersInScene.erase(worker.Id()))
        return;
    // The id has to leave this list too, because All looks up each listed id with at(), which
    // throws for one that the map lacks.
    std::erase(_idsByType[worker.Type()], worker.Id());
    GetSpawnService(worker.Type()).Despawn(worker);
    onWorkerFired(worker);
}

void WorkersSystem::EnsureMinWorkersAreHired()
{
    // Only tops up: with an initialAmount of 2 and one already hired it hires one more, and a
    // second call hires nobody.
    for (const eWorkerType type : {eWorkerType::Teacher, eWorkerType::Chef, eWorkerType::Janitor})
        while (GetWorkersHiredCount(type) < RowOf(type).initialAmount)
            Hire(type);
}

const TavrinPeopleStaticModel& WorkersSystem::RowOf(eWorkerType type) const
{
    const std::string id = _services->Get<PeopleTypeConversionService>().ConvertToStaticModelId(ToPeopleType(type));
    return _services->Get<GameStaticModel>().Require<TavrinPeopleStaticModel>(id);
}

int WorkersSystem::GetWorkersHiredCount(eWorkerType type) const
{
    const std::vector<int>* ids = _idsByType.Find(type);
    return ids ? static_cast<int>(ids->size()) : 0;
}

int WorkersSystem::GetMaxWorkersCount(eWorkerType type) const
{
    const BonusRuntimeModel& bonuses = _services->Get<BonusRuntimeModel>();
    // The bonus is added to the row's limit and is asked for by the type's name: a limit of 3 and
    // a bonus of 2 for "Chef" make 5.
    return RowOf(type).initialMaxAmount +
        BonusRuntimeModel::GetBonusAdditive(bonuses.WorkersMaxCapacityBonus, std::string(NameOf(type)));
}

// The cast is unchecked, so the caller must pair the class with its type, as Teachers does with
// TeacherController and Teacher.
template <class Controller>
std::vector<Controller*> WorkersSystem::All(eWorkerType type) const
{
    std::vector<Controller*> workers;
    if (const std::vector<int>* ids = _idsByType.Find(type))
        for (const int id : *ids)
            workers.push_back(static_cast<Controller*>(_workersInScene.at(id)));
    return workers;
}

std::vector<WorkerController*> WorkersSystem::GetWorkers(eWorkerType type) const
{
    return All<WorkerController>(type);
}

std::vector<TeacherController*> WorkersSystem::Teachers() const
{
    return All<TeacherController>(eWorkerType::Teacher);
}

TeacherController* WorkersSystem::FindTeacherByExchangeId(const std::string& exchangeId) const
{
    for (TeacherController* teacher : Teachers())
        if (teacher->Model().HasExangeId() && teacher->Model().exchangeId == exchangeId)
            return teacher;
    return nullptr;
}

std::vector<ChefController*> WorkersSystem::Chefs() const
{
    return All<ChefController>(eWorkerType::Chef);
}

std::vector<JanitorController*> WorkersSystem::Janitors() const
{
    return All<JanitorController>(eWorkerType::Janitor);
}

void InstallWorkers(Container& container)
{
    container.Bind<TeacherSpawnService>();
    container.Bind<JanitorSpawnService>();
    container.Bind<JanitorService>();
    container.Bind<ChefSpawnService>();
    container.Bind<ChefDistributionService>();
    container.Bind<ChefService>();
    container.Bind<WorkersSystem>();
    container.Bind<TeachingManagementService>();
}
} // namespace Quendel
