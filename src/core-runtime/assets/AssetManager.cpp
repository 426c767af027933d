/*
 * Looks an asset up in the bundles and falls back on what the game comes with. The name leads
 * through Preferences to a bundle's id, and the id to a bundle that is already open, cached or
 * downloaded, in this order. Each open bundle counts the assets it has handed out; releasing them,
 * by hand or when the scene is left, lowers the count, and at zero the bundle closes. A bundle
 * that can't be opened is logged and left alone for a while, and the fallback serves meanwhile.
 */
#include "core-runtime/assets/AssetManager.h"

#include "core-runtime/assets/BundleCache.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/canvas/drawing/Sprites.h"
#include "engine/data/Log.h"
#include "engine/network/Http.h"
#include "engine/objects/Container.h"
#include "engine/platform/Preferences.h"
#include "engine/time/Frames.h"

namespace Quendel
{
namespace
{
/// Or a screen with twenty icons would wait twenty times for a host that is down.
constexpr double secondsBeforeRetry = 60;
} // namespace

void AssetManager::Inject(Container& container)
{
    _services = &container;
    container.Fill(_cache, _frames, _http, _preferences);
    // The catalog may be missing; then no bundle is opened.
    _catalog = container.Find<IBundleCatalog>();
    container.Get<MessageBus>().Subscribe<ExitSceneEvent>(this, &AssetManager::OnExitScene);
}

template <class T>
std::optional<T> AssetManager::ProvideResourceByName(const std::string& name, bool closeBundle, CleanType cleanType)
{
    // Bundles are searched in small letters, the built-in assets by the name as given.
    if (std::optional<T> asset = FromBundle<T>(ToLower(name), closeBundle))
    {
        // A name provided twice is listed twice, and so lowers the count twice on exit.
        if (cleanType == CleanType::ON_EXIT_SCENE)
            _toCleanOnExitScene.push_back(name);
        return asset;
    }
    if constexpr (std::is_same_v<T, SpriteAsset>)
        return ProvideSpriteFromAtlasByName(name);
    else
        return BuiltInTemplate(name);
}

// The template's body is in this file, so other files can link just these two versions.
template std::optional<SpriteAsset> AssetManager::ProvideResourceByName(const std::string&, bool, CleanType);
template std::optional<TemplateAsset> AssetManager::ProvideResourceByName(const std::string&, bool, CleanType);

std::string AssetManager::ProvideSprite(const std::string& name)
{
    return ProvideResourceByName<SpriteAsset>(name).value_or(SpriteAsset{name}).name;
}

std::optional<SpriteAsset> AssetManager::ProvideSpriteFromAtlasByName(const std::string& name) const
{
    if (!_services->Get<Sprites>().Has(name))
        return std::nullopt;
    return SpriteAsset{name};
}

std::optional<TemplateAsset> AssetManager::BuiltInTemplate(const std::string& name) const
{
    const Templates& templates = _services->Get<Templates>();
    const Template* found = templates.Find(name);
    if (!found)
        return std::nullopt;
    return TemplateAsset(templates, name, *found);
}

template <class T>
std::optional<T> AssetManager::FromBundle(const std::string& name, bool closeBundle)
{
    const std::string id = _preferences->GetString(name);
    // An open bundle is used whatever closeBundle says, and a miss leaves its count alone.
    if (const auto opened = _openedBundles.find(id); opened != _openedBundles.end())
    {
        std::optional<T> asset = opened->second.bundle.template Load<T>(name);
        opened->second.assetsCount += asset ? 1 : 0;
        return asset;
    }
    std::optional<AssetBundle> bundle = OpenBundle(id);
    std::optional<T> asset = bundle ? bundle->template Load<T>(name) : std::nullopt;
    // The count starts at 1 for the asset just loaded. Without an asset, or with closeBundle, the
    // bundle is dropped on return, which the asset survives.
    if (asset && !closeBundle)
        _openedBundles.emplace(id, BundleData{std::move(*bundle), 1});
    return asset;
}

std::optional<AssetBundle> AssetManager::OpenBundle(const std::string& id)
{
    const BundleModel* model = _catalog && !id.empty() ? _catalog->GetBundleModel(id) : nullptr;
    // An id that hasn't failed gets the time 0 here, which holds nothing back.
    if (!model || _frames->Seconds() < _retryAt[id])
        return std::nullopt;
    try
    {
        // Inside the try, because a malformed hash or checksum in the row throws too and should
        // end like a failed download.
        if (std::optional<AssetBundle> cached = _cache->Find(*model))
            return cached;
        return _cache->Accept(*model, _http->Send({.url = model->URL(), .limitSeconds = downloadSeconds}).Finish());
    }
    catch (const std::exception& error)
    {
        LogWarning("#AssetManager# The bundle " + model->URL() + " can't be opened: " + error.what());
        // After a failure at second 100, requests up to second 160 return at once.
        _retryAt[id] = _frames->Seconds() + secondsBeforeRetry;
        return std::nullopt;
    }
}

bool AssetManager::UnloadResource(const std::string& name)
{
    const std::string lower = ToLower(name);
    // Accepts the name of a made object as well: "Statue(Clone)" becomes "statue". Without the
    // suffix, find gives npos and the whole name stays.
    const auto opened = _openedBundles.find(_preferences->GetString(lower.substr(0, lower.find("(clone)"))));
    if (opened == _openedBundles.end())
        return false;
    if (--opened->second.assetsCount <= 0)
        _openedBundles.erase(opened);
    return true;
}

void AssetManager::OnExitScene(const ExitSceneEvent&)
{
    // The list is emptied before the releases, so the next exit doesn't repeat them.
    for (const std::string& name : std::exchange(_toCleanOnExitScene, {}))
        UnloadResource(name);
}
} // namespace Quendel
