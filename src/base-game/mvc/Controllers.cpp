/*
 * Shows models on views that are reused instead of being made anew each time. Show asks the
 * concrete controller for a view through ProvideView and then gives it the model; FreeView cleans
 * the view and puts it away until the next Show. MonoController keeps a single view,
 * PooledController borrows from an ObjectPool and remembers what it has borrowed, and
 * PooledByTypeController passes calls on to the pool of a given type.
 */
#include "base-game/mvc/Controllers.h"

#include "core-runtime/tasks/Task.h"
#include "engine/data/Log.h"

namespace Quendel::MVC
{
namespace
{
// Looks up the pools of the bound PooledByTypeController ahead of time, so that the first Show
// needn't search for them.
class TaskInitControllers : public Task
{
    void DoStart() override
    {
        dontRunAgain = true;
        object.Services().Get<PooledByTypeController>().Initialize();
        Complete();
    }
};

const Registered<MonoController> monoController;
const Registered<PooledController> pooledController;
const Registered<PooledByTypeController> pooledByTypeController;
const Registered<TaskInitControllers> taskInitControllers;
} // namespace

UpdatableView& Controller::Show(AnyModel model)
{
    UpdatableView& view = ProvideView();
    view.UpdateView(std::move(model));
    return view;
}

UpdatableView& Controller::Show(AnyModel model, GameObject& parent)
{
    UpdatableView& view = Show(std::move(model));
    view.object.SetParent(parent);
    // The reset comes after the change of parent, so that it places the view at the new parent.
    // The identity rotation is then set in world space, so a turned parent doesn't turn the view.
    view.transform.Reset();
    view.transform.SetWorldRotation(quat(1, 0, 0, 0));
    return view;
}

void MonoController::Describe(Fields& fields)
{
    fields("viewPrefab", _viewPrefab)("pooledPosition", _pooledPosition);
    fields.Optional("viewParent", _viewParent).Optional("initialView", _view);
}

UpdatableView& MonoController::ProvideView()
{
    if (!_view)
    {
        // The view is made at the first use, and again after Dispose, because the Ref is empty
        // once its object is destroyed.
        _view = &(_viewParent ? *_viewParent : object).Make<UpdatableView>(_viewPrefab);
        _view->transform.SetWorldPosition(_pooledPosition);
    }
    return *_view;
}

bool MonoController::FreeView(UpdatableView* view)
{
    // No view counts as freed, and a view of another controller is left untouched.
    if (!view || view != _view)
        return !view;
    view->Clean();
    view->object.SetActive(false);
    // The view returns home, so that it no longer depends on the parent it was shown at. The
    // position follows, because a change of parent could move it.
    view->object.SetParent(_viewParent ? *_viewParent : object);
    view->transform.SetWorldPosition(_pooledPosition);
    return true;
}

bool MonoController::FreeView(const AnyModel& model)
{
    return _view && _view->BaseModel() == model && FreeView();
}

void MonoController::Dispose()
{
    if (_view)
        _view->object.Destroy();
}

UpdatableView& PooledController::ProvideView()
{
    UpdatableView& view = _pool.objects.Take().Get<UpdatableView>();
    // Destroyed views are dropped first. A view that comes back from the pool is already listed
    // and isn't added twice, so the order remains that of first use.
    std::erase_if(_views, [](const UpdatableView* known) { return !known; });
    if (std::ranges::count(_views, &view, &Ref<UpdatableView>::Get) == 0)
        _views.emplace_back(&view);
    return view;
}

GameObject* PooledController::FindObject(const std::function<bool(GameObject&)>& fits) const
{
    for (UpdatableView* view : _views)
        if (view && view->BaseModel() && fits(view->object))
            return &view->object;
    return nullptr;
}

bool PooledController::FreeView(UpdatableView* view)
{
    // Return comes before Clean: if the pool doesn't accept the object, the view keeps its model.
    if (!view || !_pool.objects.Return(view->object))
        return !view;
    view->Clean();
    return true;
}

bool PooledController::FreeView(const AnyModel& model)
{
    const auto showsIt = [&](UpdatableView* view) { return view && view->BaseModel() == model; };
    const auto found = std::ranges::find_if(_views, showsIt);
    // An empty model is answered before the search result counts, since it would equal the model
    // of any free view.
    return !model || (found != _views.end() && FreeView(found->Get()));
}

void PooledController::FreeAll()
{
    // Goes through a copy, because a view's Clean is virtual and may lead to a Show that changes
    // the list.
    for (const Ref<UpdatableView>& view : std::vector(_views))
        FreeView(view.Get());
}

void PooledByTypeController::Initialize()
{
    // Which::All takes in inactive pools too. As long as none has been found, the next use
    // searches again.
    if (!_pools.empty())
        return;
    const std::vector<PooledController*> found = object.FindAll<PooledController>(Which::All);
    _pools.assign(found.begin(), found.end());
}

void PooledByTypeController::Dispose()
{
    // The list is emptied first, so the next use finds the pools afresh.
    for (PooledController* pool : std::exchange(_pools, {}))
        pool->Dispose();
}

PooledController* PooledByTypeController::FindPool(std::string_view type)
{
    Initialize();
    // If two pools have the same type, the first one found gets the calls.
    for (PooledController* pool : _pools)
        if (pool->type == type)
            return pool;
    LogWarning("Controller " + object.name + " does not support the type " + std::string(type));
    return nullptr;
}

UpdatableView* PooledByTypeController::Show(std::string_view type, AnyModel model)
{
    PooledController* pool = FindPool(type);
    return pool ? &pool->Show(std::move(model)) : nullptr;
}

void PooledByTypeController::FreeAll()
{
    Initialize();
    for (PooledController* pool : _pools)
        pool->FreeAll();
}
} // namespace Quendel::MVC
