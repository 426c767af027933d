#pragma once

#include "base-game/mvc/View.h"
#include "base-game/utilities/ObjectPool.h"

#include <functional>

namespace Quendel::MVC
{
class Controller : public Component
{
public:
    UpdatableView& Show(AnyModel model);
    /// Also puts the view right at that parent.
    UpdatableView& Show(AnyModel model, GameObject& parent);

    /// False if the view, or a view of that model, is not this controller's.
    virtual bool FreeView(UpdatableView* view) = 0;
    virtual bool FreeView(const AnyModel& model) = 0;
    /// Destroys its views. It makes new ones when it is used again.
    virtual void Dispose() = 0;

private:
    virtual UpdatableView& ProvideView() = 0;
};

/// Shows every model on one view: its part `initialView`, or one of the template `viewPrefab` below `viewParent`.
class MonoController : public Controller
{
public:
    /// None until it has one.
    template <class R = UpdatableView>
    R* Find() const
    {
        return dynamic_cast<R*>(_view.Get());
    }

    bool FreeView(UpdatableView* view) override;
    bool FreeView(const AnyModel& model) override;
    bool FreeView() { return FreeView(_view.Get()); }
    void Dispose() override;

protected:
    void Describe(Fields& fields) override;

private:
    UpdatableView& ProvideView() override;

    std::string _viewPrefab;
    Ref<GameObject> _viewParent;
    vec3 _pooledPosition{0}; // where the free view waits
    Ref<UpdatableView> _view;
};

/// Takes its views from the ObjectPool of its object.
///
///     <PooledController type="Row" prefab="RankingRow" initialElements="8"/>
class PooledController : public Controller
{
public:
    /// What a PooledByTypeController above knows it by.
    std::string type;

    /// The first view in use of that class whose model fits, or none: `Find<RankingRow>([](Rank& rank) { … })`.
    template <class R, class Fits>
    R* Find(Fits fits) const
    {
        for (UpdatableView* view : _views)
            if (auto* typed = dynamic_cast<R*>(view); typed && typed->Model() && fits(*typed->Model()))
                return typed;
        return nullptr;
    }
    GameObject* FindObject(const std::function<bool(GameObject&)>& fits) const;

    /// None is freed already.
    bool FreeView(UpdatableView* view) override;
    /// Of two views with that model, the older.
    bool FreeView(const AnyModel& model) override;
    void FreeAll();
    void Dispose() override { _pool.objects.Dispose(); }

protected:
    void Describe(Fields& fields) override { fields("type", type); }

private:
    UpdatableView& ProvideView() override;

    ObjectPool& _pool = object.Need<ObjectPool>();
    std::vector<Ref<UpdatableView>> _views; // all that were ever in use, in the pool's order
};

/// Picks one of the PooledControllers below it by its `type`. It binds itself for its scene.
class PooledByTypeController : public Component
{
public:
    /// Finds its pools, once. Using it does that too.
    void Initialize();
    void Dispose();

    /// None, and a warning, for a type that it doesn't have.
    PooledController* FindPool(std::string_view type);
    UpdatableView* Show(std::string_view type, AnyModel model);

    // `what` is a view or a model.
    bool FreeView(std::string_view type, const auto& what)
    {
        PooledController* pool = FindPool(type);
        return pool && pool->FreeView(what);
    }
    bool FreeView(const auto& what)
    {
        Initialize();
        return std::ranges::any_of(_pools, [&](PooledController* pool) { return pool->FreeView(what); });
    }
    void FreeAll();

private:
    void Install(Container& container) override { container.BindInstance(*this); }

    std::vector<Ref<PooledController>> _pools;
};
} // namespace Quendel::MVC
