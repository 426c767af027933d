#pragma once

#include "campus/stats/StatModel.h"

namespace Quendel
{
class Random;

/// What both generators need. If the tables lack a row for the type asked, that is an error and there are no stats.
class PeopleStatsGenerator : public Service
{
protected:
    /// The rows of a type, by the stats that they roll. Empty, with an error, unless all of the holder's have one.
    template <class Row>
    OrderedMap<std::string, const Row*> GetByTypeIndexedByStat(std::string_view type, std::string_view holder) const;
    std::vector<const TavrinStatStaticModel*> StatsOf(std::string_view holder) const;
    void Add(StatModels& stats, const std::string& id, int value) const;

    const GameStaticModel* _staticModel = nullptr;
    Random* _random = nullptr;

private:
    void Inject(Container& container) override;

    TavrinStatStaticModelsService* _stats = nullptr;
};

class StudentStatsGenerator : public PeopleStatsGenerator
{
public:
    static constexpr auto DEFAULT_TYPE = "general";

    /// The subjects grow with the cut-off mark; chance decides which is the strongest. With them comes "prestige".
    StatModels GenerateStats(std::string_view type, int cutOff) const;
};

class TeacherStatsGenerator : public PeopleStatsGenerator
{
public:
    static constexpr auto DEFAULT_TYPE = "draft";

    /// The subjects grow with the campus's prestige. "prestige", "rarity" and "cache" follow from what was rolled, and
    /// only then does the rarity reduce it.
    StatModels GenerateStats(std::string_view type, int campusPrestige) const;
};
} // namespace Quendel
