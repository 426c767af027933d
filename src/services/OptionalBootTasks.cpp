#include "core-runtime/tasks/Task.h"

namespace Quendel
{
namespace
{
// Places in the boot for a chat, downloaded assets and an ad network. This game has none, so they complete at once.
struct TaskInitRegionChat : Task
{};
struct TaskLoadBundles : Task
{};
struct TaskTestAdMediationIntegration : Task
{};

const Registered<TaskInitRegionChat> taskInitRegionChat;
const Registered<TaskLoadBundles> taskLoadBundles;
const Registered<TaskTestAdMediationIntegration> taskTestAdMediationIntegration;
} // namespace
} // namespace Quendel
