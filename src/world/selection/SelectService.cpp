#include "world/selection/SelectService.h"

#include "engine/Gestures.h"
#include "engine/canvas/Pointers.h"
#include "engine/look/Camera.h"
#include "engine/physics/Physics.h"
#include "world/camera/CameraService.h"

namespace Quendel
{
void SelectService::Inject(Container& container)
{
    container.Fill(_listener, _cameraService, _gestures, _physics, _pointers);
}

void SelectService::Initialize()
{
    Unlock();
    _gestures->tapped.Call(this, &SelectService::OnSimpleTap);
}

void SelectService::Dispose()
{
    _gestures->tapped.Forget(this);
}

void SelectService::Lock(const std::string& objectName)
{
    _objectNameFilter = objectName;
    _pointers->clickableObject = objectName;
}

void SelectService::OnSimpleTap(const Gesture& gesture)
{
    if (_pointers->IsOverUi(gesture.position))
        return;
    const auto hit = _physics->Raycast(_cameraService->GetCamera().ScreenPointToRay(gesture.position), "Gameplay");
    if (hit && (_objectNameFilter.empty() || hit->collider->object.name == _objectNameFilter))
        _listener->OnSceneObjectSelected(hit->collider->object);
}
} // namespace Quendel
