/*
 * Lends a person a view from the pool for as long as it is in the world, and passes events and
 * ticks to that view's graph. Whether `_baseView` is set decides if it is there, so spawning twice
 * changes nothing and events without a view are dropped.
 */
#include "world/people/PeopleController.h"

#include "engine/data/Log.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
void PeopleStaticModel::Describe(Fields& fields)
{
    fields("id", id)("type", type);
}

PeopleController::PeopleController(std::unique_ptr<PeopleModel> model, Container& services)
    : _model(std::move(model)), _services(services)
{}

PeopleController::~PeopleController()
{
    _navigation.UnbindView();
    _animation.UnbindView();
}

void PeopleController::SpawnInWorld()
{
    if (_baseView)
        return;
    PeopleView* view = _services.Get<IPeopleViewsPoolService>().Spawn(_model->row.type);
    if (!view)
        return LogError(
            "Failed to spawn people " + std::to_string(Id()) + " of type " + _model->row.type + " using the pool");
    InitializeViewInternal(*view);
    view->Initialize(_services.Get<UnitWalkSystem>());
    _baseView = view;
    _fsm = &view->GetFsm();
    // The id and the bindings below come before Enable, so that the first state's steps find them
    // in place.
    _fsm->SetInt("PeopleId", Id());
    _navigation.BindView(*view, _services.Get<Tweens>());
    _animation.BindView(*view);
    SpawnInWorldInternal();
    _fsm->Enable();
}

void PeopleController::DespawnFromWorld()
{
    // Both hooks run even when nothing was spawned; this one then gets null.
    DisposeViewInternal(_baseView);
    DespawnFromWorldInternal();
    PeopleView* view = _baseView;
    if (!view)
        return;
    // The graph stops first, while its steps can still use the bound view as they leave.
    _fsm->Disable();
    _navigation.UnbindView();
    _animation.UnbindView();
    view->Dispose();
    // Cleared before the pool takes the view back, so this controller no longer counts as spawned
    // by then.
    _baseView = nullptr;
    _services.Get<IPeopleViewsPoolService>().Despawn(*view);
}

void PeopleController::SendEvent(std::string_view eventName)
{
    if (_baseView)
        _fsm->SendEvent(eventName);
}

void PeopleController::Tick(float deltaTime)
{
    if (_baseView)
        _fsm->Tick(deltaTime);
    TickInternal(deltaTime);
}

void PeopleController::Dispose()
{
    DisposeInternal();
    _timedJob.CancelJob();
    DespawnFromWorld();
    Forget();
}
} // namespace Quendel
