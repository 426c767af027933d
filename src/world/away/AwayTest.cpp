/*
 * Sets a fake clock by hand and checks what AwayService makes of it.
 */
#include "world/away/Away.h"

#include "engine/objects/Container.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
struct LeftAt400 : IAwayTimeService
{
    int64_t GetCurrentTime() const override { return now; }
    int64_t CalculateTimeAwayStartTime() const override { return 400; }
    int64_t CalculateTimeAwayLimit() const override { return 3600; }

    int64_t now = 0;
};

TEST(AwayService, LimitsTheTimeAwayOnlyFromAbove)
{
    LeftAt400 clock;
    Container services;
    services.BindInstance<IAwayTimeService>(clock);
    services.Bind<AwayService>();
    // Each row holds now, the real and the limited time. 10000 - 400 = 9600 is cut to 3600, while
    // 300 - 400 = -100 stays as it is.
    const int cases[][3] = {{1000, 600, 600}, {10000, 9600, 3600}, {300, -100, -100}};
    for (const auto& [now, real, limited] : cases)
    {
        clock.now = now;
        EXPECT_EQ(services.Get<AwayService>().CalculateRealTimeAway(), real);
        EXPECT_EQ(services.Get<AwayService>().CalculateLimitedTimeAway(), limited);
    }
}
} // namespace
} // namespace Quendel
