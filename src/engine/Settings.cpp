#include "engine/Settings.h"

#include "engine/Files.h"
#include "engine/Json.h"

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
