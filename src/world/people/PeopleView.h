#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Pool.h"
#include "world/walk/UnitWalkController.h"

#include <optional>

namespace Quendel
{
class Animator;
class Fsm;

/// The body of a person while it is in the world, borrowed from a pool. Its object carries the person's graph too, and
/// may have an Animator at or below it:
///
///     <PeopleView movementSpeed="3" with="Fsm" graph="guests/Guest"> <Figure with="Animator"/> </PeopleView>
class PeopleView : public Component, public INavigationUnit, public INavigationEventsListener
{
public:
    /// Makes it ready to walk, with its graph disabled.
    virtual void Initialize(UnitWalkSystem& walkSystem);
    virtual void Dispose();
    virtual void Show();
    virtual void Hide();

    /// These two exist from the first Initialize on.
    Fsm& GetFsm() const { return *_fsm; }
    UnitWalkController& Walk() { return *_walk; }
    /// None if it has nothing to animate.
    Animator* GetAnimator() const;

    vec3 Position() const { return transform.Position(); }
    quat Rotation() const { return transform.Rotation(); }
    float Speed() const override { return _movementSpeed; }
    virtual void SetSpeed(float speed) { _movementSpeed = speed; }
    /// Degrees a second.
    virtual float RotationSpeed() const { return _rotationSpeed; }
    bool IsMoving() const { return _isMoving; }
    void SetMoving(bool isMoving);

    void ListenToNavigationEvents(INavigationEventsListener& listener) { _navigationListener = &listener; }
    void StopListeningToNavigationEvents() { _navigationListener = nullptr; }

    Event<> onAnimationFinished;

protected:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    /// Takes the animator that is at or below its object now.
    void FindAnimator();

private:
    Transform& VisualUnit() override { return transform; }
    void OnNavigationCompleted() override;
    void OnNavigationSegmentCompleted(vec3 directionNextPoint) override;
    void OnNavigationError(const std::string& errorMessage) override;

    float _movementSpeed = 2;
    float _rotationSpeed = 180;
    bool _isMoving = false;
    Pathfinder* _pathfinder = nullptr;
    Fsm* _fsm = nullptr;
    Ref<Animator> _animator;
    std::optional<UnitWalkController> _walk;
    INavigationEventsListener* _navigationListener = nullptr;
};

/// Where people get their views. The game implements it.
class IPeopleViewsPoolService
{
public:
    virtual ~IPeopleViewsPoolService() = default;
    /// The views go below this object, which stands at the world's origin and has the game's services.
    virtual void Initialize(GameObject& container) = 0;
    /// None if it has no view for such a person.
    virtual PeopleView* Spawn(const std::string& peopleType) = 0;
    virtual void Despawn(PeopleView& view) = 0;
};

/// Gives everybody the template "PeopleDefaultView".
class PeopleViewsPoolDefaultService : public Service, public IPeopleViewsPoolService
{
public:
    void Initialize(GameObject& container) override;
    PeopleView* Spawn(const std::string&) override { return _views ? &_pool.Take() : nullptr; }
    void Despawn(PeopleView& view) override { _pool.Return(view); }

private:
    Ref<GameObject> _views;
    Pool<PeopleView> _pool;
};
} // namespace Quendel
