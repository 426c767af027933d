/*
 * Lets the player try out campus rules on sliders and then apply them together. A slider move ends
 * in Preview, which keeps the value in _previewed and redraws the figures through the subclass's
 * TemporalRefresh; the page hears onPreviewed and asks both widgets whether they differ from the
 * stored rules. The services change only in Apply, through Store, and the page saves the game
 * afterwards. The widgets must be initialised before the first Refresh, because Stored reads the
 * service pointers filled there.
 */
#include "screens/management/ManagementSubmenu.h"

#include "campus/admission/Admission.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/zones/ZoneStats.h"
#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "game-data/save/SaveService.h"
#include "ui/UITools.h"
#include "ui/effects/FlyingIcons.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
// Cuts the fraction off instead of rounding, so 0.259 gives 25. ShareOf has to make up for this.
int Percent(float share)
{
    return static_cast<int>(share * 100);
}

/// The one that reads back as this many percent: the nearest floats to 0.53 and 0.59 would read as one less.
float ShareOf(int percent)
{
    // 53 / 100 lands just below 0.53, and Percent would make 52 of it; the next float up gives 53
    // again. Without that step, applying 53 could read back as 52 and move the slider.
    const float share = static_cast<float>(percent) / 100;
    return Percent(share) < percent ? std::nextafter(share, 1.0f) : share;
}
} // namespace

/// A slider for one of the campus's rules, in whole numbers, with a button to each side for the next one.
class PolicyWidget : public BaseWidget
{
public:
    /// The slider has moved, and its effects are on show.
    Event<> onPreviewed;

    // Asks for the stored rule on each call, so a slider moved back to where it began counts as
    // unchanged.
    bool IsChanged() const { return _previewed != Stored(); }

    void Refresh()
    {
        // Set silently, so onPreviewed is not raised and the page has to check its own button. The
        // slider goes first, because Preview enables the step buttons from the slider's position
        // and not from its argument.
        _slider->SetValueWithoutNotify(static_cast<float>(Stored()));
        Preview(Stored());
    }

    void Apply()
    {
        // Store must come before Refresh, which reads the rule back and would otherwise return the
        // slider to the old value.
        Store(_previewed);
        if (_onApplyFX)
            _onApplyFX->Play();
        Refresh();
    }

protected:
    void Describe(Fields& fields) override
    {
        fields("slider", _slider)("lessButton", _lessButton)("moreButton", _moreButton);
        fields.Optional("onApplyFX", _onApplyFX);
    }

    Ref<Slider> _slider;

private:
    // Stored and Store speak in the slider's whole numbers. A subclass whose service keeps another
    // unit converts there, as the difficulty does between 53 and 0.53.
    virtual int Stored() const = 0;
    virtual void Store(int value) = 0;
    /// Shows what that value would bring, and leaves the game as it is.
    virtual void TemporalRefresh(int value) = 0;

    void SubscribeToEventsInternal() override
    {
        Listen(_slider->onValueChanged, [this](float value) {
            Preview(static_cast<int>(value));
            onPreviewed();
        });
        // The step buttons only move the slider; its change event does the preview, so a step and
        // a drag take the same path.
        Listen(_lessButton->onClick, [this] { _slider->SetValue(_slider->Value() - 1); });
        Listen(_moreButton->onClick, [this] { _slider->SetValue(_slider->Value() + 1); });
        // A new year or a finished building may come while the page is open.
        Listen(object.Services().Get<TimeService>().onGameMinuteElapsed, [this](int) {
            // Redraws with the previewed value and not the stored one, so a choice that is not
            // applied yet survives the tick.
            if (IsActive())
                TemporalRefresh(_previewed);
        });
    }

    void Preview(int value)
    {
        _previewed = value;
        _lessButton->SetInteractable(_slider->Value() > _slider->MinValue());
        _moreButton->SetInteractable(_slider->Value() < _slider->MaxValue());
        TemporalRefresh(value);
    }

    Ref<Button> _lessButton;
    Ref<Button> _moreButton;
    Ref<BurstUIEffect> _onApplyFX;
    // The value whose effects are on show; it stays 0 until the first Refresh or slider move.
    int _previewed = 0;
};

/// The admission mark, how many would apply with it, and how full the campus is.
class CutOffMarkWidget : public PolicyWidget
{
    void Describe(Fields& fields) override
    {
        // The base binds the slider and its step buttons, so an override has to call it.
        PolicyWidget::Describe(fields);
        fields("valueLabel", _cutOffMarkNumber)("applicationsNumber", _applicationsNumber);
        fields("capacityNumber", _capacityNumber);
        UI::DescribeColor(*this, fields, "freePlacesColor", _freePlacesColor);
        UI::DescribeColor(*this, fields, "noMorePlacesColor", _noMorePlacesColor);
    }

    void InitializeInternal() override
    {
        object.Services().Fill(_admissionService, _students, _zones);
        // Only the upper end comes from the service; the lower end stays as the slider already has
        // it.
        _slider->SetRange(_slider->MinValue(), StudentAdmissionService::MAX_CUT_OFF);
    }

    int Stored() const override { return _admissionService->CutOff(); }
    void Store(int mark) override { _admissionService->SetCutOff(mark); }

    void TemporalRefresh(int mark) override
    {
        _cutOffMarkNumber->SetText(std::to_string(mark));
        _applicationsNumber->SetText(std::to_string(_admissionService->GetAdmissions(mark).applications));
        _capacityNumber->SetText(GetCurrentCapacity());
    }

    std::string GetCurrentCapacity() const
    {
        // As many students as places counts as full: 200/200 takes the colour for no more places,
        // 199/200 the one for free places.
        const int enrolled = _students->EnrolledStudents(), capacity = StudentCap(*_zones);
        return UI::Colored(std::to_string(enrolled) + "/" + std::to_string(capacity),
            enrolled < capacity ? _freePlacesColor : _noMorePlacesColor);
    }

    StudentAdmissionService* _admissionService = nullptr;
    StudentSystem* _students = nullptr;
    ZonesSystem* _zones = nullptr;
    Ref<Text> _cutOffMarkNumber;
    Ref<Text> _applicationsNumber;
    Ref<Text> _capacityNumber;
    Color _freePlacesColor;
    Color _noMorePlacesColor;
};

/// How hard the classes are, in percent, and what that adds to learning and to tiredness.
class StudyDifficultyWidget : public PolicyWidget
{
    void Describe(Fields& fields) override
    {
        PolicyWidget::Describe(fields);
        fields("valueLabel", _studyDifficultyValue)("knowledgeValue", _knowledgeValue)("fatigueValue", _fatigueValue);
    }

    void InitializeInternal() override { object.Services().Fill(_teaching); }

    int Stored() const override { return Percent(_teaching->Balance()); }
    void Store(int percent) override { _teaching->SetBalance(ShareOf(percent)); }

    void TemporalRefresh(int percent) override
    {
        _studyDifficultyValue->SetText(std::to_string(percent) + "%");
        // SubjectModifier already gives the addition itself, so 0.25 shows as +25%.
        _knowledgeValue->SetText("+" + std::to_string(Percent(_teaching->SubjectModifier(ShareOf(percent)))) + "%");
        // FatigueModifier is a factor, so 1 is taken off first: 1.25 shows as +25%, 0.9 as -10%
        // and 1 as +0%. It is rounded because 1.15 lies a little lower in floats and would be cut
        // to 14. A negative number brings its own sign.
        const long tiredness = std::lround((_teaching->FatigueModifier(ShareOf(percent)) - 1) * 100); // than usual
        _fatigueValue->SetText((tiredness < 0 ? "" : "+") + std::to_string(tiredness) + "%");
    }

    TeachingManagementService* _teaching = nullptr;
    Ref<Text> _studyDifficultyValue;
    Ref<Text> _knowledgeValue;
    Ref<Text> _fatigueValue;
};

const Registered<CutOffMarkWidget> cutOffMarkWidget;
const Registered<StudyDifficultyWidget> studyDifficultyWidget;
const Registered<ManagementSubmenu> managementSubmenu;

void ManagementSubmenu::Describe(Fields& fields)
{
    fields("cutOffMark", _cutOffMarkWidget)("studyDifficulty", _studyDifficultyWidget);
    fields("applyChangesButton", _applyChangesButton);
}

void ManagementSubmenu::InitializeInternal()
{
    _cutOffMarkWidget->Initialize();
    _studyDifficultyWidget->Initialize();
}

// Mirrors InitializeInternal: a widget initialised there needs its Dispose here.
void ManagementSubmenu::DisposeInternal()
{
    _cutOffMarkWidget->Dispose();
    _studyDifficultyWidget->Dispose();
}

void ManagementSubmenu::SubscribeToEventsInternal()
{
    Listen(_cutOffMarkWidget->onPreviewed, this, &ManagementSubmenu::CheckApplyChangesButtonActivation);
    Listen(_studyDifficultyWidget->onPreviewed, this, &ManagementSubmenu::CheckApplyChangesButtonActivation);
    Listen(_applyChangesButton->onClick, this, &ManagementSubmenu::OnApplyChangesPressed);
}

void ManagementSubmenu::Refresh()
{
    _cutOffMarkWidget->Refresh();
    _studyDifficultyWidget->Refresh();
    // The widgets refresh without raising onPreviewed, so the button would otherwise keep its
    // state from before.
    CheckApplyChangesButtonActivation();
}

void ManagementSubmenu::OnApplyChangesPressed()
{
    _cutOffMarkWidget->Apply();
    _studyDifficultyWidget->Apply();
    // Saved once both rules are stored, so that a single save holds the two.
    object.Services().Get<SaveService>().Save();
    CheckApplyChangesButtonActivation();
}

void ManagementSubmenu::CheckApplyChangesButtonActivation()
{
    _applyChangesButton->SetInteractable(_cutOffMarkWidget->IsChanged() || _studyDifficultyWidget->IsChanged());
}
} // namespace Quendel
