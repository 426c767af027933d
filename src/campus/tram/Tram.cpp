/*
 * Keeps the trams of the loaded campus. The minute tick decides when one is due, ForceTram pairs a
 * pooled view with a new controller, and from then on the view's animation reports move that
 * controller through its states. The service owns the controllers and raises the events on their
 * behalf. No tram can come until Initialize has found the pool, and Dispose gives it up again.
 */
#include "campus/tram/Tram.h"

#include "campus/city/CityView.h"
#include "campus/tram/TramView.h"
#include "engine/data/LeastOf.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"
#include "world/zones/ZoneSlots.h"

#include <algorithm>

namespace Quendel
{
using enum TramModel::eState;

namespace
{
// Null when no city is loaded, when its view is not a CityView, or when FindBelow finds no T
// there.
template <class T>
T* FindInCityView(const CitySystem& cities)
{
    const CityController* city = cities.CurrentLoadedCity();
    const auto* view = city ? dynamic_cast<CityView*>(city->View()) : nullptr;
    return view ? view->object.FindBelow<T>() : nullptr;
}
} // namespace

void TramSettings::Describe(Fields& fields)
{
    fields("MinutesBetweenTrams", MinutesBetweenTrams)("MinutesTramStops", MinutesTramStops);
}

BaseSlotView* TramSlotController::FindNearestSlot(vec3 position) const
{
    const auto distance = [&](const BaseSlotView* door) {
        return glm::distance(door->transform.WorldPosition(), position);
    };
    return _view ? LeastOf(_view->GetEntranceSlots(), distance).Get() : nullptr;
}

TramController::TramController(TramModel model, TramView& view, TramService& service)
    : _model(model), _view(&view), _service(service)
{}

TramController::~TramController() = default;

TramView* TramController::View() const
{
    return _view;
}

void TramController::OnArriveAnimationFinished()
{
    _view->PlayStopAnimation(_model.TimeStopped);
    _model.State = Stopped;
    _service.onTramArrived(*this);
}

void TramController::OnStopAnimationFinished()
{
    _view->PlayLeavingAnimation();
    _model.State = Leaving;
    _service.onTramLeave(*this);
}

void TramService::Inject(Container& container)
{
    container.Fill(_cities);
    _settings = &container.Get<Quendel::Settings>().Get<TramSettings>();
}

void TramService::Initialize()
{
    _pool = FindInCityView<TramViewPoolService>(*_cities);
    if (_pool)
        _pool->Initialize();
}

void TramService::Dispose()
{
    // Trams go while _pool is still set, because Remove hands their views back through it.
    while (!_trams.empty())
        Remove(0);
    if (const auto pool = std::exchange(_pool, nullptr))
        pool->Dispose();
}

TramWaitZone* TramService::WaitZone() const
{
    return FindInCityView<TramWaitZone>(*_cities);
}

TramController* TramService::Find(int id) const
{
    const auto found = std::ranges::find(_trams, id, [](const auto& tram) { return tram->Model().ID; });
    return found == _trams.end() ? nullptr : found->get();
}

bool TramService::ForceTram()
{
    if (!_pool || IsRailOccupied())
        return false;
    const TramModel model{++_lastId, Arriving, static_cast<float>(_settings->MinutesTramStops)};
    TramView& view = _pool->Spawn();
    // In the list before the event is raised, so a listener can already find the tram by its id.
    TramController& tram = *_trams.emplace_back(std::make_unique<TramController>(model, view, *this));
    view.Initialize(tram);
    onTramCreated(tram);
    return true;
}

void TramService::OnMinuteElapsed()
{
    // Counts down, so that an erased tram doesn't shift those still to be looked at. This comes
    // before the timetable: a finished tram's view is back in the pool when the next one is
    // spawned.
    for (size_t i = _trams.size(); i-- > 0;)
        if (_trams[i]->Model().State == Finished)
            Remove(i);
    // The count runs on while the rail is occupied and is reduced when a tram does come. With 30
    // minutes between trams, one that gets in at minute 50 leaves 20 counted, so the next is due
    // 10 minutes later.
    if (++_minutes >= _settings->MinutesBetweenTrams && ForceTram())
        _minutes -= _settings->MinutesBetweenTrams;
}

bool TramService::IsRailOccupied() const
{
    return std::ranges::any_of(
        _trams, [](const auto& tram) { return tram->Model().State == Arriving || tram->Model().State == Stopped; });
}

void TramService::Remove(size_t index)
{
    // Out of the list before the event, yet kept alive by this pointer until its view has been
    // returned.
    const std::unique_ptr<TramController> tram = std::move(_trams[index]);
    _trams.erase(_trams.begin() + static_cast<std::ptrdiff_t>(index));
    onTramDestroyed(*tram);
    if (TramView* view = tram->View(); view && _pool)
    {
        view->Dispose();
        _pool->Despawn(*view);
    }
}

void InstallTram(Container& container)
{
    container.Bind<TramService>();
}
} // namespace Quendel
