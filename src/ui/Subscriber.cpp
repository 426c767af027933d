/*
 * Starts and ends a listener's subscriptions; starting again first drops the old ones, so no event
 * is heard twice.
 */
#include "ui/Subscriber.h"

namespace Quendel
{
void Subscriber::SubscribeToEvents()
{
    UnSubscribeToEvents();
    SubscribeToOwnEvents();
    SubscribeToEventsInternal();
    _isSubscribedToEvents = true;
}

void Subscriber::UnSubscribeToEvents()
{
    if (!_isSubscribedToEvents)
        return;
    UnSubscribeToEventsInternal();
    _tickets.clear();
    _isSubscribedToEvents = false;
}
} // namespace Quendel
