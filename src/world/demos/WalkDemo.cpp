/*
 * Keeps a crowd of figures walking between random points, and lets keys change its size. The
 * controller takes units from a pool and ticks the shared UnitWalkSystem; each unit owns a
 * UnitWalkController that calls back when a segment or a path ends. A finished path leads straight
 * to the next request, so walking goes on until the unit is disposed of. A unit must be
 * initialized after it is taken and disposed of before it is returned.
 */
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/look/Animator.h"
#include "engine/look/Figure.h"
#include "engine/objects/Pool.h"
#include "engine/platform/Input.h"
#include "engine/time/Tweens.h"
#include "world/walk/UnitWalkController.h"

// The scene WalkDemo: the least that an owner of the walk system does. A adds a walker, D removes one.
namespace Quendel
{
namespace
{
/// Walks from one random point to the next, for ever.
class WalkTestUnitController : public Component, private INavigationUnit, private INavigationEventsListener
{
public:
    // Runs at each spawn, also for a unit that the pool hands out again, so position, seed and
    // walk controller are all set anew.
    void Initialize(UnitWalkSystem& walkSystem)
    {
        transform.SetPosition(vec3(0));
        _figure->seed = _random->Integer(1, 1000);
        _figure->object.Get<Animator>().SetBool("isMoving", true);
        _walkController.emplace(*_pathfinder, static_cast<INavigationUnit&>(*this),
            static_cast<INavigationEventsListener&>(*this), _useCurves);
        // The controller must know its walk system before the first path is asked for.
        _walkController->Initialize(walkSystem);
        GoToRandomPoint();
    }

    void Dispose() { _walkController.reset(); }

private:
    void Describe(Fields& fields) override
    {
        fields("movementSpeed", _movementSpeed)("rotationSpeed", _rotationSpeed)("figure", _figure);
        fields("faceSegmentSmoothed", _faceSegmentSmoothed)("useCurves", _useCurves);
        fields("widthMovement", _widthMovement)("heightMovement", _heightMovement);
    }

    void Inject(Container& container) override { container.Fill(_pathfinder, _random, _tweens); }

    void GoToRandomPoint()
    {
        // The widths count to both sides of the origin: 50 gives an x from -50 to 50.
        const double x = _random->Number(-_widthMovement, _widthMovement);
        const double z = _random->Number(-_heightMovement, _heightMovement);
        _walkController->MoveWithPathfinding(transform.Position(), vec3(x, 0, z));
    }

    float Speed() const override { return _movementSpeed; }
    Transform& VisualUnit() override { return transform; }
    void OnNavigationCompleted() override { GoToRandomPoint(); }

    void OnNavigationSegmentCompleted(vec3 direction) override
    {
        // Ends a turn still under way, so that two tweens don't pull at the same rotation.
        _turn.Kill();
        // Without a horizontal part there is no heading to turn to, so the unit keeps the one it
        // has.
        if (direction.x == 0 && direction.z == 0)
            return;
        const quat target = LookRotation(direction);
        if (!_faceSegmentSmoothed)
            return transform.SetRotation(target);
        // Dividing the angle by the speed keeps the rate constant instead of the duration: twice
        // the angle takes twice as long. Linear easing keeps that rate even throughout the turn.
        const float seconds = AngleBetween(transform.Rotation(), target) / _rotationSpeed;
        _turn = _tweens->Rotate(object, target, seconds).SetEase(Ease::Linear);
    }

    void OnNavigationError(const std::string& message) override
    {
        LogError("Navigation error -> " + message);
        // Tries another point only while the controller has a job handle. Without one the error is
        // just logged.
        if (_walkController->JobHandle() != UnitWalkController::NO_JOB_HANDLE)
            GoToRandomPoint();
    }

    float _movementSpeed = 1, _rotationSpeed = 90;
    float _widthMovement = 50, _heightMovement = 50;
    bool _faceSegmentSmoothed = true, _useCurves = false;
    Ref<Figure> _figure;

    Pathfinder* _pathfinder = nullptr;
    Random* _random = nullptr;
    Tweens* _tweens = nullptr;
    // Empty until Initialize, because it is built from the injected pathfinder, and empty again
    // after Dispose.
    std::optional<UnitWalkController> _walkController;
    Tween _turn;
};
const Registered<WalkTestUnitController> walkTestUnitController;

class WalkDemoController : public Component
{
    void Describe(Fields& fields) override
    {
        fields("unitPrefab", _unitPrefab)("unitsContainer", _unitsContainer);
        fields("initialUnits", _initialUnits)("walkingAtStart", _walkingAtStart);
    }

    void Install(Container& container) override { container.Bind<UnitWalkSystem>(); }
    void Inject(Container& container) override { container.Fill(_walkSystem, _input); }

    void Start() override
    {
        _pool = Pool<WalkTestUnitController>(*_unitsContainer, _unitPrefab);
        // A negative number cast to size_t would become a huge reservation, hence the lower bound
        // of 0.
        _pool.Reserve(static_cast<size_t>(std::max(_initialUnits, 0)));
        for (int i = 0; i < _walkingAtStart; ++i)
            Spawn();
    }

    void Update(float seconds) override
    {
        const std::string& typed = _input->ThisFrame().text;
        // At most one change per frame: "aaa" adds one walker, and A wins over D.
        if (typed.find_first_of("aA") != std::string::npos)
            Spawn();
        else if (typed.find_first_of("dD") != std::string::npos)
            Despawn();
        // Comes after the keys, so a walker added now is already there for this frame's tick.
        _walkSystem->Tick(seconds);
    }

    void Spawn() { _unitsInScene.emplace_back(&_pool.Take())->Initialize(*_walkSystem); }

    void Despawn()
    {
        if (_unitsInScene.empty())
            return;
        // The walk controller goes first, so the pool gets back a unit that no longer walks. The
        // walker added last leaves first.
        _unitsInScene.back()->Dispose();
        _pool.Return(*_unitsInScene.back());
        _unitsInScene.pop_back();
    }

    std::string _unitPrefab;
    Ref<GameObject> _unitsContainer;
    int _initialUnits = 0; // made in advance
    int _walkingAtStart = 0;

    UnitWalkSystem* _walkSystem = nullptr;
    Input* _input = nullptr;
    Pool<WalkTestUnitController> _pool;
    std::vector<Ref<WalkTestUnitController>> _unitsInScene;
};
const Registered<WalkDemoController> walkDemoController;
} // namespace
} // namespace Quendel
