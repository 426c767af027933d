/*
 * Lists the fields of a city's static row and saved summary, and pads its number to two digits for
 * the row's id.
 */
#include "world/city/CityModel.h"

#include "engine/data/Text.h"

namespace Quendel
{
void CityStaticModel::Describe(Fields& fields)
{
    fields("id", id)("sceneName", sceneName)("initialMoney", initialMoney);
}

std::string CityToId(int cityLevel)
{
    return "CITY_" + Padded(cityLevel, 2);
}

void CitySummaryPersistentModel::Describe(Fields& fields)
{
    fields("hourlyIncome", hourlyIncome)("totalProgress", totalProgress);
}
} // namespace Quendel
