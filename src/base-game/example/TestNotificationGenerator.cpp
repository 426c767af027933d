#include "services/reminders/LocalPushNotificationApi.h"

namespace Quendel
{
namespace
{
/// For trying reminders out: minimise the example game, and two come, after five seconds and after ten.
class TestNotificationGenerator : public LocalPushNotificationGenerator
{
    std::vector<PendingNotification> GenerateNotifications() override { return {Numbered(0), Numbered(1)}; }

    PendingNotification Numbered(int index) const
    {
        const std::string number = std::to_string(index);
        return LocalPushSystem().CreateFakeNotification(
            "TITLE_" + number, "SUBTITLE_" + number, "DESCRIPTION_" + number, "TEST_" + number, (index + 1) * 5);
    }
};

const Registered<TestNotificationGenerator> testNotificationGenerator;
} // namespace
} // namespace Quendel
