/*
 * Shows idle builders against all builders and celebrates each new one. The three builder events
 * lead to a recount from the service, so the label can't drift from the real lists through a
 * missed step.
 */
#include "campus/builders/Builders.h"
#include "core-runtime/audio/Sounds.h"
#include "engine/canvas/Text.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "ui/UITools.h"
#include "ui/effects/FlyingIcons.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// The idle builders, and all that there are.
class BuildersWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("buildersLabel", _buildersLabel)("starFx", _starFx); }

    void InitializeInternal() override
    {
        object.Services().Fill(_builders);
        RefreshBuilders();
    }

    void SubscribeToEventsInternal() override
    {
        const auto refresh = [this](auto&&...) { RefreshBuilders(); };
        Listen(_builders->onBuilderCreated, [this](auto&&...) { Welcome(); });
        Listen(_builders->onBuilderGoToWork, refresh);
        Listen(_builders->onBuilderGoToRest, refresh);
    }

    // The label is brought up to date before the star and the confetti start, so the new builder
    // is already counted when they play.
    void Welcome()
    {
        RefreshBuilders();
        _starFx->Play();
        object.Services().Get<ResourcesEffectsService>().ShowConfetti(Sounds::ProductUnlocked);
    }

    void RefreshBuilders()
    {
        const size_t idle = _builders->IdleBuilders().size();
        // Zero is wrapped in the theme's red to stand out: with 0 idle of 3, only the 0 is
        // coloured and "/3" keeps the label's own colour.
        const std::string free =
            idle > 0 ? std::to_string(idle) : UI::Colored("0", theme.GetAssociatedColor("VeskRedColor"));
        _buildersLabel->SetText(free + "/" + std::to_string(_builders->Builders().size()));
    }

    BuildersService* _builders = nullptr;
    Ref<Text> _buildersLabel;
    Ref<BurstUIEffect> _starFx;
};

const Registered<BuildersWidget> buildersWidget;
} // namespace
} // namespace Quendel
