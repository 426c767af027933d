#pragma once

#include "engine/objects/Service.h"

#include <functional>
#include <memory>

namespace Quendel
{
/// Carries events between parts of the game that don't know each other. Any record is an event; its type is the key.
///
///     _bus->Subscribe<SyncErrorEvent>(this, &RestartManager::OnSyncError); // as long as `this` exists
///     _bus->Notify(SyncErrorEvent{code});
///
/// Handlers are called at once, in the order in which they came. One that throws is unsubscribed, and the rest go on.
class MessageBus : public Service
{
public:
    /// The handler is a function of the owner, or any other, that takes `const T&`. Twice subscribed, it runs twice.
    template <class T, std::derived_from<Referable> Owner, class Handler>
    void Subscribe(Owner* owner, Handler handler)
    {
        Add(type<T>, owner, [owner, handler](const void* data) {
            if constexpr (std::is_member_function_pointer_v<Handler>)
                (owner->*handler)(*static_cast<const T*>(data));
            else
                handler(*static_cast<const T*>(data));
        });
    }

    /// Ends the owner's last subscription to T. A delivery that is on its way still reaches it.
    template <class T>
    void UnSubscribe(const Referable* owner)
    {
        RemoveLast(type<T>, owner);
    }

    /// `Notify<Base>(derived)` reaches the handlers of Base, and only those.
    template <class T>
    void Notify(const T& data)
    {
        Deliver(type<T>, &data);
    }

    template <class T>
    bool Contains() const
    {
        return !Handlers(type<T>).empty();
    }
    /// Of the event types that have handlers.
    int Count() const;
    void Clear() { _subscriptions.clear(); }

private:
    struct Type
    {
        std::string_view name;
    };
    /// Its address stands for T.
    template <class T>
    static constexpr Type type{TypeName<T>()};

    struct Subscription;
    using Subscriptions = std::vector<std::shared_ptr<Subscription>>;

    void Add(const Type& type, Referable* owner, std::function<void(const void*)> call);
    void RemoveLast(const Type& type, const Referable* owner);
    void Deliver(const Type& type, const void* data);
    Subscriptions Handlers(const Type& type) const;

    Subscriptions _subscriptions;
};

/// Adds a second, global bus that hears only what is published here, and hears it before the plain bus does.
class MessageBusController : public Service
{
public:
    template <class T, class Owner, class Handler>
    void SubscribeToGlobalBus(Owner* owner, Handler handler)
    {
        _globalBus.Subscribe<T>(owner, handler);
    }
    template <class T>
    void UnSubscribeFromGlobalBus(const Referable* owner)
    {
        _globalBus.UnSubscribe<T>(owner);
    }

    /// To the plain bus.
    template <class T, class Owner, class Handler>
    void Subscribe(Owner* owner, Handler handler)
    {
        _localBus->Subscribe<T>(owner, handler);
    }
    template <class T>
    void UnSubscribe(const Referable* owner)
    {
        _localBus->UnSubscribe<T>(owner);
    }

    template <class T>
    void Notify(const T& data)
    {
        _globalBus.Notify<T>(data);
        _localBus->Notify<T>(data);
    }

    void ClearLocalBus() { _localBus->Clear(); }

private:
    void Inject(Container& container) override;

    MessageBus _globalBus;
    MessageBus* _localBus = nullptr;
};

/// Once for the whole game: a second container that did so would have buses of its own.
void InstallMessageBus(Container& container);
} // namespace Quendel
