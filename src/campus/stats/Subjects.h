#pragma once

#include "campus/stats/StatType.h"

// What is said of the six subjects of a person, a candidate or a graduate. `valueOf` gives its value of a stat.
namespace Quendel
{
/// Of equal ones the first in `order`, where other stats are passed over. Science if it knows none.
eStatType BestSubject(auto valueOf, const auto& order)
{
    eStatType best = eStatType::Science;
    for (int highest = 0; const eStatType stat : order)
        if (IsAcademic(stat) && valueOf(stat) > highest)
            highest = valueOf(best = stat);
    return best;
}

eStatType BestSubject(auto valueOf)
{
    return BestSubject(valueOf, GetAcademicStats());
}

float MeanOfSubjects(auto valueOf)
{
    constexpr auto subjects = GetAcademicStats();
    float sum = 0;
    for (const eStatType subject : subjects)
        sum += static_cast<float>(valueOf(subject));
    return sum / subjects.size();
}
} // namespace Quendel
