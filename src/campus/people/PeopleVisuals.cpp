/*
 * Finds the set of looks that fits a person and turns a row of the avatars data into a figure's
 * look. The settings say which prefix belongs to which type, rarity and subject; the prefix with a
 * numbered suffix is the id of an avatar row. A caller picks a set and a suffix, then Load fetches
 * the row and Dress translates its picture names into colours and cuts. Gaps in the data are
 * logged where a look or colour is needed, while the counting and prefix queries stay silent.
 */
#include "campus/people/PeopleVisuals.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/look/Figure.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const StaticSection<AvatarStaticModel> avatarsSection("avatars");
constexpr std::string_view DEFAULT_ID = "DEFAULT";

Outfit OutfitOf(eTavrinPeopleType type)
{
    switch (type)
    {
    case eTavrinPeopleType::Teacher: return Outfit::Teacher;
    case eTavrinPeopleType::Janitor: return Outfit::Janitor;
    case eTavrinPeopleType::Chef: return Outfit::Chef;
    // Types without an outfit of their own are dressed as students.
    default: return Outfit::Student;
    }
}

HairStyle StyleOf(const std::string& picture)
{
    const auto styles = Names(HairStyle());
    // The first style whose name follows the prefix wins, so a style whose name begins with
    // another's must be listed before it. A picture that fits none gets short hair.
    const auto found = std::ranges::find_if(
        styles, [&](std::string_view style) { return picture.starts_with("avatar_hair_" + std::string(style)); });
    return found == styles.end() ? HairStyle::Short : static_cast<HairStyle>(found - styles.begin());
}

uint32_t Packed(vec3 color)
{
    // Adding 0.5 rounds to the nearest byte, since the conversion cuts off fractions: (1, 0.5, 0)
    // becomes 255, 128, 0 and packs to 0xFF8000. Channels must lie between 0 and 1, or they would
    // spill into their neighbours.
    const glm::uvec3 bytes(color * 255.0f + 0.5f);
    return bytes.r << 16 | bytes.g << 8 | bytes.b;
}
} // namespace

void AvatarStaticModel::Describe(Fields& fields)
{
    fields("id", id)("genre", genre)("hat", hat)("jacket", jacket)("glasses", glasses)("tie", tie)("beard", beard);
    fields("hair", hair)("eyebrows", eyebrows)("earring", earring)("shirt", shirt)("mouth", mouth)("body", body);
}

void TavrinVisualSettings::PeopleVisuals::Describe(Fields& fields)
{
    fields("peopleType", peopleType)("rarityType", rarityType)("mainStat", mainStat);
    fields("prefabPrefix", prefabPrefix);
}

void TavrinVisualSettings::CityVisuals::Describe(Fields& fields)
{
    fields("showType", showType)("peopleVisuals", peopleVisuals);
}

void TavrinVisualSettings::Describe(Fields& fields)
{
    fields("cityVisuals", cityVisuals)("figureColors", figureColors);
}

void TavrinPeopleVisualPrefabsService::Inject(Container& container)
{
    container.Fill(_staticModel, _random);
    _settings = &container.Get<Settings>().Get<TavrinVisualSettings>();
}

auto TavrinPeopleVisualPrefabsService::Find(eTavrinPeopleType type, eRarityType rarity, eStatType mainStat) const
    -> const Set*
{
    // A criterion that does not count for the person is passed over, so a student matches whatever
    // rarity is asked for. Of several matching sets, the first in the settings wins.
    const bool byRarity = type == eTavrinPeopleType::Teacher;
    const bool bySubject = byRarity && (rarity == eRarityType::Eminence || rarity == eRarityType::Genius);
    for (const TavrinVisualSettings::CityVisuals& city : _settings->cityVisuals)
        for (const Set& set : city.peopleVisuals)
            if (city.showType == DEFAULT_ID && set.peopleType == type && (!byRarity || set.rarityType == rarity) &&
                (!bySubject || set.mainStat == mainStat))
                return &set;
    return nullptr;
}

auto TavrinPeopleVisualPrefabsService::FindSetToLoad(
    eTavrinPeopleType type, eRarityType rarity, eStatType mainStat) const -> const Set*
{
    const Set* set = Find(type, rarity, mainStat);
    if (!set)
        LogError("Unable to find visuals for people type " + std::string(NameOf(type)) +
            " (rarity = " + std::string(NameOf(rarity)) + " main stat = " + std::string(NameOf(mainStat)) +
            "). Failed to create PrefabCollectionLoader.");
    return set;
}

int TavrinPeopleVisualPrefabsService::CalculatePrefabsCount(
    eTavrinPeopleType type, eRarityType rarity, eStatType mainStat) const
{
    const Set* set = Find(type, rarity, mainStat);
    const auto& looks = _staticModel->All<AvatarStaticModel>();
    int count = 0;
    // Numbers must run without a gap: rows 01, 02 and 04 count as 2. Without a set the count is 0.
    while (set && looks.Find(set->prefabPrefix + Padded(count + 1, 2)))
        ++count;
    return count;
}

int TavrinPeopleVisualPrefabsService::SelectRandomPrefabSuffix(
    eTavrinPeopleType type, eRarityType rarity, eStatType mainStat)
{
    const int count = CalculatePrefabsCount(type, rarity, mainStat);
    // The upper bound is itself left out, so 3 looks give 1 to 3. With no looks the answer is
    // still 1, which only CalculatePrefabsCount can tell from a single look.
    return count > 0 ? _random->Integer(1, count + 1) : 1;
}

std::string TavrinPeopleVisualPrefabsService::GetPeopleVisualPrefabPrefix(
    eTavrinPeopleType type, eRarityType rarity, eStatType mainStat) const
{
    const Set* set = Find(type, rarity, mainStat);
    return set ? set->prefabPrefix : "";
}

std::optional<FigureLook> TavrinPeopleVisualPrefabsService::Load(const Set& set, std::string_view suffix) const
{
    // The suffix is appended as it stands, so a number must already be padded like the rows, "01"
    // and not "1".
    const std::string id = set.prefabPrefix + std::string(suffix);
    if (const auto* avatar = _staticModel->All<AvatarStaticModel>().Find(id))
        return Dress(set.peopleType, *avatar);
    LogError("static-data/avatars.json has no look " + id);
    return std::nullopt;
}

FigureLook TavrinPeopleVisualPrefabsService::Dress(eTavrinPeopleType type, const AvatarStaticModel& avatar) const
{
    int seed = 0; // for what no portrait shows: trousers, bag and height
    // Derived from the id, so that an avatar looks the same each time: "ab" gives 97, then 97 * 31
    // + 98 = 3105. The remainder keeps the product far from overflow.
    for (const char letter : avatar.id)
        seed = (seed * 31 + letter) % 100'003;
    // The seeded look comes first, because the lines below overwrite the parts that the portrait
    // does show.
    FigureLook look = FigureLook::BySeed(OutfitOf(type), seed);
    look.skin = ColorOf(avatar.body);
    look.hair = ColorOf(avatar.hair);
    look.top = ColorOf(avatar.jacket.empty() ? avatar.shirt : avatar.jacket);

    const auto ifWorn = [this](const std::string& picture) {
        // An empty name means that the piece is not worn; looking it up would log an error and
        // yield white.
        return picture.empty() ? std::nullopt : std::optional(Packed(ColorOf(picture)));
    };
    FigureLook::Cut& cut = look.cut;
    cut.hair = StyleOf(avatar.hair);
    // The seed proposes a skirt, and the portrait can only veto it.
    cut.skirt = cut.skirt && avatar.genre == "female";
    cut.beard = !avatar.beard.empty();
    cut.earring = !avatar.earring.empty();
    cut.mortarboard = avatar.hat == "avatar_hat_graduate";
    cut.glasses = ifWorn(avatar.glasses);
    cut.tie = ifWorn(avatar.tie);
    return look;
}

vec3 TavrinPeopleVisualPrefabsService::ColorOf(const std::string& picture) const
{
    const std::vector<std::string> words = Split(picture, '_');
    // The part and the last word make the key, so "avatar_hair_short_red" becomes "hair_red". A
    // name of one or two words is its own key.
    const std::string key = words.size() > 2 ? words[1] + "_" + words.back() : picture;
    if (const auto found = _settings->figureColors.find(key); found != _settings->figureColors.end())
        return found->second.Rgb();
    LogError("settings/TavrinVisualSettings.json has no figure colour \"" + key + "\"");
    return vec3(1);
}
} // namespace Quendel
