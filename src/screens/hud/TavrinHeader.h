#pragma once

#include "engine/canvas/Canvas.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
/// The two cards at the top: what the campus has. Each value is a widget below it that listens for itself, so nobody
/// tells the header of a change. The UI system keeps it over the menus that want it.
class TavrinHeader : public BaseWidget
{
public:
    /// The campus is loaded and the time away has passed: its widgets begin to show and to listen.
    void OnGameStart();

    void Show();
    /// At once.
    void Hide();
    void ShowLeftPanel(bool show, float duration);
    void ShowRightPanel(bool show, float duration);

    // Where rewards fly to.
    RectTransform& MoneyIcon() const { return *_moneyIcon; }
    RectTransform& GemsIcon() const { return *_gemsIcon; }

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override { container.BindInstance(*this); }
    void DisposeInternal() override;

    CanvasGroup& _canvasGroup = object.Need<CanvasGroup>();
    Ref<CanvasGroup> _leftPanelGroup;
    Ref<CanvasGroup> _rightPanelGroup;
    Ref<RectTransform> _moneyIcon;
    Ref<RectTransform> _gemsIcon;
};
} // namespace Quendel
