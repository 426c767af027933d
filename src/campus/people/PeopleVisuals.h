#pragma once

#include "campus/people/AvatarStaticModel.h"
#include "campus/people/TavrinPeopleModel.h"
#include "campus/stats/StatType.h"
#include "engine/data/Color.h"

#include <map>

namespace Quendel
{
class GameStaticModel;
class Random;
struct FigureLook;

/// Which looks there are, and who may have them.
struct TavrinVisualSettings
{
    /// The rows of "avatars" from prefix + "01" on, up to the first number that is missing.
    struct PeopleVisuals
    {
        eTavrinPeopleType peopleType = eTavrinPeopleType::Unknown;
        eRarityType rarityType = eRarityType::Unknown; // counts for teachers
        eStatType mainStat = eStatType::Unknown; // counts for an Eminence and a Genius
        std::string prefabPrefix;

        void Describe(Fields& fields);
    };
    struct CityVisuals
    {
        std::string showType;
        std::vector<PeopleVisuals> peopleVisuals;

        void Describe(Fields& fields);
    };

    std::vector<CityVisuals> cityVisuals;
    /// What a figure shows of a portrait's picture, by its part and its last word: "hair_red".
    std::map<std::string, Color> figureColors;

    void Describe(Fields& fields);
};

/// Picks a person's look by its type, and a teacher's also by rarity and subject.
class TavrinPeopleVisualPrefabsService : public Service
{
public:
    using Set = TavrinVisualSettings::PeopleVisuals;

    /// None, with an error in the log, if no set matches.
    const Set* FindSetToLoad(eTavrinPeopleType type, eRarityType rarity, eStatType mainStat) const;
    /// None, with an error in the log, if the set has no such look.
    std::optional<FigureLook> Load(const Set& set, std::string_view suffix) const;

    int CalculatePrefabsCount(eTavrinPeopleType type, eRarityType rarity, eStatType mainStat) const;
    /// From 1 to the count.
    int SelectRandomPrefabSuffix(eTavrinPeopleType type, eRarityType rarity, eStatType mainStat);
    /// Empty if no set matches.
    std::string GetPeopleVisualPrefabPrefix(eTavrinPeopleType type, eRarityType rarity, eStatType mainStat) const;

private:
    void Inject(Container& container) override;
    const Set* Find(eTavrinPeopleType type, eRarityType rarity, eStatType mainStat) const;
    FigureLook Dress(eTavrinPeopleType type, const AvatarStaticModel& avatar) const;
    vec3 ColorOf(const std::string& picture) const;

    const TavrinVisualSettings* _settings = nullptr;
    GameStaticModel* _staticModel = nullptr;
    Random* _random = nullptr;
};
} // namespace Quendel
