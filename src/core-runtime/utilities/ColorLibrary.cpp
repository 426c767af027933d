#include "core-runtime/utilities/ColorLibrary.h"

#include "engine/canvas/Theme.h"
#include "engine/objects/Container.h"

namespace Quendel
{
void ColorLibrary::Inject(Container& container)
{
    container.Fill(_theme);
}

Color ColorLibrary::GetAssociatedColor(std::string_view key) const
{
    for (const std::string_view name : {key, std::string_view("default")})
        if (const Color* color = _theme->colors.Find(name))
            return *color;
    return {};
}
} // namespace Quendel
