#include "core-runtime/time/TimeService.h"
#include "engine/data/Range.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
namespace
{
/// Below the CityView, shows one object during parts of the day and another during the rest. Either may be missing.
///
///     <TavrinTimeScheduled schedule="700 1200  1400 2200">
///       <Object id="activeObject" active="false"/> <Object id="unactiveObject"/>
///     </TavrinTimeScheduled>
class TavrinTimeScheduled : public Component, public ITimeScheduled
{
public:
    const std::vector<TimeSchedule>& Schedule() const override { return _schedule; }
    bool IsOnSchedule() const override { return _isOnSchedule; }
    void OnTimeScheduleStart(int) override { Switch(true); }
    void OnTimeScheduleFinish(int) override { Switch(false); }

private:
    void Describe(Fields& fields) override
    {
        std::vector<Range<int>> windows;
        DescribeRanges(fields, "schedule", windows);
        for (const auto& [start, finish] : windows)
            _schedule.push_back({start, finish});
        fields.Optional("activeObject", _activeObject).Optional("unactiveObject", _unactiveObject);
    }

    void Switch(bool on)
    {
        _isOnSchedule = on;
        if (_activeObject)
            _activeObject->SetActive(on);
        if (_unactiveObject)
            _unactiveObject->SetActive(!on);
    }

    std::vector<TimeSchedule> _schedule;
    Ref<GameObject> _activeObject;
    Ref<GameObject> _unactiveObject;
    bool _isOnSchedule = false;
};

const Registered<TavrinTimeScheduled> tavrinTimeScheduled;
} // namespace
} // namespace Quendel
