#pragma once

#include "engine/objects/Ref.h"

#include <string>
#include <vector>

namespace Quendel
{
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
} // namespace Quendel
