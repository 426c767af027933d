/*
 * Carries a zone from one level to the next. LevelUp either finishes at once or starts a timed
 * job, whose callbacks update the progress view, the zone's look and the listeners of the zones
 * system. Both ways end in OnBuildJobFinished, which raises the level. A saved construction is
 * resumed by starting a new job and loading the old state into it.
 */
#include "world/zones/ZoneBuild.h"

#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"
#include "world/zones/ZoneController.h"
#include "world/zones/ZoneView.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
ZoneBuildSubController::ZoneBuildSubController(ZoneController& zone)
    : _zone(zone), _viewsPool(zone.Services().Find<IZoneBuildJobViewsPool>())
{}

void ZoneBuildSubController::Dispose()
{
    _buildJob.reset();
    if (_view)
        _viewsPool->Despawn(*_view);
    _view = nullptr;
}

bool ZoneBuildSubController::CanLevelUp() const
{
    return !_zone.IsAtMaxLevel();
}

void ZoneBuildSubController::LevelUp()
{
    const float duration = _zone.Model().GetBuildDuration(_zone.Level() + 1);
    // In the test data a HOUSE needs 0 s for its first level and ends here, without a started
    // event; its second takes 30 s and gets a job.
    if (duration <= 0)
        return OnBuildJobFinished();
    const ZoneSettings& settings = _zone.Services().Get<Settings>().Get<ZoneSettings>();
    const auto job = std::make_shared<BuildJobController>(settings.buildSpeedFactors, duration);
    job->onBuildJobStarted.Call(this, &ZoneBuildSubController::OnBuildJobStarted);
    job->onBuildJobUpdated.Call(this, &ZoneBuildSubController::OnBuildJobUpdated);
    job->onBuildJobSpeedChanged.Call(this, &ZoneBuildSubController::OnBuildJobSpeedChanged);
    job->onBuildJobFinished.Call(this, &ZoneBuildSubController::OnBuildJobFinished);
    // Set before the start, since OnBuildJobStarted reads the remaining time and speed through
    // this member; without a job both would be 0.
    _buildJob = job;
    job->StartJob();
}

void ZoneBuildSubController::LevelUpInstantly()
{
    ++_zone.Model().level;
    if (ZoneView* view = _zone.BaseView())
        view->ShowLevel(_zone.Level());
    _zone.Slots().RefreshSlots();
}

void ZoneBuildSubController::FinishBuildingProcess()
{
    // Finishing leads to OnBuildJobFinished, whose Dispose resets the member; the copy keeps the
    // job alive until its own method has returned.
    if (const auto job = _buildJob)
        job->FinishJob();
}

void ZoneBuildSubController::SpeedUp()
{
    if (_buildJob)
        _buildJob->SpeedUp();
}

void ZoneBuildSubController::SpeedDown()
{
    if (_buildJob)
        _buildJob->SpeedDown();
}

void ZoneBuildSubController::Tick(float deltaTime)
{
    if (const auto job = _buildJob)
        job->Tick(deltaTime);
}

std::optional<BuildJobSaveModel> ZoneBuildSubController::Save() const
{
    return _buildJob ? std::optional(_buildJob->Save()) : std::nullopt;
}

void ZoneBuildSubController::Load(const std::optional<BuildJobSaveModel>& saved)
{
    if (!saved || saved->timeElapsed >= saved->duration)
        return;
    // Picks the duration by the zone's current level, so that must be loaded first. If the level
    // now takes no time, it is finished already and no job is left to load into.
    LevelUp();
    if (const auto job = _buildJob)
        job->Load(*saved);
}

void ZoneBuildSubController::OnBuildJobStarted()
{
    if (!_view && _viewsPool)
        _view = &_viewsPool->Spawn();
    if (_view)
    {
        _view->BindTo(_zone);
        _view->ShowProgress(0);
        _view->ShowRemainingTime(RemainingTime());
        _view->ShowSpeed(SpeedLevel());
    }
    _zone.ShowViewBuilding();
    _zone.Services().Get<ZonesSystem>().onZoneBuildStarted(_zone);
}

void ZoneBuildSubController::OnBuildJobUpdated(float progress)
{
    if (_view)
    {
        _view->ShowProgress(progress);
        _view->ShowRemainingTime(RemainingTime());
    }
    if (ZoneView* view = _zone.BaseView())
        view->ShowBuildingProgress(progress);
}

void ZoneBuildSubController::OnBuildJobSpeedChanged(int speedLevel)
{
    if (_view)
        _view->ShowSpeed(speedLevel);
}

void ZoneBuildSubController::OnBuildJobFinished()
{
    ZoneModel& model = _zone.Model();
    model.level = std::min(model.level + 1, model.row.maxLevel);
    // After this IsBuilding is false, so the view and the listeners below find the new level and
    // no construction. The level was raised first and is capped, so a zone at its maximum stays
    // there.
    Dispose();
    _zone.ShowViewCurrentLevel();
    _zone.Services().Get<ZonesSystem>().onZoneBuildFinished(_zone);
}
} // namespace Quendel
