/*
 * Checks the text fields of a bundle's row at the moment they are used, so a bad row can be loaded
 * and fails when its bundle is wanted.
 */
#include "core-runtime/assets/BundleModel.h"

#include "engine/data/Fields.h"
#include "engine/data/Text.h"

#include <stdexcept>

namespace Quendel
{
std::string BundleModel::HASH() const
{
    const std::string digits = ToLower(hash);
    // The digits become part of a file name, so nothing else may pass.
    if (digits.size() != 32 || digits.find_first_not_of("0123456789abcdef") != digits.npos)
        throw std::invalid_argument("the hash of the bundle " + name + " should be 32 hexadecimal digits");
    return digits;
}

uint32_t BundleModel::CRC() const
{
    const auto number = ParseInteger(crc);
    // Refuses -1 and 4294967296, which the cast below would silently wrap.
    if (!number || !std::in_range<uint32_t>(*number))
        throw std::invalid_argument("the crc of the bundle " + name + " should be a decimal number of 32 bits");
    return static_cast<uint32_t>(*number);
}

void BundleModel::Describe(Fields& fields)
{
    fields("name", name)("url", url)("hash", hash)("crc", crc);
    fields("gameVersion", gameVersion)("size", size)("priority", priority);
}
} // namespace Quendel
