/*
 * Checks that a quest reads its goals by index, gives defaults outside its lists, and tells
 * whether it has a gacha reward.
 */
#include "game-data/quests/Quest.h"

#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace Quendel
{
TEST(Quest, ReadsItsGoalsAndGivesDefaultsOutsideThem)
{
    QuestStaticModel definition;
    FromJson(R"({"goal_check": ["A", "B", "C"], "goal_context": ["local", "GLOBAL", "QUEST"], "goal_value": [4]})",
        definition);
    const Quest quest(definition, std::make_shared<QuestDynamicModel>());

    using enum Quest::EContext;
    EXPECT_EQ(quest.GoalContext, (std::vector{LOCAL, GLOBAL, NONE}));
    EXPECT_EQ(quest.GetCheckType(2), "C");
    EXPECT_EQ(quest.GetTargetValue(0), 4);
    // Tests the nearest index on either side of the valid range, here -1 and 3.
    for (const int goal : {-1, quest.ChecksCount()})
    {
        EXPECT_EQ(quest.GetCheckType(goal), "none");
        EXPECT_EQ(quest.GetResourceRewardId(goal), "none");
        EXPECT_EQ(quest.GetContext(goal), NONE);
        EXPECT_EQ(quest.GetProgress(goal), 0);
    }

    for (const auto& [gacha, isOne] : {std::pair{"", false}, {"none", false}, {"None", true}, {"TEACHERS", true}})
    {
        // Changing the definition after the quest was made works because HasRewardGacha reads it
        // through Template. The comparison heeds case, so "None" counts as a gacha.
        definition.reward_gacha = gacha;
        EXPECT_EQ(quest.HasRewardGacha(), isOne) << gacha;
    }
}
} // namespace Quendel
