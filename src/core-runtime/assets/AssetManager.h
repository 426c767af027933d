#pragma once

#include "core-runtime/assets/AssetBundle.h"
#include "core-runtime/assets/BundleModel.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class BundleCache;
class Frames;
class Http;
class Preferences;

/// Releases the assets that were provided until then.
struct ExitSceneEvent
{};

enum class CleanType
{
    ON_EXIT_SCENE,
    MANUAL, // by UnloadResource
};

/// Finds sprites and templates by name: first in the asset bundles, then among those that the game comes with.
///
///     UI::ShowPicture(*_icon, row.icon);
///
/// An asset is in a bundle if Preferences hold that bundle's id under the asset's name in small letters. A bundle that
/// isn't cached is downloaded on the spot, and the frame waits for it, up to `downloadSeconds`.
class AssetManager : public Service
{
public:
    int downloadSeconds = 10;

    /// T is SpriteAsset or TemplateAsset. The bundle stays open until all that came from it is released, unless it
    /// was closed before and `closeBundle` is set.
    template <class T>
    std::optional<T> ProvideResourceByName(
        const std::string& name, bool closeBundle = false, CleanType cleanType = CleanType::ON_EXIT_SCENE);
    /// The name itself if no such sprite is found, and the image then reports it.
    std::string ProvideSprite(const std::string& name);
    /// Without looking at the bundles.
    std::optional<SpriteAsset> ProvideSpriteFromAtlasByName(const std::string& name) const;

    /// False unless the asset is of a bundle that is open.
    bool UnloadResource(const std::string& name);

private:
    struct BundleData
    {
        AssetBundle bundle;
        int assetsCount;
    };

    void Inject(Container& container) override;
    void OnExitScene(const ExitSceneEvent& event);

    template <class T>
    std::optional<T> FromBundle(const std::string& name, bool closeBundle);
    std::optional<AssetBundle> OpenBundle(const std::string& id);
    std::optional<TemplateAsset> BuiltInTemplate(const std::string& name) const;

    Container* _services = nullptr;
    BundleCache* _cache = nullptr;
    Frames* _frames = nullptr;
    Http* _http = nullptr;
    Preferences* _preferences = nullptr;
    IBundleCatalog* _catalog = nullptr;

    std::map<std::string, BundleData> _openedBundles; // by id
    std::map<std::string, double> _retryAt; // by the id of each bundle that could not be opened
    std::vector<std::string> _toCleanOnExitScene;
};
} // namespace Quendel
