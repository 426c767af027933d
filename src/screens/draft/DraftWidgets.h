#pragma once

#include "engine/data/Color.h"
#include "ui/widgets/PaginationScroll.h"

namespace Quendel
{
class DraftCandidateController;
class DurationFormat;
class TavrinDraftService;
class TeacherInfoWidget;
class Text;
class VideoButtonWidget;

/// A candidate's card in the carousel. While it is the selected one it is larger, and shows the candidate's answer.
class AvailableTeacherDraftWidget : public UIComponent, public IPaginationScrollElementHandler
{
public:
    /// Lessons switch it on.
    Ref<GameObject> tutorialFx;

    void SetData(DraftCandidateController& candidate);
    void Refresh();
    /// None once new candidates have come.
    DraftCandidateController* Candidate() const;

    void OnScroll() override { SetSelected(false); }
    void OnSelect() override { SetSelected(true); }

private:
    void Describe(Fields& fields) override;
    void SetSelected(bool selected);

    Ref<TeacherInfoWidget> _teacherInfoWidget;
    Ref<GameObject> _hiredTab;
    Ref<GameObject> _noHiredTab;

    Ref<DraftCandidateController> _candidateController;
    bool _selected = false;
};

/// Says a chance in a word.
class ProbabilityLabelWidget : public UIComponent
{
public:
    void SetProbability(float value);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _label;
    Color _lowColor;
    Color _mediumColor;
    Color _highColor;
};

/// Brings new candidates for a video; when the day's are used up, a countdown stands in its place.
class RenewButtonWidget : public BaseWidget
{
public:
    void Refresh();

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;

    Ref<VideoButtonWidget> _videoButton;
    Ref<Text> _attemptsLabel;
    Ref<GameObject> _reloadingTab;
    Ref<Text> _reloadingLabel;

    TavrinDraftService* _draftService = nullptr;
    DurationFormat* _durations = nullptr;
};

/// "3h 20m"
std::string DraftCountdown(const DurationFormat& durations, int seconds);
} // namespace Quendel
