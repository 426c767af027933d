#pragma once

#include <string>

/// The form in which the settings hold the signing secret: Base64 of a salt, an IV and the text enciphered by Rijndael
/// with a block of 256 bits, in CBC mode, under a key that PBKDF2 derives from the pass phrase.
namespace Quendel::StringCipher
{
std::string Encrypt(std::string_view plainText, std::string_view passPhrase);
/// Throws if the text is damaged or was made with another pass phrase.
std::string Decrypt(std::string_view cipherText, std::string_view passPhrase);
} // namespace Quendel::StringCipher
