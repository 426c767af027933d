/*
 * Declares the results screen as a view and its controller. The controller holds the competition,
 * passes its data to the view and answers the view's buttons. The view keeps no competition of its
 * own, only the widgets and colours it paints with, so it must be filled again for each one shown.
 */
#pragma once

#include "engine/data/Color.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class CompetitionController;
class CompetitionPicture;
class CompetitionSystem;
class CompetitionsMenuController;
class CompetitionsResultsMenuController;
class CompetitorsListWidget;
class ResourcesEffectsService;
class VaultNote;
struct CompetitionModel;

/// Who took part in a finished competition, and the best prize among them.
class CompetitionResultsMenu : public MenuView<CompetitionsResultsMenuController>
{
public:
    /// `maxPosition` counts from 0.
    void SetData(const CompetitionModel& competition, double maxPrize, int maxPosition);
    // Lent to the controller, which clears the list and adds the cards itself; the view's SetData
    // leaves them alone.
    CompetitorsListWidget& CompetitorsWidget() const { return *_competitorsWidget; }

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void OnCloseButtonClicked() override;

    Ref<TavrinButton> _claimButton;
    Ref<Text> _buttonLabel;
    Ref<Text> _titleLabel;
    Ref<Text> _difficultyLabel;
    Ref<Text> _durationLabel;
    Ref<Text> _prizeDesc;
    Ref<Text> _prizeLabel;
    Ref<Text> _rewardAmountLabel;
    Ref<VaultNote> _vaultNote;
    Ref<CompetitorsListWidget> _competitorsWidget;
    Ref<CompetitionPicture> _picture; // only of a contest that was won
    Ref<Image> _prizePanel;
    Color _moneyColor;
    Color _noMoneyColor;
    Color _prizeColor;
    Color _noPrizeColor;
};

class CompetitionsResultsMenuController : public MenuController<CompetitionResultsMenu>
{
public:
    /// Before ShowMenu.
    void SetData(CompetitionController& competition);

    // Does nothing without a competition, or if it cannot be collected.
    void OnCompetitionRewardClaim();
    /// The prize waits.
    void ReturnToCompetitions();

private:
    void Inject(Container& container) override;
    void PostShow() override;

    ResourcesEffectsService* _effectsService = nullptr;
    CompetitionSystem* _competitionSystem = nullptr;
    CompetitionsMenuController* _competitionsMenu = nullptr;

    // Empty until SetData; PostShow and the claim both check for that.
    Ref<CompetitionController> _competition;
};
} // namespace Quendel
