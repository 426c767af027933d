/*
 * Tests how far UIExtensions scrolls a list to centre one of its rows, and the position it reports
 * when nothing can scroll.
 */
#include "ui/UIExtensions.h"

#include "engine/canvas/ScrollView.h"
#include "ui/TestMenus.h"

namespace Quendel
{
namespace
{
struct UIExtensionsTest : TestMenus
{
    /// Rows of 100 in a view of 300.
    ScrollView& List(int rows)
    {
        std::string all;
        for (int row = 0; row < rows; ++row)
            all += "<Stack id='row" + std::to_string(row) + "' height='100'/>";
        engine.Load(
            "<Canvas><ScrollView id='list' x='0' y='0' width='400' height='300'>" + all + "</ScrollView></Canvas>");
        return The<ScrollView>("List");
    }
};

TEST_F(UIExtensionsTest, CentresARowAsFarAsTheEndsOfTheListAllow)
{
    ScrollView& list = List(10);
    // Ten rows make 1000 in a view of 300, so offsets run from 0 to 700. Row5 has its middle at
    // 550, and 550 - 150 = 400; asking for it again must not move the list. Row9 would need 800
    // and Row0 -100, which end at 700 and 0.
    const std::pair<const char*, float> cases[] = {
        {"Row5", 400}, {"Row5", 400}, {"Row2", 100}, {"Row9", 700}, {"Row0", 0}};
    for (const auto& [row, offset] : cases)
    {
        UIExtensions::ScrollToCenter(list, The<RectTransform>(row));
        EXPECT_NEAR(list.Offset(), offset, 0.01) << row;
    }
}

TEST_F(UIExtensionsTest, AListThatJustFitsStaysAtItsTop)
{
    ScrollView& list = List(3);
    EXPECT_EQ(UIExtensions::GetScrollToCenterPos(list, The<RectTransform>("Row1")), 1);
}
} // namespace
} // namespace Quendel
