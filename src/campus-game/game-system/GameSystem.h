#pragma once

#include "engine/objects/Component.h"

namespace Quendel
{
class CameraService;
class CampusPopulation;
class CitySystem;
class GarbageSystem;
class PeopleSystem;
class SaveService;
class SelectService;
class TavrinUISystem;
class TimedJobsSystem;
class TimeService;
class UnitWalkSystem;
class ZonesSystem;

/// The main loop of the campus: it starts, ticks and ends every system in a fixed order, and saves when the player
/// leaves. It has no rules of its own. A new system gets a line in each step that it needs.
class GameSystem : public Component
{
public:
    /// The systems that hold what a save restores: before the city loads.
    void InitializeForLoading();
    /// All others: after it.
    void Initialize();
    void StartGame() { _isPlaying = true; }
    void Pause() { _isPlaying = false; }
    void Resume() { _isPlaying = true; }
    void Dispose();

    bool IsInitialized() const { return _phase == Phase::Initialized; }
    bool IsPlaying() const { return _isPlaying; }

private:
    enum class Phase
    {
        Disposed,
        Loading,
        Initialized,
    };

    void Install(Container& container) override;
    void Inject(Container& container) override;
    void Update(float seconds) override;
    void OnLoseFocus();

    CameraService* _camera = nullptr;
    CampusPopulation* _population = nullptr;
    CitySystem* _cities = nullptr;
    GarbageSystem* _garbage = nullptr;
    PeopleSystem* _people = nullptr;
    SaveService* _save = nullptr;
    SelectService* _select = nullptr;
    TavrinUISystem* _ui = nullptr;
    TimedJobsSystem* _timedJobs = nullptr;
    TimeService* _time = nullptr;
    UnitWalkSystem* _walk = nullptr;
    ZonesSystem* _zones = nullptr;

    Phase _phase = Phase::Disposed;
    bool _isPlaying = false;
};
} // namespace Quendel
