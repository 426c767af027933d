#pragma once

#include "engine/objects/Service.h"

#include <optional>
#include <stdexcept>
#include <string>

namespace Quendel
{
class Files;
struct SaveSettings;

struct DamagedSave : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// The save file's format: AES-256-CBC and nothing else, under a key and IV derived from a password and a salt.
class AESDataEncoder
{
public:
    explicit AESDataEncoder(const SaveSettings& settings);

    std::string EncodeData(std::string_view text) const;
    /// Throws a DamagedSave if the bytes were cut or come from another key.
    std::string DecodeData(std::string_view bytes) const;

private:
    std::string _key;
    std::string _iv;
};

/// The save on this device, and beside it the one before. Whatever fails, throws.
class LocalSave : public Service
{
public:
    enum class Copy
    {
        Latest,
        Previous,
    };

    const std::string& Name() const { return _name; }
    /// For the player to find it.
    std::string Path() const;

    /// None if there is no file. Throws a DamagedSave for bytes that are no save, and anything else for a file that
    /// can't be opened.
    std::optional<std::string> Read(Copy copy = Copy::Latest) const;
    /// Whenever the game stops, the file is whole: the old one or the new one.
    void Write(std::string_view text);

    /// The next Write sets the file aside instead of replacing it.
    void Spare() { _isSpared = true; }
    /// Moves the file, if there is one, to a name that nothing overwrites. Returns its path then.
    std::string SetAside();
    /// Keeps a text that came from elsewhere under such a name, and returns its path.
    std::string KeepAside(std::string_view text) const;

private:
    void Inject(Container& container) override;

    Files* _files = nullptr;
    std::optional<AESDataEncoder> _encoder;
    std::string _name;
    bool _isSpared = false;
};
} // namespace Quendel
