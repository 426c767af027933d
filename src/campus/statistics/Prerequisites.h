#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Quendel
{
// The rows of zones and of research name, for each level, the statistics that it needs and what each must reach.

/// "[[A,B],[],[C]]": each innermost pair of brackets is one level's group; an empty one holds one empty id.
std::vector<std::vector<std::string>> ParsePrerequisites(std::string_view raw);
/// Halves go to the even neighbour.
std::vector<std::vector<int>> RoundGoals(const std::vector<std::vector<float>>& raw);
/// False for the group of an empty pair of brackets.
bool NamesAnyStatistic(const std::vector<std::string>& group);
} // namespace Quendel
