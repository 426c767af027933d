/*
 * Binds the scene's camera components to one service and moves the camera through them. Timed
 * moves go to CameraBounds3d and zooms to the optional CameraBounds3dZoom; the calls that combine
 * the two end in CenterOnPoint, which starts both side by side. Tick has two modes: with an object
 * locked on, it steers the camera itself by a spring, otherwise it hands the frame to
 * CameraBounds3d. Inject must have run first, since the methods use the stored camera without a
 * check.
 */
#include "world/camera/CameraService.h"

#include "engine/data/Log.h"
#include "engine/look/Camera.h"
#include "world/math/MathExtra.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
constexpr float ZOOM_POINT_FACTOR = -4;
constexpr float Y_OBJECT_FACTOR = 1.2f;
constexpr float smoothDampTime = 0.3f;

class CameraGameInstaller : public Component
{
    void Install(Container& container) override
    {
        container.BindInstance(object.Get<CameraBounds3d>());
        if (auto* zoom = object.Find<CameraBounds3dZoom>())
            container.BindInstance(*zoom);
        container.Bind<CameraService>();
    }
};

const Registered<CameraGameInstaller> cameraGameInstaller;

/// One step of a critically damped spring.
vec3 SmoothDamp(vec3 position, vec3 target, vec3& velocity, float seconds)
{
    // This is the exact solution for a target at rest, so two short frames end where one long
    // frame would. Starting without velocity, with 2 / 0.3 = 6.67, a step of 0.3 s leaves (1 + 2)
    // * e^-2, about 0.41 of the offset.
    constexpr float stiffness = 2 / smoothDampTime;
    const float decay = std::exp(-stiffness * seconds);
    const vec3 offset = position - target;
    const vec3 drift = (velocity + offset * stiffness) * seconds;
    velocity = (velocity - drift * stiffness) * decay;
    return target + (offset + drift) * decay;
}
} // namespace

void CameraService::Inject(Container& container)
{
    _worldCamera = &container.Get<CameraBounds3d>();
    _worldCameraZoom = container.Find<CameraBounds3dZoom>();
}

void CameraService::Tick(float deltaTime)
{
    if (_elementLockedOn && !_elementLockedOn->IsActive()) // back in its pool, it will soon be somebody else
        _elementLockedOn = nullptr;
    // Losing the object ends only the following; panning stays locked until Unlock.
    if (_elementLockedOn)
        FocusOnWorldPointSmooth(_elementLockedOn->transform.WorldPosition(), deltaTime);
    else
        _worldCamera->Tick(deltaTime);
}

void CameraService::FocusOnWorldPointSmooth(vec3 target, float deltaTime)
{
    const vec3 centred = _worldCamera->GetCorrectedCameraPosition(target);
    // Only the horizontal part of the view direction counts. An object at height 0 gives the
    // factor -4, so the camera stays 4 units further back; at height 5 it is -4 + 6, so 2 units
    // forward.
    const vec3 ahead = glm::normalize((target - centred) * vec3(1, 0, 1));
    const vec3 wanted = centred + ahead * (ZOOM_POINT_FACTOR + Y_OBJECT_FACTOR * target.y);
    Transform& place = _worldCamera->transform;
    place.SetWorldPosition(SmoothDamp(place.WorldPosition(), wanted, _smoothDampVelocity, deltaTime));
}

void CameraService::HideCamera()
{
    GetCamera().enabled = false;
}

void CameraService::ShowCamera()
{
    GetCamera().enabled = true;
}

void CameraService::SetLimits(GameObject& lowerLimit, GameObject& upperLimit)
{
    _worldCamera->lowerBound = &lowerLimit;
    _worldCamera->upperBound = &upperLimit;
    _worldCamera->RepositionCamera();
}

void CameraService::CenterOn(vec3 point, float duration, Tween::Callback onArrived)
{
    _worldCamera->MoveCamera(point, duration, std::move(onArrived));
}

Routine CameraService::CenterOnAndWait(vec3 point, float duration)
{
    const auto arrived = std::make_shared<bool>(); // the move may outlast the routine
    CenterOn(point, duration, [arrived] { *arrived = true; });
    while (!*arrived)
        co_await EndOfFrame();
}

void CameraService::CenterOnPoint(vec3 zoomPoint, float zoom, float duration)
{
    CenterOn(zoomPoint, duration);
    ZoomTo(zoom, duration);
}

void CameraService::CenterOn(vec3 position, float zoomFactor, float verticalOffset, float duration)
{
    if (!Disabled)
        CenterOnPoint(position + CalculatePositionOffset(zoomFactor, verticalOffset), zoomFactor, duration);
}

void CameraService::Frame(std::span<const vec3> points, vec2 low, vec2 high, float closest, float duration)
{
    if (Disabled || !_worldCameraZoom)
        return;
    const auto groundFrom = [this](vec3 eye, vec2 viewport) {
        return MathExtra::GetPointInPlane(
            {eye, GetCamera().ViewportPointToRay(viewport).direction}, _worldCamera->plane);
    };
    const vec3 eye = GetCamera().PositionThatFrames(points, low, high);
    const vec3 middle = groundFrom(eye, vec2(0.5f)), framed = groundFrom(eye, (low + high) / 2.0f);
    const float distance = glm::distance(eye, middle);
    const float zoom = std::clamp(_worldCameraZoom->ZoomFactorAt(distance), closest, 1.0f);
    // The clamp may change the distance, and the gap between the two ground points must grow with
    // it. If the points need a distance of 50 but the clamped zoom gives 100, mix gets 2 and
    // doubles the gap, so the framed point keeps its place on the screen.
    CenterOnPoint(glm::mix(framed, middle, _worldCameraZoom->DistanceAt(zoom) / distance), zoom, duration);
}

vec3 CameraService::CalculatePositionOffset(float desiredZoomFactor, float screenPercentajePoint)
{
    // How much ground is visible depends on the zoom, so the wanted one is applied just for the
    // measurement and then put back.
    const float before = ZoomFactor();
    SetZoomFactor(desiredZoomFactor);
    const vec3 topToMiddle = ViewportToWorldPoint({0.5f, 0.5f}) - ViewportToWorldPoint({0.5f, 1});
    SetZoomFactor(before);
    return topToMiddle * screenPercentajePoint;
}

void CameraService::SetZoomFactor(float zoomFactor)
{
    if (_worldCameraZoom)
        _worldCameraZoom->ApplyZoom(zoomFactor);
}

Tween CameraService::ZoomTo(float zoomFactor, float duration)
{
    // OutBack runs a little past its goal before it settles; the clamp holds for the goal only.
    if (_worldCameraZoom)
        return _worldCameraZoom->ApplyZoomTween(std::clamp(zoomFactor, 0.f, 1.f), duration).SetEase(Ease::OutBack);
    LogError("WorldCameraZoom is null.");
    return {};
}

void CameraService::LockOnElement(GameObject& element)
{
    Lock();
    _worldCamera->StopInertia(); // or the glide would go on when the following ends
    _elementLockedOn = &element;
}

void CameraService::Unlock()
{
    _worldCamera->SubscribeToEvents();
    _elementLockedOn = nullptr;
}
} // namespace Quendel
