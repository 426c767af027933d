#include "engine/look/Renderer.h"

#include "engine/data/Fields.h"

namespace Quendel
{
void Renderer::Describe(Fields& fields)
{
    fields("material", _material);
}
} // namespace Quendel
