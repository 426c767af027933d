#pragma once

#include "ui/widgets/BaseWidget.h"

#include <optional>

namespace Quendel
{
class Bar;
class BuildAdviceService;
class InvestigationSystem;
class Text;

/// The button of the research: how far the running one is, or else how many the player can pay.
class InvestigationButtonWidget : public BaseWidget
{
public:
    /// No progress: nothing is being researched.
    void SetData(int affordable, std::optional<float> progress);

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;
    std::optional<float> Progress() const;

    BuildAdviceService* _advice = nullptr;
    InvestigationSystem* _investigationSystem = nullptr;
    Ref<GameObject> _notificationGroup;
    Ref<Text> _notificationsAmountLabel;
    Ref<Bar> _progressBarSlider;
};
} // namespace Quendel
