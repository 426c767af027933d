#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class CameraService;
class FilteredInputModule;
class GameObject;
class Gestures;
class Physics;
class Canvases;
struct Gesture;

/// Tells the game which object of the layer "Gameplay" the player has tapped.
class SelectService : public Service
{
public:
    Event<GameObject&> onSceneObjectSelected;

    void Initialize();

    /// From now on only the object of this name can be tapped, in the world and on the screens. On the campus, what
    /// stands in it belongs to it.
    void Lock(const std::string& objectName);
    void Unlock() { Lock(""); }
    const std::string& ObjectNameFilter() const { return _objectNameFilter; }

private:
    void Inject(Container& container) override;
    void OnSimpleTap(const Gesture& gesture);
    bool PassesFilter(const GameObject& object) const;

    CameraService* _cameraService = nullptr;
    FilteredInputModule* _filteredInputModule = nullptr;
    Gestures* _gestures = nullptr;
    Physics* _physics = nullptr;
    Canvases* _canvases = nullptr;

    std::string _objectNameFilter;
};
} // namespace Quendel
