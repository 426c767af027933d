/*
 * Records reached goals in the preferences and reports them to the server, one plain call for a
 * goal plus one for each test dimension whose variant has been set up. On awaking, the service
 * announces the variants of a new player and leaves a mark for each. Reach later relies on those
 * marks, because a variant without one is left out of the reports. Goals and marks share one key
 * scheme, so both outlast a restart, and no call is waited for.
 */
#include "base-game/goals/GoalSystem.h"

#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "server-client/CallFactory.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"

namespace Quendel::Goals
{
namespace
{
constexpr int firstSessionSeconds = 300;

std::string GoalKey(const std::string& goalId)
{
    return "goal-" + goalId;
}

std::string SetupKey(const std::string& dimension)
{
    // For "price" this gives "goal-price-dimension-setup", which keeps the mark apart from the key
    // "price" that holds the variant itself.
    return GoalKey(dimension + "-dimension-setup");
}

struct CallGoalBase : CallBase
{
    using CallBase::CallBase;

    void SetVariant(const std::string& dimension, const std::string& variant)
    {
        AddParameter("dimension", dimension);
        AddParameter("variant", variant);
    }
};

using CallSetupDimension = WithCommand<CallGoalBase, "/Goal/SetupDimension">;

struct CallReach : CallGoalBase
{
    CallReach() : CallGoalBase("/Goal/Reach") {}

    void SetGoalId(const std::string& id) { AddParameter("goal_id", id); }
};
} // namespace

void InstallGoals(Container& container)
{
    container.Bind<GoalSystem>();
}

void GoalsSettings::Describe(Fields& fields)
{
    fields("dimensionsEnabled", dimensionsEnabled)("dimensions", dimensions);
}

void DummyDimensionBypassService::Inject(Container& container)
{
    _settings = &container.Get<Settings>().Get<GoalsSettings>();
}

void GoalSystem::Inject(Container& container)
{
    container.Fill(_preferences, _callFactory, _serverTime, _userModel, _dimensionBypassService);
    _settings = &container.Get<Settings>().Get<GoalsSettings>();
}

bool GoalSystem::Reach(const std::string& goalId)
{
    if (HasReached(goalId))
        return false;
    // The goal is marked before it is reported, so a second Reach returns false even while the
    // first reply is still outstanding.
    _preferences->SetInt(GoalKey(goalId), 1);
    Report(goalId);
    return true;
}

bool GoalSystem::HasReached(const std::string& goalId) const
{
    return _preferences->HasKey(GoalKey(goalId));
}

void GoalSystem::Report(const std::string& goalId)
{
    const auto create = [&] {
        const auto call = _callFactory->Create<CallReach>();
        call->SetGoalId(goalId);
        return call;
    };
    for (const std::string& dimension : GetDimensions())
        if (const std::string variant = GetVariant(dimension); !variant.empty())
        {
            const auto call = create();
            call->SetVariant(dimension, variant);
            call->Call(this);
        }
    // Goes out in any case, after those with a variant, so a goal is reported even when no
    // dimension applies.
    create()->Call(this);
}

void GoalSystem::SetupDimensions()
{
    if (!IsFirstSession())
        return;
    for (const std::string& dimension : GetDimensions())
    {
        const std::string variant = _preferences->GetString(dimension);
        // An empty variant is passed over without a mark, so one that is assigned later can still
        // be announced at another start within the first session.
        if (IsDimensionSetup(dimension) || variant.empty())
            continue;
        const auto call = _callFactory->Create<CallSetupDimension>();
        call->SetVariant(dimension, variant);
        call->Call(this);
        _preferences->SetInt(SetupKey(dimension), 1);
    }
}

bool GoalSystem::IsFirstSession() const
{
    // True at 299 seconds after the first session began, false at 300. The time is widened first,
    // so the subtraction is done in 64 bits.
    return int64_t{_serverTime->Time()} - _userModel->first_session < firstSessionSeconds;
}

std::vector<std::string> GoalSystem::GetDimensions() const
{
    return _dimensionBypassService->DimensionsEnabled() ? _settings->dimensions : std::vector<std::string>();
}

bool GoalSystem::IsDimensionSetup(const std::string& dimension) const
{
    return _preferences->HasKey(SetupKey(dimension));
}

std::string GoalSystem::GetVariant(const std::string& dimension) const
{
    return IsDimensionSetup(dimension) ? _preferences->GetString(dimension) : "";
}
} // namespace Quendel::Goals
