#include "engine/platform/Settings.h"

#include "engine/data/JsonFile.h"
#include "engine/platform/Files.h"

namespace Quendel
{
std::multimap<std::string_view, Settings::Maker>& Settings::Known()
{
    static std::multimap<std::string_view, Maker> known;
    return known;
}

bool Settings::Announce(std::string_view name, Maker make)
{
    Known().emplace(name, make);
    return true;
}

std::shared_ptr<void> Settings::Read(std::string_view name, Maker make) const
{
    const std::string path = "settings/" + std::string(name) + ".json";
    std::shared_ptr<void> record;
    ReadJsonFile(path, _files.Find(path).value_or("{}"), [&](Fields& fields) { record = make(fields); });
    return record;
}
} // namespace Quendel
