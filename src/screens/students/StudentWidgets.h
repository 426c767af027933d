#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/data/Color.h"
#include "engine/time/Tweens.h"
#include "ui/widgets/BaseWidget.h"

// How a student or a graduate shows on any screen. None of these asks the person: the screen hands over a record.
namespace Quendel
{
class AvatarVisualWidget;
class Bar;
class Button;
class GraduateController;
class Image;
class SliderWidget;
class TavrinButton;
class Text;
struct AvatarStaticModel;

/// What a card and a sheet have in common.
struct StudentBasicInfo
{
    std::string name;
    std::string course;
    float fatigueNormalizedValue = 0; // 1 is fully rested
    int motivationValue = 0;
    int averageValue = 0;
    const AvatarStaticModel* avatarData = nullptr;
};

struct StudentShortInfo : StudentBasicInfo
{
    int academicValue = 0; // in the subject that the screen has chosen
    std::string academicIcon;
};

struct StudentFullInfo : StudentBasicInfo
{
    int techsValue = 0;
    int scienceValue = 0;
    int artsValue = 0;
    int lettersValue = 0;
    int socialsValue = 0;
    int sportsValue = 0;
};

/// A card, of which three share a row. A class that derives from it has the template `<StudentCard view="…"/>`.
class StudentShortInfoWidget : public BaseWidget
{
public:
    /// Graduates have neither a year nor energy.
    void Initialize(bool showFatigueAndYearBar = true);
    void Refresh(const StudentShortInfo& info);
    void ShowOutline(Color color, bool show);
    void SetCompetingWidgetVisibility(bool visible) { _competingWidget->SetActive(visible); }

    /// Its owner listens to it.
    TavrinButton& BoardButton() const { return *_boardButton; }

protected:
    /// Who overrides it calls it too.
    void Describe(Fields& fields) override;

private:
    void InitializeInternal() override { _fatigueAndYearBar->SetActive(_showFatigueAndYearBar); }

    Ref<TavrinButton> _boardButton;
    Ref<AvatarVisualWidget> _avatarVisual;
    Ref<Image> _outlineBackground;
    Ref<Image> _fatigueIcon;
    Ref<Image> _academicStatIcon;
    Ref<Text> _studentName;
    Ref<Text> _schoolYearText;
    Ref<Text> _motivationStatValue;
    Ref<Text> _academicStatValue;
    Ref<Text> _averageStatValue;
    Ref<GameObject> _fatigueAndYearBar;
    Ref<SliderWidget> _fatigueSlider;
    Ref<GameObject> _competingWidget;
    bool _showFatigueAndYearBar = true;
};

/// All subjects, and a student's energy or what a graduate is doing.
class StudentFullInfoWidget : public BaseWidget
{
public:
    void Initialize(bool isGraduated);
    void Refresh(const StudentFullInfo& info);
    /// Before Refresh. Whether it competes is read now; after that only the countdown moves.
    void SetGraduate(GraduateController& graduate);
    bool GraduateIsCompeting() const;

    /// The key of "Exhausted", "Tired", "Active" or "Fresh".
    static std::string GetStudentEnergyText(float normalizedStudentEnergy);

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void TickInternal(float) override { RefreshCountdown(); }
    void RefreshCountdown();

    Ref<Text> _studentName;
    Ref<Text> _schoolYearText;
    Ref<AvatarVisualWidget> _avatarVisual;
    Ref<Text> _motivationStatValue;
    Ref<Text> _averageStatValue;
    Ref<Text> _techsStatValue;
    Ref<Text> _scienceStatValue;
    Ref<Text> _artsStatValue;
    Ref<Text> _lettersStatValue;
    Ref<Text> _socialsStatValue;
    Ref<Text> _sportsStatValue;

    Ref<GameObject> _fatigueBar;
    Ref<SliderWidget> _fatigueSlider;
    Ref<Text> _fatigueText;
    Ref<Image> _fatigueIcon;

    Ref<GameObject> _availabilityBar;
    Ref<Text> _availabilityText;
    Ref<GameObject> _durationWidget;
    Ref<Bar> _durationSlider;
    Ref<Text> _timeLabel;
    Color _availableColor;
    Color _competingColor;

    Ref<GraduateController> _graduate;
    int _secondsShown = -1;
    bool _isGraduated = false;
};

/// That sheet over the whole of a menu, until a tap anywhere. It stands last in the menu's root, beside the
/// BottomSheet.
class StudentFullInfoScreenWidget : public BaseWidget
{
public:
    void Initialize(bool isGraduated);
    void Refresh(const StudentFullInfo& info) { _studentFullInfoWidget->Refresh(info); }
    /// The callback runs when the fade begins.
    void Show(std::function<void()> onShowCallback = nullptr);
    void Hide();
    /// Also while it fades. The back key should then hide it, and leave the menu open.
    bool IsShown() const { return object.IsSetActive(); }

    StudentFullInfoWidget& Sheet() const { return *_studentFullInfoWidget; }

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override { _studentFullInfoWidget->Initialize(_isGraduated); }
    void DisposeInternal() override { _studentFullInfoWidget->Dispose(); }
    void TickInternal(float deltaTime) override { _studentFullInfoWidget->Tick(deltaTime); }
    void SubscribeToEventsInternal() override;
    Tween NewFade();

    Ref<Button> _backgroundButton;
    Ref<StudentFullInfoWidget> _studentFullInfoWidget;
    CanvasGroup& _canvasGroup = object.Need<CanvasGroup>();
    Tween _fade;
    bool _isGraduated = false;
};
} // namespace Quendel
