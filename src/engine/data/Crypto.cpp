#include "engine/data/Crypto.h"

#define ZLIB_CONST
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <zlib.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace Quendel::Crypto
{
namespace
{
constexpr size_t aesKeyLength = 32;
constexpr size_t aesBlockLength = 16;
constexpr int rawDeflateWindow = -15;
constexpr std::string_view base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

const unsigned char* In(std::string_view bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

unsigned char* Out(std::string& bytes, size_t offset = 0)
{
    return reinterpret_cast<unsigned char*>(bytes.data()) + offset;
}

int Length(std::string_view bytes)
{
    return static_cast<int>(bytes.size());
}

void Require(bool done, const char* what)
{
    if (!done)
        throw std::runtime_error(std::string(what) + " failed: check the system's OpenSSL and zlib");
}

std::string Digest(std::string_view bytes, const EVP_MD* kind)
{
    std::string digest(static_cast<size_t>(EVP_MD_get_size(kind)), '\0');
    Require(EVP_Digest(bytes.data(), bytes.size(), Out(digest), nullptr, kind, nullptr) == 1, "A digest");
    return digest;
}

std::optional<std::string> RunAes(std::string_view input, std::string_view key, std::string_view iv, bool encrypt)
{
    if (key.size() != aesKeyLength || iv.size() != aesBlockLength)
        throw std::invalid_argument("AES-256 takes a key of 32 bytes and an IV of 16");
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Require(EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, In(key), In(iv), encrypt) == 1, "AES");

    std::string output(input.size() + aesBlockLength, '\0');
    int whole = 0;
    int last = 0;
    if (EVP_CipherUpdate(cipher.get(), Out(output), &whole, In(input), Length(input)) != 1 ||
        EVP_CipherFinal_ex(cipher.get(), Out(output, static_cast<size_t>(whole)), &last) != 1)
        return std::nullopt;
    output.resize(static_cast<size_t>(whole + last));
    return output;
}
} // namespace

std::string Md5Hex(std::string_view bytes)
{
    return ToHex(Digest(bytes, EVP_md5()));
}

std::string Sha256(std::string_view bytes)
{
    return Digest(bytes, EVP_sha256());
}

std::string Pbkdf2(std::string_view password, std::string_view salt, int rounds, size_t length)
{
    std::string key(length, '\0');
    const int done = PKCS5_PBKDF2_HMAC_SHA1(
        password.data(), Length(password), In(salt), Length(salt), rounds, Length(key), Out(key));
    Require(done == 1, "PBKDF2");
    return key;
}

std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view iv)
{
    return RunAes(plain, key, iv, true).value();
}

std::optional<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view iv)
{
    return RunAes(cipher, key, iv, false);
}

std::string ToHex(std::string_view bytes)
{
    constexpr std::string_view digits = "0123456789abcdef";
    std::string text;
    for (const unsigned char byte : bytes)
        text.append({digits[byte >> 4], digits[byte & 15]});
    return text;
}

std::string ToBase64(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(static_cast<size_t>(EVP_EncodeBlock(Out(text), In(bytes), Length(bytes))));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text)
{
    std::string digits(text);
    std::erase_if(digits, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    const size_t end = std::min(digits.find_first_not_of(base64Digits), digits.size());
    const size_t padding = digits.size() - end;
    if (digits.size() % 4 != 0 || padding > 2 || digits.find_first_not_of('=', end) != std::string::npos)
        return std::nullopt;

    std::string bytes(digits.size() / 4 * 3, '\0');
    if (EVP_DecodeBlock(Out(bytes), In(digits), Length(digits)) < 0)
        return std::nullopt;
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string Deflate(std::string_view bytes)
{
    z_stream zip{};
    Require(
        deflateInit2(&zip, Z_BEST_COMPRESSION, Z_DEFLATED, rawDeflateWindow, 8, Z_DEFAULT_STRATEGY) == Z_OK, "Deflate");
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&zip, deflateEnd);

    std::string stream(deflateBound(&zip, bytes.size()), '\0');
    zip.next_in = In(bytes);
    zip.avail_in = static_cast<uInt>(bytes.size());
    zip.next_out = Out(stream);
    zip.avail_out = static_cast<uInt>(stream.size());
    Require(deflate(&zip, Z_FINISH) == Z_STREAM_END, "Deflate");
    stream.resize(zip.total_out);
    return stream;
}

std::optional<std::string> Inflate(std::string_view stream, size_t limit)
{
    constexpr uInt step = 1 << 16;
    z_stream zip{};
    Require(inflateInit2(&zip, rawDeflateWindow) == Z_OK, "Inflate");
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&zip, inflateEnd);

    std::string bytes;
    zip.next_in = In(stream);
    zip.avail_in = static_cast<uInt>(stream.size());
    int state = Z_OK;
    while (state == Z_OK && zip.total_out <= limit)
    {
        bytes.resize(zip.total_out + step);
        zip.next_out = Out(bytes, zip.total_out);
        zip.avail_out = step;
        state = inflate(&zip, Z_NO_FLUSH);
    }
    if (state != Z_STREAM_END || zip.total_out > limit)
        return std::nullopt;
    bytes.resize(zip.total_out);
    return bytes;
}

std::string RandomBytes(size_t count)
{
    std::string bytes(count, '\0');
    Require(RAND_bytes(Out(bytes), Length(bytes)) == 1, "The secure random source");
    return bytes;
}

bool SameSecret(std::string_view a, std::string_view b)
{
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}
} // namespace Quendel::Crypto
