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
            kept = Read(TypeName<T>(), Make<T>);
        static_cast<void>(_isKnown<T>);
        return *static_cast<T*>(kept.get());
    }

    using Maker = std::shared_ptr<void> (*)(Fields& fields);
    /// Every record that this program may ask for, by name, whether it has yet or not.
    static std::multimap<std::string_view, Maker>& Known();

private:
    template <class T>
    static std::shared_ptr<void> Make(Fields& fields)
    {
        auto record = std::make_shared<T>();
        record->Describe(fields);
        return record;
    }
    static bool Announce(std::string_view name, Maker make);
    /// Set before main(), for each type that a Get names.
    template <class T>
    static inline const bool _isKnown = Announce(TypeName<T>(), Make<T>);

    std::shared_ptr<void> Read(std::string_view name, Maker make) const;

    const Files& _files;
    std::map<std::string_view, std::shared_ptr<void>> _records;
};
} // namespace Quendel
