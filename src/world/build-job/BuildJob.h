#pragma once

#include "engine/objects/Event.h"

#include <vector>

namespace Quendel
{
class Fields;

struct BuildJobSaveModel
{
    float duration = 0;
    float timeElapsed = 0;
    int speedLevel = 0;

    void Describe(Fields& fields);
};

class IBuildJobBonusProvider
{
public:
    virtual ~IBuildJobBonusProvider() = default;
    /// Multiplies the speed.
    virtual float Bonus() const = 0;
};

/// The countdown of one construction, in real seconds. It does nothing before StartJob or Load.
/// A listener that drops the job when it finishes must keep it alive until the call into the job returns.
class BuildJobController
{
public:
    /// A speed level is an index into `speedFactors`. The bonus may be none.
    BuildJobController(
        std::vector<float> speedFactors, float duration, const IBuildJobBonusProvider* bonusProvider = nullptr);

    Event<> onBuildJobStarted;
    Event<float> onBuildJobUpdated; // with the progress
    Event<int> onBuildJobSpeedChanged; // with the speed level
    /// After FinishJob nobody hears of this job any more.
    Event<> onBuildJobFinished;

    void StartJob();
    void Tick(float deltaTime);
    void FinishJob();

    void SetSpeedLevel(int speedLevel);
    void SpeedUp() { SetSpeedLevel(_speedLevel + 1); }
    void SpeedDown() { SetSpeedLevel(_speedLevel - 1); }

    BuildJobSaveModel Save() const;
    /// Takes the work done and the speed; the job keeps its own duration.
    void Load(const BuildJobSaveModel& saved);

    bool IsWorking() const { return _isWorking; }
    int SpeedLevel() const { return _speedLevel; }
    float SpeedFactor() const;
    float OriginalDuration() const { return _duration; }
    /// What the whole job takes at the current speed.
    float Duration() const;
    float RemainingDuration() const { return Duration() * (1 - Progress()); }
    float Progress() const;

private:
    int Clamped(int speedLevel) const;

    std::vector<float> _speedFactors;
    float _duration;
    double _timeElapsed = 0; // at factor 1; a float would drift when an hour is summed frame by frame
    int _speedLevel = 0;
    bool _isWorking = false;
    const IBuildJobBonusProvider* _bonusProvider;
};
} // namespace Quendel
