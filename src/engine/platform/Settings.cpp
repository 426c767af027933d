#include "engine/platform/Settings.h"

#include "engine/data/Json.h"
#include "engine/platform/Files.h"

namespace Quendel
{
void Settings::Read(std::string_view name, const std::function<void(Fields&)>& describe) const
{
    const std::string path = "settings/" + std::string(name) + ".json";
    try
    {
        if (const auto text = _files.Find(path))
            ReadJson(JsonValue::Parse(*text), describe);
    }
    catch (const JsonError& error)
    {
        throw JsonError(path + ": " + error.what());
    }
}
} // namespace Quendel
