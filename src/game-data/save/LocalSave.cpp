/*
 * Keeps the save on the device as an encrypted file. Inject derives the key and IV from the
 * settings and fixes the file's name, so it has to run before anything is read or written. Writing
 * encodes the text and hands it to the file service, and reading goes the other way. A file marked
 * by Spare is moved out of the way before the next write.
 */
#include "game-data/save/LocalSave.h"

#include "engine/data/Crypto.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"
#include "engine/platform/Settings.h"
#include "game-data/save/SaveSettings.h"

#include <filesystem>

namespace Quendel
{
namespace
{
// All three shape the key and IV, so a change to one makes the files already written unreadable.
// 32 bytes are the 256 bits of the AES key, 16 are its block size.
constexpr int rounds = 1000;
constexpr size_t keyLength = 32;
constexpr size_t ivLength = 16;
constexpr const char* previousEnding = ".previous";

/// Empty if the text is not hexadecimal.
std::string FromHex(const std::string& digits)
{
    // std::stoi would throw on "zz" but take "4g" as 4, so the digits are checked before it sees
    // them.
    if (digits.size() % 2 != 0 || digits.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos)
        return "";
    std::string bytes;
    for (size_t i = 0; i < digits.size(); i += 2)
        bytes += static_cast<char>(std::stoi(digits.substr(i, 2), nullptr, 16));
    return bytes;
}
} // namespace

AESDataEncoder::AESDataEncoder(const SaveSettings& settings)
{
    const std::string salt = FromHex(settings.salt);
    if (settings.EncodeKey.empty() || salt.empty())
        throw std::runtime_error("saving needs an EncodeKey and a hexadecimal salt in settings/SaveSettings.json");
    // The 48 derived bytes are split: the first 32 are the key, the last 16 the IV.
    const std::string stream = Crypto::Pbkdf2(Crypto::Sha256(settings.EncodeKey), salt, rounds, keyLength + ivLength);
    _key = stream.substr(0, keyLength);
    _iv = stream.substr(keyLength);
}

std::string AESDataEncoder::EncodeData(std::string_view text) const
{
    return Crypto::EncryptAes(text, _key, _iv);
}

std::string AESDataEncoder::DecodeData(std::string_view bytes) const
{
    if (auto text = Crypto::DecryptAes(bytes, _key, _iv))
        return std::move(*text);
    throw DamagedSave("the file is cut short, damaged, or was saved with another key");
}

void LocalSave::Inject(Container& container)
{
    container.Fill(_files);
    const auto& settings = container.Get<Settings>().Get<SaveSettings>();
    _encoder.emplace(settings);
    _name = settings.localSaveFilePath.substr(settings.localSaveFilePath.starts_with('/') ? 1 : 0);
}

std::string LocalSave::Path() const
{
    return _files->PathOf(_name);
}

std::optional<std::string> LocalSave::Read(Copy copy) const
{
    const auto bytes = _files->ReadSaved(copy == Copy::Latest ? _name : _name + previousEnding);
    return bytes ? std::optional(_encoder->DecodeData(*bytes)) : std::nullopt;
}

void LocalSave::Write(std::string_view text)
{
    // If this move throws, nothing is written and the mark stays, so the next Write tries it
    // again.
    if (_isSpared)
        SetAside();
    _files->WriteSaved(_name, _encoder->EncodeData(text), _name + previousEnding);
}

std::string LocalSave::SetAside()
{
    std::string path;
    if (std::filesystem::exists(Path()))
    {
        path = _files->PathOf(_files->SetAside(_name));
        LogWarning("#Save# The file " + _name + " is not used any more, and was kept as " + path);
    }
    _isSpared = false;
    return path;
}

std::string LocalSave::KeepAside(std::string_view text) const
{
    // The detour over a name of its own leaves the save file and its mark alone.
    const std::string name = _name + ".remote";
    _files->WriteSaved(name, _encoder->EncodeData(text));
    const std::string path = _files->PathOf(_files->SetAside(name));
    LogWarning("#Save# The server's copy can't be read, and was kept as " + path);
    return path;
}
} // namespace Quendel
