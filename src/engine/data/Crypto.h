#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Digests, ciphers and encodings. Bytes travel in std::string. Any thread may call these.
namespace Quendel::Crypto
{
/// 32 lower-case hexadecimal digits.
std::string Md5Hex(std::string_view bytes);
/// The digest's 32 bytes.
std::string Sha256(std::string_view bytes);
/// The first `length` bytes of the PBKDF2 stream, with HMAC-SHA1.
std::string Pbkdf2(std::string_view password, std::string_view salt, int rounds, size_t length);

/// AES-256 in CBC mode with PKCS#7 padding. The key has 32 bytes and the IV 16; other lengths throw.
std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view iv);
/// None if the length or the padding is wrong, as it nearly always is with another key.
std::optional<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view iv);

std::string ToHex(std::string_view bytes);
/// With padding, without line breaks.
std::string ToBase64(std::string_view bytes);
/// Skips white space. None if the text is not Base64.
std::optional<std::string> FromBase64(std::string_view text);

/// A raw DEFLATE stream (no header, no checksum) at the best compression.
std::string Deflate(std::string_view bytes);
/// None if the stream is damaged, cut short, or holds more than the limit.
std::optional<std::string> Inflate(std::string_view stream, size_t limit = size_t{256} << 20);

/// From the system's secure source, for what nobody may guess. The game's chance comes from Random instead.
std::string RandomBytes(size_t count);
/// Compares in a time that does not tell where two secrets differ.
bool SameSecret(std::string_view a, std::string_view b);
} // namespace Quendel::Crypto
