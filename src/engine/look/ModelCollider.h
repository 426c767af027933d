#pragma once

#include "engine/look/shapes/Mesh.h"
#include "engine/physics/Physics.h"

namespace Quendel
{
enum class ShapeForm;

/// Just what the ModelRenderer of its object shows, so that a tap on a roof or its emblem hits it. Only rays do.
///
///     <ModelRenderer shape="Library" with="ModelCollider" layer="Gameplay"/>
///
/// While a building is opened, the roofs and emblems before it give way: rays then pass through all models.
class ModelCollider : public Collider
{
public:
    Bounds GetBounds() const override;
    vec3 ClosestPoint(vec3) const override { return GetBounds().center; }
    std::optional<float> Hit(const Ray& ray) const override;

private:
    /// Made when a ray first needs it, and anew when the model has changed.
    const Look::Mesh& Solid(float toCamera) const;

    mutable std::tuple<std::string, int, ShapeForm, float> _madeFor;
    mutable Look::Mesh _solid;
};
} // namespace Quendel
