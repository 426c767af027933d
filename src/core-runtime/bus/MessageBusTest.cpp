/*
 * Checks order, failures and changes in mid-delivery by letting each handler add a letter to one
 * string. Publish sends a Ping through a bus or the controller and returns the letters, so an
 * expected value such as "GL" states both who heard and in which order.
 */
#include "core-runtime/bus/MessageBus.h"

#include "core-runtime/logging/Debug.h"
#include "engine/TestEngine.h"

namespace Quendel
{
namespace
{
struct Ping
{};
// Derived from Ping, so a handler of Ping can take it, yet it is an event type of its own.
struct LoudPing : Ping
{};

struct Ear : Referable
{};

struct MessageBusTest : testing::Test
{
    MessageBusTest()
    {
        InstallMessageBus(container);
        container.Fill(bus, controller);
    }

    /// A handler that notes its letter, and then does something more.
    auto Noting(char letter, std::function<void()> more = [] {})
    {
        return [this, letter, more](const Ping&) {
            heard += letter;
            more();
        };
    }
    std::string Publish(auto* through)
    {
        through->Notify(Ping());
        // Empties the string too, so each result covers a single event.
        return std::exchange(heard, "");
    }

    TestLog log;
    Container container;
    MessageBus* bus = nullptr;
    MessageBusController* controller = nullptr;
    Ear a, b, c;
    std::string heard;
};
} // namespace

TEST_F(MessageBusTest, AHandlerThatThrowsIsDroppedAndTheOthersGoOn)
{
    log.expectsErrors = true;
    bus->Subscribe<Ping>(&a, Noting('A'));
    bus->Subscribe<Ping>(&b, Noting('B', [] { throw std::runtime_error("boom"); }));
    bus->Subscribe<Ping>(&b, Noting('C'));
    Debug::isDebugBuild = false; // the players' build tells of it too
    EXPECT_EQ(Publish(bus), "ABC");
    Debug::isDebugBuild = true;
    // B noted its letter before it threw, so it was still in the first result. Only the failing
    // subscription went: C has the same owner and stays.
    EXPECT_EQ(Publish(bus), "AC");
    EXPECT_TRUE(log.Has("a handler of Ping failed and is unsubscribed: boom"));
}

TEST_F(MessageBusTest, ChangesDuringADeliveryCountFromTheNextButTheDeadHearNothing)
{
    auto mortal = std::make_unique<Ear>();
    bus->Subscribe<Ping>(&a, Noting('A', [&] {
        // A drops its own subscription while it runs; the delivery's copy keeps the function alive
        // until it returns.
        bus->UnSubscribe<Ping>(&a);
        bus->UnSubscribe<Ping>(&b);
        bus->Subscribe<Ping>(&c, Noting('C'));
        mortal.reset();
    }));
    bus->Subscribe<Ping>(&b, Noting('B'));
    bus->Subscribe<Ping>(mortal.get(), Noting('M'));
    // B is unsubscribed but already on its way. M was too, but its owner is dead. C came too late
    // for this event.
    EXPECT_EQ(Publish(bus), "AB");
    EXPECT_EQ(Publish(bus), "C");
}

TEST_F(MessageBusTest, EachUnsubscriptionEndsTheLastSubscriptionOfThatType)
{
    bus->Subscribe<Ping>(&a, Noting('1'));
    bus->Subscribe<Ping>(&a, Noting('2'));
    bus->Subscribe<LoudPing>(&a, Noting('L'));
    EXPECT_EQ(bus->Count(), 2);
    // b has no subscription, so nothing changes for a.
    bus->UnSubscribe<Ping>(&b);
    bus->UnSubscribe<Ping>(&a);
    bus->Notify<Ping>(LoudPing());
    // The later handler, 2, is gone. L is silent because the event was sent as a Ping.
    EXPECT_EQ(heard, "1");

    bus->UnSubscribe<Ping>(&a);
    EXPECT_FALSE(bus->Contains<Ping>());
    EXPECT_EQ(bus->Count(), 1);
}

TEST_F(MessageBusTest, TheGlobalBusHearsFirstAndOnlyThroughTheController)
{
    controller->Subscribe<Ping>(&a, Noting('L'));
    controller->SubscribeToGlobalBus<Ping>(&a, Noting('G'));
    // The global bus comes first although its handler was subscribed second.
    EXPECT_EQ(Publish(controller), "GL");
    EXPECT_EQ(Publish(bus), "L");
    controller->UnSubscribeFromGlobalBus<Ping>(&a);
    EXPECT_EQ(Publish(controller), "L");
}
} // namespace Quendel
