// A campus with a pause in its life, beside the same campus without one.

#include "play/Pauses.h"

#include <gtest/gtest.h>

namespace Quendel
{
TEST(PausesTest, NothingIsLostOverAPause)
{
    // Each has shown a fault once: of a contest, the students' energy, a construction, a timetable and a teacher.
    for (const int seed : {10, 418, 521, 1347, 19242})
        EXPECT_EQ(FaultsOfAPause(seed), "") << "./test --play pauses 1 --seed " << seed;
}
} // namespace Quendel
