/*
 * Launches the spins that win teachers, for payment or for free, and hires the winners. Both
 * public launches end in the Launch template, where the type of the call decides the command and
 * the kind of note. With handleResponse the call is sent through the noted calls, and the handler
 * defined in Initialize hires from the reply. Initialize must therefore run before the first such
 * launch. Each launch also resets _isUnanswered, which tells the caller afterwards how a failure
 * came about.
 */
#include "campus/spins/TeacherSpins.h"

#include "campus/admission/StatsGenerator.h"
#include "campus/draft/TeachersHiring.h"
#include "campus/people/TavrinPeopleModel.h"
#include "campus/profile/PlayerInfo.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "game-data/GameStaticModel.h"
#include "game-data/save/NotedCalls.h"
#include "server-client/CallFactory.h"
#include "server-client/ErrorCodes.h"
#include "server-client/ServerTimeController.h"
#include "services/calls/ModelCall.h"

#include <algorithm>
#include <climits>

namespace Quendel
{
namespace
{
const StaticSection<TavrinGachaSpinStaticModel> spins("spins");

struct CallLaunchTeacherSpin : ModelCall
{
    explicit CallLaunchTeacherSpin(std::string command = "/Spin/Launch")
        : ModelCall(std::move(command), {Fills::player})
    {}

    static constexpr auto kind = "teacher spin";

    void SetSpin(const std::string& id) { AddParameter("spin", id); }

    TavrinGachaSpinSystem::Prizes prizes;

    void Describe(Fields& fields) override { ModelCall::Describe(fields("prizes", prizes)); }
};

// Derived from the paid call so that one handler and one success callback can take either reply.
struct CallSpinLaunchForFree : CallLaunchTeacherSpin
{
    CallSpinLaunchForFree() : CallLaunchTeacherSpin("/Spin/LaunchForFree") {}

    // Hides the base's kind. A paid and a free launch of the same spin are thus noted apart, and a
    // retry finds only the note of its own sort.
    static constexpr auto kind = "free teacher spin";
};
} // namespace

eGachaRarity TavrinGachaSpinStaticModel::Rarity() const
{
    // Numbers outside the enum go to its nearest end: -1 gives COMMON and 7 gives TOKENS.
    return std::clamp(static_cast<eGachaRarity>(rarity), eGachaRarity::COMMON, eGachaRarity::TOKENS);
}

void TavrinGachaSpinStaticModel::Describe(Fields& fields)
{
    GachaSpinStaticModel::Describe(fields);
    fields("rarity", rarity)("freeLaunch", freeLaunch)("freeLaunchInterval", freeLaunchInterval);
}

void TeacherGachaPrizeModel::Describe(Fields& fields)
{
    GachaPrizesModel::Describe(fields("exchangeId", exchangeId));
}

void TavrinGachaSpinSystem::Inject(Container& container)
{
    // The base fills the pointers it owns, such as the static model and the server's time, which
    // the methods here use too.
    GachaSpinSystem::Inject(container);
    container.Fill(_user, _statsGenerator, _hiring, _workers, _notedCalls);
}

void TavrinGachaSpinSystem::Initialize()
{
    const auto hire = [this](CallLaunchTeacherSpin& reply, const std::string&) { OnTeacherSpinLaunched(reply.prizes); };
    _notedCalls->Define<CallLaunchTeacherSpin>(CallLaunchTeacherSpin::kind, hire);
    _notedCalls->Define<CallSpinLaunchForFree>(CallSpinLaunchForFree::kind, hire);
}

bool TavrinGachaSpinSystem::CanBeLaunchedForFree(const std::string& spinId) const
{
    const auto* spin = _staticModel->Find<TavrinGachaSpinStaticModel>(spinId);
    // Only the row's flag counts here; the waiting time is left to RemainingTimeToFreeLaunch.
    return spin && spin->freeLaunch;
}

int TavrinGachaSpinSystem::RemainingTimeToFreeLaunch(const std::string& spinId) const
{
    if (!CanBeLaunchedForFree(spinId))
        return INT_MAX;
    const int* freeAgain = _user->freeSpins.Find(spinId);
    // The stored number is the moment when the spin is free again. A spin without an entry has no
    // wait.
    if (!freeAgain || *freeAgain <= _serverTime->Time())
        return 0;
    // The server cuts a longer wait in the same way: the clock was wrong.
    const int interval = _staticModel->Require<TavrinGachaSpinStaticModel>(spinId).freeLaunchInterval;
    // With an interval of 3600, a moment 5000 seconds ahead gives 3600, and one 200 seconds ahead
    // gives 200.
    return std::min(*freeAgain - _serverTime->Time(), interval);
}

template <class Call>
void TavrinGachaSpinSystem::Launch(
    const std::string& spinId, OnTeacherSpinSuccess onSuccess, OnSpinError onError, bool handleResponse)
{
    _isUnanswered = false;
    const auto* spin = _staticModel->Find<TavrinGachaSpinStaticModel>(spinId);
    // A note left by an earlier launch means that this one may already be paid for, so FindRefusal
    // is told so, just as it is for a spin with a free launch.
    const bool mayBePaid = _notedCalls->IsNoted(Call::kind, spinId);
    if (const auto refusal = FindRefusal(spin, mayBePaid || (spin && spin->freeLaunch)))
        return onError(*refusal);

    const auto call = _callFactory->Create<Call>();
    call->SetSpin(spinId);
    const auto onOk = [onSuccess](CallLaunchTeacherSpin& launched) { onSuccess(launched.prizes); };
    const auto onFail = [=, this] {
        // Asked only after the failure: a note that is still there means that no reply settled the
        // launch.
        _isUnanswered = _notedCalls->IsNoted(Call::kind, spinId);
        onError(ErrorCodes::ResultCallError);
    };
    if (handleResponse)
        _notedCalls->Send(Call::kind, spinId, call, this, onOk, onFail);
    else
        call->Call(this, onOk, onFail);
}

void TavrinGachaSpinSystem::LaunchTeacherSpin(
    const std::string& spinId, OnTeacherSpinSuccess onSuccess, OnSpinError onError, bool handleResponse)
{
    Launch<CallLaunchTeacherSpin>(spinId, onSuccess, onError, handleResponse);
}

void TavrinGachaSpinSystem::LauchSpinForFree(
    const std::string& spinId, OnTeacherSpinSuccess onSuccess, OnSpinError onError, bool handleResponse)
{
    // Reset here too, because the refusal below returns before Launch can do it, and the flag
    // would still speak of an earlier launch.
    _isUnanswered = false;
    if (!CanBeLaunchedForFree(spinId))
        return onError(ErrorCodes::SpinNotFound);
    Launch<CallSpinLaunchForFree>(spinId, onSuccess, onError, handleResponse);
}

void TavrinGachaSpinSystem::OnTeacherSpinLaunched(const Prizes& prizes)
{
    for (const TeacherGachaPrizeModel& prize : prizes)
        if (!prize.exchangeId.empty())
            Hire(prize);
}

/// The teacher gets the wage that they ask for.
void TavrinGachaSpinSystem::Hire(const TeacherGachaPrizeModel& prize)
{
    using Rows = TavrinStatStaticModelsService;
    StatModels stats = _statsGenerator->GenerateStats(eTavrinPeopleType::Teacher, prize.json);
    // The generated stats hold the wage as a plain value; the salary must be set from it before
    // Hire receives the stats.
    const int wage = stats[Rows::STAT_CACHE_ID].value;
    stats[Rows::STAT_SALARY_ID] = _hiring->GetSalaryStat(wage);
    // The cast relies on a hired worker of type Teacher having a TeacherController. The server's
    // id is put on the model after hiring, as it isn't among the stats.
    static_cast<TeacherController&>(_workers->Hire(eWorkerType::Teacher, stats)).Model().exchangeId = prize.exchangeId;
}

void InstallSpins(Container& container)
{
    container.Bind<TavrinGachaSpinSystem, GachaSpinSystem>();
}
} // namespace Quendel
