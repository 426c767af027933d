#include "engine/data/Range.h"

#include "engine/data/EnumUtils.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
struct Bands
{
    std::vector<Range<int>> bands;

    void Describe(Fields& fields) { DescribeRanges(fields, "bands", bands); }
};

enum class Pause
{
    none,
    lunch,
};

std::vector<std::string_view> Names(Pause)
{
    return {"none", "lunch"};
}
} // namespace

TEST(RangeTest, BothEndsBelongToIt)
{
    const Range<int> range{1, 10};
    for (const auto& [value, side] : {std::pair{0, -1}, {1, 0}, {10, 0}, {11, 1}})
    {
        EXPECT_EQ(range.CompareTo(value), side) << value;
        EXPECT_EQ(range.ContainsValue(value), side == 0) << value;
    }
}

TEST(RangeTest, DataWritesThemAsPairs)
{
    Bands read;
    FromJson(R"({"bands": [1, 10, 11, 50]})", read);
    EXPECT_EQ(read.bands, (std::vector<Range<int>>{{1, 10}, {11, 50}}));
    EXPECT_EQ(ToJson(read), R"({"bands":[1,10,11,50]})");
    EXPECT_THROW(FromJson(R"({"bands": [1, 10, 11]})", read), JsonError);
}

TEST(EnumUtilsTest, ANameCountsInAnyCaseAndAnUnknownOneIsAnError)
{
    EXPECT_EQ(StringToEnum("LUNCH", Pause::none), Pause::lunch);
    EXPECT_EQ(StringToEnum("", Pause::lunch), Pause::lunch);
    EXPECT_THROW(StringToEnum("supper", Pause::none), std::invalid_argument);
}
} // namespace Quendel
