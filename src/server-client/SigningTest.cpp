/*
 * Checks the parts that signing a call rests on, from the block cipher up to the stored form of a
 * secret, and with them the choice of server address and the naming of error codes. The cipher is
 * held against fixed values, while the text cipher is tested by round trips, because its random
 * salt and IV rule out a fixed result.
 */
#include "core-runtime/logging/Debug.h"
#include "engine/data/Crypto.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/ErrorCodes.h"
#include "server-client/Rijndael256.h"
#include "server-client/StringCipher.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
// Reads two hex digits per byte, so "2b" becomes 43. It needs 64 digits: a shorter string makes
// substr or stoi throw, and digits beyond the 64th are ignored.
Rijndael256::Block Block(const std::string& hex)
{
    Rijndael256::Block block;
    for (size_t i = 0; i < block.size(); ++i)
        block[i] = static_cast<uint8_t>(std::stoi(hex.substr(2 * i, 2), nullptr, 16));
    return block;
}

TEST(Rijndael256, GivesThePublishedBlock)
{
    const Rijndael256 cipher(Block("2b7e151628aed2a6abf7158809cf4f3c762e7160f38b4da56a784d9045190cfe"));
    const auto plain = Block("3243f6a8885a308d313198a2e03707344a4093822299f31d0082efa98ec4e6c8");
    const auto enciphered = Block("a49406115dfb30a40418aafa4869b7c6a886ff31602a7dd19c889dc64f7e4e7a");
    EXPECT_EQ(cipher.Encrypt(plain), enciphered);
    EXPECT_EQ(cipher.Decrypt(enciphered), plain);
}

TEST(StringCipher, ATextComesBackAndIsEncipheredAnewEachTime)
{
    for (const std::string& text : {std::string(), std::string("sécret"), std::string(32, 'x'), std::string(70, 'y')})
    {
        const std::string stored = StringCipher::Encrypt(text, "phrase");
        EXPECT_EQ(StringCipher::Decrypt(stored, "phrase"), text);
        EXPECT_NE(StringCipher::Encrypt(text, "phrase"), stored);
        // 64 bytes of salt and IV come first, then the padded text: 32 characters fill two blocks,
        // 128 bytes in all, and 70 fill three, 160 in all.
        EXPECT_EQ(Crypto::FromBase64(stored)->size(), 64 + (text.size() / 32 + 1) * 32);
    }
    // The first two are too short, 84 characters being only 63 bytes. The last gives 96 bytes,
    // which passes the length check, so the padding check has to reject it.
    for (const std::string& damaged : {std::string("not Base64!"), std::string(84, 'A'), std::string(128, 'A')})
        EXPECT_THROW(StringCipher::Decrypt(damaged, "phrase"), std::runtime_error) << damaged;
}

TEST(CoreServerSettings, TheBuildChoosesTheEnvironmentUnlessAServerIsNamed)
{
    using enum CoreServerSettings::eSelectedServer;
    CoreServerSettings settings;
    settings.serverList = {{local, "L/"}, {production, "P/"}};
    settings.S3BucketURL = "S/";
    settings.avoidSocialLinking = true;

    // The flag is shared by the whole process, so its old value is put back at the end for the
    // tests that follow.
    const bool wasDebugBuild = std::exchange(Debug::isDebugBuild, true);
    EXPECT_EQ(settings.serverURL(), "L/index.php/");
    EXPECT_TRUE(settings.AvoidSocialLinking());
    Debug::isDebugBuild = false;
    EXPECT_EQ(settings.serverURL(), "P/index.php/");
    EXPECT_FALSE(settings.AvoidSocialLinking());
    settings.UseServer("http://mine");
    EXPECT_EQ(settings.serverURL(), "http://mine/index.php/");
    // Naming a server replaces the bucket's address as well as the environment's.
    EXPECT_EQ(settings.S3URL(), "http://mine/static/");
    Debug::isDebugBuild = wasDebugBuild;
}

TEST(ErrorCodes, HaveNamesInReportsButForTwo)
{
    // The last three have no name, so the caller's fallback comes back.
    const std::pair<int, std::string> cases[] = {
        {4, "ConnectionError"}, {705, "SpinNotActive"}, {7, "Unknown"}, {-1, "Unknown"}, {150, "Unknown"}};
    for (const auto& [code, name] : cases)
        EXPECT_EQ(ErrorCodesInverse::GetStringFromCode(code, "Unknown"), name);
}
} // namespace
} // namespace Quendel
