#include "engine/data/Crypto.h"

#include <gtest/gtest.h>

namespace Quendel::Crypto
{
TEST(Crypto, GivesThePublishedValues)
{
    EXPECT_EQ(Md5Hex("a"), "0cc175b9c0f1b6a831c399e269772661");
    EXPECT_EQ(ToHex(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(ToHex(Pbkdf2("password", "salt", 2, 20)), "ea6c014dc72d6f8ccd1ed92ace1d41f0d8de8957");
    const std::string zeros(32, '\0');
    EXPECT_EQ(
        ToHex(EncryptAes(zeros.substr(16), zeros, zeros.substr(16)).substr(0, 16)), "dc95c078a2408989ad48a21492842087");
}

TEST(Crypto, AesComesBackOnlyWholeAndWithItsKey)
{
    const std::string key(32, 'k');
    const std::string iv(16, 'i');
    for (const size_t length : {0, 15, 16, 1000})
        EXPECT_EQ(DecryptAes(EncryptAes(std::string(length, 'x'), key, iv), key, iv), std::string(length, 'x'));

    const std::string cipher = EncryptAes("twenty-one characters", key, iv);
    EXPECT_FALSE(DecryptAes(cipher, std::string(32, 'o'), iv));
    EXPECT_FALSE(DecryptAes(cipher.substr(0, 20), key, iv));
    EXPECT_FALSE(DecryptAes("", key, iv));
    EXPECT_THROW(EncryptAes("", "short", iv), std::invalid_argument);
}

TEST(Crypto, Base64)
{
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"\xfb\xff\xfe", "+//+"}};
    for (const auto& [bytes, text] : cases)
    {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text + "\n"), bytes);
    }
    for (const char* text : {"Zg", "Z===", "Zg=a", "Zg==Zg==", R"({"a":12})"})
        EXPECT_FALSE(FromBase64(text)) << text;
}

TEST(Crypto, InflateTakesOnlyWholeRawStreamsOfABearableSize)
{
    const std::string text(300'000, 'a');
    const std::string stream = Deflate(text);
    EXPECT_EQ(Inflate(stream), text);
    EXPECT_EQ(Inflate(Deflate("")), "");
    EXPECT_EQ(ToHex(Deflate("a")), "4b0400");
    EXPECT_FALSE(Inflate(stream.substr(0, stream.size() - 2)));
    EXPECT_FALSE(Inflate(stream, text.size() - 1));
    EXPECT_FALSE(Inflate(""));
}
} // namespace Quendel::Crypto
