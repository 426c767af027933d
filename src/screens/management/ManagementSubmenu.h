#pragma once

#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class Button;
class CutOffMarkWidget;
class StudyDifficultyWidget;

/// The page with the admission mark and the difficulty. Their sliders only preview; the button applies both.
class ManagementSubmenu : public BaseWidget
{
public:
    /// Drops what was not applied.
    void Refresh();

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;

    void OnApplyChangesPressed();
    void CheckApplyChangesButtonActivation();

    Ref<CutOffMarkWidget> _cutOffMarkWidget;
    Ref<StudyDifficultyWidget> _studyDifficultyWidget;
    Ref<Button> _applyChangesButton;
};
} // namespace Quendel
