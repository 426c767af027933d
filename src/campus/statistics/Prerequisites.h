#pragma once

#include <string>
#include <vector>

namespace Quendel
{
class Fields;

/// A statistic, and what it must reach.
struct Prerequisite
{
    std::string statisticId;
    int goal = 0;

    bool operator==(const Prerequisite&) const = default;
};

/// What a zone or a research needs before each of its levels. Part of its row.
class Prerequisites
{
public:
    void Describe(Fields& fields);

    /// Before reaching that level, from 1. Beyond the table its last entry holds. An id without a goal doesn't count.
    std::vector<Prerequisite> For(int level) const;
    /// False if ids are named for that level, but it isn't in the table, or not each of them has its goal.
    bool PairUpFor(int level) const;

private:
    std::string _raw; // "[[A,B],[],[C]]": each innermost pair of brackets is one level's
    std::vector<std::vector<std::string>> _ids;
    std::vector<std::vector<float>> _goals;
};
} // namespace Quendel
