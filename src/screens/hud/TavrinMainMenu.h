#pragma once

#include "ui/shell/TavrinMenu.h"

#include <array>

namespace Quendel
{
class DaySummaryWidget;

/// The parts of the HUD that a lesson fades one by one.
enum class HudPanel
{
    Schedule,
    TopRight,
    Profits,
    Booster,
    BottomLeft,
    BottomRight,
    Settings,
    Quests,
    ShopButtons,
};

/// What lies over the campus while no menu hides it. Each of its values, notices and buttons is a widget that listens
/// for itself; it starts and ends them all.
class TavrinMainMenu : public TavrinMenu
{
public:
    /// A panel that is faded out still takes taps.
    void ShowPanel(HudPanel panel, bool show, float duration);

    /// The day's summary slides in, so this comes before its figures start anew.
    void OnGameDayElapsed(int unifiedTime) override;

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override { container.BindInstance(*this); }
    void InitializeInternal() override;
    void DisposeInternal() override;
    Tween ShowInternal() override;
    Tween HideInternal() override;

    std::array<Ref<CanvasGroup>, 9> _panels; // by HudPanel
    Ref<DaySummaryWidget> _daySummaryWidget;
};
} // namespace Quendel
