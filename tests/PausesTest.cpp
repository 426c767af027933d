// A campus with a pause in its life, beside the same campus without one.

#include "play/Pauses.h"

#include <gtest/gtest.h>

namespace Quendel
{
TEST(PausesTest, NothingIsLostOverAPause)
{
    for (const int seed : {1, 2, 3, 4})
        EXPECT_EQ(FaultsOfAPause(seed), "") << "./test --play pauses 1 --seed " << seed;
}
} // namespace Quendel
