/*
 * Checks the hiring formula row by row: a balanced offer, a lead on either side, both together,
 * and the zeros.
 */
#include "campus/draft/TeachersHiring.h"

#include <gtest/gtest.h>

#include <cmath>

namespace Quendel
{
namespace
{
TEST(TeachersHiringTest, TheChanceWeighsTheWageAndThePrestigeAgainstWhatTheCandidateExpects)
{
    // In the fifth row the wage costs (4 - 1) * 0.5 * 1.4 = 2.1 and the prestige adds 0.5 * 0.4 =
    // 0.2, hence -0.9.
    const struct
    {
        int offer, asked, campus, candidate;
        float chance;
    } cases[] = {
        {1000, 1000, 40, 40, 1},
        {1000, 1000, 40, 60, 0.6f},
        {1500, 1000, 40, 20, 1.45f},
        {500, 1000, 40, 40, 0.3f},
        {250, 1000, 40, 20, -0.9f},
        {0, 1000, 4000, 20, 0},
        {9000, 1000, 0, 20, -INFINITY},
    };
    for (const auto& [offer, asked, campus, candidate, chance] : cases)
        EXPECT_FLOAT_EQ(CalculateHiringChance(offer, asked, campus, candidate), chance) << offer << " " << candidate;
}
} // namespace
} // namespace Quendel
