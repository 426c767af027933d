/*
 * Checks the order of the line, its refusals, its time-outs and what happens when somebody leaves
 * or is destroyed. The waiters write what they are told into one shared string, a place as its x,
 * so a test compares whole sequences of notices. The queue stands at x 10, which puts its places
 * at 10, 11 and 12 and its entry at 15.
 */
#include "world/queues/Queue.h"

#include "engine/TestEngine.h"

namespace Quendel
{
namespace
{
struct Waiter : Referable, IQueueEventsListener
{
    Waiter(std::string name, std::string& heard) : name(std::move(name)), heard(heard) {}

    void OnAssignQueuePosition(vec3 at) override { Hear(NumberText(at.x)); }
    void OnFinishQueue() override { Hear("in"); }
    void OnCloseQueue() override { Hear("closed"); }
    void OnQueueWaitTimeOut() override { Hear("late"); }

    void Hear(const std::string& what)
    {
        heard += name + ":" + what + " ";
        // Leaves the line in the middle of a notice, while the queue is still going through its
        // elements.
        if (leaves)
            leaves->Remove(*this);
    }

    std::string name;
    std::string& heard;
    QueueController* leaves = nullptr;
};

class QueueTest : public testing::Test
{
protected:
    QueueTest() { queue.Open(); }
    // Empties the string, so the next check sees only what came after this one.
    std::string Heard() { return std::exchange(heard, ""); }

    TestEngine engine;
    QueueView& view = *engine
                           .Load(R"(<QueueView position="10 0 0">
        <Object/> <Object position="1 0 0"/> <Object position="2 0 0"/> <Object position="5 0 0"/> </QueueView>)")
                           .FindBelow<QueueView>();
    // The capacity is read from the view here, so `view` must be declared before `queue`. Four
    // children give three places.
    QueueController queue{QueueModel(view.Capacity(), 10), view};
    std::string heard;
    Waiter a{"a", heard}, b{"b", heard}, c{"c", heard};
};

TEST_F(QueueTest, FirstInIsFirstOutAndTheOthersMoveUpWhenTold)
{
    for (Waiter* waiter : {&a, &b, &c})
        EXPECT_TRUE(queue.Enqueue(*waiter));
    EXPECT_EQ(queue.Dequeue(), &a);
    // Letting a in tells b and c nothing; their new places come with AdvanceQueue.
    EXPECT_EQ(Heard(), "a:10 b:11 c:12 a:in ");
    queue.AdvanceQueue();
    queue.Close();
    EXPECT_EQ(Heard(), "b:10 c:11 c:closed b:closed ");
    EXPECT_EQ(queue.QueueCount(), 0);
    EXPECT_EQ(queue.GetEntryPosition().x, 15);
    // Index 7 is beyond the end and gives the last place.
    EXPECT_EQ(queue.GetPosition(7).x, 12);
}

TEST_F(QueueTest, EachRefusalSaysWhy)
{
    engine.log.expectsErrors = true;
    Waiter d("d", heard);
    EXPECT_FALSE(queue.Dequeue());
    queue.Enqueue(a);
    EXPECT_FALSE(queue.Enqueue(a));
    queue.Enqueue(b);
    queue.Enqueue(c);
    EXPECT_FALSE(queue.Enqueue(d));
    queue.Close();
    EXPECT_FALSE(queue.Enqueue(d));
    for (const char* reason : {"Queue is empty.", "already inside that queue.", "Queue is full.", "Queue is closed"})
        EXPECT_TRUE(engine.log.Has(reason)) << reason;
}

TEST_F(QueueTest, ATimeOutIsToldOnceAlsoWhenThoseBeforeLeaveOverIt)
{
    queue.Enqueue(a);
    queue.Enqueue(b);
    // a leaves when it is told that it is late, and b must still hear the same from that tick.
    a.leaves = &queue;
    Heard();
    queue.Tick(9);
    EXPECT_EQ(Heard(), "");
    queue.Tick(1);
    queue.Tick(1);
    EXPECT_EQ(Heard(), "a:late b:late ");
    // 9 + 1 + 1: the time runs on after the notice, which isn't repeated.
    EXPECT_EQ(queue.GetTimeWaitingInQueue(b), 11);
    EXPECT_EQ(queue.GetTimeWaitingInQueue(a), QueueConstants::NO_TIME);
}

TEST_F(QueueTest, SomebodyWhoIsGoneHoldsNoPlace)
{
    // The waiter dies at the end of this statement, after it has been told its place, so b gets
    // the same place 10.
    queue.Enqueue(*std::make_unique<Waiter>("gone", heard));
    queue.Enqueue(b);
    EXPECT_EQ(Heard(), "gone:10 b:10 ");
}
} // namespace
} // namespace Quendel
