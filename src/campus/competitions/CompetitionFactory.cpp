/*
 * Turns a row of the static data into a competition that can be entered. The row draws the
 * duration, difficulty, places and subjects; the campus supplies its prestige and the subjects to
 * draw from; cost and prize are worked out from these. A local competition then gets its rival
 * through AddCompetitor, just as graduates are added. Each competition keeps a reference to its
 * row, so the static data has to outlive it.
 */
#include "campus/competitions/CompetitionFactory.h"

#include "campus/prestige/Prestige.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/data/EnumUtils.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
void CompetitionFactory::Inject(Container& container)
{
    _services = &container;
    container.Fill(_staticModel, _prestige, _zones, _random);
}

const CompetitionGeneratorStaticModel* CompetitionFactory::GetGeneratorFor(eCompetitionType type) const
{
    return _staticModel->All<CompetitionGeneratorStaticModel>().Find(NameOf(type));
}

int CompetitionFactory::CompetitionCap(eCompetitionType type) const
{
    const CompetitionGeneratorStaticModel* row = GetGeneratorFor(type);
    constexpr int most = 100; // each costs time at the start, and a line in the menu
    return row ? std::min(row->competitionCap, most) : 0;
}

eDurationType CompetitionFactory::GetDurationType(eCompetitionType type, int duration) const
{
    const CompetitionGeneratorStaticModel* row = GetGeneratorFor(type);
    return row ? row->GetDurationType(duration) : eDurationType::Long;
}

std::vector<eCompetitionType> CompetitionFactory::GetClientGeneratedCompetitionTypes() const
{
    std::vector<eCompetitionType> types;
    // A row whose type isn't a name of the enum is listed as unknown, not dropped.
    for (const auto& [id, row] : _staticModel->All<CompetitionGeneratorStaticModel>())
        if (row->clientGenerated)
            types.push_back(FindEnum<eCompetitionType>(row->type).value_or(eCompetitionType::unknown));
    return types;
}

std::vector<eStatType> CompetitionFactory::AvailableAcademicStats() const
{
    std::vector<eStatType> stats;
    // Repeats have to be left out: GenerateRandomValues takes the length of this list for the
    // number of places, while TakeRandomStat removes all copies of a subject at once.
    for (const FacultyController* faculty : _zones->Find<FacultyController>([](auto& zone) { return zone.IsBuilt(); }))
        if (std::ranges::count(stats, faculty->MainStat()) == 0)
            stats.push_back(faculty->MainStat());
    return stats;
}

std::unique_ptr<CompetitionController> CompetitionFactory::Create(eCompetitionType type, eDurationType durationType)
{
    const CompetitionGeneratorStaticModel* row = GetGeneratorFor(type);
    if (!row)
        return nullptr;
    const auto drawn = row->GenerateRandomValues(*_random, AvailableAcademicStats(), durationType);
    if (drawn.mainStats.empty())
        return nullptr;

    CompetitionModel model;
    model.duration = drawn.duration;
    model.type = type;
    model.mainStats = drawn.mainStats;
    model.difficulty = drawn.difficulty;
    model.userPrestige = _prestige->GetCurrentPrestige();
    model.competitorCap = drawn.competitorCap;
    // A duration of 3600 and a prestige of 100 with a cost factor of 0.5 give 600, the root of
    // 360000. A prize factor of 2 then makes the prize 1200.
    model.cost = std::pow(static_cast<float>(model.duration) * static_cast<float>(model.userPrestige), row->costFactor);
    model.prize = model.cost * row->prizeFactor;

    // The cap has to be in the model by now, as AddCompetitor turns everyone away at a cap of 0.
    auto competition = _services->Create<CompetitionController>(std::move(model), *row);
    if (type == eCompetitionType::local)
        competition->AddCompetitor(GenerateCpuCompetitor(*competition));
    return competition;
}

GraduatePtr CompetitionFactory::GenerateCpuCompetitor(const CompetitionController& competition)
{
    const CompetitionModel& model = competition.Model();
    const auto& row = _staticModel->Require<CompetitionGeneratorStaticModel>(NameOf(model.type));
    // Rivals share this id, by which OwnCompetitors tells them from the player's graduates.
    return std::make_shared<GraduateController>(CPU_COMPETITOR_ID,
        row.GenerateCpuCompetitorStats(*_random, model.userPrestige, model.mainStats, model.difficulty));
}
} // namespace Quendel
