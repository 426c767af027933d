/*
 * Fills a candidate's card, turns a chance into a coloured word, and swaps the video button for a
 * countdown while no manual renewal is possible. The card keeps a reference to its candidate and
 * reads the answer from it, so a new answer shows only once Refresh runs or the selection changes.
 * The carousel drives the selection through OnScroll and OnSelect, which both end in SetSelected.
 * The renew button takes its numbers from the draft service and keeps no count of its own.
 */
#include "screens/draft/DraftWidgets.h"

#include "campus/draft/DraftCandidate.h"
#include "campus/draft/DraftService.h"
#include "campus/people/TavrinPeopleModel.h"
#include "core-runtime/formats/DurationFormat.h"
#include "engine/canvas/Text.h"
#include "screens/teachers/TeacherWidgets.h"
#include "screens/widgets/VideoButtonWidget.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<AvailableTeacherDraftWidget> availableTeacherDraftWidget;
const Registered<ProbabilityLabelWidget> probabilityLabelWidget;
const Registered<RenewButtonWidget> renewButtonWidget;

constexpr float REDUCED_SCALE = 0.9f;
constexpr auto teacher = eTavrinPeopleType::Teacher;
} // namespace

void AvailableTeacherDraftWidget::Describe(Fields& fields)
{
    fields("teacherInfoWidget", _teacherInfoWidget)("hiredTab", _hiredTab)("noHiredTab", _noHiredTab);
    fields("tutorialFx", tutorialFx);
}

void AvailableTeacherDraftWidget::SetData(DraftCandidateController& candidate)
{
    _candidateController = &candidate;
    // Set directly, because SetSelected would animate a card that was selected and return early on
    // one that was not.
    _selected = false;
    _teacherInfoWidget->SetData(candidate);
    // A tween still running for the former candidate would go on changing the scale that is set
    // next.
    UI::TweensOf(*this).Kill(&object);
    transform.SetScale(vec3(REDUCED_SCALE));
    Refresh();
}

DraftCandidateController* AvailableTeacherDraftWidget::Candidate() const
{
    return _candidateController;
}

void AvailableTeacherDraftWidget::Refresh()
{
    // The null test comes before any read of the candidate, and both lines below lean on it:
    // without a candidate, neither tab shows.
    const bool showsAnswer = _selected && _candidateController && _candidateController->offerReceived;
    _hiredTab->SetActive(showsAnswer && _candidateController->hired);
    _noHiredTab->SetActive(showsAnswer && !_candidateController->hired);
}

void AvailableTeacherDraftWidget::SetSelected(bool selected)
{
    // The exchange stores the new state and gives back the old one, so repeated calls with the
    // same state don't restart the tween.
    if (selected == std::exchange(_selected, selected))
        return;
    Refresh();
    UI::TweensOf(*this).Kill(&object);
    UI::TweensOf(*this).Scale(object, vec3(selected ? 1 : REDUCED_SCALE), UIAnimations::usualDuration);
}

void ProbabilityLabelWidget::Describe(Fields& fields)
{
    fields("probabilityText", _label);
    UI::DescribeColor(*this, fields, "lowColor", _lowColor);
    UI::DescribeColor(*this, fields, "mediumColor", _mediumColor);
    UI::DescribeColor(*this, fields, "highColor", _highColor);
}

void ProbabilityLabelWidget::SetProbability(float value)
{
    const auto show = [this](const char* key, Color color) {
        _label->SetLabel(key);
        _label->SetColor(color);
    };
    // The bounds for high and medium are exclusive: 0.5 is medium, exactly 0.33f is low, and zero
    // or less gets its own word in the low colour.
    if (value >= 1)
        show("UI_PROBABILITY_ASSURED", _highColor);
    else if (value > 0.66f)
        show("UI_PROBABILITY_HIGH", _highColor);
    else if (value > 0.33f)
        show("UI_PROBABILITY_MEDIUM", _mediumColor);
    else
        show(value > 0 ? "UI_PROBABILITY_LOW" : "UI_PROBABILITY_NULL", _lowColor);
}

void RenewButtonWidget::Describe(Fields& fields)
{
    fields("videoButton", _videoButton)("attemptsLabel", _attemptsLabel);
    fields("reloadingTab", _reloadingTab)("reloadingLabel", _reloadingLabel);
}

void RenewButtonWidget::InitializeInternal()
{
    object.Services().Fill(_draftService, _durations);
    _videoButton->Initialize("DRAFT");
    _videoButton->Refresh();
}

void RenewButtonWidget::SubscribeToEventsInternal()
{
    Listen(_videoButton->onVideoWatched, [this] { _draftService->OnVideoWatched(teacher); });
}

void RenewButtonWidget::Refresh()
{
    const bool canRenew = _draftService->CanRefreshCandidatesManual(teacher);
    _videoButton->object.SetActive(canRenew);
    _reloadingTab->SetActive(!canRenew);
    // Only the label of the visible half is written; the other keeps its old text while hidden.
    if (canRenew)
        _attemptsLabel->SetText(std::to_string(_draftService->VideoRerollsLeft(teacher)) + "/" +
            std::to_string(_draftService->MaxVideoRerolls()));
    else
        _reloadingLabel->SetText(DraftCountdown(*_durations, _draftService->SecondsLeftForNextManualReroll()));
}

std::string DraftCountdown(const DurationFormat& durations, int seconds)
{
    // A countdown that has run out may be negative, and is shown as zero.
    return durations.ToShortReadableTime(std::max(seconds, 0), 2, TIME_UNIT::SECOND, TIME_UNIT::HOUR);
}
} // namespace Quendel
