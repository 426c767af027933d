#pragma once

#include "engine/objects/Ref.h"
#include "world/build-job/BuildJob.h"

#include <memory>
#include <optional>

namespace Quendel
{
class ZoneController;

/// Shows how far a construction has got.
class IZoneBuildJobView
{
public:
    virtual ~IZoneBuildJobView() = default;
    virtual void BindTo(ZoneController& zone) = 0;
    virtual void ShowProgress(float progress) = 0;
    virtual void ShowRemainingTime(float /*seconds*/) {}
    virtual void ShowSpeed(int /*speedLevel*/) {}
};

/// Where the game binds none, constructions show no progress.
class IZoneBuildJobViewsPool
{
public:
    virtual ~IZoneBuildJobViewsPool() = default;
    virtual IZoneBuildJobView& Spawn() = 0;
    virtual void Despawn(IZoneBuildJobView& view) = 0;
};

/// Raises a zone's level, at once or by a construction that takes time.
class ZoneBuildSubController : public Referable
{
public:
    explicit ZoneBuildSubController(ZoneController& zone);
    /// Drops a running construction; nobody is told.
    void Dispose();

    /// Looks at nothing but the level: costs, parents and builders are the game's business.
    bool CanLevelUp() const;
    bool IsBuilding() const { return _buildJob && _buildJob->IsWorking(); }
    float Progress() const { return IsBuilding() ? _buildJob->Progress() : 1; }
    float RemainingTime() const { return IsBuilding() ? _buildJob->RemainingDuration() : 0; }
    int SpeedLevel() const { return _buildJob ? _buildJob->SpeedLevel() : 0; }

    /// Starts the construction of the next level, and checks nothing. One that takes no time is finished at once.
    void LevelUp();
    /// No construction, no limit, and nobody is told.
    void LevelUpInstantly();
    /// Ends the running construction now. Does nothing if there is none, as when it has just ended by itself.
    void FinishBuildingProcess();
    void SpeedUp();
    void SpeedDown();
    void Tick(float deltaTime);

    std::optional<BuildJobSaveModel> Save() const;
    void Load(const std::optional<BuildJobSaveModel>& saved);

private:
    void OnBuildJobStarted();
    void OnBuildJobUpdated(float progress);
    void OnBuildJobSpeedChanged(int speedLevel);
    void OnBuildJobFinished();

    ZoneController& _zone;
    IZoneBuildJobViewsPool* _viewsPool;
    std::shared_ptr<BuildJobController> _buildJob; // dropped while it calls back: call it through a copy
    Ref<IZoneBuildJobView> _view;
};
} // namespace Quendel
