/*
 * Turns one balance between 0 and 1 into two numbers, the bonus on teaching and the factor on
 * fatigue, each by linear interpolation between two ends. The ends come from the campus's static
 * row, which is read anew at each call, so only the balance itself is state here.
 */
#include "campus/workers/TeachingManagement.h"

#include "campus/city/TavrinCityModel.h"
#include "engine/objects/Container.h"
#include "world/city/CitySystem.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
float Between(std::pair<float, float> ends, float balance)
{
    // A balance outside 0 to 1 counts as the nearer end. Between 0.1 and 0.3, a balance of 0.5
    // gives 0.2, and 7 gives 0.3.
    return std::lerp(ends.first, ends.second, std::clamp(balance, 0.f, 1.f));
}
} // namespace

void TeachingManagementService::Inject(Container& container)
{
    container.Fill(_cities);
}

const TavrinCityStaticModel& TeachingManagementService::Row() const
{
    return CampusOf(*_cities).tavrinStaticModel;
}

void TeachingManagementService::SetBalance(float balance)
{
    _balance = std::clamp(balance, 0.f, 1.f);
}

float TeachingManagementService::SubjectModifier(float balance) const
{
    return Between(GetMinMaxBonus(), balance);
}

float TeachingManagementService::FatigueModifier(float balance) const
{
    return Between(GetMinMaxPenalty(), balance);
}

std::pair<float, float> TeachingManagementService::GetMinMaxBonus() const
{
    return {Row().teachingMinBonus, Row().teachingMaxBonus};
}

std::pair<float, float> TeachingManagementService::GetMinMaxPenalty() const
{
    return {Row().fatigueMinPenalty, Row().fatigueMaxPenalty};
}
} // namespace Quendel
