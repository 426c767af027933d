#pragma once

#include "engine/objects/Component.h"

#include <optional>
#include <string>
#include <vector>

namespace Quendel
{
class Collider;
class Physics;
class Renderer;

/// Draws a model in another material for a while, and gives it its own back.
class MaterialChanger
{
public:
    /// Remembers the materials that they have now.
    explicit MaterialChanger(const std::vector<Renderer*>& renderers = {});

    /// Leaves out the renderers whose present material has one of the words in its name.
    void ChangeMaterial(const std::string& material, const std::vector<std::string>& excludedWords = {});
    void ResetMaterial();

private:
    struct Original
    {
        Ref<Renderer> renderer;
        std::string material;
    };
    std::vector<Original> _originals;
};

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
