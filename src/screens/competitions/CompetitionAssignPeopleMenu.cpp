/*
 * Lets the player fill a competition's places with graduates and enter it. The controller keeps
 * the choices in a list that runs index for index with the competition's main stats; the view
 * draws them and sends taps back. A tap on a place stores its index and fades to the graduates, a
 * tap on a graduate fills that index and fades back. The competition itself hears of the choices
 * only through CanEnter and Enter. Changes in money or graduates while the menu is open come in as
 * events and redraw the affected part.
 */
#include "screens/competitions/CompetitionAssignPeopleMenu.h"

#include "campus/accounting/Accounting.h"
#include "campus/competitions/CompetitionController.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/money/MoneyUtils.h"
#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "screens/competitions/CompetitionWidgets.h"
#include "screens/competitions/CompetitionsMenu.h"
#include "screens/competitions/GraduateLists.h"
#include "screens/hud/TavrinHeader.h"
#include "screens/widgets/BuyButton.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<UnassignedCompetitorSlotWidget> unassignedCompetitorSlotWidget;
const Registered<CompetitionAssignPeopleMenu> competitionAssignPeopleMenu;

using EntryController = CompetitionAssignPeopleMenuController;
constexpr float PAGE_FADE_TIME = 0.2f, MONEY_ANIMATION_TIME = 0.5f;
} // namespace

void UnassignedCompetitorSlotWidget::Describe(Fields& fields)
{
    fields("button", _button)("backgroundImage", _backgroundImage)("outline", _outline);
    fields("statIcon", _statIcon)("statName", _statName)("assignLabel", _assignLabel);
}

void UnassignedCompetitorSlotWidget::SetData(eStatType stat)
{
    // All the colours hang on one stem, "career_" and the stat's name in lower case, so the theme
    // needs the "_soft", "_outline" and "_soft_font" entries for each stat used.
    const std::string career = "career_" + ToStringLower(stat);
    _backgroundImage->SetColor(theme.GetAssociatedColor(career + "_soft"));
    _outline->SetColor(theme.GetAssociatedColor(career + "_outline"));
    _statIcon->SetSprite("icon_knowledge_" + ToStringLower(stat) + "_white");
    _statName->SetText(CompetitionTexts::Subject(*this, stat));
    const Color ink = theme.GetAssociatedColor(career + "_soft_font");
    _statIcon->SetColor(ink);
    _statName->SetColor(ink);
    _assignLabel->SetColor(ink);
}

void CompetitionAssignPeopleMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("titleLabel", _titleLabel)("cancelButton", _cancelButton)("participateButton", _participateButton);
    fields("availableMoneyLabel", _availableMoneyLabel)("availableMoneySlider", _availableMoneySlider);
    fields("competitorsGroup", _competitorsGroup)("picture", _picture)("difficultyLabel", _difficultyLabel);
    fields("durationLabel", _durationLabel)("rewardAmountLabel", _rewardAmountLabel);
    fields("slots", _slotsPool)("competitorsWidget", _competitorsWidget);
    fields("statGroup", _statGroup)("currentStat", _currentStat)("graduatesList", _graduatesList);
}

void CompetitionAssignPeopleMenu::InitializeInternal()
{
    // The list asks the controller whom to leave out, so a graduate with a place here or in
    // another competition is reported as taken. The binding holds a plain pointer to the
    // controller.
    _graduatesList->isLeftOut = std::bind_front(&EntryController::IsTaken, &Controller());
    _graduatesList->Initialize();
}

void CompetitionAssignPeopleMenu::DisposeInternal()
{
    _graduatesList->Dispose();
}

void CompetitionAssignPeopleMenu::SubscribeToEventsInternal()
{
    Listen(_cancelButton->onClick, &Controller(), &EntryController::OnCancelButtonClicked);
    Listen(_participateButton->onClick, &Controller(), &EntryController::OnParticipateButtonClicked);
    Listen(_graduatesList->onGraduateSelected, &Controller(), &EntryController::OnGraduateSlotClicked);
}

void CompetitionAssignPeopleMenu::SetData(const CompetitionModel& competition)
{
    _titleLabel->SetText(CompetitionTexts::Title(*this, competition));
    _picture->SetData(competition);
    _difficultyLabel->SetText(CompetitionTexts::Difficulty(*this, competition));
    _durationLabel->SetText(UI::ShortTime(*this, competition.duration, 2));
    _rewardAmountLabel->SetText(MoneyText(*this, competition.prize));
    _participateButton->SetPrice(competition.cost);
    _graduatesList->ClearFilters();
    SetViewAsSelectingSlot();
    // Ends the fade that the line above began, so the menu opens on the places at once and not
    // halfway from the page left last.
    _pageFade.Complete();
}

// Builds the places anew from both lists. They are read with the same index, so `graduates` must
// be at least as long as `stats`; the controller's RefreshSlots sees to that.
void CompetitionAssignPeopleMenu::RefreshAllSlots(
    const std::vector<eStatType>& stats, const std::vector<GraduatePtr>& graduates)
{
    // The cards hang under the slots, so they are cleared before the slots go back to the pool.
    _competitorsWidget->Clear();
    _slotsPool.ReturnAll();
    for (size_t i = 0; i < stats.size(); ++i)
    {
        // A free place and the card on a filled one share this handler, so a tap on a card opens
        // the choice for that place again. The index is copied, since the loop variable is gone
        // when the tap comes.
        const auto choose = [this, i] { Controller().OnAssignSlotClicked(i); };
        UnassignedCompetitorSlotWidget& slot = _slotsPool.Take();
        slot.SetData(stats[i]);
        slot.SlotButton().onClick.Call(this, choose);
        slot.SlotButton().object.SetActive(!graduates[i]);
        if (!graduates[i])
            continue;
        StudentShortInfoWidget& card = _competitorsWidget->AddCompetitor(*graduates[i], stats[i]);
        card.object.SetParent(slot.object);
        card.ShowOutline(theme.GetAssociatedColor("career_" + ToStringLower(stats[i])), true);
        card.BoardButton().onClick.Call(this, choose);
    }
    RefreshParticipateButton();
}

void CompetitionAssignPeopleMenu::RefreshGraduatesList()
{
    _graduatesList->Refresh();
}

void CompetitionAssignPeopleMenu::RefreshParticipateButton()
{
    // TickInternal comes here too, so the button follows whatever CanEnter depends on, even
    // without an event.
    _participateButton->SetInteractable(Controller().CompetitionCanStart());
}

void CompetitionAssignPeopleMenu::SetViewAsSelectingGraduate(eStatType stat)
{
    _currentStat->SetStatType(stat);
    _graduatesList->SelectFilter(stat);
    ShowPage(*_statGroup, *_competitorsGroup);
}

void CompetitionAssignPeopleMenu::ShowPage(CanvasGroup& shown, CanvasGroup& hidden)
{
    // Neither takes a tap while they fade: a card and a place lie under the same finger.
    shown.blocksRaycasts = hidden.blocksRaycasts = false;
    shown.object.SetActive(true);
    // A fade still under way must go first. If the player turns back within its 0.2 seconds, its
    // callback would otherwise switch off the page that is now to be shown.
    _pageFade.Kill();
    _pageFade = UI::Sequence(*this)
                    .Append(TweenAlpha(shown, 1, PAGE_FADE_TIME))
                    .Join(TweenAlpha(hidden, 0, PAGE_FADE_TIME))
                    .AppendCallback([&shown, &hidden] {
                        shown.blocksRaycasts = true;
                        // The old page stays active until the fade is over, or it would vanish at
                        // once.
                        hidden.object.SetActive(false);
                    });
}

void CompetitionAssignPeopleMenu::UpdateAvailableMoney(double initialAmount, double finalAmount, double progress)
{
    // Two changes in quick succession would otherwise leave two counts driving the same label and
    // bar.
    _moneyCount.Kill();
    _moneyCount =
        UI::Sequence(*this)
            .Append(MoneyUtils::DOMoney(*_availableMoneyLabel, initialAmount, finalAmount, MONEY_ANIMATION_TIME))
            .Join(TweenValue(*_availableMoneySlider, static_cast<float>(progress), MONEY_ANIMATION_TIME));
}

void CompetitionAssignPeopleMenu::PreShow()
{
    // SetData has already started a count by way of ShowMoney. It is brought to its end here, so
    // the menu rises with the final amount.
    _moneyCount.Complete();
    Controller().HideHeader();
}

void CompetitionAssignPeopleMenu::OnCloseButtonClicked()
{
    // Closing acts as cancelling: from the graduates it leads back to the places, and only from
    // there out of the menu.
    Controller().OnCancelButtonClicked();
}

void EntryController::Inject(Container& container)
{
    container.Fill(_accounting, _graduateSystem, _currencyService, _header, _competitionsMenu);
}

void EntryController::SubscribeToEventsInternal()
{
    // The handlers drop what the events carry, because ShowMoney reads amount and capacity afresh.
    Listen(_currencyService->OnAmountAdded(), [this](auto&&...) { ShowMoney(); });
    Listen(_currencyService->OnAmountSpent(), [this](auto&&...) { ShowMoney(); });
    Listen(_accounting->onReportGenerated, [this](const AccountingReport&) { ShowMoney(); }); // the vault may grow
    Listen(_graduateSystem->onGraduatesChanged, this, &EntryController::OnGraduatesChanged);
}

void EntryController::SetData(CompetitionController& competition)
{
    _competition = &competition;
    competition.PreventDelete = true;
    _currentSlotAssigning.reset();
    // RefreshSlots only resizes the list and keeps what is in it, so choices from an earlier
    // competition would stay without this.
    _graduatesAssigned.clear();
    View().SetData(competition.Model());
    RefreshSlots();
    ShowMoney();
}

void EntryController::HideHeader()
{
    _header->Hide();
}

void EntryController::PreHide()
{
    _header->Show();
}

void EntryController::PostHide()
{
    // The menu may close with no competition set, hence the check. From here on
    // CompetitionCanStart answers false.
    if (CompetitionController* competition = std::exchange(_competition, nullptr))
        competition->PreventDelete = false;
    _graduatesAssigned.clear();
}

void EntryController::ShowMoney()
{
    const double amount = std::floor(_currencyService->MoneyAmount()); // as the header has it
    const double capacity = _currencyService->MaxCurrency();
    // The count runs from the amount shown last to the new one. The bar gets the filled share, 250
    // of 1000 giving 0.25; without any capacity it is shown full, which also avoids dividing by
    // zero.
    View().UpdateAvailableMoney(std::exchange(_shownMoney, amount), amount, capacity > 0 ? amount / capacity : 1);
}

// Fits the choices to the stats before the view reads both. If two places are filled and a third
// stat appears, the two stay and the third is empty.
void EntryController::RefreshSlots()
{
    const std::vector<eStatType>& stats = _competition->Model().mainStats;
    _graduatesAssigned.resize(stats.size()); // the developer's overlay can add subjects while this is open
    View().RefreshAllSlots(stats, _graduatesAssigned);
}

bool EntryController::CompetitionCanStart() const
{
    // The view asks on its ticks, so there may be no competition at that moment.
    return _competition && _competition->CanEnter(_graduatesAssigned);
}

bool EntryController::IsTaken(const GraduateController& graduate) const
{
    // Places are compared by the address of the graduate. An empty place holds null and so matches
    // nobody.
    return graduate.Model().competition || std::ranges::count(_graduatesAssigned, &graduate, &GraduatePtr::get) > 0;
}

/// A year may end while the player chooses. Who has left the campus with it must not be entered: no save would know it.
void EntryController::OnGraduatesChanged()
{
    for (GraduatePtr& graduate : _graduatesAssigned)
        if (graduate && !_graduateSystem->Graduates().contains(graduate->Model().ID))
            graduate = nullptr;
    RefreshSlots();
    View().RefreshGraduatesList();
}

void EntryController::OnAssignSlotClicked(size_t slotIndex)
{
    // A graduate already in the place stays there, and counts as taken, until another is chosen;
    // cancelling keeps him.
    _currentSlotAssigning = slotIndex;
    View().SetViewAsSelectingGraduate(_competition->Model().mainStats.at(slotIndex));
    onGraduateSlotSelected();
}

void EntryController::OnGraduateSlotClicked(const GraduatePtr& graduate)
{
    // After the first tap no place is waiting, so a second one does nothing. IsTaken keeps one
    // graduate from filling two places.
    if (!_currentSlotAssigning || IsTaken(*graduate))
        return;
    // Reads the waiting index and clears it in one step.
    _graduatesAssigned.at(*std::exchange(_currentSlotAssigning, std::nullopt)) = graduate;
    RefreshSlots();
    View().SetViewAsSelectingSlot();
    onGraduateSelected();
}

void EntryController::OnCancelButtonClicked()
{
    // What counts is whether a place was waiting, not which: index 0 also leads back to the
    // places.
    if (std::exchange(_currentSlotAssigning, std::nullopt))
        View().SetViewAsSelectingSlot();
    else
        ReturnToCompetitions();
}

void EntryController::OnParticipateButtonClicked()
{
    // If Enter refuses, the menu stays open with the choices as they were.
    if (_competition && _competition->Enter(_graduatesAssigned))
        ReturnToCompetitions();
}

void EntryController::ReturnToCompetitions()
{
    // Kept aside because PostHide clears the member once the menu closes. It is set after a cancel
    // too, so the player comes back to the same competition either way.
    const Ref<CompetitionController> entered = _competition;
    HideMenu();
    _competitionsMenu->ShowMenu();
    if (entered)
        _competitionsMenu->View().CurrentCompetitions().SelectCompetition(*entered);
}
} // namespace Quendel
