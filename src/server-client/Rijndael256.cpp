/*
 * Encrypts and decrypts single blocks of 32 bytes, held column by column. The constructor derives
 * fifteen round keys from the key; Encrypt applies them upwards and Decrypt downwards, undoing
 * each step with the inverse table, shifts and factors. The lookup tables are computed at compile
 * time.
 */
#include "server-client/Rijndael256.h"

#include <bit>

namespace Quendel
{
namespace
{
using Block = Rijndael256::Block;
using Column = std::array<uint8_t, 4>;
using Table = std::array<uint8_t, 256>;

constexpr size_t columns = 8;
constexpr Column shifts = {0, 1, 3, 4};
// Each is 8 minus the forward shift, modulo 8: a row moved by 3 columns comes back after 5 more.
constexpr Column inverseShifts = {0, 7, 5, 4};
constexpr Column mixing = {2, 3, 1, 1};
constexpr Column inverseMixing = {14, 11, 13, 9};

/// In the cipher's field of 256 elements.
constexpr uint8_t Multiply(uint8_t a, uint8_t b)
{
    uint8_t product = 0;
    for (; b != 0; b >>= 1)
    {
        if (b & 1)
            product ^= a;
        // Doubles `a`. When the top bit drops out, 0x1b brings the result back into the field:
        // 0x80 doubled is 0x1b.
        a = static_cast<uint8_t>((a << 1) ^ (a & 0x80 ? 0x1b : 0));
    }
    return product;
}

// Powers of 3 reach every element but 0, while `inverse` keeps step as the reciprocal, since 3
// times 0xf6 is 1. The entry for 0, which has no reciprocal, is set beforehand. For 1 the five
// rotations give 0x1f, and 0x1f ^ 0x63 is 0x7c.
constexpr Table substitution = [] {
    constexpr uint8_t generator = 3;
    constexpr uint8_t generatorInverse = 0xf6;
    Table table{0x63};
    uint8_t value = 1;
    uint8_t inverse = 1;
    do
    {
        table[value] = 0x63;
        for (int turn = 0; turn <= 4; ++turn)
            table[value] ^= std::rotl(inverse, turn);
        value = Multiply(value, generator);
        inverse = Multiply(inverse, generatorInverse);
    } while (value != 1);
    return table;
}();

constexpr Table inverseSubstitution = [] {
    Table table{};
    for (size_t i = 0; i < table.size(); ++i)
        table[substitution[i]] = static_cast<uint8_t>(i);
    return table;
}();

Block SubstituteAndShift(const Block& state, const Table& table, const Column& shiftOfRow)
{
    Block next;
    for (size_t column = 0; column < columns; ++column)
        for (size_t row = 0; row < 4; ++row)
            next[4 * column + row] = table[state[4 * ((column + shiftOfRow[row]) % columns) + row]];
    return next;
}

Block MixColumns(const Block& state, const Column& factors)
{
    Block next{};
    for (size_t column = 0; column < columns; ++column)
        for (size_t row = 0; row < 4; ++row)
            for (size_t i = 0; i < 4; ++i)
                next[4 * column + row] ^= Multiply(state[4 * column + (row + i) % 4], factors[i]);
    return next;
}

// Works in place: column 0 needs the old last column, the others the new column before them.
// Columns 0 and 4 pass through the substitution, but only column 0 also rotates its bytes.
Block NextRoundKey(Block key, uint8_t constant)
{
    key[0] ^= constant;
    for (size_t column = 0; column < columns; ++column)
        for (size_t row = 0; row < 4; ++row)
        {
            const bool isFirst = column == 0;
            const uint8_t before = isFirst ? key[4 * (columns - 1) + (row + 1) % 4] : key[4 * (column - 1) + row];
            key[4 * column + row] ^= column % 4 == 0 ? substitution[before] : before;
        }
    return key;
}
} // namespace

Rijndael256::Rijndael256(const Block& key) : _roundKeys{key}
{
    uint8_t constant = 1;
    for (size_t round = 1; round <= rounds; ++round, constant = Multiply(constant, 2))
        _roundKeys[round] = NextRoundKey(_roundKeys[round - 1], constant);
}

Block Rijndael256::Encrypt(Block state) const
{
    state = Xor(state, _roundKeys[0]);
    for (size_t round = 1; round <= rounds; ++round)
    {
        state = SubstituteAndShift(state, substitution, shifts);
        state = Xor(round == rounds ? state : MixColumns(state, mixing), _roundKeys[round]);
    }
    return state;
}

Block Rijndael256::Decrypt(Block state) const
{
    for (size_t round = rounds; round >= 1; --round)
    {
        state = Xor(state, _roundKeys[round]);
        // The last round of Encrypt didn't mix, so the first one undone here mustn't either.
        state = round == rounds ? state : MixColumns(state, inverseMixing);
        state = SubstituteAndShift(state, inverseSubstitution, inverseShifts);
    }
    return Xor(state, _roundKeys[0]);
}

Block Rijndael256::ToBlock(std::string_view bytes)
{
    // Zeros fill the block when there are fewer than 32 bytes.
    Block block{};
    bytes.copy(reinterpret_cast<char*>(block.data()), block.size());
    return block;
}

Block Rijndael256::Xor(Block a, const Block& b)
{
    for (size_t i = 0; i < a.size(); ++i)
        a[i] ^= b[i];
    return a;
}
} // namespace Quendel
