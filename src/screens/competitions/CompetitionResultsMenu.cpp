#include "screens/competitions/CompetitionResultsMenu.h"

#include "campus/competitions/CompetitionFactory.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "game-data/save/SaveService.h"
#include "screens/competitions/CompetitionWidgets.h"
#include "screens/competitions/CompetitionsMenu.h"
#include "screens/competitions/GraduateLists.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<CompetitionResultsMenu> competitionResultsMenu;

constexpr float CARD_WIDTH = 320; // three share the row, and a single one is no wider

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
    fields("competitorsWidget", _competitorsWidget);
    UI::DescribeColor(*this, fields, "moneyColor", _moneyColor);
    UI::DescribeColor(*this, fields, "noMoneyColor", _noMoneyColor);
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
    const std::string prizeKey = PrizeKey(maxPosition);
    const std::string place = " <b>" + ToLower(UI::Translate(*this, prizeKey + "_DESC")) + "</b>";
    _prizeDesc->SetText(
        hasPrize ? FormatText(UI::Translate(*this, "UI_PRIZE_DESC"), place) : UI::Translate(*this, "UI_NO_PRIZE_DESC"));
    _prizeLabel->SetLabel(hasPrize ? prizeKey : "UI_PRIZE");
    _rewardAmountLabel->SetText(MoneyText(*this, maxPrize));
    _rewardAmountLabel->SetColor(hasPrize ? _moneyColor : _noMoneyColor);
    _buttonLabel->SetLabel(hasPrize ? "UI_CLAIM" : "UI_ACCEPT");
    _claimButton->SetStyle(hasPrize ? "gold" : "primary");
}

void CompetitionsResultsMenuController::Inject(Container& container)
{
    container.Fill(_effectsService, _currencyService, _competitionSystem, _statistics, _save, _competitionsMenu);
}

void CompetitionsResultsMenuController::SetData(CompetitionController& competition)
{
    _competition = &competition;
    const std::vector<eStatType>& stats = competition.Model().mainStats;
    const std::vector<const GraduateController*> graduates = PlayerCompetitors();
    View().CompetitorsWidget().Clear();
    for (size_t i = 0; i < std::min(graduates.size(), stats.size()); ++i)
        View().CompetitorsWidget().AddCompetitor(*graduates[i], stats[i]).rect.SetWidth(CARD_WIDTH);
    View().SetData(competition.Model(), GetPrize(), GetPosition());
}

std::vector<const GraduateController*> CompetitionsResultsMenuController::PlayerCompetitors() const
{
    std::vector<const GraduateController*> graduates;
    for (const auto& [id, competitor] : _competition->Model().competitors)
        if (id.find(CompetitionFactory::CPU_COMPETITOR_ID) == id.npos)
            graduates.push_back(competitor.get());
    return graduates;
}

double CompetitionsResultsMenuController::GetPrize() const
{
    double best = 0;
    for (const GraduateController* graduate : PlayerCompetitors())
        best = std::max(best, _competition->GetPrizeForCompetitor(graduate->Model().ID));
    return best;
}

int CompetitionsResultsMenuController::GetPosition() const
{
    int best = NO_POSITION;
    for (const GraduateController* graduate : PlayerCompetitors())
        best = std::min(best, _competition->GetVirtualPosition(*graduate));
    return best;
}

void CompetitionsResultsMenuController::OnCompetitionRewardClaim()
{
    if (!_competition)
        return;
    _save->SaveAfter([this] {
        const double money = GetPrize();
        _competitionSystem->RemoveCompetition(_competition->Model().type, *_competition);
        _currencyService->AddMoney(money, "", eCurrencyConcept::Unknown);
        _statistics->SetCompetitionsWon(_statistics->GetCompetitionsWon() + 1);
        _statistics->AddMoneyWonInCompetitions(money);
    });
    ReturnToCompetitions();
    _effectsService->ShowMoneyExplosion();
}

void CompetitionsResultsMenuController::ReturnToCompetitions()
{
    HideMenu();
    _competitionsMenu->ShowMenu();
}
} // namespace Quendel
