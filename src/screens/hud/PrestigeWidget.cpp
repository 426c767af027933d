/*
 * Shows the campus's prestige and plays the star effect when it rises while the widget can be
 * seen. Each update compares the new value with the last one and then stores it, seen or not.
 */
#include "campus/prestige/Prestige.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "ui/effects/FlyingIcons.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// The campus's prestige. Stars fly when it rises in plain sight.
class PrestigeWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("prestigeLabel", _prestigeLabel)("starFx", _starFx); }

    void InitializeInternal() override
    {
        object.Services().Fill(_format, _prestigeProvider);
        // Set before the first refresh, so that the starting value doesn't count as a rise.
        _lastPrestigeValue = _prestigeProvider->GetCurrentPrestige();
        RefreshPrestige();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_prestigeProvider->onPrestigeUpdated, [this](auto&&...) { RefreshPrestige(); });
    }

    void RefreshPrestige()
    {
        const int prestige = _prestigeProvider->GetCurrentPrestige();
        _prestigeLabel->SetText(_format->ToDotSeparated(prestige));
        // A panel that is still fading counts as out of sight, as its alpha isn't exactly 1. An
        // active widget needs a CanvasGroup above it, since the result isn't tested for null.
        const bool isInSight = IsActive() && object.FindAbove<CanvasGroup>()->alpha == 1;
        // A climb from below zero brings no stars: 10 to 15 does, -5 to 10 doesn't.
        if (isInSight && _lastPrestigeValue >= 0 && _lastPrestigeValue < prestige)
            _starFx->Play();
        // Stored even when out of sight, so a rise that was missed isn't celebrated later.
        _lastPrestigeValue = prestige;
    }

    NumberFormat* _format = nullptr;
    PrestigeProvider* _prestigeProvider = nullptr;
    Ref<Text> _prestigeLabel;
    Ref<BurstUIEffect> _starFx;
    int _lastPrestigeValue = 0;
};

const Registered<PrestigeWidget> prestigeWidget;
} // namespace
} // namespace Quendel
