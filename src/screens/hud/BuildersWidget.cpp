#include "campus/builders/Builders.h"
#include "engine/canvas/Text.h"
#include "ui/UITools.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// The idle builders, and all that there are.
class BuildersWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("buildersLabel", _buildersLabel); }

    void InitializeInternal() override
    {
        object.Services().Fill(_builders);
        RefreshBuilders();
    }

    void SubscribeToEventsInternal() override
    {
        const auto refresh = [this](auto&&...) { RefreshBuilders(); };
        Listen(_builders->onBuilderCreated, refresh);
        Listen(_builders->onBuilderGoToWork, refresh);
        Listen(_builders->onBuilderGoToRest, refresh);
    }

    void RefreshBuilders()
    {
        const size_t idle = _builders->IdleBuilders().size();
        const std::string free =
            idle > 0 ? std::to_string(idle) : UI::Colored("0", theme.GetAssociatedColor("VeskRedColor"));
        _buildersLabel->SetText(free + "/" + std::to_string(_builders->Builders().size()));
    }

    BuildersService* _builders = nullptr;
    Ref<Text> _buildersLabel;
};

const Registered<BuildersWidget> buildersWidget;
} // namespace
} // namespace Quendel
