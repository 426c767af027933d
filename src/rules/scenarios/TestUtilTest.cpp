/*
 * Checks the conversion of dates to Unix seconds before and after 1970, and for a local time.
 */
#include "rules/scenarios/TestUtil.h"

#include <gtest/gtest.h>

namespace Quendel::TestUtil
{
TEST(TestUtilTest, TimestampsIgnoreTheZoneAndCutFractionsTowardsZero)
{
    using namespace std::chrono;
    const sys_days epoch(1970y / January / 1);
    EXPECT_EQ(UnixTimestampFromDateTime(epoch + 59'900ms), 59);
    // Rounding down would give -1 here and -2 below.
    EXPECT_EQ(UnixTimestampFromDateTime(epoch - 500ms), 0);
    EXPECT_EQ(UnixTimestampFromDateTime(epoch - 1'500ms), -1);
    EXPECT_EQ(UnixTimestampFromDateTime(local_days(2021y / March / 5) + 14h + 30min), 1'614'954'600);
}
} // namespace Quendel::TestUtil
