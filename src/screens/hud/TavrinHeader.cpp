/*
 * Starts and ends the widgets below the header, and fades the header or one of its two panels. The
 * widgets are initialized in OnGameStart and not with the header itself, but they are disposed of
 * together with it.
 */
#include "screens/hud/TavrinHeader.h"

#include "screens/hud/Panels.h"

namespace Quendel
{
namespace
{
const Registered<TavrinHeader> tavrinHeader;

constexpr float FADE_ANIMATION_TIME = 0.2f;
} // namespace

void TavrinHeader::Describe(Fields& fields)
{
    fields("leftPanel", _leftPanelGroup)("rightPanel", _rightPanelGroup);
    fields("moneyIcon", _moneyIcon)("gemsIcon", _gemsIcon);
}

void TavrinHeader::OnGameStart()
{
    for (BaseWidget* widget : WidgetsBelow(object))
        widget->Initialize();
}

void TavrinHeader::DisposeInternal()
{
    for (BaseWidget* widget : WidgetsBelow(object))
        widget->Dispose();
}

void TavrinHeader::Show()
{
    object.SetActive(true);
    // A header that is already visible, even in part, skips the fade, so repeated calls do not
    // start it again.
    if (_canvasGroup.alpha == 0)
        FadePanel(_canvasGroup, true, FADE_ANIMATION_TIME);
}

void TavrinHeader::Hide()
{
    FadePanel(_canvasGroup, false, 0);
    object.SetActive(false);
}

void TavrinHeader::ShowLeftPanel(bool show, float duration)
{
    FadePanel(*_leftPanelGroup, show, duration);
}

void TavrinHeader::ShowRightPanel(bool show, float duration)
{
    FadePanel(*_rightPanelGroup, show, duration);
}
} // namespace Quendel
