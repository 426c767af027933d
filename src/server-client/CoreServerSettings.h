#pragma once

#include "engine/data/OrderedMap.h"

#include <optional>
#include <string>

namespace Quendel
{
class Fields;

/// Where the game server is, and what proves the game and the player to it: `settings.Get<CoreServerSettings>()`.
/// An environment without an address stands for the server inside the game's own process.
struct CoreServerSettings
{
    enum class eSelectedServer
    {
        local,
        development,
        production,
        localWebServer,
        developerMachine,
    };

    OrderedMap<eSelectedServer, std::string> serverList; // each ends with "/"
    eSelectedServer selectedServer = eSelectedServer::local; // of debug builds
    eSelectedServer productionServer = eSelectedServer::production;
    std::string S3BucketURL; // of the static files; without it, the game server has them
    std::string geoIpURL; // without it, the game server answers
    std::string entryPoint = "index";
    std::string storedServerHash; // the signing secret, as StringCipher::Encrypt gives it
    std::string passPhrase;
    bool avoidSocialLinking = false;
    bool isCoreDebug = false;
    std::string userId = "FAKE-ID"; // for debugging; the login never uses it

    /// Of the logged-in player. Never log it.
    std::string session;

    /// Sends everything to this server, whatever the environment.
    void UseServer(const std::string& url);

    /// Empty as long as no server has been named or started.
    std::string BaseAddress() const;
    /// What a command is added to.
    std::string serverURL() const { return BaseAddress() + entryPoint + ".php/"; }
    /// What the name of a static file is added to.
    std::string S3URL() const { return S3BucketURL.empty() ? BaseAddress() + "static/" : S3BucketURL; }
    std::string GeoIpURL() const { return geoIpURL.empty() ? BaseAddress() + "json.gp" : geoIpURL; }
    /// Only debug builds can avoid it.
    bool AvoidSocialLinking() const;

    /// The signing secret, deciphered at the first request. Throws if that fails.
    const std::string& serverHash() const;
    void ClearDecryptedData() { _decryptedServerHash.reset(); }

    void Describe(Fields& fields);

private:
    mutable std::optional<std::string> _decryptedServerHash;
};

inline std::vector<std::string_view> Names(CoreServerSettings::eSelectedServer)
{
    return {"local", "development", "production", "localWebServer", "developerMachine"};
}

/// The signature of a request's data: the MD5 of the text and the secret.
std::string Sign(std::string_view text, std::string_view secret);
bool CheckSignature(std::string_view text, std::string_view secret, std::string_view signature);
} // namespace Quendel
