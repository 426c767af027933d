#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <memory>

namespace Quendel
{
class BaseSlotView;
class CitySystem;
class Fields;
class TramService;
class TramView;
class TramViewPoolService;
class TramWaitZone;

struct TramSettings
{
    int MinutesBetweenTrams = 30; // of the game
    int MinutesTramStops = 12; // seconds of play, in spite of its name

    void Describe(Fields& fields);
};

struct TramModel
{
    enum class eState
    {
        Arriving,
        Stopped,
        Leaving,
        Finished,
    };

    int ID = 0;
    eState State = eState::Arriving;
    float TimeStopped = 0; // seconds
};

/// A tram's doors.
class TramSlotController
{
public:
    explicit TramSlotController(Ref<TramView> view) : _view(view) {}

    /// The first of equally near ones. None if the tram has no doors.
    BaseSlotView* FindNearestSlot(vec3 position) const;

private:
    Ref<TramView> _view;
};

/// One tram, from its coming into sight to the first minute after it has gone. Remember it by its id, or a Ref.
class TramController : public Referable
{
public:
    TramController(TramModel model, TramView& view, TramService& service);
    ~TramController();

    const TramModel& Model() const { return _model; }
    /// None when its scene is gone.
    TramView* View() const;
    TramSlotController Slots() const { return TramSlotController(_view); }

    // Its view reports.
    void OnArriveAnimationFinished();
    void OnStopAnimationFinished();
    void OnLeaveAnimationFinished() { _model.State = TramModel::eState::Finished; }

private:
    TramModel _model;
    Ref<TramView> _view;
    TramService& _service;
};

/// The timetable. A tram that is due while another still arrives or stands comes as soon as that one leaves.
class TramService : public Service
{
public:
    using Settings = TramSettings;

    Event<TramController&> onTramCreated;
    Event<TramController&> onTramArrived;
    Event<TramController&> onTramLeave;
    Event<TramController&> onTramDestroyed;

    /// Once the campus is loaded. On one without a TramViewPoolService no tram ever comes.
    void Initialize();
    void Dispose();

    const Settings& GetSettings() const { return *_settings; }
    /// That of the loaded campus; may be none.
    TramWaitZone* WaitZone() const;
    const std::vector<std::unique_ptr<TramController>>& CurrentTrams() const { return _trams; }
    /// None if it has been removed.
    TramController* Find(int id) const;

    /// False if the rail is occupied.
    bool ForceTram();
    void OnMinuteElapsed();

private:
    void Inject(Container& container) override;
    bool IsRailOccupied() const;
    void Remove(size_t index);

    const Settings* _settings = nullptr;
    CitySystem* _cities = nullptr;
    Ref<TramViewPoolService> _pool;
    std::vector<std::unique_ptr<TramController>> _trams;
    int _minutes = 0;
    int _lastId = 0;
};

void InstallTram(Container& container);
} // namespace Quendel
