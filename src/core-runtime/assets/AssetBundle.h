#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Templates.h"

#include <memory>
#include <optional>

namespace Quendel
{
class Container;

/// For Image::SetSprite.
struct SpriteAsset
{
    std::string name;
};

/// A template of the content or of a bundle. It outlives its bundle.
class TemplateAsset
{
public:
    TemplateAsset(const Templates& templates, std::string name, Template source, std::shared_ptr<DataFile> file = {});

    const std::string& Name() const { return _name; }
    /// Whether its top object has the component of that class name.
    bool HasComponent(std::string_view component) const;
    GameObject& Make(GameObject& parent) const;

private:
    const Templates* _templates;
    std::string _name;
    Template _source;
    std::shared_ptr<DataFile> _file; // that the source is in, unless it is of the content
};

/// Assets that come from the server instead of with the game: a tar archive (`tar -cf NAME files…`) in which each .svg
/// file is a sprite and each .xml file the element of one object. An asset is named after its file: in small letters,
/// without folder and extension.
class AssetBundle
{
public:
    /// Throws if the bytes are no whole archive.
    AssetBundle(Container& services, std::string_view archive);

    std::vector<std::string> GetAssetNames() const;

    /// T is SpriteAsset or TemplateAsset. None if it has no such asset, or a broken one.
    template <class T>
    std::optional<T> Load(std::string_view name) const;

private:
    /// None if the asset's file has another extension.
    const std::string* Bytes(std::string_view name, std::string_view extension) const;

    Container* _services;
    OrderedMap<std::string, std::string> _files; // by name and extension
};

template <>
std::optional<SpriteAsset> AssetBundle::Load(std::string_view name) const;
template <>
std::optional<TemplateAsset> AssetBundle::Load(std::string_view name) const;
} // namespace Quendel
