/*
 * Shows the enrolled students against the capacity of the zones, as in "120 / 200". Both events
 * lead to the same Refresh, which asks the services again instead of using what the event carries,
 * and so gives the same result whichever of them fires.
 */
#include "campus/accounting/Accounting.h"
#include "campus/students/StudentSystem.h"
#include "campus/zones/ZoneStats.h"
#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "ui/widgets/BaseWidget.h"
#include "world/zones/ZonesSystem.h"

#include <optional>

namespace Quendel
{
namespace
{
/// The enrolled students, and the places that there are. It looks once a game minute, and when the books change.
class StudentsWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("studentsLabel", _studentsAmountLabel); }

    void InitializeInternal() override
    {
        object.Services().Fill(_accounting, _students, _time, _zones);
        Refresh();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_time->onGameMinuteElapsed, [this](int) { Refresh(); });
        Listen(_accounting->onReportGenerated, [this](const AccountingReport&) { Refresh(); });
    }

    void Refresh()
    {
        const std::pair<int, int> counts(_students->EnrolledStudents(), StudentCap(*_zones));
        // The exchange stores the new pair and hands back the old one. The empty optional differs
        // from any pair, so the first call writes even "0 / 0"; after that, 12 of 40 followed by
        // 12 of 40 leaves the label alone.
        if (std::exchange(_shown, counts) != counts)
            _studentsAmountLabel->SetText(FormatText("{0} / {1}", counts.first, counts.second));
    }

    AccountingService* _accounting = nullptr;
    StudentSystem* _students = nullptr;
    TimeService* _time = nullptr;
    ZonesSystem* _zones = nullptr;
    Ref<Text> _studentsAmountLabel;
    std::optional<std::pair<int, int>> _shown;
};

const Registered<StudentsWidget> studentsWidget;
} // namespace
} // namespace Quendel
