#pragma once

#include "campus/graduates/GraduateController.h"
#include "engine/objects/Pool.h"
#include "ui/shell/TavrinMenu.h"

#include <optional>

namespace Quendel
{
class AccountingService;
class Bar;
class BuyButton;
class CompetitionAssignPeopleMenuController;
class CompetitionPicture;
class CompetitionStatWidget;
class CompetitionsMenuController;
class CompetitorsListWidget;
class CurrencyService;
class GraduateSystem;
class GraduatesListSubMenu;
class TavrinHeader;
struct CompetitionModel;

/// A free place in a competition, in the colours of its subject. The card of whoever takes it lies over it.
class UnassignedCompetitorSlotWidget : public UIComponent
{
public:
    void SetData(eStatType stat);
    TavrinButton& SlotButton() const { return *_button; }

private:
    void Describe(Fields& fields) override;

    Ref<TavrinButton> _button;
    Ref<Image> _backgroundImage;
    Ref<Image> _outline;
    Ref<Image> _statIcon;
    Ref<Text> _statName;
    Ref<Text> _assignLabel;
};

/// The entry to a competition. It has two pages: the places, one for each main stat, and the graduates to choose from
/// for one of them. Its own line of money stands in for the header.
class CompetitionAssignPeopleMenu : public MenuView<CompetitionAssignPeopleMenuController>
{
public:
    void SetData(const CompetitionModel& competition);
    /// One graduate, or none, for each stat.
    void RefreshAllSlots(const std::vector<eStatType>& stats, const std::vector<GraduatePtr>& graduates);
    void RefreshGraduatesList();
    void SetViewAsSelectingSlot() { ShowPage(*_competitorsGroup, *_statGroup); }
    void SetViewAsSelectingGraduate(eStatType stat);
    /// `progress` is how full the vault is, from 0 to 1.
    void UpdateAvailableMoney(double initialAmount, double finalAmount, double progress);

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;
    void TickInternal(float) override { RefreshParticipateButton(); }
    void PreShow() override;
    void OnCloseButtonClicked() override;

    void RefreshParticipateButton();
    void ShowPage(CanvasGroup& shown, CanvasGroup& hidden);

    Ref<Text> _titleLabel;
    Ref<TavrinButton> _cancelButton;
    Ref<BuyButton> _participateButton;
    Ref<Text> _availableMoneyLabel;
    Ref<Bar> _availableMoneySlider;

    Ref<CanvasGroup> _competitorsGroup;
    Ref<CompetitionPicture> _picture;
    Ref<Text> _difficultyLabel;
    Ref<Text> _durationLabel;
    Ref<Text> _rewardAmountLabel;
    Pool<UnassignedCompetitorSlotWidget> _slotsPool;
    Ref<CompetitorsListWidget> _competitorsWidget;

    Ref<CanvasGroup> _statGroup;
    Ref<CompetitionStatWidget> _currentStat;
    Ref<GraduatesListSubMenu> _graduatesList;

    Tween _pageFade;
    Tween _moneyCount;
};

/// The choices are only its own until the player takes part: no other way out binds a graduate or costs anything.
class CompetitionAssignPeopleMenuController : public MenuController<CompetitionAssignPeopleMenu>
{
public:
    // For the lessons.
    Event<> onGraduateSlotSelected;
    Event<> onGraduateSelected;

    /// Before ShowMenu. The competition is kept from the clean-up until the menu has closed.
    void SetData(CompetitionController& competition);

    /// None while the menu is closed.
    const CompetitionController* Competition() const { return _competition; }
    /// Every place is taken, and the money is there.
    bool CompetitionCanStart() const;
    /// It competes already, or has a place here.
    bool IsTaken(const GraduateController& graduate) const;

    void OnAssignSlotClicked(size_t slotIndex);
    void OnGraduateSlotClicked(const GraduatePtr& graduate);
    /// From the graduates back to the places, and from there back to the competitions.
    void OnCancelButtonClicked();
    void OnParticipateButtonClicked();
    /// As the menu rises. It comes back as the menu leaves.
    void HideHeader();

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;
    void PreHide() override;
    void PostHide() override;
    void RefreshSlots();
    void ShowMoney();
    void OnGraduatesChanged();
    void ReturnToCompetitions();

    AccountingService* _accounting = nullptr;
    GraduateSystem* _graduateSystem = nullptr;
    CurrencyService* _currencyService = nullptr;
    TavrinHeader* _header = nullptr;
    CompetitionsMenuController* _competitionsMenu = nullptr;

    Ref<CompetitionController> _competition;
    std::vector<GraduatePtr> _graduatesAssigned; // one for each main stat; none while its place is free
    std::optional<size_t> _currentSlotAssigning; // while the player chooses a graduate
    double _shownMoney = 0;
};
} // namespace Quendel
