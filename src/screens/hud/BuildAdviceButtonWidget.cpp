#include "screens/hud/BuildAdviceButtonWidget.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "screens/advice/BuildAdvice.h"
#include "screens/advice/BuildAdviceMenu.h"

namespace Quendel
{
namespace
{
const Registered<BuildAdviceButtonWidget> buildAdviceButtonWidget;

struct Look
{
    const char* face;
    const char* pressedFace;
    const char* icon;
    const char* iconColor;
};
constexpr Look adviceLook{"button_gold_shadow", "button_gold_pressed", "icon_advice", "button.gold.text"};
constexpr Look noAdviceLook{"button_white_shadow", "button_white_pressed", "icon_advice_none", "inkFaint"};
} // namespace

void BuildAdviceButtonWidget::Describe(Fields& fields)
{
    fields("icon", _adviceIcon);
}

void BuildAdviceButtonWidget::InitializeInternal()
{
    object.Services().Fill(_advice);
}

void BuildAdviceButtonWidget::SubscribeToEventsInternal()
{
    Listen(_advice->onChanged, this, &BuildAdviceButtonWidget::Refresh);
    Listen(object.Get<Button>().onClick, [this] { object.Services().Get<BuildAdviceMenuController>().ShowMenu(); });
}

void BuildAdviceButtonWidget::Refresh()
{
    const Look& look = _advice->IsThereAnyAdvice() ? adviceLook : noAdviceLook;
    object.Get<Image>().SetSprite(look.face);
    object.Get<Button>().pressedSprite = look.pressedFace;
    _adviceIcon->SetSprite(look.icon);
    _adviceIcon->SetColor(theme.ParseColor(look.iconColor));
}
} // namespace Quendel
