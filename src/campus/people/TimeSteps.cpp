#include "campus/people/PeopleControllerAction.h"
#include "campus/schedule/Schedule.h"
#include "campus/tram/Tram.h"

// The steps by which a person asks what it is time for.
namespace Quendel
{
namespace
{
/// Whether `schedule` is on, or begins within the delays: `customDelay`, and the longest wait for a tram.
class IsScheduleEventActive : public ConditionalPeopleControllerAction
{
    void Describe(Fields& fields) override
    {
        ConditionalPeopleControllerAction::Describe(fields);
        fields("schedule", _schedule)("withTramDelay", _withTramDelay);
        fields("withCustomDelay", _withCustomDelay)("customDelay", _customDelay);
    }

    void Inject(Container& container) override { container.Fill(_time, _day, _trams); }

    bool Condition() override
    {
        int lead = Read(_withCustomDelay) ? TimeService::AddUnifiedDurationToTime(0, Read(_customDelay)) : 0;
        if (const TramSettings& tram = _trams->GetSettings(); Read(_withTramDelay))
            lead = TimeService::AddUnifiedDurationToTime(lead, tram.MinutesBetweenTrams + tram.MinutesTramStops);
        return _day->IsScheduleEventActive(_schedule, _time->GameTime(), lead);
    }

    TimeService* _time = nullptr;
    TavrinScheduleService* _day = nullptr;
    TramService* _trams = nullptr;
    eScheduleType _schedule = eScheduleType::unknown;
    GraphValue<bool> _withCustomDelay, _withTramDelay;
    GraphValue<int> _customDelay; // unified: 130 is an hour and a half
};
const RegisteredStep<IsScheduleEventActive> isScheduleEventActive;

class IsTramStillInStation : public ConditionalPeopleControllerAction
{
    void Inject(Container& container) override { container.Fill(_trams); }

    bool Condition() override
    {
        return std::ranges::any_of(
            _trams->CurrentTrams(), [](const auto& tram) { return tram->Model().State == TramModel::eState::Stopped; });
    }

    TramService* _trams = nullptr;
};
const RegisteredStep<IsTramStillInStation> isTramStillInStation;
} // namespace
} // namespace Quendel
