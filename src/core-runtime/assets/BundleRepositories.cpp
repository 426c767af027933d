/*
 * Holds bundles that are downloaded in the background, one repository for each name. A repository
 * is created from a config and stays empty until its task has run, which takes the bundle from the
 * cache or awaits a transfer. Until the bundle is accepted it doesn't count as initialized, and a
 * failure goes to the config's error handler.
 */
#include "core-runtime/assets/BundleRepositories.h"

#include "core-runtime/assets/BundleCache.h"
#include "engine/network/Http.h"
#include "engine/objects/Container.h"
#include "engine/time/Frames.h"

namespace Quendel
{
void BundleRepository::Inject(Container& container)
{
    container.Fill(_cache, _frames, _http);
}

CoroutineMicroTask BundleRepository::InitializeRepositoryTask()
{
    // The Ref is passed by value, so the coroutine keeps its own copy after this lambda is gone.
    const auto download = [self = Ref<BundleRepository>(this)] { return DownloadBundle(self); };
    return CoroutineMicroTask(*_frames, _config.hostComponent, download, _config.taskOnError);
}

/// A repository that is unloaded meanwhile makes its Ref throw, and so its task fail.
Routine BundleRepository::DownloadBundle(Ref<BundleRepository> self)
{
    // A copy, because the repository may be gone after the wait, and the error message still needs
    // the address.
    const RepositoryConfig config = self->_config;
    // The model serves for the cache's checks; the download takes its address from the config.
    const BundleModel model{.name = config.bundleName, .hash = config.hash, .crc = std::to_string(config.crc)};
    self->_initialized = false;
    try
    {
        self->_bundle = self->_cache->Find(model);
        if (!self->_bundle)
        {
            // The coroutine owns the transfer and the repository merely observes it, so progress
            // can be read while it runs.
            const auto transfer = std::make_shared<HttpTransfer>(self->_http->Get(config.url));
            self->_transfer = transfer;
            const HttpResponse response = co_await *transfer;
            self->_bundle = self->_cache->Accept(model, response);
        }
    }
    catch (const std::exception& error)
    {
        throw std::runtime_error(
            "WWW download had an error:" + std::string(error.what()) + " (url:" + config.url + ")");
    }
    self->_initialized = true;
}

// Gives 0 before a transfer, after it has ended, and when the bundle came from the cache;
// Initialized tells whether it is ready.
float BundleRepository::Progress() const
{
    const auto transfer = _transfer.lock();
    return transfer ? transfer->Progress() : 0;
}

std::vector<std::string> BundleRepository::GetAssetNames() const
{
    return _bundle ? _bundle->GetAssetNames() : std::vector<std::string>();
}

BundleRepository* BundleRepositories::CreateNewBundleRepositoryWithConfig(RepositoryConfig config)
{
    // The lookup makes an empty slot for a new name, which is filled below; a filled one means
    // that the name is taken.
    std::unique_ptr<BundleRepository>& repository = _bundles[config.bundleName];
    if (repository)
        return nullptr;
    repository = _services->Create<BundleRepository>(std::move(config));
    return repository.get();
}

BundleRepository* BundleRepositories::Find(const std::string& bundleName) const
{
    const auto found = _bundles.find(bundleName);
    return found == _bundles.end() ? nullptr : found->second.get();
}

bool BundleRepositories::IsRepositoryInitializated(const std::string& bundleName) const
{
    const BundleRepository* repository = Find(bundleName);
    return !bundleName.empty() && repository && repository->Initialized();
}

float BundleRepositories::GetBundleProgress(const std::string& bundleName) const
{
    const BundleRepository* repository = Find(bundleName);
    return repository ? repository->Progress() : 0;
}

// The repositories keep their places, so their names stay taken.
void BundleRepositories::FreeBundlesResources()
{
    for (const auto& [name, repository] : _bundles)
        repository->FreeResources();
}
} // namespace Quendel
