/*
 * Fills student cards from prepared info, and runs a graduate's competition countdown and the fade
 * of the full-info screen. Initialize fixes which kind of card it is, and Refresh relies on that
 * choice to skip the fatigue parts. For a graduate, SetGraduate picks the availability text and
 * starts the countdown, which RefreshCountdown moves on whenever it is called. The screen's Show
 * and Hide share one sequence, so the later call takes over from the earlier.
 */
#include "screens/students/StudentWidgets.h"

#include "campus/competitions/CompetitionController.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "screens/widgets/AvatarVisualWidget.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"
#include "ui/buttons/TavrinButton.h"
#include "ui/widgets/SliderWidget.h"

namespace Quendel
{
namespace
{
const Registered<StudentShortInfoWidget> studentShortInfoWidget;
const Registered<StudentFullInfoWidget> studentFullInfoWidget;
const Registered<StudentFullInfoScreenWidget> studentFullInfoScreenWidget;

// The least share of the duration bar that is filled, which keeps it from looking empty when a
// competition has just begun.
constexpr float leastOfDurationBar = 0.16f;
} // namespace

void StudentShortInfoWidget::Describe(Fields& fields)
{
    fields("boardButton", _boardButton)("avatarVisual", _avatarVisual)("outlineBackground", _outlineBackground);
    fields("studentName", _studentName)("schoolYearText", _schoolYearText)("competingWidget", _competingWidget);
    fields("motivationStatValue", _motivationStatValue)("averageStatValue", _averageStatValue);
    fields("academicStatValue", _academicStatValue)("academicStatIcon", _academicStatIcon);
    fields("fatigueAndYearBar", _fatigueAndYearBar)("fatigueSlider", _fatigueSlider)("fatigueIcon", _fatigueIcon);
}

void StudentShortInfoWidget::Initialize(bool showFatigueAndYearBar)
{
    _showFatigueAndYearBar = showFatigueAndYearBar;
    BaseWidget::Initialize();
}

void StudentShortInfoWidget::Refresh(const StudentShortInfo& info)
{
    _studentName->SetText(info.name);
    _schoolYearText->SetText(info.course);
    _motivationStatValue->SetText(std::to_string(info.motivationValue));
    _averageStatValue->SetText(std::to_string(info.averageValue));
    _academicStatValue->SetText(std::to_string(info.academicValue));
    UI::ShowPicture(*_academicStatIcon, info.academicIcon);
    _avatarVisual->SetData(info.avatarData);
    if (!_showFatigueAndYearBar)
        return;
    _fatigueSlider->SetData(info.fatigueNormalizedValue);
    // The slider chooses the colour, which keeps the icon in step with its bar.
    _fatigueIcon->SetColor(_fatigueSlider->GetColor(info.fatigueNormalizedValue));
}

void StudentShortInfoWidget::ShowOutline(Color color, bool show)
{
    _outlineBackground->SetColor(color);
    _outlineBackground->object.SetActive(show);
}

void StudentFullInfoWidget::Describe(Fields& fields)
{
    fields("studentName", _studentName)("schoolYearText", _schoolYearText)("avatarVisual", _avatarVisual);
    fields("motivationStatValue", _motivationStatValue)("averageStatValue", _averageStatValue);
    fields("techsLabel", _techsStatValue)("scienceLabel", _scienceStatValue)("artsLabel", _artsStatValue);
    fields("lettersLabel", _lettersStatValue)("socialsLabel", _socialsStatValue)("sportsLabel", _sportsStatValue);
    fields("fatigueBar", _fatigueBar)("fatigueSlider", _fatigueSlider);
    fields("fatigueText", _fatigueText)("fatigueIcon", _fatigueIcon);
    fields("availabilityBar", _availabilityBar)("availabilityText", _availabilityText);
    fields("durationWidget", _durationWidget)("durationSlider", _durationSlider)("timeLabel", _timeLabel);
    UI::DescribeColor(*this, fields, "availableColor", _availableColor);
    UI::DescribeColor(*this, fields, "competingColor", _competingColor);
}

void StudentFullInfoWidget::Initialize(bool isGraduated)
{
    _isGraduated = isGraduated;
    BaseWidget::Initialize();
}

void StudentFullInfoWidget::InitializeInternal()
{
    // One of the two bars is active: availability for graduates, fatigue for the others.
    _availabilityBar->SetActive(_isGraduated);
    _fatigueBar->SetActive(!_isGraduated);
}

void StudentFullInfoWidget::Refresh(const StudentFullInfo& info)
{
    _studentName->SetText(info.name);
    _schoolYearText->SetText(info.course);
    _motivationStatValue->SetText(std::to_string(info.motivationValue));
    _averageStatValue->SetText(std::to_string(info.averageValue));
    _techsStatValue->SetText(std::to_string(info.techsValue));
    _scienceStatValue->SetText(std::to_string(info.scienceValue));
    _artsStatValue->SetText(std::to_string(info.artsValue));
    _lettersStatValue->SetText(std::to_string(info.lettersValue));
    _socialsStatValue->SetText(std::to_string(info.socialsValue));
    _sportsStatValue->SetText(std::to_string(info.sportsValue));
    _avatarVisual->SetData(info.avatarData);
    if (_isGraduated)
        return;
    const Color color = _fatigueSlider->GetColor(info.fatigueNormalizedValue);
    _fatigueSlider->SetData(info.fatigueNormalizedValue);
    _fatigueText->SetLabel(GetStudentEnergyText(info.fatigueNormalizedValue));
    _fatigueText->SetColor(color);
    _fatigueIcon->SetColor(color);
}

void StudentFullInfoWidget::SetGraduate(GraduateController& graduate)
{
    _graduate = &graduate;
    // -1 stands for nothing shown yet. Without it a second graduate with the same seconds left
    // would keep the first one's time and bar.
    _secondsShown = -1;
    // False unless Initialize(true) came first, as the test also asks for `_isGraduated`.
    const bool competes = GraduateIsCompeting();
    _availabilityText->SetLabel(competes ? "UI_GRADUATED_COMPETING" : "UI_GRADUATED_AVAILABLE");
    _availabilityText->SetColor(competes ? _competingColor : _availableColor);
    _durationWidget->SetActive(competes);
    RefreshCountdown();
}

bool StudentFullInfoWidget::GraduateIsCompeting() const
{
    // The order matters: the graduate and then the competition are tested before they are
    // dereferenced. A competition that has not started leaves the graduate available.
    return _isGraduated && _graduate && _graduate->Model().competition && _graduate->Model().competition->HasStarted();
}

void StudentFullInfoWidget::RefreshCountdown()
{
    if (!GraduateIsCompeting())
        return;
    const CompetitionController& competition = *_graduate->Model().competition;
    const int remaining = competition.SecondsLeft();
    // std::exchange stores the new value and returns the old, so several calls within one second
    // write the time once.
    if (remaining == std::exchange(_secondsShown, remaining))
        return;
    _timeLabel->SetText(UI::ShortTime(*this, remaining, 2));
    // The casts avoid whole-number division, and std::max keeps a duration of 0 from dividing by
    // zero.
    const float left = static_cast<float>(remaining) / static_cast<float>(std::max(competition.Model().duration, 1));
    // The bar shows time passed: 150 left of 200 gives 0.25, while 190 left would give 0.05 and is
    // raised to 0.16.
    _durationSlider->SetValue(std::max(leastOfDurationBar, 1 - left));
}

std::string StudentFullInfoWidget::GetStudentEnergyText(float normalizedStudentEnergy)
{
    // A limit belongs to the band above it: 0.25 is already tired, 0.5 active and 0.75 fresh.
    if (normalizedStudentEnergy < 0.25f)
        return "UI_STUDENT_ENERGY_EXHAUSTED";
    if (normalizedStudentEnergy < 0.5f)
        return "UI_STUDENT_ENERGY_TIRED";
    return normalizedStudentEnergy < 0.75f ? "UI_STUDENT_ENERGY_ACTIVE" : "UI_STUDENT_ENERGY_FRESH";
}

void StudentFullInfoScreenWidget::Describe(Fields& fields)
{
    fields("backgroundButton", _backgroundButton)("studentFullInfoWidget", _studentFullInfoWidget);
}

void StudentFullInfoScreenWidget::Initialize(bool isGraduated)
{
    _isGraduated = isGraduated;
    BaseWidget::Initialize();
}

void StudentFullInfoScreenWidget::SubscribeToEventsInternal()
{
    Listen(_backgroundButton->onClick, this, &StudentFullInfoScreenWidget::Hide);
}

Tween StudentFullInfoScreenWidget::NewFade()
{
    // Killed first, or a running fade would go on changing the same alpha.
    _fade.Kill();
    return _fade = UI::Sequence(*this);
}

void StudentFullInfoScreenWidget::Show(std::function<void()> onShowCallback)
{
    // Runs as the first step of the sequence, perhaps after Show has returned, so it holds its own
    // copy of the callback.
    const auto begin = [this, onShowCallback] {
        _canvasGroup.interactable = false;
        // When already shown, the alpha is left as it stands and does not drop to 0.
        if (!IsShown())
            _canvasGroup.alpha = 0; // the template has it opaque
        if (onShowCallback)
            onShowCallback();
    };
    // Input stays off until the fade-in has ended; if Hide kills the sequence before that, the
    // last step does not run.
    NewFade().AppendCallback(begin).Append(UIAnimations::FadeIn(_canvasGroup)).AppendCallback([this] {
        _canvasGroup.interactable = true;
    });
}

void StudentFullInfoScreenWidget::Hide()
{
    // A Show cut short leaves input off, so it is turned on for the fade-out and off at its end.
    NewFade()
        .AppendCallback([this] { _canvasGroup.interactable = true; })
        .Append(UIAnimations::FadeOut(_canvasGroup))
        .AppendCallback([this] { _canvasGroup.interactable = false; });
}
} // namespace Quendel
