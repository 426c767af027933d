/*
 * Holds a person's stats and lets them drift with the game's time. Initialize makes a controller
 * for each accepted row of the table. OnUnifiedTimeElapsed turns the time since its last call into
 * hours for Drift, which hands whole points to SetValue, where a value is clamped and crossings of
 * the threshold are told. The methods by kind go through Find with the kind's lower-case id.
 */
#include "campus/stats/Stats.h"

#include "campus/stats/PeopleStatsGenerators.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"

#include <cmath>

namespace Quendel
{
namespace
{
int Clamped(int64_t value, int maxValue)
{
    // The lower bound is applied last, so even a negative maximum gives 0, where std::clamp would
    // be undefined.
    return static_cast<int>(std::max<int64_t>(0, std::min<int64_t>(value, maxValue)));
}
} // namespace

void StatController::SetValue(int64_t value)
{
    // Both sides are noted before the write. With a threshold of 20, 21 to 19 is told, but 21 to
    // 20 and then 19 is not.
    const bool wasBelow = IsBelowThreshold(), wasAbove = IsAboveThreshold();
    _model.value = Clamped(value, MaxValue());
    if (wasBelow && IsAboveThreshold())
        _owner->onStatAboveThreshold(*this);
    else if (wasAbove && IsBelowThreshold())
        _owner->onStatBelowThreshold(*this);
}

void StatController::Drift(float hours, bool regenerating)
{
    const StatStaticModel& row = *_model.staticModel;
    const float rate = regenerating ? row.deltaRegenerationPerHour : row.deltaPerHour;
    if (rate == 0)
        return;
    const float amount = hours * rate + _fraction;
    const float whole = std::floor(amount);
    // Rounding down keeps the fraction from 0 to 1 for losses too: -0.5 becomes -1 and a fraction
    // of 0.5, and the next -0.5 then costs nothing. It is stored before SetValue, whose listeners
    // may remove this controller.
    _fraction = amount - whole;
    if (whole != 0)
        SetValue(Value() + static_cast<int64_t>(whole));
}

void StatsService::Inject(Container& container)
{
    container.Fill(_staticModels, _random);
}

void StatsService::Initialize(int currentUnifiedTime, int minInitialValue, bool random)
{
    _stats.clear();
    for (const StatStaticModel* row : _staticModels->Stats())
    {
        // Find sees the rows added so far, so the first row with an id wins.
        if (row->id.empty())
            LogError("#Stats Service# Empty stat definition ID. Ignoring it.");
        else if (Find(row->id))
            LogError("#Stats Service# Stat definition ID " + row->id + " repeated. Ignoring it.");
        else if (random && minInitialValue < row->maxValue)
            _stats.emplace_back(StatModel{row, _random->Integer(minInitialValue, row->maxValue)}, *this);
        else
            _stats.emplace_back(StatModel{row, minInitialValue}, *this);
    }
    _lastTime = currentUnifiedTime;
}

std::vector<std::string> StatsService::StatTypes() const
{
    std::vector<std::string> ids;
    for (const StatController& stat : _stats)
        ids.push_back(stat.ID());
    return ids;
}

const StatController* StatsService::Find(std::string_view id) const
{
    const auto found = std::ranges::find(_stats, id, &StatController::ID);
    return found == _stats.end() ? nullptr : &*found;
}

void StatsService::OnUnifiedTimeElapsed(int unifiedTime)
{
    // The clock moves on even while paused, so paused time is dropped and not made up for later.
    const int lastTime = std::exchange(_lastTime, unifiedTime);
    if (lastTime < 0 || Paused)
        return;
    const int minutes = TimeService::ToMinutes(TimeService::CalculateDuration(lastTime, unifiedTime));
    const float passed = static_cast<float>(minutes) / TimeService::MINUTES_IN_HOUR;

    const Ref<StatsService> alive = this; // who hears of a threshold may send the person away
    // The size is read anew each time, as a listener may also call Dispose.
    for (size_t i = 0; alive && i < _stats.size(); ++i)
        _stats[i].Drift(passed, Regenerating);
}

const StatController* TavrinStatsService::GetStat(eStatType type) const
{
    const StatController* stat = Find(ToStringLower(type));
    if (!stat)
        LogError("No stat with id " + ToStringLower(type) + " found in stats collection.");
    return stat;
}

int TavrinStatsService::GetStatValue(eStatType type) const
{
    const StatController* stat = GetStat(type);
    return stat ? stat->Value() : 0;
}

void TavrinStatsService::SetStat(eStatType type, int value)
{
    if (StatController* stat = GetStat(type))
        stat->SetValue(value);
}

void TavrinStatsService::ModifyStat(eStatType type, int delta)
{
    // Widened before adding, because a value of 21 plus INT_MAX would overflow an int; SetValue
    // then clamps the sum.
    if (StatController* stat = GetStat(type))
        stat->SetValue(int64_t{stat->Value()} + delta);
}

void TavrinStatsService::SetStatDelta(eStatType type, int deltaPoints)
{
    if (StatController* stat = GetStat(type); stat && stat->_model.deltaPoints)
        stat->_model.deltaPoints = deltaPoints;
}

void TavrinStatsService::OverrideAsTeacherStat(eStatType type, const StatModel& model)
{
    // Find, unlike GetStat, logs nothing if the table lacks the stat. The fraction gathered so far
    // stays.
    if (StatController* stat = Find(ToStringLower(type)))
        stat->_model = TeacherStatModel(
            *model.staticModel, Clamped(model.value, model.staticModel->maxValue), model.deltaPoints.value_or(0));
}

void InstallStats(Container& container)
{
    container.Bind<TavrinStatStaticModelsService>();
    container.Bind<StudentStatsGenerator>();
    container.Bind<TeacherStatsGenerator>();
}
} // namespace Quendel
