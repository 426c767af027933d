/*
 * Describes how stat definitions and a teacher's stored stat are read and written, and looks the
 * definitions up for other services. TavrinStatStaticModelsService keeps no copy: each call asks
 * the GameStaticModel that Inject has set.
 */
#include "campus/stats/StatModel.h"

#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const StaticSection<TavrinStatStaticModel> statsSection("stats");
}

void StatStaticModel::Describe(Fields& fields)
{
    fields("id", id)("maxValue", maxValue)("alertThreshold", alertThreshold);
    fields("deltaPerHour", deltaPerHour)("deltaRegenerationPerHour", deltaRegenerationPerHour);
}

bool TavrinStatStaticModel::IsHeldBy(std::string_view holder) const
{
    // Compares the whole name, case included. A stat may have several holders, and one with an
    // empty list is held by nobody.
    return std::ranges::find(holders, holder) != holders.end();
}

void TavrinStatStaticModel::Describe(Fields& fields)
{
    // This Describe hides the base's, so without the explicit call the id and the limits would be
    // left out.
    StatStaticModel::Describe(fields);
    fields("holders", holders)("generatorType", generatorType);
    fields("icon", icon)("iconLimit", iconLimit)("nameKey", nameKey);
}

void TeacherStatPersistentModel::Describe(Fields& fields)
{
    fields("value", value)("deltaValue", deltaValue);
}

void TavrinStatStaticModelsService::Inject(Container& container)
{
    _staticModel = &container.Get<GameStaticModel>();
}

std::vector<const TavrinStatStaticModel*> TavrinStatStaticModelsService::Stats() const
{
    std::vector<const TavrinStatStaticModel*> rows;
    // The table keeps ownership; callers get bare pointers that last only as long as its rows.
    for (const auto& [id, row] : _staticModel->All<TavrinStatStaticModel>())
        rows.push_back(row.get());
    return rows;
}

std::vector<std::string> TavrinStatStaticModelsService::GetStaticModelIds() const
{
    return _staticModel->All<TavrinStatStaticModel>().Ids();
}

const TavrinStatStaticModel* TavrinStatStaticModelsService::FindStatStaticModel(std::string_view id) const
{
    return _staticModel->All<TavrinStatStaticModel>().Find(id);
}
} // namespace Quendel
