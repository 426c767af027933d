/*
 * Turns the bytes of a tar archive into a map from file name to content, and makes sprites and
 * templates from it on demand. The constructor walks the archive header by header and copies the
 * files out, so the archive may go away afterwards. Loading joins the asset's name in small
 * letters with the extension of the wanted kind. What is loaded doesn't need the bundle any more:
 * a drawing goes to the canvas, and a template holds on to its parsed file.
 */
#include "core-runtime/assets/AssetBundle.h"

#include "engine/canvas/drawing/Sprites.h"
#include "engine/data/Crypto.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/objects/TemplateBuilder.h"

#include <algorithm>
#include <charconv>

namespace Quendel
{
namespace
{
constexpr size_t block = 512; // each file of a tar archive has one in front, and fills whole ones

struct TarHeader
{
    // A view into the archive; empty at the block of zeros that ends it.
    std::string_view path;
    size_t size = 0;
    bool isFile = false;
};

// An archive must reach its closing block. If it stops earlier, even neatly between two files,
// fewer than 512 bytes are left and this throws.
TarHeader ReadHeader(std::string_view archive)
{
    constexpr size_t pathLength = 100, sizeAt = 124, sizeLength = 12, kindAt = 156;
    if (archive.size() < block)
        throw std::runtime_error("the bundle is no whole tar archive");

    // A path that fills all 100 bytes has no zero behind it, hence the limit.
    TarHeader header{archive.substr(0, std::min(archive.find('\0'), pathLength))};
    header.isFile = archive[kindAt] == '0' || archive[kindAt] == '\0';
    const std::string_view size = archive.substr(sizeAt, sizeLength);
    // The size is octal text: "00000001750" gives 1000 bytes.
    const bool hasSize = std::from_chars(size.begin(), size.end(), header.size, 8).ec == std::errc();
    // The closing block has neither path nor size, so the size is checked just for entries with a
    // path.
    if (!header.path.empty() && (!hasSize || header.size > archive.size() - block))
        throw std::runtime_error("the bundle is no whole tar archive");
    return header;
}
} // namespace

TemplateAsset::TemplateAsset(
    const Templates& templates, std::string name, Template source, std::shared_ptr<DataFile> file)
    : _templates(&templates), _name(std::move(name)), _source(std::move(source)), _file(std::move(file))
{}

bool TemplateAsset::HasComponent(std::string_view component) const
{
    return _source.root.Name() == component || std::ranges::count(Words(_source.root.Text("with")), component) > 0;
}

// The builder gives null if the template's condition fails. Callers get a reference, so that case
// has to end in an error.
GameObject& TemplateAsset::Make(GameObject& parent) const
{
    TemplateBuilder builder(*_templates);
    GameObject* made = builder.Make(_source, _name, parent);
    if (!made)
        _source.root.Fail("has a condition that fails");
    builder.Finish();
    return *made;
}

AssetBundle::AssetBundle(Container& services, std::string_view archive) : _services(&services)
{
    for (TarHeader header = ReadHeader(archive); !header.path.empty(); header = ReadHeader(archive))
    {
        // The folder is dropped, so of two files with the same name in different folders the later
        // one stays.
        if (header.isFile)
            _files[ToLower(Split(header.path, '/').back())] = archive.substr(block, header.size);
        // Content is padded to whole blocks: 1000 bytes take 512 for the header and 1024 for the
        // content, 1536 in all. The limit below keeps the step inside an archive whose last
        // padding is cut off.
        const size_t length = block + (header.size + block - 1) / block * block;
        archive.remove_prefix(std::min(length, archive.size()));
    }
}

std::vector<std::string> AssetBundle::GetAssetNames() const
{
    std::vector<std::string> names;
    // A drawing and a template may share a name, which is then listed once.
    for (const auto& [file, bytes] : _files)
        if (const std::string name = file.substr(0, file.rfind('.')); std::ranges::count(names, name) == 0)
            names.push_back(name);
    return names;
}

const std::string* AssetBundle::Bytes(std::string_view name, std::string_view extension) const
{
    return _files.Find(ToLower(name).append(extension));
}

template <>
std::optional<SpriteAsset> AssetBundle::Load(std::string_view name) const
{
    const std::string* drawing = Bytes(name, ".svg");
    if (!drawing)
        return std::nullopt;
    // The checksum keeps a bundle's picture apart from a built-in one, or one of another version,
    // with the same name.
    SpriteAsset sprite{ToLower(name) + "#" + Crypto::Md5Hex(*drawing)}; // the canvas keeps its pictures by name
    _services->Get<Sprites>().Add(sprite.name, *drawing);
    return sprite;
}

// Malformed text is logged and counts as no asset, so that the caller can fall back on another
// source.
template <>
std::optional<TemplateAsset> AssetBundle::Load(std::string_view name) const
try
{
    const std::string* text = Bytes(name, ".xml");
    if (!text)
        return std::nullopt;
    // The template refers to the file's root, so the asset shares ownership of the file.
    const auto file = std::make_shared<DataFile>(ToLower(name) + ".xml", *text);
    return TemplateAsset(_services->Get<Templates>(), ToLower(name), {file->Root()}, file);
}
catch (const std::exception&)
{
    LogException("reading a template of an asset bundle");
    return std::nullopt;
}
} // namespace Quendel
