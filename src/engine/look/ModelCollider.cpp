#include "engine/look/ModelCollider.h"

#include "engine/look/Camera.h"
#include "engine/look/ModelRenderer.h"
#include "engine/look/Stage.h"
#include "engine/look/shapes/ShapeBuilder.h"
#include "engine/objects/GameObject.h"

#include <cmath>

namespace Quendel
{
namespace
{
const Registered<ModelCollider> modelCollider;

bool IsAnyOpened(const Stage& stage)
{
    bool isOpened = false;
    stage.models.ForEachActive([&](const ModelRenderer& model) { isOpened |= model.form == ShapeForm::Opened; });
    return isOpened;
}
} // namespace

Bounds ModelCollider::GetBounds() const
{
    return {transform.WorldPosition()};
}

std::optional<float> ModelCollider::Hit(const Ray& ray) const
{
    const auto& stage = object.Services().Get<Stage>();
    const Camera* camera = stage.MainCamera();
    if (!camera || IsAnyOpened(stage))
        return {};
    const vec3 right = camera->Right(), front(transform.World()[2]);
    const float toCamera = std::atan2(-right.z, right.x) - std::atan2(front.x, front.z);
    const mat4 toLocal = glm::inverse(transform.World());
    return Solid(glm::degrees(toCamera))
        .Hit({vec3(toLocal * vec4(ray.origin, 1)), vec3(toLocal * vec4(ray.direction, 0))});
}

const Look::Mesh& ModelCollider::Solid(float toCamera) const
{
    const auto& model = object.Get<ModelRenderer>();
    const auto wanted = std::tuple(model.shape, model.level, model.form, toCamera);
    if (std::exchange(_madeFor, wanted) != wanted)
    {
        const auto& shapes = object.Services().Get<Shapes>();
        const Element* shape = shapes.Find(model.shape); // none while it shows nothing
        _solid =
            shape ? Look::ShapeBuilder(shapes, model.level, toCamera).Build(*shape, model.form).solid : Look::Mesh();
    }
    return _solid;
}
} // namespace Quendel
