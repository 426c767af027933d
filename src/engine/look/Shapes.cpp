#include "engine/look/Shapes.h"

#include "engine/look/shapes/ShapeBuilder.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"

#include <stdexcept>

namespace Quendel
{
void Shapes::Inject(Container& container)
{
    const Files& files = container.Get<Files>();
    for (const std::string& path : files.List("models"))
    {
        if (!path.ends_with(".xml"))
            continue;
        for (const Element& element : _files.emplace_back(path, files.Read(path)).Root().Children())
            if (const auto [other, isNew] = _elements.emplace(element.Text("id"), element); !isNew)
                element.Fail("has the id " + other->first + " of another, at " + other->second.Where());
    }
}

const Element* Shapes::Find(std::string_view id) const
{
    const auto found = _elements.find(id);
    return found == _elements.end() ? nullptr : &found->second;
}

const Element& Shapes::Get(std::string_view id) const
{
    if (const Element* found = Find(id))
        return *found;
    throw std::runtime_error("nothing in content/models/ has the id " + std::string(id));
}

std::vector<std::string> Shapes::Ids(std::string_view element) const
{
    std::vector<std::string> ids;
    for (const auto& [id, found] : _elements)
        if (found.Name() == element)
            ids.push_back(id);
    return ids;
}

const std::vector<ShapePlace>& Shapes::Places(const std::string& shape, int level)
{
    const std::pair key(shape, level);
    if (const auto found = _places.find(key); found != _places.end())
        return found->second;
    return _places[key] = Look::ShapeBuilder(*this, level).FindPlaces(Get(shape));
}
} // namespace Quendel
