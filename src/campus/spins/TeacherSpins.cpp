#include "campus/spins/TeacherSpins.h"

#include "campus/people/TavrinPeopleModel.h"
#include "campus/profile/PlayerInfo.h"
#include "campus/stats/StatsGenerator.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "game-data/GameStaticModel.h"
#include "game-data/save/SaveService.h"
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

    void SetSpin(const std::string& id) { AddParameter("spin", id); }

    TavrinGachaSpinSystem::Prizes prizes;

    void Describe(Fields& fields) override { ModelCall::Describe(fields("prizes", prizes)); }
};

using CallSpinLaunchForFree = WithCommand<CallLaunchTeacherSpin, "/Spin/LaunchForFree">;
} // namespace

eGachaRarity TavrinGachaSpinStaticModel::Rarity() const
{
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
    GachaSpinSystem::Inject(container);
    container.Fill(_user, _statsGenerator, _statRows, _workers, _save);
}

bool TavrinGachaSpinSystem::CanBeLaunchedForFree(const std::string& spinId) const
{
    const auto* spin = _staticModel->Find<TavrinGachaSpinStaticModel>(spinId);
    return spin && spin->freeLaunch;
}

int TavrinGachaSpinSystem::RemainingTimeToFreeLaunch(const std::string& spinId) const
{
    if (!CanBeLaunchedForFree(spinId))
        return INT_MAX;
    const int* freeAgain = _user->freeSpins.Find(spinId);
    return freeAgain && *freeAgain > _serverTime->Time() ? *freeAgain - _serverTime->Time() : 0;
}

template <class Call>
void TavrinGachaSpinSystem::Launch(
    const std::string& spinId, OnTeacherSpinSuccess onSuccess, OnSpinError onError, bool handleResponse)
{
    const auto* spin = _staticModel->Find<TavrinGachaSpinStaticModel>(spinId);
    if (const auto refusal = FindRefusal(spin, spin && spin->freeLaunch))
        return onError(*refusal);
    const auto call = _callFactory->Create<Call>();
    call->SetSpin(spinId);
    const auto onOk = [=, this](CallLaunchTeacherSpin& launched) {
        if (handleResponse)
            OnTeacherSpinLaunched(launched.prizes);
        onSuccess(launched.prizes);
    };
    call->Call(this, onOk, [onError] { onError(ErrorCodes::ResultCallError); });
}

void TavrinGachaSpinSystem::LaunchTeacherSpin(
    const std::string& spinId, OnTeacherSpinSuccess onSuccess, OnSpinError onError, bool handleResponse)
{
    Launch<CallLaunchTeacherSpin>(spinId, onSuccess, onError, handleResponse);
}

void TavrinGachaSpinSystem::LauchSpinForFree(
    const std::string& spinId, OnTeacherSpinSuccess onSuccess, OnSpinError onError, bool handleResponse)
{
    if (!CanBeLaunchedForFree(spinId))
        return onError(ErrorCodes::SpinNotFound);
    Launch<CallSpinLaunchForFree>(spinId, onSuccess, onError, handleResponse);
}

void TavrinGachaSpinSystem::OnTeacherSpinLaunched(const Prizes& prizes)
{
    for (const TeacherGachaPrizeModel& prize : prizes)
        if (!prize.exchangeId.empty())
            Hire(prize);
    _save->Save();
}

/// The teacher gets the wage that they ask for.
void TavrinGachaSpinSystem::Hire(const TeacherGachaPrizeModel& prize)
{
    using Rows = TavrinStatStaticModelsService;
    StatModels stats = _statsGenerator->GenerateStats(eTavrinPeopleType::Teacher, prize.json);
    const int wage = stats[Rows::STAT_CACHE_ID].value;
    stats[Rows::STAT_SALARY_ID] = {_statRows->FindStatStaticModel(Rows::STAT_SALARY_ID), wage};
    static_cast<TeacherController&>(_workers->Hire(eWorkerType::Teacher, stats)).Model().exchangeId = prize.exchangeId;
}

void InstallSpins(Container& container)
{
    container.Bind<TavrinGachaSpinSystem, GachaSpinSystem>();
}
} // namespace Quendel
