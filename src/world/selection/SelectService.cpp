/*
 * Turns a tap on the screen into the selection of an object of the world. A tap over the UI is
 * dropped; otherwise a label under the finger is tried first and then a ray into the world. Both
 * answers must pass the name filter, which Lock sets here and in the input module.
 */
#include "world/selection/SelectService.h"

#include "engine/canvas/Canvases.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/look/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/platform/Gestures.h"
#include "world/camera/CameraService.h"

namespace Quendel
{
void SelectService::Inject(Container& container)
{
    container.Fill(_cameraService, _filteredInputModule, _gestures, _physics, _canvases);
}

void SelectService::Initialize()
{
    Unlock();
    _gestures->tapped.Call(this, &SelectService::OnSimpleTap);
}

void SelectService::Lock(const std::string& objectName)
{
    _objectNameFilter = objectName;
    _filteredInputModule->clickableObject = objectName;
}

void SelectService::OnSimpleTap(const Gesture& gesture)
{
    if (_canvases->IsOverUI(gesture.position))
        return;
    constexpr auto layer = "Gameplay";
    // Labels lie over the world. One that stands in an object of the layer belongs to it.
    GameObject* tapped = _canvases->RaycastLabels(gesture.position);
    while (tapped && tapped->layer != layer)
        tapped = tapped->Parent();
    // The ray also gets its chance if the label belongs to an object that is locked out. If it
    // hits nothing, `tapped` may still be that object, so the filter is asked again below.
    if (!tapped || !PassesFilter(*tapped))
        if (const auto hit = _physics->Raycast(_cameraService->GetCamera().ScreenPointToRay(gesture.position), layer))
            tapped = &hit->collider->object;
    if (tapped && PassesFilter(*tapped))
        onSceneObjectSelected(*tapped);
}

bool SelectService::PassesFilter(const GameObject& object) const
{
    // The name may be that of a parent: with the filter "House", a tapped "Door" inside "House"
    // passes.
    if (_objectNameFilter.empty() || object.name == _objectNameFilter)
        return true;
    return object.Parent() && PassesFilter(*object.Parent());
}
} // namespace Quendel
