#pragma once

#include "core-runtime/assets/AssetBundle.h"
#include "core-runtime/assets/BundleModel.h"
#include "core-runtime/tasks/MicroTask.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class BundleCache;
class Http;
class HttpTransfer;

struct RepositoryConfig
{
    /// The download ends with it.
    Ref<Referable> hostComponent;
    std::string bundleName;
    std::string url; // the whole address
    std::string hash; // 32 hexadecimal digits
    uint32_t version = 0;
    uint32_t crc = 0;
    MicroTask::OnError taskOnError;
};

/// One bundle, downloaded while the game goes on. Until that has succeeded it holds nothing.
class BundleRepository : public Service
{
public:
    explicit BundleRepository(RepositoryConfig config) : _config(std::move(config)) {}

    /// `repository->InitializeRepositoryTask().Then(…).Run();`
    CoroutineMicroTask InitializeRepositoryTask();

    const std::string& Name() const { return _config.bundleName; }
    uint32_t Version() const { return _config.version; }
    bool Initialized() const { return _initialized; }
    /// Of the download, from 0 to 1; 0 when there is none.
    float Progress() const;

    std::vector<std::string> GetAssetNames() const;
    /// T is SpriteAsset or TemplateAsset.
    template <class T = TemplateAsset>
    std::optional<T> GetResourceByName(std::string_view name) const
    {
        return _bundle ? _bundle->Load<T>(name) : std::nullopt;
    }
    template <class T>
    std::vector<T> GetResourcesByType() const
    {
        std::vector<T> all;
        for (const std::string& name : GetAssetNames())
            if (std::optional<T> asset = GetResourceByName<T>(name))
                all.push_back(std::move(*asset));
        return all;
    }
    template <class SomeComponent>
    std::vector<TemplateAsset> GetResourcesWithComponent() const
    {
        std::vector<TemplateAsset> all = GetResourcesByType<TemplateAsset>();
        std::erase_if(all, [](const TemplateAsset& asset) { return !asset.HasComponent(TypeName<SomeComponent>()); });
        return all;
    }

    /// Closes the bundle. What was taken from it stays usable.
    void FreeResources() { _bundle.reset(); }

private:
    void Inject(Container& container) override;
    static Routine DownloadBundle(Ref<BundleRepository> self);

    BundleCache* _cache = nullptr;
    Frames* _frames = nullptr;
    Http* _http = nullptr;
    RepositoryConfig _config;
    std::optional<AssetBundle> _bundle;
    std::weak_ptr<HttpTransfer> _transfer; // while it runs
    bool _initialized = false;
};

/// The bundles that were asked for by address rather than through the AssetManager.
class BundleRepositories : public Service
{
public:
    /// None if one of that name exists.
    BundleRepository* CreateNewBundleRepositoryWithConfig(RepositoryConfig config);
    /// None if there is no such repository.
    BundleRepository* Find(const std::string& bundleName) const;
    bool IsRepositoryInitializated(const std::string& bundleName) const;
    float GetBundleProgress(const std::string& bundleName) const;

    /// False if there is no such repository.
    bool UnloadRepository(const std::string& bundleName) { return _bundles.erase(bundleName) > 0; }
    void FreeBundlesResources();

private:
    void Inject(Container& container) override { _services = &container; }

    Container* _services = nullptr;
    std::map<std::string, std::unique_ptr<BundleRepository>> _bundles;
};
} // namespace Quendel
