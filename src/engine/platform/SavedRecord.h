#pragma once

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/platform/Files.h"

namespace Quendel
{
/// What a JSON file of the player's folder holds; an empty T without the file. A damaged one is set aside.
template <class T>
T ReadSavedRecord(const Files& files, const std::string& name)
{
    try
    {
        T record;
        if (const auto text = files.ReadSaved(name))
            FromJson(*text, record);
        return record;
    }
    catch (const JsonError&)
    {
        LogWarning(name + " is damaged, and was set aside as " + files.SetAside(name));
        return T();
    }
}

/// Throws if the file can't be written; the old one is still there then.
template <class T>
void WriteSavedRecord(const Files& files, const std::string& name, const T& record)
{
    files.WriteSaved(name, ToJsonValue(record).Dump(2) + "\n");
}
} // namespace Quendel
