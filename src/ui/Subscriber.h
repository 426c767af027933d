#pragma once

#include "engine/objects/Event.h"

#include <list>

namespace Quendel
{
/// Something that listens to others only at times: a menu while it has the focus, a controller while its menu is open.
///
///     void EnergyMenu::SubscribeToEventsInternal()
///     {
///         Listen(_levelUpButton->onClick, &Controller(), &EnergyMenuController::LevelUp);
///         Listen(_energy->levelChanged, [this](int level) { ShowLevel(level); });
///     }
class Subscriber
{
public:
    virtual ~Subscriber() = default;

    /// Ends the subscription before it, if there is one.
    void SubscribeToEvents();
    void UnSubscribeToEvents();
    bool IsSubscribedToEvents() const { return _isSubscribedToEvents; }

protected:
    /// Until UnSubscribeToEvents.
    template <class... Arguments, class Action>
    void Listen(Event<Arguments...>& event, Action action)
    {
        event.Call(&_tickets.emplace_back(), [self = Ref<Subscriber>(this), action](const Arguments&... arguments) {
            if (self)
                action(arguments...);
        });
    }
    template <class... Arguments, class Target, class Method>
    void Listen(Event<Arguments...>& event, Target* target, Method method)
    {
        Listen(event, std::bind_front(method, target));
    }

    virtual void SubscribeToEventsInternal() {}
    /// Only for what didn't come through Listen.
    virtual void UnSubscribeToEventsInternal() {}

private:
    /// What a base class listens to, whatever its heirs do.
    virtual void SubscribeToOwnEvents() {}

    struct Ticket : Referable
    {};
    std::list<Ticket> _tickets;
    bool _isSubscribedToEvents = false;
};
} // namespace Quendel
