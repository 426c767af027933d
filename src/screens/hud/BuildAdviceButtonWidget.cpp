/*
 * Switches a button between two fixed looks, depending on whether the advice service has any
 * advice, and opens the advice menu on a click. The service's change event triggers the redraw,
 * and the widget keeps no copy of the advice.
 */
#include "campus/advice/BuildAdvice.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "screens/advice/BuildAdviceMenu.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
struct AdviceLook
{
    const char* face;
    const char* pressedFace;
    const char* icon;
    const char* iconColor;
};
// The fields follow the order of AdviceLook: face, pressed face, icon, icon colour. All are plain
// strings, so a swapped pair would still compile.
constexpr AdviceLook adviceLook{"button_gold_shadow", "button_gold_pressed", "icon_advice", "button.gold.text"};
constexpr AdviceLook noAdviceLook{"button_white_shadow", "button_white_pressed", "icon_advice_none", "inkFaint"};

/// The light bulb: gold and lit while there is something worth building or researching.
class BuildAdviceButtonWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("icon", _adviceIcon); }
    void InitializeInternal() override { object.Services().Fill(_advice); }

    void SubscribeToEventsInternal() override
    {
        Listen(_advice->onChanged, this, &BuildAdviceButtonWidget::Refresh);
        Listen(object.Get<Button>().onClick, [this] { object.Services().Get<BuildAdviceMenuController>().ShowMenu(); });
    }

    void Refresh()
    {
        const AdviceLook& look = _advice->IsThereAnyAdvice() ? adviceLook : noAdviceLook;
        object.Get<Image>().SetSprite(look.face);
        // The pressed face belongs to the button and not to the image, so both must change
        // together or a press would flash the other look.
        object.Get<Button>().pressedSprite = look.pressedFace;
        _adviceIcon->SetSprite(look.icon);
        _adviceIcon->SetColor(theme.ParseColor(look.iconColor));
    }

    BuildAdviceService* _advice = nullptr;
    Ref<Image> _adviceIcon;
};

const Registered<BuildAdviceButtonWidget> buildAdviceButtonWidget;
} // namespace
} // namespace Quendel
