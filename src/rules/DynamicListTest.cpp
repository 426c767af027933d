/*
 * Checks how a DynamicList goes to and from JSON, rounds its entries to integers and grows when
 * written past its end.
 */
#include "rules/DynamicList.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
TEST(DynamicListTest, InJsonItIsAPlainArrayOfAnything)
{
    const std::string text = R"([1,2.5,"three",null,{"four":4}])";
    // Starts with six entries, one more than the text has, so a read that left old entries in
    // place would show.
    DynamicList list{7, 7, 7, 7, 7, 7};
    FromJson(text, list);
    EXPECT_EQ(ToJson(list), text);
    EXPECT_EQ(ToJson(DynamicList()), "[]");
    EXPECT_THROW(FromJson(R"({"one": 1})", list), JsonError);
}

TEST(DynamicListTest, IntegersRoundHalvesToEvenAndAreZeroPastTheEnd)
{
    const DynamicList list{2.5, 3.5, -2.5, 2.6, 1e30};
    // The last one has no entry in the list, and the one before is 1e30 cut to the largest int.
    const int expected[] = {2, 4, -2, 3, 2147483647, 0};
    for (size_t i = 0; i < std::size(expected); ++i)
        EXPECT_EQ(list.IntegerAt(i), expected[i]) << "entry " << i;
    EXPECT_TRUE(list[5].IsNull());
}

TEST(DynamicListTest, WritingPastTheEndLeavesAGap)
{
    DynamicList list;
    list.Set(1, "wood");
    EXPECT_EQ(ToJson(list), R"([null,"wood"])");
}
} // namespace
} // namespace Quendel
