/*
 * Compares the formulas and the geometry with results worked out by hand, among them the edge
 * cases of rounding, clamping, angles that wrap and points beyond a line's end.
 */
#include "world/math/MathExtra.h"

#include <gtest/gtest.h>

namespace Quendel::MathExtra
{
TEST(MathExtraTest, Formulas)
{
    EXPECT_EQ(EloCalculator(1000, 1000), (std::array{10, 10}));
    EXPECT_EQ(EloCalculator(1200, 1000), (std::array{5, 15}));
    EXPECT_EQ(EloCalculator(1000, 1200), (std::array{15, 5}));
    EXPECT_EQ(getSortingOrder(1.234f), 9877);
    EXPECT_EQ(getSortingOrder(-0.5f), 10050);
    EXPECT_EQ(AnguloMasCercano(350, 10), 370);
    EXPECT_EQ(AnguloMasCercano(10, 350), -10);
    // Both ways round are 180 degrees, and a tie keeps the new angle as it is.
    EXPECT_EQ(AnguloMasCercano(0, 180), 180);
    EXPECT_EQ(NumbersFromCenterToEdge(0, 5), (std::vector{2, 2, 1, 3, 0, 4}));
    EXPECT_EQ(GetTimeLeftPercentage(100, 200, 125), 0.75f);
    EXPECT_EQ(GetTimeLapsedPercentage(100, 200, 300), 1);
}

TEST(MathExtraTest, Geometry)
{
    // Listed clockwise, as GetCentroid needs.
    const vec2 square[] = {{0, 0}, {0, 2}, {2, 2}, {2, 0}};
    EXPECT_EQ(GetCentroid(square), vec2(1, 1));
    EXPECT_TRUE(PolyContainsPoint(square, {1, 1.9f}));
    EXPECT_FALSE(PolyContainsPoint(square, {-1, 1}));

    EXPECT_EQ(PuntoCercanoEnLinea({0, 0, 0}, {4, 0, 0}, {1, 5, 0}), vec3(1, 0, 0));
    EXPECT_EQ(PuntoCercanoEnLinea({0, 0, 0}, {4, 0, 0}, {9, 5, 0}), vec3(4, 0, 0));
    EXPECT_EQ(Parabola({0, 0, 0}, {4, 0, 0}, 3, 0.5f), vec3(2, 3, 0));
    EXPECT_EQ(LineToLineIntersection({0, 0, 1}, {1, 0, 0}, {3, 0, 0}, {0, 0, 1}), vec3(3, 0, 1));
    // The same lines as above, but one lies a unit higher, so they pass without meeting.
    EXPECT_FALSE(LineToLineIntersection({0, 1, 1}, {1, 0, 0}, {3, 0, 0}, {0, 0, 1}));
}
} // namespace Quendel::MathExtra
