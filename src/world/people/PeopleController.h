#pragma once

#include "world/people/PeopleSubControllers.h"

namespace Quendel
{
/// A row of the static data's "people".
struct PeopleStaticModel
{
    std::string id;
    std::string type; // picks the view

    void Describe(Fields& fields);
};

struct PeopleModel
{
    PeopleModel(int id, const PeopleStaticModel& row) : id(id), row(row) {}
    virtual ~PeopleModel() = default;

    int id;
    const PeopleStaticModel& row;
};

/// A person. While it is in the world it holds a view, and its graph decides what it does.
///
/// The people system makes and removes it; remember it through a Ref. A game derives its own kinds of people.
class PeopleController : public Referable
{
public:
    PeopleController(std::unique_ptr<PeopleModel> model, Container& services);
    virtual ~PeopleController();

    /// Takes a view and starts its graph. Nothing if it is in the world already.
    void SpawnInWorld();
    void DespawnFromWorld();
    /// To its graph; nothing while it is out of the world.
    void SendEvent(std::string_view eventName);

    int Id() const { return _model->id; }
    PeopleModel& Model() const { return *_model; }
    Container& Services() const { return _services; }
    /// Both are none while it is out of the world.
    PeopleView* BaseView() const { return _baseView; }
    Fsm* GetFsm() const { return _baseView ? _fsm : nullptr; }

    PeopleNavigationSubController& Navigation() { return _navigation; }
    PeopleAnimationSubController& Animation() { return _animation; }
    PeopleTimedJobSubController& TimedJob() { return _timedJob; }

protected:
    virtual void TickInternal(float /*deltaTime*/) {}
    /// Once, when it has been registered.
    virtual void InitializeInternal() {}
    virtual void DisposeInternal() {}
    /// The view is ready, and the graph about to be enabled.
    virtual void SpawnInWorldInternal() {}
    /// This and DisposeViewInternal run also when it is not in the world.
    virtual void DespawnFromWorldInternal() {}
    virtual void InitializeViewInternal(PeopleView&) {}
    virtual void DisposeViewInternal(PeopleView*) {}

private:
    friend class PeopleSystem;

    void Tick(float deltaTime);
    /// From now on every Ref to it reads as none.
    void Dispose();

    Ref<PeopleView> _baseView;
    Fsm* _fsm = nullptr; // that of the view, at hand for each frame
    std::unique_ptr<PeopleModel> _model;
    Container& _services;

    PeopleNavigationSubController _navigation{*this};
    PeopleAnimationSubController _animation;
    PeopleTimedJobSubController _timedJob{*this};
};
} // namespace Quendel
