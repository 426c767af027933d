/*
 * Keeps each renderer with the material it had at construction, so that changes can be repeated
 * and still be undone; renderers that have since gone are passed over.
 */
#include "world/materials/MaterialChanger.h"

#include "engine/look/Renderer.h"

#include <algorithm>

namespace Quendel
{
MaterialChanger::MaterialChanger(const std::vector<Renderer*>& renderers)
{
    for (Renderer* renderer : renderers)
        _originals.push_back({renderer, renderer->Material()});
}

void MaterialChanger::ChangeMaterial(const std::string& material, const std::vector<std::string>& excludedWords)
{
    for (const Original& original : _originals)
    {
        Renderer* renderer = original.renderer;
        const auto isInName = [&](const std::string& word) { return renderer->Material().find(word) != word.npos; };
        // The null check must come first, as isInName reads the renderer. A word matches anywhere
        // in the name, case and all: "shadow" excludes "softshadow".
        if (renderer && std::ranges::none_of(excludedWords, isInName))
            renderer->SetMaterial(material);
    }
}

void MaterialChanger::ResetMaterial()
{
    for (const Original& original : _originals)
        if (original.renderer)
            original.renderer->SetMaterial(original.material);
}
} // namespace Quendel
