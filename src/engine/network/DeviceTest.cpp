#include "engine/network/Device.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace Quendel
{
TEST(DeviceTest, LocalTimeFollowsSummerTime)
{
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    constexpr int64_t clocksGoForward = 1'711'846'800; // 31 March 2024, 01:00 UTC
    EXPECT_EQ(Device::UtcOffsetSecondsAt(clocksGoForward - 1), 3600);
    EXPECT_EQ(Device::UtcOffsetSecondsAt(clocksGoForward), 7200);
    unsetenv("TZ");
}
} // namespace Quendel
