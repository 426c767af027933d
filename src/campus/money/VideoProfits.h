#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class Fields;

struct VideoProfitsSaveModel
{
    float remainingTime = 0; // real seconds

    void Describe(Fields& fields);
};

/// Each video that is watched for it raises the income by half for ten minutes, up to an hour.
class VideoProfitsService : public Service
{
public:
    /// A video was watched, or the time has run out.
    Event<> onBoostChanged;

    void OnProfitVideoWatched();
    void Tick(float seconds);
    /// Tells nobody.
    void ClearTimeLeft() { SetTime(0); }

    float GetProfitsRemainingTime() const { return _model.remainingTime; }
    static float GetProfitsLimitTime() { return VIDEO_PROFITS_LIMIT_TIME; }
    /// 0 while no time remains.
    float GetProfitsBonus() const { return _model.remainingTime > 0 ? VIDEO_PROFITS_PERCENTAGE_BONUS : 0; }
    /// What a video gives, whether one has been watched or not.
    static int GetProfitsBonus100() { return static_cast<int>(VIDEO_PROFITS_PERCENTAGE_BONUS * 100); }

    void Load(const VideoProfitsSaveModel& saved) { SetTime(saved.remainingTime); }
    VideoProfitsSaveModel Save() const { return _model; }

    static constexpr float VIDEO_PROFITS_TIME_PER_VIDEO = 600;
    static constexpr float VIDEO_PROFITS_LIMIT_TIME = 3600;
    static constexpr float VIDEO_PROFITS_PERCENTAGE_BONUS = 0.5f;

private:
    void SetTime(float seconds);

    VideoProfitsSaveModel _model;
};
} // namespace Quendel
