/*
 * Reads two JSON replies into one clan: the second replaces the members as a whole, merges the
 * visuals key by key, and leaves fields that it lacks as they were.
 */
#include "base-game/clans/Clan.h"

#include <gtest/gtest.h>

namespace Quendel
{
TEST(Clan, AReplyReplacesTheMembersAndAddsToTheVisuals)
{
    ClanDynamicModel clan;
    FromJson(R"({"leaderId": "c", "score": 9, "members": {"0": {"id": "a", "elo": 5}, "1": {"id": "c", "nick": "Cy"}},
                 "visuals": {"color": "1", "frame": "2"}})",
        clan);
    EXPECT_EQ(clan.Leader()->nick, "Cy");

    FromJson(R"({"members": {"0": {"id": "a", "level": 7, "role": "chief"}}, "visuals": {"color": "3"}})", clan);
    // "a" is built anew, so its elo of 5 is back to 0.
    EXPECT_EQ(ToJson(clan.members), R"({"0":{"id":"a","nick":"","elo":0,"level":7}})");
    // leaderId is still "c", but no member has that id now.
    EXPECT_FALSE(clan.Leader());
    EXPECT_EQ(clan.score, 9);
    EXPECT_EQ(clan.VisualElements(), (std::vector<std::string>{"color", "frame"}));
    EXPECT_EQ(clan.GetVisualValue("color"), "3");
    EXPECT_FALSE(clan.GetVisualValue("flag"));
}
} // namespace Quendel
