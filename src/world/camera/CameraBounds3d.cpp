/*
 * Moves a camera over a ground plane and keeps it within bounds. Swipes only shift a target
 * position; Tick then eases the camera towards it and lets it glide out, while scripted moves
 * place it through a tween. Each of these steps goes through MoveWithinBounds, which puts the
 * camera at its distance from the ground and then pushes it back inside. The volume variant
 * replaces only the test of which sides are out, and the zoom changes the distance or the
 * orthographic size. Initialize must run before swipes have any effect.
 */
#include "world/camera/CameraBounds3d.h"

#include "engine/canvas/Canvases.h"
#include "engine/look/Camera.h"
#include "engine/platform/Gestures.h"
#include "world/math/MathExtra.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const Registered<CameraBounds3d> cameraBounds3d;
const Registered<CameraInsideVolume3d> cameraInsideVolume3d;
const Registered<CameraBounds3dZoom> cameraBounds3dZoom;

constexpr vec2 middle(0.5f);
// In the order in which the frustum planes and the volume planes are indexed. Even entries are
// checked against lowerBound, odd ones against upperBound.
constexpr CameraBounds3d::eSide planeSides[] = {
    CameraBounds3d::Left, CameraBounds3d::Right, CameraBounds3d::Down, CameraBounds3d::Up};

// The result has length 1, so that a multiple of it is a distance along the ground. The direction
// must not be vertical, or nothing would be left to normalize.
vec3 OnTheGround(vec3 direction)
{
    return glm::normalize(vec3(direction.x, 0, direction.z));
}
} // namespace

void CameraBounds3d::Describe(Fields& fields)
{
    fields("Axis", Axis)("checkUiItself", checkUiItself)("InertiaReductionForce", InertiaReductionForce);
    fields("Distance", Distance)("groundHeight", plane.point.y);
    fields.Optional("lowerBound", lowerBound).Optional("upperBound", upperBound);
    fields.Optional("remoteAudioListener", remoteAudioListener);
}

void CameraBounds3d::Inject(Container& container)
{
    container.Fill(_gestures, _canvases, _tweens);
}

void CameraBounds3d::Initialize()
{
    // A second call must not subscribe again or reset the target.
    if (std::exchange(_isInitialized, true))
        return;
    _targetPosition = transform.WorldPosition();
    // Both axes are taken once, so they do not follow a camera that is turned later.
    _horizontalAxis = OnTheGround(CurrentCamera().Right());
    _verticalAxis = OnTheGround(CurrentCamera().Forward());
    _gestures->swipeStarted.Call(this, &CameraBounds3d::HandleOn_SwipeStart);
    _gestures->swiped.Call(this, &CameraBounds3d::HandleOn_Swipe);
    _gestures->swipeEnded.Call(this, &CameraBounds3d::HandleOn_SwipeEnd);
    SubscribeToEvents();
    InitializeInternal();
}

Camera& CameraBounds3d::CurrentCamera() const
{
    return object.Get<Camera>();
}

bool CameraBounds3d::IsForTheInterface(const Gesture& gesture) const
{
    return checkUiItself && _canvases->IsOverUI(gesture.start);
}

void CameraBounds3d::HandleOn_SwipeStart(const Gesture& gesture)
{
    // Decided once for the whole swipe: one that began over the interface or during a scripted
    // move stays ignored, even when the camera listens again before it ends.
    _lastSwipeStartOk = ListeningEvents() && !IsForTheInterface(gesture);
    if (!_lastSwipeStartOk)
        return;
    StopInertia();
    // Drops what was left of an earlier glide, which would otherwise be added to this swipe.
    _targetPosition = transform.WorldPosition();
    _status = enumStatus::SWIPE;
    // Starting from where the finger went down, the call below also applies the way it has already
    // gone.
    _appliedTouch = gesture.start;
    HandleOn_Swipe(gesture);
}

void CameraBounds3d::HandleOn_Swipe(const Gesture& gesture)
{
    if (!ListeningEvents() || !_lastSwipeStartOk || gesture.touchCount > 1)
        return;
    // Both pixels are projected with the camera where it is now, so the difference is how far the
    // finger went on the ground. The camera goes the other way: from x = 2 to x = 5 the target
    // moves by -3, and the ground follows the finger.
    vec3 delta = GroundAt(gesture.position) - GroundAt(_appliedTouch);
    if (Axis == enumAxis::VERTICAL)
        delta.x = 0;
    if (Axis == enumAxis::HORIZONTAL)
        delta.z = 0;
    _appliedTouch = gesture.position;
    _targetPosition -= delta;
}

void CameraBounds3d::HandleOn_SwipeEnd(const Gesture&)
{
    if (!ListeningEvents())
        return StopInertia();
    // Lets the first gliding frame in Tick catch up with a swipe that has hardly been applied yet.
    _hasJustSwiped = _status == enumStatus::SWIPE;
    _status = enumStatus::INTERTIA;
}

vec3 CameraBounds3d::StepToTarget(float deltaTime) const
{
    // Covers a share of the way that is left: a quarter at 60 frames a second. The cap makes a
    // frame longer than 1/15 second land on the target instead of beyond it.
    return (_targetPosition - transform.WorldPosition()) * std::min(15 * deltaTime, 1.f);
}

void CameraBounds3d::Tick(float deltaTime)
{
    if (_status == enumStatus::INTERTIA)
    {
        // On a slow machine much of a quick swipe, or all of it, comes in the same frame as its end.
        const vec3 rest = StepToTarget(deltaTime);
        if (std::exchange(_hasJustSwiped, false) && glm::length(rest) > glm::length(_lastMove))
            _lastMove = rest;
        MoveWithinBounds(transform.WorldPosition() + _lastMove);
        // With a force of 2.5 and a frame of 0.02 seconds, 95% of the step is left for the next
        // frame. Shrinking by a share only approaches zero, hence the threshold below.
        _lastMove *= 1 - std::min(InertiaReductionForce * deltaTime, 1.f);
        if (glm::length(_lastMove) < 0.001f)
            StopInertia();
    }
    else if (_status != enumStatus::NONE)
    {
        _lastMove = StepToTarget(deltaTime);
        MoveWithinBounds(transform.WorldPosition() + _lastMove);
        // Close to the target, the last step is left to fade out as a glide.
        if (_status == enumStatus::AUTOMOVE && glm::distance(_targetPosition, transform.WorldPosition()) < 0.1f)
            _status = enumStatus::INTERTIA;
    }
    if (remoteAudioListener)
        remoteAudioListener->transform.SetWorldPosition(GetProjectedViewportPoint(middle));
}

void CameraBounds3d::MoveCamera(vec3 target, float timeTransition, Tween::Callback onFinishMovement)
{
    // Tick would otherwise go on pulling the camera to its own target, against the tween.
    StopInertia();
    StartMove(LimitedToAxis(target), timeTransition, true, std::move(onFinishMovement));
}

void CameraBounds3d::MoveTween(
    vec3 target, float timeTransition, bool applyAxisLimitation, Tween::Callback onFinishMovement)
{
    StartMove(applyAxisLimitation ? LimitedToAxis(target) : target, timeTransition, false, std::move(onFinishMovement));
}

void CameraBounds3d::StartMove(vec3 target, float seconds, bool holdsOffSwipes, Tween::Callback onFinish)
{
    // Two tweens must not place the same camera.
    _move.Kill();
    // The old callback is taken out before the new one is stored, so that each move keeps its own.
    const Tween::Callback cutShort = std::exchange(_onFinishMovement, std::move(onFinish));
    _isMoving = holdsOffSwipes;
    // Tick eases towards the same place, should a swipe or glide be under way.
    _targetPosition = GetCorrectedCameraPosition(target);

    const auto place = [this](vec3 position) { MoveWithinBounds(position); };
    _move = _tweens->Between(this, transform.WorldPosition(), _targetPosition, seconds, place);
    _move.OnComplete([this] { FinishMovement(); });
    if (seconds == 0)
        _move.Complete();
    if (cutShort)
        cutShort(); // last, since it may start a move of its own
}

vec3 CameraBounds3d::LimitedToAxis(vec3 target) const
{
    if (Axis == enumAxis::BOTH)
        return target;
    // Goes through the screen, since the locked axis is the screen's. With VERTICAL, a target seen
    // at (0.8, 0.3) becomes (0.5, 0.3) and is projected back to the ground, so the camera does not
    // move sideways.
    vec2 seen(CurrentCamera().WorldToViewportPoint(target));
    (Axis == enumAxis::VERTICAL ? seen.x : seen.y) = 0.5f;
    return GetProjectedViewportPoint(seen);
}

void CameraBounds3d::FinishMovement()
{
    _isMoving = false;
    // The flag has to be cleared first, because RepositionCamera does nothing while it is set.
    if (std::exchange(_areBoundsSuspended, false))
        RepositionCamera();
    // Emptied before the call, so that the callback can start another move without losing the
    // callback of that one.
    if (const auto finished = std::exchange(_onFinishMovement, nullptr))
        finished();
}

void CameraBounds3d::ApplyMovement(vec2 delta)
{
    _targetPosition =
        GetCorrectedCameraPosition(transform.WorldPosition() - _horizontalAxis * delta.x - _verticalAxis * delta.y);
    _status = enumStatus::AUTOMOVE;
}

void CameraBounds3d::StopInertia()
{
    _status = enumStatus::NONE;
    _lastMove = vec3(0);
}

void CameraBounds3d::Pan(vec3 along)
{
    // The target shifts along, so a swipe or glide under way keeps the way it still has to go and
    // does not pull the camera back.
    _targetPosition += along;
    MoveWithinBounds(transform.WorldPosition() + along);
}

void CameraBounds3d::SetNewDistance(float distance)
{
    Distance = distance;
    // A target left at the old distance would lie at another height than the camera, and AUTOMOVE
    // might never come near enough to end.
    _targetPosition = GetCorrectedCameraPosition(_targetPosition);
    MoveWithinBounds(transform.WorldPosition());
}

vec3 CameraBounds3d::GetCorrectedCameraPosition(vec3 position) const
{
    // Follows the line of sight through the position to the ground, then steps back along it. So a
    // point on the ground and a camera position on the same line give the same result. With the
    // ground at 0, a sight of (0, -0.6, 0.8) and a distance of 7, (0, 3, 0) meets the ground at
    // (0, 0, 4) and the camera stands at (0, 4.2, -1.6).
    const vec3 sight = transform.WorldForward();
    return MathExtra::GetPointInPlane({position, sight}, plane) - sight * Distance;
}

vec3 CameraBounds3d::GetProjectedViewportPoint(vec2 viewportPoint) const
{
    return MathExtra::GetPointInPlane(CurrentCamera().ViewportPointToRay(viewportPoint), plane);
}

vec3 CameraBounds3d::GroundAt(vec2 pixel) const
{
    return MathExtra::GetPointInPlane(CurrentCamera(), pixel, plane);
}

vec3 CameraBounds3d::SetCameraPosition(vec3 position)
{
    transform.SetWorldPosition(GetCorrectedCameraPosition(position));
    return transform.WorldPosition();
}

void CameraBounds3d::MoveWithinBounds(vec3 position)
{
    // The bounds are tested from where the camera really stands, so it is placed first and
    // corrected after.
    SetCameraPosition(position);
    RepositionCamera();
}

int CameraBounds3d::RefreshBounds() const
{
    // Without both markers there are no bounds at all.
    if (!lowerBound || !upperBound)
        return None;
    const auto frustum = CurrentCamera().FrustumPlanes();
    int sides = None;
    // A marker on the positive side of a frustum plane is inside that edge of the view, so the
    // view reaches beyond it.
    for (size_t i = 0; i < std::size(planeSides); ++i)
        if (frustum[i].IsOnPositiveSide((i % 2 == 0 ? lowerBound : upperBound)->transform.WorldPosition()))
            sides |= planeSides[i];
    return sides;
}

bool CameraBounds3d::IsValidPosition(bool testX, bool testY) const
{
    // With only testX, the mask is 1 | 2 = 3: a view that is out on the left and below, 1 | 8 = 9,
    // fails, while one that is out only below passes.
    return (RefreshBounds() & ((testX ? Left | Right : None) | (testY ? Up | Down : None))) == 0;
}

void CameraBounds3d::RepositionCamera()
{
    // A swipe ends the suspension; anything else leaves the camera where it is until a move
    // arrives.
    if (_areBoundsSuspended && _status != enumStatus::SWIPE)
        return;
    _areBoundsSuspended = false;
    // A camera locked to one axis is not pushed along the other.
    const int allowed = Axis == enumAxis::HORIZONTAL ? Left | Right : Axis == enumAxis::VERTICAL ? Up | Down : ~0;
    const int outside = RefreshBounds() & allowed;
    if (outside & Left)
        IteratePosition(_horizontalAxis, true, false);
    if (outside & Right)
        IteratePosition(-_horizontalAxis, true, false);
    if (outside & Down)
        IteratePosition(_verticalAxis, false, true);
    if (outside & Up)
        IteratePosition(-_verticalAxis, false, true);
}

/// Goes in that direction just as far as it takes to be inside again: in whole metres first, then by halving.
void CameraBounds3d::IteratePosition(vec3 direction, bool testX, bool testY)
{
    constexpr int farthest = 150, halvings = 20;
    const vec3 start = transform.WorldPosition();
    const auto isValidAt = [&](float metres) {
        SetCameraPosition(start + direction * metres);
        return IsValidPosition(testX, testY);
    };

    float valid = 0;
    // Each test really moves the camera, since the bounds are read from its transform.
    while (valid < farthest && !isValidAt(valid))
        ++valid;
    // Nothing valid was found on the way, as when the view is wider than its bounds, so the camera
    // stays at the start.
    if (valid == farthest)
        valid = 0;
    // The edge lies between the start and the first valid metre. If 3.3 metres are needed, the
    // search above stops at 4, and the halving tries 2, 3, 3.5, 3.25 and so on.
    float invalid = 0;
    for (int i = 0; i < halvings; ++i)
    {
        const float between = (valid + invalid) / 2;
        (isValidAt(between) ? valid : invalid) = between;
    }
    // The last place tried may have been an invalid one.
    SetCameraPosition(start + direction * valid);
}

void CameraInsideVolume3d::Describe(Fields& fields)
{
    CameraBounds3d::Describe(fields);
    // The order must match planeSides, since RefreshBounds pairs them by index.
    fields("leftPlane", _markers[0])("rightPlane", _markers[1])("bottomPlane", _markers[2])("topPlane", _markers[3]);
}

void CameraInsideVolume3d::SetVolumePlanesFromTransforms(const Markers& markers)
{
    const vec3 outwards[] = {{1, 0, 0}, {-1, 0, 0}, {0, 0, -1}, {0, 0, 1}}; // what looks along +z has +x to its left
    std::array<Plane, 4> planes;
    for (size_t i = 0; i < planes.size(); ++i)
        planes[i] = {markers[i]->transform.WorldPosition(), markers[i]->transform.WorldRotation() * outwards[i]};
    SetVolumePlanes(planes);
}

int CameraInsideVolume3d::RefreshBounds() const
{
    int sides = None;
    // The camera's own position is tested here, not its view. Until planes are set, no side is
    // out.
    for (size_t i = 0; _volumePlanes && i < _volumePlanes->size(); ++i)
        if ((*_volumePlanes)[i].IsOnPositiveSide(transform.WorldPosition()))
            sides |= planeSides[i];
    return sides;
}

void CameraBounds3dZoom::Describe(Fields& fields)
{
    fields("ReducePinchFactor", ReducePinchFactor)("minimumZoom", minimumZoom)("maximumZoom", maximumZoom);
    fields("wholeView", wholeView);
}

void CameraBounds3dZoom::Inject(Container& container)
{
    container.Fill(_gestures, _tweens);
}

void CameraBounds3dZoom::Awake()
{
    _bounds = &object.Get<CameraBounds3d>();
    // What the camera has now becomes multiplier 1, and all later zooms are relative to it.
    // WholeViewZoom needs this distance, so it comes last.
    _originalDistance = _bounds->Distance;
    _originalOrthoSize = _bounds->CurrentCamera().orthographicSize;
    _wholeViewZoom = WholeViewZoom();
}

void CameraBounds3dZoom::OnEnable()
{
    _gestures->pinched.Call(this, &CameraBounds3dZoom::OnPinch);
    _gestures->pinchEnded.Call(this, [this] { _bounds->SetPinching(false); });
    _gestures->wheeled.Call(this, &CameraBounds3dZoom::OnWheel);
}

void CameraBounds3dZoom::OnDisable()
{
    _gestures->pinched.Forget(this);
    _gestures->pinchEnded.Forget(this);
    _gestures->wheeled.Forget(this);
    // The end of a running pinch will not be heard any more, and swipes would stay held off.
    _bounds->SetPinching(false);
}

/// When the window takes another shape, the zoom keeps its place between the closest and the farthest.
void CameraBounds3dZoom::Update(float)
{
    if (wholeView == vec2(0) || _wholeViewZoom == WholeViewZoom())
        return;
    // Must be read before the limit changes, because both directions of the conversion use
    // Farthest. Between 0.8 and 1.2, a multiplier of 1 is zoom 0.5; if the farthest becomes 1, the
    // same zoom gives 0.9.
    const float zoom = ZoomFactor();
    _wholeViewZoom = WholeViewZoom();
    ApplyZoom(zoom);
}

float CameraBounds3dZoom::WholeViewZoom() const
{
    // The multiplier that each direction needs; the larger one shows both. For 20 by 10 metres and
    // a view of 16 by 10, these are 1.25 and 1, and a maximum of 1.2 cuts the result to 1.2.
    const vec2 needed = wholeView / (2.0f * _bounds->CurrentCamera().HalfSizeAt(_originalDistance));
    return std::clamp(std::max(needed.x, needed.y), minimumZoom, maximumZoom);
}

void CameraBounds3dZoom::OnPinch(const Gesture& gesture, float pixelsApart)
{
    if (maximumZoom == minimumZoom || _bounds->IsForTheInterface(gesture))
        return;
    // Holds swipes off until the pinch ends, so that the fingers do not pan as well.
    _bounds->SetPinching(true);
    // Fingers moving apart bring the camera closer: 750 pixels at a factor of 7500 change the
    // multiplier by -0.1.
    ApplyNewZoomFactor(-pixelsApart / ReducePinchFactor);
}

/// What lies under the mouse stays there, unless the player may not pan.
void CameraBounds3dZoom::OnWheel(vec2 pixel, float notches)
{
    constexpr float pixelsPerNotch = 375;
    if (maximumZoom == minimumZoom || _bounds->IsForTheInterface({pixel, pixel}))
        return;
    // Taken before the zoom, which puts other ground under the same pixel. If the pixel showed x =
    // 4 and then shows 3.5, panning by 0.5 brings the point back.
    const vec3 held = _bounds->GroundAt(pixel);
    ApplyNewZoomFactor(-notches * pixelsPerNotch / ReducePinchFactor);
    if (_bounds->ListeningEvents())
        _bounds->Pan(held - _bounds->GroundAt(pixel));
}

void CameraBounds3dZoom::ApplyNewZoomFactor(float change)
{
    // ApplyZoomFactor sets what it is given, so the limits have to be applied before it.
    ApplyZoomFactor(std::clamp(_currentZoom + change, minimumZoom, Farthest()));
}

float CameraBounds3dZoom::ZoomFactor() const
{
    return ZoomFactorAt(_currentZoom * _originalDistance);
}

float CameraBounds3dZoom::ZoomFactorAt(float distance) const
{
    // With an original distance of 10 and limits of 0.8 and 1.2, a distance of 11 gives (1.1 -
    // 0.8) / 0.4 = 0.75. Equal limits would divide by zero.
    return Farthest() == minimumZoom ? 0 : (distance / _originalDistance - minimumZoom) / (Farthest() - minimumZoom);
}

void CameraBounds3dZoom::ApplyZoom(float zoom)
{
    ApplyZoomFactor(glm::mix(minimumZoom, Farthest(), std::clamp(zoom, 0.f, 1.f)));
}

Tween CameraBounds3dZoom::ApplyZoomTween(float zoom, float duration)
{
    // An earlier zoom still running would set the factor in turn with this one.
    _tweens->Kill(this);
    return _tweens->Between(this, ZoomFactor(), zoom, duration, [this](float factor) { ApplyZoom(factor); });
}

void CameraBounds3dZoom::ApplyZoomFactor(float multiplier)
{
    _currentZoom = multiplier;
    // In an orthographic view the distance does not change how large things look, so the size is
    // scaled instead.
    if (Camera& camera = _bounds->CurrentCamera(); camera.orthographic)
        camera.orthographicSize = _originalOrthoSize * multiplier;
    else
        _bounds->SetNewDistance(_originalDistance * multiplier);
}
} // namespace Quendel
