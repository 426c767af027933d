/*
 * Sums the values, and rounds only the total: 2.5 and 1 give 4, not 3.
 */
#include "campus/bonuses/BonusRuntimeModel.h"

#include <cmath>

namespace Quendel
{
int AccumulatedBonus::AdditiveBonus() const
{
    return static_cast<int>(std::nearbyint(AdditiveBonusFloat()));
}

float AccumulatedBonus::AdditiveBonusFloat() const
{
    float sum = 0;
    for (const auto& [id, value] : _values)
        sum += value;
    return sum;
}
} // namespace Quendel
