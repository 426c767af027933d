#pragma once

#include "engine/data/Fields.h"
#include "engine/data/TypeName.h"

#include <functional>
#include <map>
#include <memory>

namespace Quendel
{
class Files;

/// The designer's settings: each is a record, and a file named after it. A record without a file keeps its defaults.
///
///     _settings = &container.Get<Settings>().Get<TimeSettings>(); // content/settings/TimeSettings.json
class Settings
{
public:
    explicit Settings(const Files& files) : _files(files) {}

    /// The same object for everybody, so a test or an option may change it.
    template <Record T>
    T& Get()
    {
        std::shared_ptr<void>& kept = _records[TypeName<T>()];
        if (!kept)
        {
            auto record = std::make_shared<T>();
            Read(TypeName<T>(), [&](Fields& fields) { record->Describe(fields); });
            kept = record;
        }
        return *static_cast<T*>(kept.get());
    }

private:
    void Read(std::string_view name, const std::function<void(Fields&)>& describe) const;

    const Files& _files;
    std::map<std::string_view, std::shared_ptr<void>> _records;
};
} // namespace Quendel
