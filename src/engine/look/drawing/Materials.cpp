#include "engine/look/drawing/Materials.h"

#include "engine/data/Log.h"
#include "engine/objects/AttributeReader.h"

namespace Quendel::Look
{
void Material::Describe(Fields& fields)
{
    fields("id", id)("wash", wash)("outline", outline)("lit", lit)("clipped", clipped);
}

Materials::Materials(const Shapes& shapes)
{
    for (const std::string& id : shapes.Ids("Material"))
        FromElement(shapes.Get(id), _materials[id]);
}

const Material& Materials::Find(const std::string& id)
{
    const auto [entry, isNew] = _materials.try_emplace(id);
    if (isNew)
        LogError("content/models/ has no material " + id);
    return entry->second;
}
} // namespace Quendel::Look
