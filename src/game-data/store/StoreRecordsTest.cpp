/*
 * Checks how a pack counts and looks up its resources, and how a prize converts its type between
 * text and enum.
 */
#include "game-data/store/StoreRecords.h"

#include <gtest/gtest.h>

namespace Quendel
{
TEST(InAppStaticModel, CountsUpToItsLastResource)
{
    const struct
    {
        std::string first, second, third;
        // The last two cases matter most: a gap in front counts, and so does an empty name.
        int count;
    } cases[] = {{"-", "-", "-", 0}, {"gems", "-", "-", 1}, {"-", "builder", "-", 2}, {"gems", "-", "", 3}};
    for (const auto& [first, second, third, count] : cases)
    {
        const InAppStaticModel pack{.resource1 = first, .resource2 = second, .amount2 = 2, .resource3 = third};
        EXPECT_EQ(pack.GetResourcesCount(), count);
        EXPECT_EQ(pack.GetResourceType(1), second);
        // Only the second amount is set, so reading another pair would show.
        EXPECT_EQ(pack.GetResourceAmount(1), 2);
        EXPECT_EQ(pack.GetResourceAmount(3), 0);
    }
}

TEST(GachaPrizesModel, ATypeThatIsNotKnownIsNone)
{
    GachaPrizesModel prize{.type = "PETS"};
    EXPECT_EQ(prize.Type(), GachaType::NONE);
    prize.SetType(GachaType::CHARACTERS);
    EXPECT_EQ(prize.type, "CHARACTERS");
    EXPECT_EQ(prize.Type(), GachaType::CHARACTERS);
}
} // namespace Quendel
