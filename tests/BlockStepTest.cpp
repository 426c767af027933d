/*
 * Checks that loading from an empty block changes nothing in its owner, and that a load which is
 * handed the save method and nullptr leaves the owner alone even when the block is filled.
 */
#include "campus-game/BlockStep.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
struct Counter
{
    int Save() const { return count; }
    void Load(int saved) { count = saved; }

    int count = 7;
};

TEST(BlockStepTest, ABlockThatIsAbsentOrOnlySavedLeavesItsOwnerAsItIs)
{
    Counter counter;
    std::optional<int> block;
    BlockStep::Loading()(counter, block);
    BlockStep::Saving()(counter, block, &Counter::Save, nullptr);
    EXPECT_EQ(block, 7);

    block = 3;
    BlockStep::Loading()(counter, block, &Counter::Save, nullptr);
    EXPECT_EQ(counter.count, 7);
    BlockStep::Loading()(counter, block);
    EXPECT_EQ(counter.count, 3);
}
} // namespace
} // namespace Quendel
