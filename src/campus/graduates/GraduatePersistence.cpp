/*
 * Converts the graduates to their saved form and back. Save writes the stats under their names;
 * Load turns the names into stats again, forces each number into its valid range, and hands the
 * finished graduate to the GraduateSystem.
 */
#include "campus/graduates/GraduatePersistence.h"

#include "campus/graduates/GraduateSystem.h"
#include "campus/people/PeopleVisuals.h"
#include "engine/objects/Container.h"

#include <algorithm>

namespace Quendel
{
namespace
{
/// Far above what anybody learns, and low enough that no score overflows.
constexpr int HIGHEST_STAT = 1'000'000;
} // namespace

void GraduatePersistentModel::Describe(Fields& fields)
{
    fields("id", id)("stats", stats)("removeWhenLeavesCompetition", removeWhenLeavesCompetition);
    fields("visualId", visualId)("nameId", nameId);
}

void GraduatesPersistentModel::Describe(Fields& fields)
{
    fields("graduates", graduates);
}

void GraduatePersistentGeneratorService::Inject(Container& container)
{
    container.Fill(_graduates, _visuals);
}

GraduatesPersistentModel GraduatePersistentGeneratorService::Save() const
{
    GraduatesPersistentModel saved;
    for (const auto& [id, graduate] : _graduates->Graduates())
    {
        const GraduateModel& model = graduate->Model();
        std::map<std::string, int> stats;
        // Names keep a save readable even if the numbers of the enum change.
        for (const auto& [stat, value] : model.Stats)
            stats[std::string(NameOf(stat))] = value;
        // The values are matched by position, so their order must follow the fields of
        // GraduatePersistentModel. Two neighbouring ints could be swapped without an error.
        saved.graduates.push_back({id, stats, model.RemoveWhenLeavesCompetition, model.visualId, model.nameId});
    }
    return saved;
}

void GraduatePersistentGeneratorService::Load(const GraduatesPersistentModel& saved)
{
    // Counted once for all records, as the same students' looks serve each of them.
    const int looks =
        _visuals->CalculatePrefabsCount(eTavrinPeopleType::Student, eRarityType::Unknown, eStatType::Unknown);
    for (const GraduatePersistentModel& record : saved.graduates)
    {
        std::map<eStatType, int> stats;
        for (const auto& [name, value] : record.stats)
            stats[ToStat(name)] = std::clamp(value, 0, HIGHEST_STAT);
        const GraduatePtr graduate = GraduateSystem::CreateFromStats(record.id, std::move(stats));
        GraduateModel& model = graduate->Model();
        model.RemoveWhenLeavesCompetition = record.removeWhenLeavesCompetition;
        // Looks count from 1. With 5 of them, 9 becomes 5 and 0 becomes 1. std::clamp would be
        // undefined if there were no looks, as its upper bound would lie below the lower; this
        // order gives 1.
        model.visualId = std::max(std::min(record.visualId, looks), 1);
        // Names run from 1 to MAX_NAMES - 1, so MAX_NAMES itself is already out of range.
        model.nameId = std::clamp(record.nameId, 1, TavrinPeopleModel::MAX_NAMES - 1);
        // Added last, so that the system receives a graduate whose numbers are already corrected.
        _graduates->AddGraduate(graduate);
    }
}
} // namespace Quendel
