/*
 * Keeps server time by adding the device clock's progress to a stored reference, and reports
 * passing seconds on the bus from a frame routine that Awake registers.
 */
#include "server-client/ServerTimeController.h"

#include "core-runtime/bus/MessageBus.h"
#include "engine/network/Device.h"
#include "engine/objects/Container.h"
#include "engine/time/Clock.h"
#include "engine/time/Frames.h"

namespace Quendel
{
void ServerTimeController::Inject(Container& container)
{
    container.Fill(_clock, _device, _frames, _messageBus);
}

void ServerTimeController::Awake()
{
    _frames->On(Frames::Routines, this, [this](float seconds) { Tick(seconds); });
}

void ServerTimeController::SetServerReferenceTime(int time)
{
    // The two values belong together: a reference of 1000 set at local 900 makes Time() give 1060
    // at local 960.
    _serverReferenceTime = time;
    _localTimeWhenReferenceSetted = _clock->Timestamp();
}

int ServerTimeController::GetDelta() const
{
    return _clock->Timestamp() - _localTimeWhenReferenceSetted;
}

int ServerTimeController::GetHoursDifferenceWithServer() const
{
    return _device->UtcOffsetSeconds() / 3600;
}

void ServerTimeController::Tick(float seconds)
{
    // A long frame is paid back one event per frame: from 0, a frame of 3.5 seconds makes the next
    // three notify and leaves 0.5.
    if (_timeElapsed < 1)
    {
        _timeElapsed += seconds;
        return;
    }
    _timeElapsed -= 1;
    _messageBus->Notify(SecondElapsedEvent{Time()});
}
} // namespace Quendel
