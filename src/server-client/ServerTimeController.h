#pragma once

#include "core-runtime/formats/Dates.h"
#include "core-runtime/time/TimeProvider.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class Clock;
class Device;
class Frames;
class MessageBusController;

/// The game's wall clock: the server's time at the login, plus the seconds that the device has counted since.
/// Before the login it is the device's own. All times are seconds since 1970, UTC.
class ServerTimeController : public Service, public ITimeProvider
{
public:
    /// On the bus about once a second, and never twice in a frame.
    struct SecondElapsedEvent
    {
        int Time = 0;
    };

    int Time() const override { return _serverReferenceTime + GetDelta(); }
    int GetServerTimestamp() const { return Time(); }
    DateTime GetServerTime() const { return ToDateTime(Time()); }

    int ServerReferenceTime() const { return _serverReferenceTime; }
    void SetServerReferenceTime(int time);
    /// Seconds since the reference was set.
    int GetDelta() const;

    /// The device's time zone in whole hours, cut towards zero.
    int GetHoursDifferenceWithServer() const;

private:
    void Inject(Container& container) override;
    void Awake() override;
    void Tick(float seconds);

    Clock* _clock = nullptr;
    Device* _device = nullptr;
    Frames* _frames = nullptr;
    MessageBusController* _messageBus = nullptr;

    int _serverReferenceTime = 0;
    int _localTimeWhenReferenceSetted = 0;
    float _timeElapsed = 0;
};
} // namespace Quendel
