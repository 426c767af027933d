/*
 * Stores each bundle in a file named after its hash, so that a new version doesn't meet the old
 * one's bytes. The checksum is compared both on reading and after a download. A missing or damaged
 * file is an ordinary miss that leads to a download, while a bad download throws.
 */
#include "core-runtime/assets/BundleCache.h"

#include "engine/data/Log.h"
#include "engine/network/Http.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"

#include <zlib.h>

namespace Quendel
{
namespace
{
std::string FileOf(const BundleModel& bundle)
{
    return "Bundles/" + bundle.HASH() + ".tar";
}

bool Matches(const BundleModel& bundle, const std::string& bytes)
{
    return crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()) == bundle.CRC();
}
} // namespace

void BundleCache::Inject(Container& container)
{
    _services = &container;
    container.Fill(_files);
}

std::optional<AssetBundle> BundleCache::Find(const BundleModel& bundle) const
{
    const auto bytes = _files->ReadSaved(FileOf(bundle));
    if (!bytes || !Matches(bundle, *bytes))
        return std::nullopt;
    return AssetBundle(*_services, *bytes);
}

AssetBundle BundleCache::Accept(const BundleModel& bundle, const HttpResponse& download) const
{
    if (!download.IsSuccess())
        throw std::runtime_error(download.error);
    if (!Matches(bundle, download.text))
        throw std::runtime_error("its checksum is wrong");
    // Opened before it is saved, so bytes that aren't a whole archive don't get into the cache.
    AssetBundle opened(*_services, download.text);
    // A full disk, say, costs another download later, but not the bundle that is already open.
    try
    {
        _files->WriteSaved(FileOf(bundle), download.text);
    }
    catch (const std::exception& error)
    {
        LogWarning("The bundle " + bundle.name + " can't be kept for the next start: " + error.what());
    }
    return opened;
}
} // namespace Quendel
