#pragma once

#include "campus/spins/TeacherSpins.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BackgroundParallax;
class FireTeacherPopupController;
class Image;
class StatElementWidget;
class TeacherController;
class TeacherGachaMenuController;
class TeacherInfoWidget;
class TeacherReveal;
class Text;

/// Reveals the teacher whom a spin has brought, and who is hired already. The player keeps them, or takes their tokens.
class TeacherGachaMenu : public MenuView<TeacherGachaMenuController>
{
public:
    /// `salaryReduction` is in percent.
    void SetData(TeacherController& teacher, eGachaRarity rarity, int tokens, int salaryReduction);

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;
    void PreShow() override;
    void PostHide() override;
    void TickInternal(float deltaTime) override;

    Ref<BackgroundParallax> _backgroundParallax;
    Ref<TeacherReveal> _reveal;
    Ref<TeacherInfoWidget> _teacherInfoWidget;
    Ref<StatElementWidget> _salaryStatElement;
    Ref<Text> _tokensAmountLabel;
    Ref<Image> _topBar;
    Ref<Image> _topGradient;
    Ref<Text> _topText;
    Ref<Text> _salaryReducedLabel;
    Ref<TavrinButton> _acceptButton;
    Ref<TavrinButton> _fireButton;
};

class TeacherGachaMenuController : public MenuController<TeacherGachaMenu>
{
public:
    /// Shows nothing if no teacher on the roster is that prize.
    void ShowMenu(eGachaRarity rarity, const TeacherGachaPrizeModel& prize);
    void OnAcceptButtonClicked() { HideMenu(); }
    void OnFireButtonClicked();

private:
    void Inject(Container& container) override;
    int SalaryReduction(const TeacherController& teacher, const std::string& generator) const;

    FireTeacherPopupController* _firePopup = nullptr;
    GameStaticModel* _staticModel = nullptr;
    WorkersSystem* _workersSystem = nullptr;
    Ref<TeacherController> _teacher;
};
} // namespace Quendel
