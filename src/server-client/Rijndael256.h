#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace Quendel
{
/// Rijndael with a key and a block of 256 bits. OpenSSL has only its 128-bit block, which is AES.
class Rijndael256
{
public:
    static constexpr size_t blockLength = 32;
    /// Eight columns of four bytes.
    using Block = std::array<uint8_t, blockLength>;

    explicit Rijndael256(const Block& key);

    Block Encrypt(Block state) const;
    Block Decrypt(Block state) const;

    /// The first 32 of these bytes.
    static Block ToBlock(std::string_view bytes);
    static Block Xor(Block a, const Block& b);

private:
    static constexpr size_t rounds = 14;

    std::array<Block, rounds + 1> _roundKeys;
};
} // namespace Quendel
