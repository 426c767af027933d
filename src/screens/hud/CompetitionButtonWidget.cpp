#include "screens/hud/CompetitionButtonWidget.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

namespace Quendel
{
namespace
{
const Registered<CompetitionButtonWidget> competitionButtonWidget;

struct Look
{
    const char* tile;
    const char* icon;
    const char* iconColor;
    const char* badge;
    const char* amount;
};
constexpr Look normalLook{"mist", "icon_cup_gradient", "prestige", "standard_menu_grey_dark", "leafSoft"};
constexpr Look finishedLook{
    "button.gold.top button.gold.bottom", "icon_cup", "button.gold.text", "standard_menu_red", "standard_menu_white"};
} // namespace

void CompetitionButtonWidget::Describe(Fields& fields)
{
    fields("tile", _buttonImage)("icon", _iconImage)("notification", _notificationImage)("amountLabel", _amountLabel);
}

void CompetitionButtonWidget::Refresh(const Counts& counts)
{
    object.SetActive(counts.graduates > 0);
    const Look& look = counts.finished > 0 ? finishedLook : normalLook;
    const int amount = counts.finished > 0 ? counts.finished : counts.available;
    _buttonImage->SetCornerColors(theme.ParseGradient(look.tile));
    _iconImage->SetSprite(look.icon);
    _iconImage->SetColor(theme.ParseColor(look.iconColor));
    _notificationImage->object.SetActive(amount > 0);
    _notificationImage->SetColor(theme.ParseColor(look.badge));
    _amountLabel->SetText(std::to_string(amount));
    _amountLabel->SetColor(theme.ParseColor(look.amount));
}
} // namespace Quendel
