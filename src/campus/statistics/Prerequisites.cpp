#include "campus/statistics/Prerequisites.h"

#include "engine/data/Text.h"

#include <cmath>

namespace Quendel
{
std::vector<std::vector<std::string>> ParsePrerequisites(std::string_view raw)
{
    std::vector<std::vector<std::string>> groups;
    size_t begin = std::string_view::npos;
    for (size_t i = 0; i < raw.size(); ++i)
        if (raw[i] == '[')
            begin = i + 1;
        else if (raw[i] == ']' && begin != std::string_view::npos)
        {
            groups.push_back(Split(raw.substr(begin, i - begin), ','));
            begin = std::string_view::npos;
        }
    return groups;
}

std::vector<std::vector<int>> RoundGoals(const std::vector<std::vector<float>>& raw)
{
    std::vector<std::vector<int>> goals(raw.size());
    for (size_t level = 0; level < raw.size(); ++level)
        for (const float goal : raw[level])
            goals[level].push_back(static_cast<int>(std::lrint(goal)));
    return goals;
}

bool NamesAnyStatistic(const std::vector<std::string>& group)
{
    return group.size() > 1 || (group.size() == 1 && !group.front().empty());
}
} // namespace Quendel
