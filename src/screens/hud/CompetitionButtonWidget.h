#pragma once

#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class CompetitionSystem;
class CompetitionsMenuController;
class GraduateSystem;
class Image;
class Text;

/// The button of the contests: gold while prizes wait, and away while the campus has no graduate.
class CompetitionButtonWidget : public BaseWidget
{
public:
    struct Counts
    {
        int graduates = 0;
        int finished = 0;
        int available = 0; // local ones that haven't started
    };

    void Refresh(const Counts& counts);

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;
    Counts Count() const;

    CompetitionSystem* _competitionSystem = nullptr;
    GraduateSystem* _graduateSystem = nullptr;
    CompetitionsMenuController* _menu = nullptr;
    Ref<Image> _buttonImage;
    Ref<Image> _iconImage;
    Ref<Image> _notificationImage;
    Ref<Text> _amountLabel;
};
} // namespace Quendel
