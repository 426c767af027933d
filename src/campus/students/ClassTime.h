#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
class StudentSystem;
class TavrinScheduleService;
class ZonesSystem;

/// Each full hour of study ends the class in every usable classroom; in each minute of it tired students may doze off.
class ClassroomTimeEventsListener : public Service
{
public:
    void OnGameHourElapsed(int time);
    void OnGameMinuteElapsed(int time);

private:
    void Inject(Container& container) override;

    TavrinScheduleService* _schedule = nullptr;
    ZonesSystem* _zones = nullptr;
    bool _wasStudyOn = false; // a minute ago: a schedule that came in at midnight doesn't know the old one's last class
};

/// Each full hour of extra time ends the stay in the library.
class ExtraTimeEventsListener : public Service
{
public:
    static constexpr auto EXTRA_ENDED = "EXTRA_ENDED";

    void OnGameHourElapsed(int time);

private:
    void Inject(Container& container) override;

    TavrinScheduleService* _schedule = nullptr;
    StudentSystem* _students = nullptr;
};
} // namespace Quendel
