#pragma once

#include "campus/stats/StatType.h"
#include "ui/widgets/PaginationScroll.h"

// How a competition shows: its card on the carousel, and the pieces that its three menus share.
namespace Quendel
{
class Bar;
class BurstUIEffect;
class CompetitionController;
class TavrinButton;
class Text;
struct CompetitionModel;

namespace CompetitionTexts
{
/// "Science"
std::string Subject(Component& asking, eStatType stat);
/// "Science contest", or "Mixed contest".
std::string Title(Component& asking, const CompetitionModel& competition);
/// "Difficulty: medium", with the word in its colour.
std::string Difficulty(Component& asking, const CompetitionModel& competition);
/// The text after a blank, in a colour of the theme.
std::string FormatStringWithColor(Component& asking, const std::string& text, const std::string& colorKey);
} // namespace CompetitionTexts

/// The illustration of a competition's subject, on that subject's colours.
class CompetitionPicture : public UIComponent
{
public:
    void SetData(const CompetitionModel& competition);

private:
    void Describe(Fields& fields) override { fields("competitionIcon", _competitionIcon); }

    Ref<Image> _competitionIcon;
};

/// A strip that names a subject.
class CompetitionStatWidget : public UIComponent
{
public:
    void SetStatType(eStatType stat);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _statName;
    Ref<Image> _statIcon;
};

class CompetitionTimerWidget : public UIComponent
{
public:
    enum class eTimerState
    {
        Simple, // just the duration
        Countdown,
        Finished,
    };

    void SetState(eTimerState state);
    void SetTime(int seconds);
    void SetCountdown(int timeLeft, int maxTime);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _timerLabel;
    Ref<Text> _stateLabel;
    Ref<GameObject> _timerBackground;
    Ref<GameObject> _finishedNotification;
    Ref<GameObject> _timerLayout;
    Ref<Bar> _timerSlider;
    int _shownSeconds = -1;
};

/// A competition's card. The one that the carousel selects grows, and unfolds its details.
class CompetitionWidget : public BaseWidget, public IPaginationScrollElementHandler
{
public:
    enum class eCompetitionState
    {
        NotStarted,
        Started,
        Finished,
    };
    static eCompetitionState GetCompetitionState(const CompetitionController& competition);

    Event<CompetitionController&> onCompetitionClicked;

    /// It starts unselected.
    void SetData(CompetitionController& competition);
    /// Draws it anew if it has started or finished meanwhile. A selected card stays selected.
    void RefreshState();
    /// None once that is gone.
    CompetitionController* Competition() const;

    void OnSelect() override { SetViewAsSelected(true); }
    void OnScroll() override;

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void TickInternal(float) override { RefreshTimer(); }

    void RefreshInfo();
    void RefreshVeil();
    void RefreshStats();
    void RefreshTimer();
    void SetViewAsSelected(bool selected);
    void ScaleTo(float scale);
    void OnCompetitionClicked();

    Ref<Text> _competitionTitle;
    Ref<Text> _competitorsLabel;
    Ref<Text> _rewardLabel;
    Ref<CompetitionPicture> _picture;
    Ref<Image> _competingVeil;
    Ref<CompetitionTimerWidget> _timerWidget;
    Ref<BurstUIEffect> _checkResultFX;
    Ref<GameObject> _notStartedBackground;
    Ref<GameObject> _startedBackground;

    Ref<RectTransform> _infoDisplayer; // shows as much of the details as it is high
    Ref<RectTransform> _details;
    Ref<GameObject> _statsDisplayer;
    Pool<CompetitionStatWidget> _statsWidgetPool;
    Ref<Text> _difficultyLabel;
    Ref<GameObject> _enterHint;
    Ref<CanvasGroup> _finishedWidgetCanvas;

    Ref<CompetitionController> _competition;
    eCompetitionState _lastState = eCompetitionState::NotStarted;
    bool _showingStats = false;
    Tween _unfolding;
    Tween _scaling;
    Tween _pulse;
};
} // namespace Quendel
