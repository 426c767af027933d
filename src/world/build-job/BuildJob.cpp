/*
 * Counts the work done on a construction, in seconds at factor 1. Each tick adds the frame time
 * multiplied by the current speed factor, so a change of speed affects only what is still to come.
 * Listeners hear of the start, the progress, the speed and the end.
 */
#include "world/build-job/BuildJob.h"

#include "engine/data/Fields.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
void BuildJobSaveModel::Describe(Fields& fields)
{
    fields("duration", duration)("timeElapsed", timeElapsed)("speedLevel", speedLevel);
}

BuildJobController::BuildJobController(
    std::vector<float> speedFactors, float duration, const IBuildJobBonusProvider* bonusProvider)
    : _speedFactors(std::move(speedFactors)), _duration(duration), _bonusProvider(bonusProvider)
{
    // Clamped and SpeedFactor both need at least one level to exist.
    if (_speedFactors.empty())
        _speedFactors = {1};
}

void BuildJobController::StartJob()
{
    _timeElapsed = 0;
    _isWorking = true;
    _speedLevel = 0;
    onBuildJobStarted();
}

void BuildJobController::Tick(float deltaTime)
{
    if (!_isWorking)
        return;
    _timeElapsed += static_cast<double>(SpeedFactor()) * deltaTime;
    if (_timeElapsed >= _duration)
        FinishJob();
    else
        onBuildJobUpdated(Progress());
}

void BuildJobController::FinishJob()
{
    // Nothing is announced for a job that has not started or is already over.
    if (!_isWorking)
        return;
    onBuildJobFinished();
    _speedLevel = 0;
    _isWorking = false;
    onBuildJobStarted.ForgetAll();
    onBuildJobUpdated.ForgetAll();
    onBuildJobSpeedChanged.ForgetAll();
    onBuildJobFinished.ForgetAll();
}

void BuildJobController::SetSpeedLevel(int speedLevel)
{
    _speedLevel = Clamped(speedLevel);
    onBuildJobSpeedChanged(_speedLevel);
}

BuildJobSaveModel BuildJobController::Save() const
{
    // Rounded up to its duration, a running job would count as done, and its level would never come.
    const float elapsed = static_cast<float>(_timeElapsed);
    // Just below 3600 the next float is about 3599.99976, which Load still takes for unfinished.
    return {_duration, _isWorking ? std::min(elapsed, std::nextafter(_duration, 0.0f)) : elapsed, _speedLevel};
}

void BuildJobController::Load(const BuildJobSaveModel& saved)
{
    _speedLevel = Clamped(saved.speedLevel);
    _timeElapsed = saved.timeElapsed;
    // Measured against this job's own duration: 25 seconds done finish a job of 20, but are half
    // of one of 50.
    if (_timeElapsed >= _duration)
        return onBuildJobFinished();
    _isWorking = true;
    onBuildJobStarted();
    onBuildJobUpdated(Progress());
}

float BuildJobController::SpeedFactor() const
{
    return (_bonusProvider ? _bonusProvider->Bonus() : 1) * _speedFactors[static_cast<size_t>(_speedLevel)];
}

float BuildJobController::Duration() const
{
    const float factor = SpeedFactor();
    // At factor 0 the job stands still and there is no time to divide out, so the plain duration
    // is given.
    return factor > 0 ? _duration / factor : _duration;
}

float BuildJobController::Progress() const
{
    return _duration > 0 ? std::clamp(static_cast<float>(_timeElapsed / _duration), 0.0f, 1.0f) : 1;
}

int BuildJobController::Clamped(int speedLevel) const
{
    return std::clamp(speedLevel, 0, static_cast<int>(_speedFactors.size()) - 1);
}
} // namespace Quendel
