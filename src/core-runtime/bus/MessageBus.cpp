/*
 * Keeps one list of subscriptions for all event types, in the order they were made, and picks from
 * it by type at each delivery. Delivery works on a copy of the matching entries, so handlers may
 * subscribe, unsubscribe or clear the bus meanwhile. Entries of dead owners are skipped at once
 * and swept out at the next Add.
 */
#include "core-runtime/bus/MessageBus.h"

#include "engine/data/Log.h"
#include "engine/objects/Container.h"

#include <set>

namespace Quendel
{
struct MessageBus::Subscription
{
    const Type* type;
    Ref<Referable> owner;
    std::function<void(const void*)> call;
};

void MessageBus::Add(const Type& type, Referable* owner, std::function<void(const void*)> call)
{
    std::erase_if(_subscriptions, [](const auto& subscription) { return !subscription->owner; });
    _subscriptions.push_back(std::make_shared<Subscription>(&type, owner, std::move(call)));
}

MessageBus::Subscriptions MessageBus::Handlers(const Type& type) const
{
    Subscriptions found;
    for (const auto& subscription : _subscriptions)
        if (subscription->type == &type && subscription->owner)
            found.push_back(subscription);
    return found;
}

void MessageBus::RemoveLast(const Type& type, const Referable* owner)
{
    Subscriptions owned = Handlers(type);
    std::erase_if(owned, [&](const auto& subscription) { return subscription->owner != owner; });
    // Compares pointers, so the owner's other subscriptions stay, even those with the same
    // handler.
    if (!owned.empty())
        std::erase(_subscriptions, owned.back());
}

void MessageBus::Deliver(const Type& type, const void* data)
{
    for (const auto& subscription : Handlers(type))
        try
        {
            // Asked again, because an earlier handler of this same delivery may have destroyed the
            // owner.
            if (subscription->owner)
                subscription->call(data);
        }
        catch (...)
        {
            // Safe for the loop, which walks the copy; the copy also keeps this entry alive until
            // the end.
            std::erase(_subscriptions, subscription);
            LogException("a handler of " + std::string(type.name) + " failed and is unsubscribed");
        }
}

int MessageBus::Count() const
{
    std::set<const Type*> types;
    for (const auto& subscription : _subscriptions)
        if (subscription->owner)
            types.insert(subscription->type);
    return static_cast<int>(types.size());
}

void MessageBusController::Inject(Container& container)
{
    container.Fill(_localBus);
}

void InstallMessageBus(Container& container)
{
    container.Bind<MessageBus>();
    container.Bind<MessageBusController>();
}
} // namespace Quendel
