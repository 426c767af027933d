#pragma once

#include "engine/data/Color.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class Theme;

/// The colours that screens ask for by key, such as "career_" + a stat: the `colors` of ui/theme.json.
class ColorLibrary : public Service
{
public:
    /// An unknown key gives the colour "default", or white if there is none.
    Color GetAssociatedColor(std::string_view key) const;

private:
    void Inject(Container& container) override;

    Theme* _theme = nullptr;
};
} // namespace Quendel
