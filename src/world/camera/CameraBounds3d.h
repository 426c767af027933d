#pragma once

#include "engine/data/Geometry.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Tweens.h"

#include <array>

namespace Quendel
{
class Camera;
class Gestures;
class Canvases;
struct Gesture;

/// Lets the player pan the Camera of its object, with easing and inertia. It keeps `Distance` from the ground under the
/// middle of the screen, and shows nothing beyond the corner markers `lowerBound` and `upperBound`.
class CameraBounds3d : public Component
{
public:
    enum class enumStatus
    {
        NONE,
        SWIPE,
        INTERTIA,
        AUTOMOVE,
    };
    enum class enumAxis
    {
        BOTH,
        HORIZONTAL,
        VERTICAL,
    };
    /// Flags: the sides on which the view is out of bounds.
    enum eSide
    {
        None = 0,
        Left = 1,
        Right = 2,
        Up = 4,
        Down = 8,
    };

    enumAxis Axis = enumAxis::BOTH;
    /// A gesture that begins over the interface is not for the camera.
    bool checkUiItself = false;
    float InertiaReductionForce = 2.5f; // a second
    float Distance = 7;
    Plane plane;
    Ref<GameObject> lowerBound;
    Ref<GameObject> upperBound;
    Ref<GameObject> remoteAudioListener;

    void Initialize();
    void Tick(float deltaTime);

    Camera& CurrentCamera() const;
    bool IsInitialized() const { return _isInitialized; }
    enumStatus Status() const { return _status; }

    /// Whether swipes pan. Scripted moves and pinches hold them off meanwhile, and leave this as it is.
    void SubscribeToEvents() { _subscribed = true; }
    void UnsubscribeToEvents() { _subscribed = false; }
    void SetPinching(bool pinching) { _isPinching = pinching; }
    bool ListeningEvents() const { return _subscribed && !_isPinching && !_isMoving; }
    bool IsForTheInterface(const Gesture& gesture) const;

    /// Brings a point of the world under the middle of the screen. A move that is cut short by the next one finishes
    /// where it is.
    void MoveCamera(vec3 target, float timeTransition, Tween::Callback onFinishMovement = nullptr);
    /// The same, but swipes and a glide go on meanwhile.
    void MoveTween(
        vec3 target, float timeTransition, bool applyAxisLimitation, Tween::Callback onFinishMovement = nullptr);
    /// Glides by so much to the left and down.
    void ApplyMovement(vec2 delta);
    void StopInertia();
    /// At once, as far as its bounds allow.
    void Pan(vec3 along);
    void SetNewDistance(float distance);

    /// Where the camera stands when this position lies under the middle of the screen.
    vec3 GetCorrectedCameraPosition(vec3 position) const;
    vec3 GetProjectedViewportPoint(vec2 viewportPoint) const;
    /// The ground under this pixel.
    vec3 GroundAt(vec2 pixel) const;
    /// The view is inside its bounds: left and right for `testX`, top and bottom for `testY`.
    bool IsValidPosition(bool testX, bool testY) const;
    /// Pushes the view back inside its bounds.
    void RepositionCamera();
    /// For new bounds that it is about to glide into: they push nothing until a move has arrived, or a swipe begins.
    void SuspendBoundsUntilArrival() { _areBoundsSuspended = true; }

protected:
    void Describe(Fields& fields) override;
    virtual int RefreshBounds() const;
    virtual void InitializeInternal() {}

private:
    void Inject(Container& container) override;

    void HandleOn_SwipeStart(const Gesture& gesture);
    void HandleOn_Swipe(const Gesture& gesture);
    void HandleOn_SwipeEnd(const Gesture& gesture);
    vec3 StepToTarget(float deltaTime) const;

    void StartMove(vec3 target, float seconds, bool holdsOffSwipes, Tween::Callback onFinish);
    vec3 LimitedToAxis(vec3 target) const;
    void FinishMovement();
    vec3 SetCameraPosition(vec3 position);
    void MoveWithinBounds(vec3 position);
    void IteratePosition(vec3 direction, bool testX, bool testY);

    Gestures* _gestures = nullptr;
    Canvases* _canvases = nullptr;
    Tweens* _tweens = nullptr;

    enumStatus _status = enumStatus::NONE;
    vec3 _horizontalAxis{1, 0, 0}; // the screen's right and up, on the ground
    vec3 _verticalAxis{0, 0, 1};
    vec3 _targetPosition{0};
    vec3 _lastMove{0};
    vec2 _appliedTouch{0};
    Tween _move;
    Tween::Callback _onFinishMovement;
    bool _isInitialized = false;
    bool _subscribed = false;
    bool _isPinching = false;
    bool _isMoving = false;
    bool _areBoundsSuspended = false;
    bool _lastSwipeStartOk = false;
    bool _hasJustSwiped = false;
};

inline std::vector<std::string_view> Names(CameraBounds3d::enumAxis)
{
    return {"BOTH", "HORIZONTAL", "VERTICAL"};
}

/// Keeps the camera itself between four planes, each given by a marker that is turned as the camera would be if it
/// looked level: the side planes face along their markers' right, the others along their forward.
class CameraInsideVolume3d : public CameraBounds3d
{
public:
    /// Left, right, bottom, top.
    using Markers = std::array<Ref<GameObject>, 4>;

    void SetVolumePlanesFromTransforms(const Markers& markers);
    /// In the same order, with their normals pointing out.
    void SetVolumePlanes(const std::array<Plane, 4>& planes) { _volumePlanes = planes; }
    /// Back to those of its own markers.
    void ResetVolumePlanes() { SetVolumePlanesFromTransforms(_markers); }

private:
    void Describe(Fields& fields) override;
    int RefreshBounds() const override;
    void InitializeInternal() override { ResetVolumePlanes(); }

    Markers _markers;
    std::optional<std::array<Plane, 4>> _volumePlanes;
};

/// Lets pinches and the wheel scale the distance of the CameraBounds3d beside it, or the size of an orthographic view.
/// Disable it to stop them.
class CameraBounds3dZoom : public Component
{
public:
    float ReducePinchFactor = 7500; // pixels for 1 of the multiplier
    float minimumZoom = 0.8f;
    float maximumZoom = 1.2f;
    /// Metres across and up the middle of the screen. Whatever shape the window has, it zooms out no farther than it
    /// takes to show so much. Zero for no such limit.
    vec2 wholeView{0};

    /// From 0, the closest view, to 1, the farthest.
    float ZoomFactor() const;
    /// The one at which the camera is so far from the ground; beyond its limits, below 0 or above 1.
    float ZoomFactorAt(float distance) const;
    float DistanceAt(float zoom) const { return _originalDistance * glm::mix(minimumZoom, Farthest(), zoom); }
    void ApplyZoom(float zoom);
    Tween ApplyZoomTween(float zoom, float duration);
    /// Adds to the multiplier of the distance, as far as its limits allow.
    void ApplyNewZoomFactor(float change);

private:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update(float seconds) override;

    float Farthest() const { return wholeView == vec2(0) ? maximumZoom : _wholeViewZoom; }
    float WholeViewZoom() const;
    void OnPinch(const Gesture& gesture, float pixelsApart);
    void OnWheel(vec2 pixel, float notches);
    void ApplyZoomFactor(float multiplier);

    Gestures* _gestures = nullptr;
    Tweens* _tweens = nullptr;
    Ref<CameraBounds3d> _bounds;

    float _originalDistance = 0;
    float _originalOrthoSize = 0;
    float _currentZoom = 1; // the multiplier
    float _wholeViewZoom = 1; // for the window as it was last seen
};
} // namespace Quendel
