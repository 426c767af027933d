/*
 * Keeps the server addresses and the stored signing secret, and makes and checks signatures.
 * UseServer points the debug and the production choice at one address, and BaseAddress picks
 * between them by the kind of build. Sign and CheckSignature use no settings: the caller passes
 * the secret.
 */
#include "server-client/CoreServerSettings.h"

#include "core-runtime/logging/Debug.h"
#include "engine/data/Crypto.h"
#include "engine/data/Fields.h"
#include "server-client/StringCipher.h"

namespace Quendel
{
void CoreServerSettings::UseServer(const std::string& url)
{
    // A missing slash is added at the end, while an empty url stays empty instead of becoming "/".
    const std::string address = url.empty() || url.ends_with('/') ? url : url + "/";
    serverList[selectedServer] = address; // one at a time: a new entry moves the others
    serverList[productionServer] = address;
    S3BucketURL.clear();
    geoIpURL.clear();
}

std::string CoreServerSettings::BaseAddress() const
{
    const std::string* address = serverList.Find(Debug::isDebugBuild ? selectedServer : productionServer);
    return address ? *address : "";
}

bool CoreServerSettings::AvoidSocialLinking() const
{
    return Debug::isDebugBuild && avoidSocialLinking;
}

const std::string& CoreServerSettings::serverHash() const
{
    // Decrypted on first use and then kept, so storedServerHash and passPhrase must be filled
    // before the first call.
    if (!_decryptedServerHash)
        _decryptedServerHash = storedServerHash.empty() ? "" : StringCipher::Decrypt(storedServerHash, passPhrase);
    return *_decryptedServerHash;
}

void CoreServerSettings::Describe(Fields& fields)
{
    fields("serverList", serverList)("selectedServer", selectedServer)("productionServer", productionServer);
    fields("S3BucketURL", S3BucketURL)("geoIpURL", geoIpURL)("entryPoint", entryPoint);
    fields("serverHash", storedServerHash)("passPhrase", passPhrase)("avoidSocialLinking", avoidSocialLinking);
    fields("isCoreDebug", isCoreDebug)("userId", userId);
}

std::string Sign(std::string_view text, std::string_view secret)
{
    // The secret goes behind the text: "ab" with the secret "cd" hashes "abcd". Both sides must
    // join them in this order.
    return Crypto::Md5Hex(std::string(text).append(secret));
}

bool CheckSignature(std::string_view text, std::string_view secret, std::string_view signature)
{
    return Crypto::SameSecret(Sign(text, secret), signature);
}
} // namespace Quendel
