#pragma once

#include "engine/objects/Service.h"
#include "engine/time/Routine.h"
#include "world/camera/CameraBounds3d.h"

#include <span>

namespace Quendel
{
/// How the game drives the world's camera. A `<CameraGameInstaller/>` beside the camera's components binds it.
/// A zoom factor runs from 0, the closest view, to 1.
class CameraService : public Service
{
public:
    /// While it is set, Frame and the CenterOn with an offset do nothing.
    bool Disabled = false;

    void Initialize() { _worldCamera->Initialize(); }
    void Tick(float deltaTime);

    Camera& GetCamera() const { return _worldCamera->CurrentCamera(); }
    void HideCamera();
    void ShowCamera();
    vec3 ViewportToWorldPoint(vec2 point) const { return _worldCamera->GetProjectedViewportPoint(point); }
    void SetLimits(GameObject& lowerLimit, GameObject& upperLimit);

    void CenterOn(vec3 point, float duration, Tween::Callback onArrived = nullptr);
    /// The same for a routine: `co_await camera.CenterOnAndWait(point, 0.5f);`
    Routine CenterOnAndWait(vec3 point, float duration);
    void CenterOnPoint(vec3 zoomPoint, float zoom, float duration);
    /// Shows the position so much of the way from the middle of the screen to its top: above a menu, say.
    void CenterOn(vec3 position, float zoomFactor, float verticalOffset, float duration);
    /// Fills the part of the viewport from `low` to `high` with the points, as far as the `closest` zoom allows.
    void Frame(std::span<const vec3> points, vec2 low, vec2 high, float closest, float duration);

    float ZoomFactor() const { return _worldCameraZoom ? _worldCameraZoom->ZoomFactor() : 0; }
    void SetZoomFactor(float zoomFactor);
    Tween ZoomTo(float zoomFactor, float duration);

    /// No panning until Unlock, however often it was locked.
    void Lock() { _worldCamera->UnsubscribeToEvents(); }
    /// Locks, and follows the object as long as it is active.
    void LockOnElement(GameObject& element);
    void Unlock();
    /// None while the camera is free.
    GameObject* ElementLockedOn() const { return _elementLockedOn; }

private:
    void Inject(Container& container) override;
    void FocusOnWorldPointSmooth(vec3 target, float deltaTime);
    vec3 CalculatePositionOffset(float desiredZoomFactor, float screenPercentajePoint);

    Ref<CameraBounds3d> _worldCamera;
    Ref<CameraBounds3dZoom> _worldCameraZoom;
    Ref<GameObject> _elementLockedOn;
    vec3 _smoothDampVelocity{0};
};
} // namespace Quendel
