#pragma once

#include "engine/objects/Component.h"
#include "world/materials/MaterialChanger.h"

#include <optional>
#include <string>
#include <vector>

namespace Quendel
{
class Collider;
class Physics;

/// Marks the trigger collider on its object as the inside of something.
class InteriorArea : public Component
{};

/// Draws the figure below it in one material inside interior areas, and in another outside.
/// Its object has a collider that is a body.
class InteriorMaterialChanger : public Component
{
public:
    /// When the figure is there, and again after Dispose when it was replaced.
    void Initialize();
    /// Gives the figure its own materials back.
    void Dispose();
    void Refresh();
    /// Finds out in which areas it stands, after it was put somewhere.
    void ForceOverlap();

private:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    void Awake() override;
    void OnTriggerEnter(Collider* other);
    void OnTriggerExit(Collider* other);

    std::string _outsideMaterial = "Outside";
    std::string _insideMaterial = "Inside";
    std::vector<std::string> _materialExcludeWords;

    Physics* _physics = nullptr;
    std::vector<Ref<InteriorArea>> _areasInside;
    std::optional<MaterialChanger> _materialChanger; // from Initialize to Dispose
};
} // namespace Quendel
