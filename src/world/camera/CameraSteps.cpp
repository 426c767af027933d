/*
 * Lets a graph move, lock and free the camera. The steps get the CameraService by injection and
 * call it when their state is entered. The two centring steps differ only in the Target they
 * supply and finish from the move's callback, while the lock and unlock steps finish at once, so a
 * lock outlasts the state that set it.
 */
#include "world/camera/CameraService.h"
#include "world/graphs/Step.h"

namespace Quendel
{
namespace
{
class CameraAction : public Step
{
protected:
    void Inject(Container& container) override { container.Fill(_cameraService); }

    CameraService* _cameraService = nullptr;
};

/// Finishes when the camera has arrived.
class CenterCamera : public CameraAction
{
protected:
    virtual vec3 Target() const = 0;

    GraphValue<float> _duration;

private:
    void OnEnter() override
    {
        // Target is read once, on entering: an object that walks on during the move is not
        // followed, and the camera ends where it stood.
        _cameraService->CenterOn(Target(), Read(_duration), Callback([this] { Finish(); }));
    }
};

class CenterCameraOnElement : public CenterCamera
{
    void Describe(Fields& fields) override { fields("SceneObject", _sceneObject)("Duration", _duration); }
    vec3 Target() const override { return Read(_sceneObject)->transform.WorldPosition(); }

    GraphValue<Ref<GameObject>> _sceneObject;
};

class CenterCameraOnPoint : public CenterCamera
{
    void Describe(Fields& fields) override { fields("FocusPoint", _focusPoint)("Duration", _duration); }
    vec3 Target() const override { return Read(_focusPoint); }

    GraphValue<vec3> _focusPoint;
};

class LockCamera : public CameraAction
{
    void OnEnter() override
    {
        _cameraService->Lock();
        Finish();
    }
};

class LockCameraOnElement : public CameraAction
{
    void Describe(Fields& fields) override { fields("SceneObject", _sceneObject)("Zoom", _zoom); }
    void OnEnter() override
    {
        // The object is read before LockOnElement is entered, so if reading it fails, the camera
        // is not locked.
        _cameraService->LockOnElement(*Read(_sceneObject));
        Finish();
    }

    GraphValue<Ref<GameObject>> _sceneObject;
    GraphValue<float> _zoom; // has no effect
};

class UnlockCameraFromSceneElement : public CameraAction
{
    void OnEnter() override
    {
        _cameraService->Unlock();
        Finish();
    }
};

const RegisteredStep<CenterCameraOnElement> centerCameraOnElement;
const RegisteredStep<CenterCameraOnPoint> centerCameraOnPoint;
const RegisteredStep<LockCamera> lockCamera;
const RegisteredStep<LockCameraOnElement> lockCameraOnElement;
const RegisteredStep<UnlockCameraFromSceneElement> unlockCameraFromSceneElement;
} // namespace
} // namespace Quendel
