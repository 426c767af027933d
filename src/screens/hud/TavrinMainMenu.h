#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class DaySummaryWidget;

/// What lies over the campus while no menu hides it. Each of its values, notices and buttons is a widget that listens
/// for itself; it starts and ends them all.
class TavrinMainMenu : public TavrinMenu
{
public:
    /// The part of this name, such as "QuestsPanel". One that is faded out still takes taps.
    void ShowPanel(std::string_view name, bool show, float duration);

    /// The day's summary slides in, so this comes before its figures start anew.
    void OnGameDayElapsed(int unifiedTime) override;

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override { container.BindInstance(*this); }
    void InitializeInternal() override;
    void DisposeInternal() override;
    Tween ShowInternal() override;
    Tween HideInternal() override;

    Ref<DaySummaryWidget> _daySummaryWidget;
};
} // namespace Quendel
