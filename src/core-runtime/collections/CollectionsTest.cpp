/*
 * Runs four containers through short scenarios in which later checks depend on what earlier steps
 * left behind. The expiring list reads a clock that the test sets by hand, and the priority queue
 * is compared with a std::multiset fed the same numbers. The tree and the linked queue get a few
 * fixed values, then calls for values that are missing.
 */
#include "core-runtime/collections/Collections.h"

#include "engine/data/Random.h"

#include <gmock/gmock.h>

namespace Quendel
{
using testing::StrEq;
using testing::ThrowsMessage;

TEST(ExpirablePartialUniqueListTest, EachElementKeepsItsOwnAgeAndState)
{
    struct : ITimeProvider
    {
        int Time() const override { return now; }
        int now = 100;
    } clock;
    // With a lifetime of 60, owls, added at 100, run out at 160, while foxes, updated at 150,
    // still have 50 left then.
    ExpirablePartialUniqueList<std::string> clans(clock, 60);
    clans.Add("owls");
    clans.Add("foxes");
    clans.SetAsComplete("foxes");
    clock.now = 150;
    clans.Insert(0, "bees");
    clans.SetAsUpdated("foxes");

    clock.now = 159;
    EXPECT_EQ(clans.CalculateTimeToExpire("owls"), 1);
    clock.now = 160;
    EXPECT_TRUE(clans.IsExpired("owls") && clans.IsPartial("owls"));
    // The order is bees, owls, foxes here, so this removes owls and moves foxes to index 1, where
    // Set replaces them below.
    clans.RemoveAt(1);
    EXPECT_EQ(clans.CalculateTimeToExpire("foxes"), 50);
    EXPECT_TRUE(clans.IsComplete("foxes"));

    clans.Set(1, "hares");
    EXPECT_TRUE(clans.IsPartial("hares"));
    EXPECT_THAT([&] { clans.Add("bees"); },
        ThrowsMessage<DuplicateItemException>(StrEq("Element bees is already present in list.")));
    EXPECT_THAT([&] { clans.IsExpired("foxes"); },
        ThrowsMessage<ItemNotFoundException>(StrEq("Element foxes is not present in collection.")));
    EXPECT_EQ(ToReadableString(clans, " "), "bees hares");
}

TEST(PriorityQueueTest, WhateverGoesInComesOutSorted)
{
    PriorityQueue<int> queue([](int a, int b) { return a - b; });
    // An empty queue gives the default value here, whereas LinkedQueue throws.
    EXPECT_EQ(queue.Dequeue(), 0);
    EXPECT_EQ(queue.ToString(), "[]");
    EXPECT_EQ(queue.EnqueueArray({5, 1, 3}).ToString(), "[1,3,5]");

    std::multiset<int> expected = {5, 1, 3};
    Random random(1);
    for (int i = 0; i < 500; ++i)
    {
        // insert returns an iterator to the stored number, so both containers get the same one.
        // Enqueuing before the dequeue keeps the queue from running empty.
        queue.Enqueue(*expected.insert(random.Integer(0, 50)));
        if (i % 3 == 0)
        {
            ASSERT_EQ(queue.Dequeue(), expected.extract(expected.begin()).value());
        }
    }
    EXPECT_THAT(queue.ToArray(), testing::ElementsAreArray(expected));
}

TEST(BinaryTreeTest, EachValueIsThereOnce)
{
    BinaryTree<int> tree;
    tree.RemoveMin();
    for (const int value : {5, 3, 8, 1})
        tree.Insert(value);
    // 5 has values on both sides of it. Without it and the minimum, 1, the tree holds 3 and 8.
    tree.Remove(5);
    tree.RemoveMin();
    EXPECT_EQ((std::vector{tree.FindMin(), tree.FindMax(), tree.Find(8), tree.Find(5)}), (std::vector{3, 8, 8, 0}));
    EXPECT_THAT([&] { tree.Remove(4); }, ThrowsMessage<ItemNotFoundException>(StrEq("Not found4")));
    EXPECT_THAT([&] { tree.Insert(3); }, ThrowsMessage<DuplicateItemException>(StrEq("Duplicated item 3")));
}

TEST(LinkedQueueTest, OnlyTheFirstEqualOneLeavesEarly)
{
    LinkedQueue<int> queue;
    for (const int value : {2, 1, 2})
        queue.Enqueue(value);
    EXPECT_TRUE(queue.Remove(2));
    EXPECT_FALSE(queue.Remove(7));
    EXPECT_EQ(queue.Dequeue(), 1);
    EXPECT_EQ(queue.Dequeue(), 2);
    EXPECT_THROW(queue.Dequeue(), std::out_of_range);
}
} // namespace Quendel
