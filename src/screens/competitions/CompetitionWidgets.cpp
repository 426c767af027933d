/*
 * Draws competitions: their texts, picture, subject icons and timer, and the card that joins these
 * in a list. The card's SetData stores the competition and runs RefreshInfo, which notes its state
 * and passes it to veil, stats and timer. After that RefreshState repaints only when the state has
 * changed, while RefreshTimer moves the countdown on. A click is handed on as an event; folding a
 * card open or shut is done by SetViewAsSelected.
 */
#include "screens/competitions/CompetitionWidgets.h"

#include "campus/competitions/CompetitionController.h"
#include "campus/money/MoneyUtils.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/widgets/ThemeGradient.h"
#include "ui/UITools.h"
#include "ui/buttons/TavrinButton.h"
#include "ui/effects/FlyingIcons.h"

namespace Quendel
{
namespace
{
const Registered<CompetitionPicture> competitionPicture;
const Registered<CompetitionStatWidget> competitionStatWidget;
const Registered<CompetitionTimerWidget> competitionTimerWidget;
const Registered<CompetitionWidget> competitionWidget;

constexpr float SELECTED_SCALE = 1.1f, UNSELECTED_SCALE = 0.9f, SELECTION_TIME = 0.2f;
constexpr float INIT_VEIL_FADE = 0.2f, END_VEIL_FADE = 0.5f;
constexpr float LEAST_PROGRESS = 0.07f; // so that the bar never looks empty
} // namespace

std::string CompetitionTexts::Subject(Component& asking, eStatType stat)
{
    return UI::Translate(asking, "UI_" + ToUpper(ToStringLower(stat)) + "_STAT");
}

std::string CompetitionTexts::Title(Component& asking, const CompetitionModel& competition)
{
    // Any number of stats but one counts as mixed, even none, so front() below is read only when
    // there is exactly one.
    if (competition.mainStats.size() != 1)
        return UI::Translate(asking, "UI_MIX_COMPETITION_TITLE");
    return FormatText(UI::Translate(asking, "UI_COMPETITION_TITLE"), Subject(asking, competition.mainStats.front()));
}

std::string CompetitionTexts::Difficulty(Component& asking, const CompetitionModel& competition)
{
    // One word serves two keys: in capitals for the translation, unchanged for the colour.
    const std::string word(NameOf(competition.DifficultyLevel()));
    return UI::Translate(asking, "UI_DIFFICULTY") +
        FormatStringWithColor(
            asking, UI::Translate(asking, "UI_PROBABILITY_" + ToUpper(word)), "competition_difficulty_" + word);
}

std::string CompetitionTexts::FormatStringWithColor(
    Component& asking, const std::string& text, const std::string& colorKey)
{
    // The space parts the coloured word from the label that Difficulty puts before it.
    return UI::Colored(" " + text, asking.object.Services().Get<Theme>().GetAssociatedColor(colorKey));
}

void CompetitionPicture::SetData(const CompetitionModel& competition)
{
    // The same test as in Title, so picture and title agree. A mixed competition has two names
    // here: "competition_mixed" for the gradient and "sprite_competition_generic" for the picture.
    const bool isMixed = competition.mainStats.size() != 1;
    const std::string subject = isMixed ? "generic" : ToStringLower(competition.mainStats.front());
    PaintWithGradient(object.Get<Image>(), theme, isMixed ? "competition_mixed" : "career_" + subject);
    UI::ShowPicture(*_competitionIcon, "sprite_competition_" + subject);
}

void CompetitionStatWidget::Describe(Fields& fields)
{
    fields.Optional("statName", _statName)("statIcon", _statIcon);
}

void CompetitionStatWidget::SetStatType(eStatType stat)
{
    // The name is an optional field, so a layout may show the icon alone.
    if (_statName)
        _statName->SetText(CompetitionTexts::Subject(*this, stat));
    _statIcon->SetSprite("icon_knowledge_" + ToStringLower(stat) + "_white");
    PaintWithGradient(object.Get<Image>(), theme, "career_" + ToStringLower(stat));
}

void CompetitionTimerWidget::Describe(Fields& fields)
{
    fields("timerLabel", _timerLabel)("stateLabel", _stateLabel)("timerBackground", _timerBackground);
    fields("finishedNotification", _finishedNotification)("timerLayout", _timerLayout)("timerSlider", _timerSlider);
}

// Sets which parts are seen. Simple leaves just the time, Countdown adds background, state and
// bar, and Finished swaps the time for the notification.
void CompetitionTimerWidget::SetState(eTimerState state)
{
    const bool isFinished = state == eTimerState::Finished;
    for (GameObject* part : {_timerBackground.Get(), &_stateLabel->object, &_timerSlider->object})
        part->SetActive(state != eTimerState::Simple);
    _stateLabel->SetLabel(isFinished ? "UI_COMPLETED" : "UI_IN_PROGRESS");
    _finishedNotification->SetActive(isFinished);
    _timerLayout->SetActive(!isFinished);
    // No countdown comes for a finished competition, so the bar is filled here.
    if (isFinished)
        _timerSlider->SetValue(1);
    _shownSeconds = -1; // the language may be another by now
}

void CompetitionTimerWidget::SetTime(int seconds)
{
    // Builds the text only for a new number; the -1 left by SetState makes the next call write.
    if (std::exchange(_shownSeconds, seconds) != seconds)
        _timerLabel->SetText(UI::ShortTime(*this, seconds, 2));
}

void CompetitionTimerWidget::SetCountdown(int timeLeft, int maxTime)
{
    SetTime(timeLeft);
    // The bar shows the time gone by: 75 left of 100 gives 0.25. With 98 left it would be 0.02,
    // which is raised to 0.07.
    _timerSlider->SetValue(std::max(LEAST_PROGRESS, 1 - static_cast<float>(timeLeft) / static_cast<float>(maxTime)));
}

void CompetitionWidget::Describe(Fields& fields)
{
    fields("competitionTitle", _competitionTitle)("competitorsLabel", _competitorsLabel)("rewardLabel", _rewardLabel);
    fields("picture", _picture)("competingVeil", _competingVeil)("timerWidget", _timerWidget);
    fields("checkResultFX", _checkResultFX);
    fields("notStartedBackground", _notStartedBackground)("startedBackground", _startedBackground);
    fields("infoDisplayer", _infoDisplayer)("details", _details);
    // One name is bound twice: as the object that is switched on and off, and as the pool of stat
    // widgets.
    fields("statsDisplayer", _statsDisplayer)("statsDisplayer", _statsWidgetPool)("difficultyLabel", _difficultyLabel);
    fields("enterHint", _enterHint)("finishedWidget", _finishedWidgetCanvas);
}

void CompetitionWidget::SubscribeToEventsInternal()
{
    TavrinButton& button = object.Get<TavrinButton>();
    // A pressed card shrinks, and on release goes to the size its selection calls for. An
    // unselected card has the small size already, so it does not move.
    Listen(button.onClickDown, [this] { ScaleTo(UNSELECTED_SCALE); });
    Listen(button.onClickUp, [this] { ScaleTo(_showingStats ? SELECTED_SCALE : UNSELECTED_SCALE); });
    Listen(button.onClick, this, &CompetitionWidget::OnCompetitionClicked);
}

CompetitionWidget::eCompetitionState CompetitionWidget::GetCompetitionState(const CompetitionController& competition)
{
    // The start is asked first, so a finish counts only for a competition that has begun.
    if (!competition.HasStarted())
        return eCompetitionState::NotStarted;
    return competition.HasFinished() ? eCompetitionState::Finished : eCompetitionState::Started;
}

CompetitionController* CompetitionWidget::Competition() const
{
    return _competition;
}

void CompetitionWidget::SetData(CompetitionController& competition)
{
    _competition = &competition;
    RefreshInfo();
    SetViewAsSelected(false);
    // The card takes its folded shape at once. Otherwise one that showed another competition would
    // be seen closing and shrinking.
    _unfolding.Complete();
    _scaling.Complete();
}

void CompetitionWidget::RefreshState()
{
    if (GetCompetitionState(*_competition) == _lastState)
        return;
    RefreshInfo();
    // Keeps an open card open while its content changes under the player's eyes.
    SetViewAsSelected(_showingStats);
}

void CompetitionWidget::RefreshInfo()
{
    using enum eCompetitionState;
    using Timer = CompetitionTimerWidget::eTimerState;
    const CompetitionModel& model = _competition->Model();
    // Must come before the calls below: the timer's state, veil and stats all read it.
    _lastState = GetCompetitionState(*_competition);

    _picture->SetData(model);
    _competitionTitle->SetText(CompetitionTexts::Title(*this, model));
    // One place is the rival's.
    _competitorsLabel->SetText(FormatText(UI::Translate(*this, "UI_COMPETITORS_COUNT"), model.competitorCap - 1));
    _rewardLabel->SetText(MoneyUtils::ToReadableMoneyDelta(object.Services().Get<NumberFormat>(), model.prize));
    _difficultyLabel->SetText(CompetitionTexts::Difficulty(*this, model));
    _timerWidget->SetState(
        _lastState == Finished ? Timer::Finished : (_lastState == Started ? Timer::Countdown : Timer::Simple));
    _notStartedBackground->SetActive(_lastState == NotStarted);
    _startedBackground->SetActive(_lastState != NotStarted);
    _enterHint->SetActive(_lastState == NotStarted);
    _finishedWidgetCanvas->object.SetActive(_lastState == Finished);
    RefreshVeil();
    RefreshTimer();
    RefreshStats();
}

void CompetitionWidget::RefreshVeil()
{
    // The pulse has no end of its own. If it were not killed, it would go on writing the alpha
    // that is reset here, and a second one could join it.
    _pulse.Kill();
    _competingVeil->alpha = INIT_VEIL_FADE;
    _competingVeil->object.SetActive(_lastState == eCompetitionState::Started);
    if (_lastState == eCompetitionState::Started)
        _pulse = TweenAlpha(*_competingVeil, END_VEIL_FADE, 1).SetEase(Ease::InOutQuad).SetLoops(Tween::endless, true);
}

void CompetitionWidget::RefreshStats()
{
    // Without this, each refresh would add its widgets to those already shown.
    _statsWidgetPool.ReturnAll();
    _statsDisplayer->SetActive(_lastState != eCompetitionState::Finished);
    for (const eStatType stat : _competition->Model().mainStats)
        _statsWidgetPool.Take().SetStatType(stat);
}

void CompetitionWidget::RefreshTimer()
{
    if (!_competition)
        return;
    // A running competition counts down, one not begun shows its whole duration. A finished one
    // needs nothing, since SetState has dealt with it.
    if (_lastState == eCompetitionState::Started)
        _timerWidget->SetCountdown(_competition->SecondsLeft(), _competition->Model().duration);
    else if (_lastState == eCompetitionState::NotStarted)
        _timerWidget->SetTime(_competition->Model().duration);
}

void CompetitionWidget::OnScroll()
{
    // Scrolling can call this many times; the check keeps a closed card from starting its tweens
    // anew.
    if (_showingStats)
        SetViewAsSelected(false);
}

void CompetitionWidget::SetViewAsSelected(bool selected)
{
    _showingStats = selected;
    _difficultyLabel->object.SetActive(selected);
    ScaleTo(selected ? SELECTED_SCALE : UNSELECTED_SCALE);
    // A quick change of mind leaves the last fold unfinished. It is stopped so that two tweens do
    // not pull at the same height.
    _unfolding.Kill();
    _unfolding = UI::Sequence(*this)
                     .Append(TweenHeight(*_infoDisplayer, selected ? _details->Size().y : 0, SELECTION_TIME))
                     .Join(TweenAlpha(*_finishedWidgetCanvas, selected ? 1 : 0, SELECTION_TIME));
}

void CompetitionWidget::ScaleTo(float scale)
{
    // Press, release and selection all scale the card, so the newest call replaces the one still
    // running.
    _scaling.Kill();
    _scaling = UI::TweensOf(*this).Scale(object, vec3(scale, scale, 1), SELECTION_TIME);
}

void CompetitionWidget::OnCompetitionClicked()
{
    if (!_competition)
        return;
    if (_competition->HasFinished())
        _checkResultFX->Play();
    // The card does not select itself; whoever listens decides what the click means.
    onCompetitionClicked(*_competition);
}
} // namespace Quendel
