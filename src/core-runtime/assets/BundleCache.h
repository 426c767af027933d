#pragma once

#include "core-runtime/assets/AssetBundle.h"
#include "core-runtime/assets/BundleModel.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class Files;
struct HttpResponse;

/// Keeps downloaded bundles among the player's files, one for each version.
class BundleCache : public Service
{
public:
    /// None if that version isn't there, or is damaged.
    std::optional<AssetBundle> Find(const BundleModel& bundle) const;
    /// Throws unless the download is that bundle, whole.
    AssetBundle Accept(const BundleModel& bundle, const HttpResponse& download) const;

private:
    void Inject(Container& container) override;

    Container* _services = nullptr;
    Files* _files = nullptr;
};
} // namespace Quendel
