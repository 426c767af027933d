/*
 * Reads the statistics and goals that each level needs and pairs them up by position. The ids come
 * as one bracketed text, which Describe parses after reading, while the goals come as ready lists.
 * For gives the pairs of a level, and PairUpFor tells whether the table really covers it.
 */
#include "campus/statistics/Prerequisites.h"

#include "engine/data/Fields.h"
#include "engine/data/Text.h"
#include "world/zones/ZoneModel.h"

#include <cmath>

namespace Quendel
{
namespace
{
std::vector<std::vector<std::string>> Parse(std::string_view raw)
{
    std::vector<std::vector<std::string>> levels;
    size_t begin = std::string_view::npos;
    // Each '[' starts afresh and a ']' counts only after one, so the outer brackets drop out:
    // "[[A,B],[],[C]]" gives A and B, nothing, and C. The empty pair keeps its place, or C would
    // move to level 2.
    for (size_t i = 0; i < raw.size(); ++i)
        if (raw[i] == '[')
            begin = i + 1;
        else if (raw[i] == ']' && begin != std::string_view::npos)
        {
            const std::string_view ids = raw.substr(begin, i - begin);
            levels.push_back(ids.empty() ? std::vector<std::string>() : Split(ids, ','));
            begin = std::string_view::npos;
        }
    return levels;
}
} // namespace

void Prerequisites::Describe(Fields& fields)
{
    fields("prerequisites_raw", _raw)("prerequisitesGoalsToLevelUpRAW", _goals);
    if (fields.IsReading())
        _ids = Parse(_raw);
}

std::vector<Prerequisite> Prerequisites::For(int level) const
{
    const std::vector<std::string> ids = GetValueFromArray(_ids, level);
    const std::vector<float> goals = GetValueFromArray(_goals, level);
    std::vector<Prerequisite> needs;
    for (size_t i = 0; i < std::min(ids.size(), goals.size()); ++i)
        needs.push_back({ids[i], static_cast<int>(std::lrint(goals[i]))}); // halves go to the even neighbour
    return needs;
}

bool Prerequisites::PairUpFor(int level) const
{
    const size_t count = GetValueFromArray(_ids, level).size();
    // The lookups repeat the last entry beyond the table, so the level is compared with both
    // lengths: with three entries, level 4 fails if the third names ids.
    return count == 0 ||
        (level <= std::ssize(_ids) && level <= std::ssize(_goals) && GetValueFromArray(_goals, level).size() == count);
}
} // namespace Quendel
