#include "engine/canvas/PointerHandlers.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
namespace
{
/// Dragging sideways over it turns its `target` about that one's own up axis, a degree for each pixel.
class RotateTargetByTouch : public Component, public IDragHandler
{
    void Describe(Fields& fields) override { fields("target", _target); }

    void OnDrag(const PointerData& pointer) override
    {
        if (!_target)
            return;
        const quat turn = glm::angleAxis(glm::radians(-pointer.delta.x), vec3(0, 1, 0));
        _target->transform.SetRotation(_target->transform.Rotation() * turn);
    }

    Ref<GameObject> _target;
};
const Registered<RotateTargetByTouch> rotateTargetByTouch;
} // namespace
} // namespace Quendel
