/*
 * Turns a text into a self-contained Base64 string and back, with the pass phrase as the only
 * thing that both sides must share. Encrypt puts a fresh salt and IV ahead of the enciphered
 * blocks, and Decrypt reads them from there to derive the same key and undo the chain. The layout,
 * the iteration count and the padding must therefore stay the same in both, or stored texts no
 * longer open.
 */
#include "server-client/StringCipher.h"

#include "engine/data/Crypto.h"
#include "server-client/Rijndael256.h"

#include <stdexcept>

namespace Quendel::StringCipher
{
namespace
{
constexpr size_t block = Rijndael256::blockLength; // the length of the salt, the IV and the key too
constexpr int derivationIterations = 1000;

Rijndael256 CipherFor(std::string_view passPhrase, std::string_view salt)
{
    return Rijndael256(Rijndael256::ToBlock(Crypto::Pbkdf2(passPhrase, salt, derivationIterations, block)));
}
} // namespace

std::string Encrypt(std::string_view plainText, std::string_view passPhrase)
{
    // Between 1 and 32, never 0, so that Decrypt always finds a padding to remove: 70 characters
    // get 26 bytes of value 26, and 32 get a whole extra block.
    const size_t padding = block - plainText.size() % block;
    const std::string padded = std::string(plainText) + std::string(padding, static_cast<char>(padding));

    std::string bytes = Crypto::RandomBytes(2 * block); // the salt and the IV
    const Rijndael256 cipher = CipherFor(passPhrase, bytes.substr(0, block));
    // The chain starts as the IV and is then the last enciphered block, so equal blocks of text
    // come out different.
    Rijndael256::Block chain = Rijndael256::ToBlock(bytes.substr(block));
    for (size_t at = 0; at < padded.size(); at += block)
    {
        chain = cipher.Encrypt(Rijndael256::Xor(chain, Rijndael256::ToBlock(padded.substr(at, block))));
        bytes.append(chain.begin(), chain.end());
    }
    return Crypto::ToBase64(bytes);
}

std::string Decrypt(std::string_view cipherText, std::string_view passPhrase)
{
    // Base64 that can't be decoded becomes an empty string and fails the length check below. The
    // least valid length is a salt, an IV and one block, 96 bytes.
    const std::string bytes = Crypto::FromBase64(cipherText).value_or("");
    if (bytes.size() < 3 * block || bytes.size() % block != 0)
        throw std::runtime_error("the enciphered text is damaged");

    const Rijndael256 cipher = CipherFor(passPhrase, bytes.substr(0, block));
    const auto blockAt = [&](size_t at) { return Rijndael256::ToBlock(bytes.substr(at, block)); };
    std::string text;
    for (size_t at = 2 * block; at < bytes.size(); at += block)
    {
        // The block before is the one that Encrypt mixed in; for the first, at 64, that is the IV
        // at 32.
        const Rijndael256::Block plain = Rijndael256::Xor(cipher.Decrypt(blockAt(at)), blockAt(at - block));
        text.append(plain.begin(), plain.end());
    }

    // The length check ensures at least one block, so back() has a character to read. The cast
    // keeps bytes above 127 from turning negative where char is signed.
    const size_t padding = static_cast<uint8_t>(text.back());
    if (padding == 0 || padding > block || !text.ends_with(std::string(padding, text.back())))
        throw std::runtime_error("the pass phrase does not open the enciphered text");
    return text.substr(0, text.size() - padding);
}
} // namespace Quendel::StringCipher
