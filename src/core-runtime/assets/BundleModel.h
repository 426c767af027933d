#pragma once

#include <cstdint>
#include <string>

namespace Quendel
{
class Fields;

/// Where to get an asset bundle: a row of the static data's section `bundles`.
struct BundleModel
{
    std::string name; // its id
    std::string url; // of its folder
    std::string hash; // its version: 32 hexadecimal digits
    std::string crc; // the CRC-32 of its bytes, in decimal
    std::string gameVersion;
    int size = 0;
    int priority = 0;

    std::string URL() const { return url + "/" + name; }
    // These throw if the row holds anything else.
    std::string HASH() const;
    uint32_t CRC() const;

    void Describe(Fields& fields);
};

/// What the asset manager needs of the static data.
class IBundleCatalog
{
public:
    virtual ~IBundleCatalog() = default;
    /// None if there is no such bundle.
    virtual const BundleModel* GetBundleModel(const std::string& id) const = 0;
};
} // namespace Quendel
