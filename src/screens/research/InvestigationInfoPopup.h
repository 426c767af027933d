#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class Bar;
class BuyButton;
class GemsPurchasePopupController;
class InvestigationController;
class InvestigationInfoPopupController;
class InvestigationSystem;

/// Says that a research is done or under way, or what it needs first. With nothing to say it is off.
class InvestigationRequirementsTab : public UIComponent
{
public:
    void Refresh(const InvestigationController& research);

private:
    void Describe(Fields& fields) override;

    Ref<GameObject> _completedTab;
    Ref<GameObject> _levelingTab;
    Ref<GameObject> _alertTab;
    Ref<Text> _description; // of the alert
};

/// One research: what it gives and takes, and the buttons that start it for money and finish it for gems.
class InvestigationInfoPopup : public MenuView<InvestigationInfoPopupController>
{
public:
    void SetData(InvestigationController& research);
    void Refresh();

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void OnGameMinuteElapsed(int) override { Refresh(); }
    void OnGemsSpendSuccess() override;
    void SetDescription();
    void OfferToComplete(int secondsLeft);
    void OfferToInvestigate();

    Ref<Text> _nameLabel;
    Ref<Text> _description;
    Ref<Image> _icon;
    Ref<GameObject> _timeGroup;
    Ref<Text> _timeLabel;
    Ref<Image> _notInvestigatedTab; // behind the time
    Ref<Bar> _progressBar;
    Ref<InvestigationRequirementsTab> _requirementsTab;
    Ref<CanvasGroup> _buttons;
    Ref<BuyButton> _investigateButton;
    Ref<BuyButton> _completeButton;
    Ref<Text> _shortfallLabel;
    std::string _availableTabSprite;
    std::string _notAvailableTabSprite;
    Color _completedColor;
    Color _levelingColor;

    Ref<InvestigationController> _investigationController;
};

class InvestigationInfoPopupController : public MenuController<InvestigationInfoPopup>
{
public:
    void ShowMenu(InvestigationController& research);

    /// While another runs it spends nothing, and offers to finish that one for gems.
    void OnInvestigateClick();
    void OnCompleteClick();
    /// What was paid for is finished already. Starts the research that waited for it.
    void OnGemsSpendSuccess();

private:
    void Inject(Container& container) override;
    void InitializeInternal() override;
    void Buy();

    GemsPurchasePopupController* _gemsPopup = nullptr;
    InvestigationSystem* _investigationSystem = nullptr;

    Ref<InvestigationController> _investigationController;
    bool _startCurrentInvestigation = false;
};
} // namespace Quendel
