#include "engine/outside/analytics/EditorAnalyticsProvider.h"

#include "engine/data/Log.h"
#include "engine/platform/Localization.h"

namespace Quendel
{
namespace
{
std::string Line(const DesignEvent& event)
{
    const std::string path = event.Categories.empty() ? "" : Join(event.Categories, "/") + "/";
    std::string line = "#Analytics# [Design -> " + path + event.Name + "]";
    for (const auto& [key, value] : event.Parameters)
        line += "\n" + key + ":" + value;
    return event.Value ? line + "\n" + NumberText(*event.Value) : line;
}

std::string Line(const ResourceEvent& event)
{
    const char* sign = event.OperationType == ResourceEvent::EType::Addition ? "+" : "-";
    return FormatText("#Analytics# [Resource -> {0}{1} {2} in {3} ({4})", sign, event.ResourceAmount,
        event.ResourceType, event.ItemId, event.ItemType);
}

std::string Line(const ErrorEvent& event)
{
    return FormatText("#Analytics# [Error -> {0}: {1}", event.Name, event.Message);
}

std::string Line(const BusinessEvent& event)
{
    return FormatText(
        "#Analytics# [Business -> Purchased {0} ({1}) for {2} ", event.ItemId, event.ItemType, event.PriceString);
}
} // namespace

bool EditorAnalyticsProvider::SendEvent(const AnalyticsEvent& event)
{
    const auto log = [](const auto& record) {
        constexpr bool hasLine = requires { Line(record); };
        if constexpr (hasLine)
            LogInfo(Line(record));
        return hasLine;
    };
    return std::visit(log, event);
}
} // namespace Quendel
