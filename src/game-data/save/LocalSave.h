#pragma once

#include "engine/objects/Service.h"

#include <optional>
#include <string>

namespace Quendel
{
class Files;
struct SaveSettings;

/// The save file's format: AES-256-CBC and nothing else, under a key and IV derived from a password and a salt.
class AESDataEncoder
{
public:
    explicit AESDataEncoder(const SaveSettings& settings);

    std::string EncodeData(std::string_view text) const;
    /// Throws if the bytes were cut or come from another key.
    std::string DecodeData(std::string_view bytes) const;

private:
    std::string _key;
    std::string _iv;
};

/// The save on this device. Whatever fails, throws.
class LocalSave : public Service
{
public:
    const std::string& Name() const { return _name; }

    /// None if there is no file.
    std::optional<std::string> Read() const;
    /// Whenever the game stops, the file is whole: the old one or the new one.
    void Write(std::string_view text);

    /// The next Write sets the file aside instead of replacing it.
    void Spare() { _isSpared = true; }
    /// Moves the file, if there is one, to a name that nothing overwrites.
    void SetAside();
    /// Keeps a text that came from elsewhere under such a name.
    void KeepAside(std::string_view text) const;

private:
    void Inject(Container& container) override;

    Files* _files = nullptr;
    std::optional<AESDataEncoder> _encoder;
    std::string _name;
    bool _isSpared = false;
};
} // namespace Quendel
