/*
 * Takes the campus from Disposed through Loading to Initialized and back, and ticks its systems on
 * each frame in between. The phase guards each transition, so a repeated call does nothing. A
 * separate playing flag can halt the campus without ending it: both the ticks and the save on
 * leaving need an initialized and playing game.
 */
#include "campus-game/game-system/GameSystem.h"

#include "campus/people/CampusPopulation.h"
#include "core-runtime/time/TimeService.h"
#include "core-runtime/timed-jobs/TimedJobs.h"
#include "engine/time/Frames.h"
#include "game-data/save/SaveService.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/camera/CameraService.h"
#include "world/city/CitySystem.h"
#include "world/garbage/Garbage.h"
#include "world/people/PeopleSystem.h"
#include "world/selection/SelectService.h"
#include "world/walk/UnitWalkSystem.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
const Registered<GameSystem> gameSystem;

void GameSystem::Install(Container& container)
{
    container.BindInstance(*this);
}

void GameSystem::Inject(Container& container)
{
    container.Fill(
        _camera, _population, _cities, _garbage, _people, _save, _select, _ui, _timedJobs, _time, _walk, _zones);

    Frames& frames = container.Get<Frames>();
    frames.focused.Call(this, [this](bool focused) {
        if (!focused)
            OnLoseFocus();
    });
    frames.paused.Call(this, [this](bool paused) {
        if (paused)
            OnLoseFocus();
    });
    // Quitting saves by the same route as losing focus, so one departure can save more than once.
    frames.quitting.Call(this, &GameSystem::OnLoseFocus);
}

void GameSystem::InitializeForLoading()
{
    if (_phase != Phase::Disposed)
        return;
    _cities->Initialize();
    _camera->Initialize();
    _population->Initialize(object);
    _phase = Phase::Loading;
}

void GameSystem::Initialize()
{
    if (IsInitialized())
        return;
    // Returns at once if the loading step has already run; otherwise it is caught up on here.
    InitializeForLoading();
    _select->Initialize();
    _phase = Phase::Initialized;
}

void GameSystem::Update(float seconds)
{
    if (!IsInitialized() || !_isPlaying)
        return;
    _walk->Tick(seconds);
    // The clock moves before people, zones and interface tick, so they run on this frame's time.
    _time->Tick(seconds);
    _people->Tick(seconds);
    _camera->Tick(seconds);
    _zones->Tick(seconds);
    _ui->Tick(seconds);
    _timedJobs->Tick(seconds);
}

void GameSystem::Dispose()
{
    // The phase changes before any system is disposed, so a nested or second call ends here. A
    // campus that only got as far as Loading is disposed too.
    if (std::exchange(_phase, Phase::Disposed) == Phase::Disposed)
        return;
    _population->Dispose();
    _ui->Dispose();
    _cities->Dispose();
    _select->Dispose();
    _camera->Dispose();
    _garbage->Dispose();
    _timedJobs->Dispose();
}

void GameSystem::OnLoseFocus()
{
    if (IsInitialized() && _isPlaying)
        _save->Save();
}
} // namespace Quendel
