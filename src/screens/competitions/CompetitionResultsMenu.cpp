/*
 * Shows how the player's graduates did in a finished competition and lets the prize be collected.
 * The controller's SetData lays out one card for each graduate, then has the view fill in texts,
 * colours and prize. Whether there is a prize, meaning more than 0, decides nearly all that
 * differs on the screen. The claim button goes through Collect and leaves only if that succeeds;
 * the close button leaves without collecting.
 */
#include "screens/competitions/CompetitionResultsMenu.h"

#include "campus/competitions/CompetitionSystem.h"
#include "core-runtime/audio/Sounds.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/competitions/CompetitionWidgets.h"
#include "screens/competitions/CompetitionsMenu.h"
#include "screens/competitions/GraduateLists.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "screens/widgets/VaultNote.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<CompetitionResultsMenu> competitionResultsMenu;

constexpr float CARD_WIDTH = 320; // three share the row, and a single one is no wider

// Turns a position counted from 0 into a text key: 0 gives "UI_FIRST_PRIZE", 3 and beyond
// "UI_FOURTH_PRIZE". A negative position becomes a huge number in the unsigned comparison and so
// ends at the fourth too.
std::string PrizeKey(int position)
{
    constexpr std::array places{"FIRST", "SECOND", "THIRD", "FOURTH"};
    return std::string("UI_") + places[std::min<size_t>(position, places.size() - 1)] + "_PRIZE";
}
} // namespace

void CompetitionResultsMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("claimButton", _claimButton)("buttonLabel", _buttonLabel)("titleLabel", _titleLabel);
    fields("difficultyLabel", _difficultyLabel)("durationLabel", _durationLabel);
    fields("prizeDesc", _prizeDesc)("prizeLabel", _prizeLabel)("rewardAmountLabel", _rewardAmountLabel);
    fields("competitorsWidget", _competitorsWidget)("picture", _picture)("prizePanel", _prizePanel);
    fields("vaultNote", _vaultNote);
    UI::DescribeColor(*this, fields, "moneyColor", _moneyColor);
    UI::DescribeColor(*this, fields, "noMoneyColor", _noMoneyColor);
    UI::DescribeColor(*this, fields, "prizeColor", _prizeColor);
    UI::DescribeColor(*this, fields, "noPrizeColor", _noPrizeColor);
}

void CompetitionResultsMenu::SubscribeToEventsInternal()
{
    Listen(_claimButton->onClick, &Controller(), &CompetitionsResultsMenuController::OnCompetitionRewardClaim);
}

void CompetitionResultsMenu::OnCloseButtonClicked()
{
    Controller().ReturnToCompetitions();
}

void CompetitionResultsMenu::SetData(const CompetitionModel& competition, double maxPrize, int maxPosition)
{
    _titleLabel->SetText(CompetitionTexts::Title(*this, competition));
    _difficultyLabel->SetText(CompetitionTexts::Difficulty(*this, competition));
    _durationLabel->SetText(UI::ShortTime(*this, competition.duration, 2));

    const bool hasPrize = maxPrize > 0;
    _picture->object.SetActive(hasPrize);
    _picture->SetData(competition);
    _prizePanel->SetColor(hasPrize ? _prizeColor : _noPrizeColor);
    const std::string prizeKey = PrizeKey(maxPosition);
    // The place is a text of its own, set into the sentence. Position 1 looks up
    // "UI_SECOND_PRIZE_DESC", which goes in lower case and bold into "UI_PRIZE_DESC".
    const std::string place = " <b>" + ToLower(UI::Translate(*this, prizeKey + "_DESC")) + "</b>";
    _prizeDesc->SetText(
        hasPrize ? FormatText(UI::Translate(*this, "UI_PRIZE_DESC"), place) : UI::Translate(*this, "UI_NO_PRIZE_DESC"));
    // Without a prize the position is left out of the texts, and the neutral key is used.
    _prizeLabel->SetLabel(hasPrize ? prizeKey : "UI_PRIZE");
    _rewardAmountLabel->SetText(MoneyText(*this, maxPrize));
    _rewardAmountLabel->SetColor(hasPrize ? _moneyColor : _noMoneyColor);
    _vaultNote->SetReward(maxPrize);
    _buttonLabel->SetLabel(hasPrize ? "UI_CLAIM" : "UI_ACCEPT");
    _claimButton->SetStyle(hasPrize ? "gold" : "primary");
}

void CompetitionsResultsMenuController::Inject(Container& container)
{
    container.Fill(_effectsService, _competitionSystem, _competitionsMenu);
}

void CompetitionsResultsMenuController::SetData(CompetitionController& competition)
{
    _competition = &competition;
    const std::vector<eStatType>& stats = competition.Model().mainStats;
    const std::vector<const GraduateController*> graduates = competition.OwnCompetitors();
    // Cards of the competition shown before would otherwise stay beside the new ones.
    View().CompetitorsWidget().Clear();
    // Graduate and stat belong together by index. The shorter list sets the end, so two graduates
    // and three stats give two cards.
    for (size_t i = 0; i < std::min(graduates.size(), stats.size()); ++i)
        View().CompetitorsWidget().AddCompetitor(*graduates[i], stats[i]).rect.SetWidth(CARD_WIDTH);
    View().SetData(competition.Model(), competition.OwnPrize(), competition.OwnPosition());
}

void CompetitionsResultsMenuController::PostShow()
{
    // Confetti is for a first place that also brings money. It waits until the menu is up.
    if (_competition && _competition->OwnPrize() > 0 && _competition->OwnPosition() == 0)
        _effectsService->ShowConfetti(Sounds::EvolutionStinger);
}

void CompetitionsResultsMenuController::OnCompetitionRewardClaim()
{
    // Asked before Collect, so that the answer does not depend on what collecting changes in the
    // competition.
    const bool hasPrize = _competition && _competition->OwnPrize() > 0;
    // A refused claim leaves the menu open and plays no effects.
    if (!_competition || !_competitionSystem->Collect(*_competition))
        return;
    // The competitions are brought back first, so the effects start after the change of menus.
    ReturnToCompetitions();
    _effectsService->ShowMoneyExplosion();
    if (hasPrize)
        _effectsService->RefreshMoneyAnimated(vec2(0));
}

void CompetitionsResultsMenuController::ReturnToCompetitions()
{
    HideMenu();
    _competitionsMenu->ShowMenu();
}
} // namespace Quendel
