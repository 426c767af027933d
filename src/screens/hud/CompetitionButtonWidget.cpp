/*
 * Shows the way to the competitions, with a badge that counts finished ones or, failing those,
 * local ones yet to start. Events from the graduate and competition systems lead to a full recount
 * in Count, whose result Refresh turns into visibility, colours and number. Nothing is added up
 * from event to event, so the order in which they arrive doesn't matter.
 */
#include "screens/hud/CompetitionButtonWidget.h"

#include "campus/competitions/CompetitionSystem.h"
#include "campus/graduates/GraduateSystem.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "screens/competitions/CompetitionsMenu.h"

namespace Quendel
{
namespace
{
const Registered<CompetitionButtonWidget> competitionButtonWidget;

struct CupLook
{
    const char* tile;
    const char* icon;
    const char* iconColor;
    const char* badge;
    const char* amount;
};
// The tile is parsed as a gradient and may name one colour or two, as the finished look does; the
// other colours are parsed singly.
constexpr CupLook normalLook{"mist", "icon_cup_gradient", "prestige", "standard_menu_grey_dark", "leafSoft"};
constexpr CupLook finishedLook{
    "button.gold.top button.gold.bottom", "icon_cup", "button.gold.text", "standard_menu_red", "standard_menu_white"};
} // namespace

void CompetitionButtonWidget::Describe(Fields& fields)
{
    fields("tile", _buttonImage)("icon", _iconImage)("notification", _notificationImage)("amountLabel", _amountLabel);
}

void CompetitionButtonWidget::InitializeInternal()
{
    object.Services().Fill(_competitionSystem, _graduateSystem, _menu);
    Refresh(Count());
}

void CompetitionButtonWidget::SubscribeToEventsInternal()
{
    const auto refresh = [this](auto&&...) { Refresh(Count()); };
    Listen(_graduateSystem->onGraduatesChanged, refresh);
    Listen(_competitionSystem->onCompetitionCreated, refresh);
    Listen(_competitionSystem->onCompetitionStarted, refresh);
    Listen(_competitionSystem->onCompetitionFinished, refresh);
    Listen(_competitionSystem->onPrizeClaimed, refresh);
    Listen(_competitionSystem->onCompetitionRemoved, refresh);
    Listen(object.Get<Button>().onClick, [this] { _menu->ShowMenu(); });
}

CompetitionButtonWidget::Counts CompetitionButtonWidget::Count() const
{
    Counts counts{.graduates = static_cast<int>(_graduateSystem->Graduates().size())};
    for (const CompetitionController* competition : _competitionSystem->Competitions())
    {
        // A bool adds 1 or 0, so this counts the competitions that have finished.
        counts.finished += competition->HasFinished();
        // Competitions of other types are left out of this number, though they do count once
        // finished.
        counts.available += competition->Model().type == eCompetitionType::local && !competition->HasStarted();
    }
    return counts;
}

void CompetitionButtonWidget::Refresh(const Counts& counts)
{
    // Graduates alone decide whether the button is there at all.
    object.SetActive(counts.graduates > 0);
    const CupLook& look = counts.finished > 0 ? finishedLook : normalLook;
    // Finished ones take precedence and the two are not summed: 2 finished and 3 available show 2
    // in the finished look, 0 and 3 show 3 in the normal one. With neither, the badge is hidden.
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
