/*
 * Shows the local competitions and the graduates on two tabs, and sends a clicked competition on
 * to its entry or its result. Events of the systems reach the controller, which calls the view;
 * the view passes them to the sub menu whose tab is open and drops them for the other, which is
 * filled anew when its tab opens. Clicks travel the other way, from card to sub menu to view to
 * controller. The controller keeps no list of its own, but asks the competition system whenever it
 * needs a finished competition.
 */
#include "screens/competitions/CompetitionsMenu.h"

#include "campus/competitions/CompetitionService.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/graduates/GraduateSystem.h"
#include "engine/canvas/Text.h"
#include "screens/competitions/CompetitionAssignPeopleMenu.h"
#include "screens/competitions/CompetitionResultsMenu.h"
#include "screens/competitions/CompetitionWidgets.h"
#include "screens/competitions/GraduateLists.h"
#include "ui/UITools.h"
#include "ui/buttons/TabulationButton.h"

namespace Quendel
{
const Registered<CurrentCompetitionsSubMenu> currentCompetitionsSubMenu;
const Registered<CompetitionsMenu> competitionsMenu;

void CurrentCompetitionsSubMenu::Describe(Fields& fields)
{
    fields("refreshCompetitionsLabel", _refreshCompetitionsLabel)("carousel", _paginationScroll);
    fields("noCompetitionsNotification", _noCompetitionsNotification);
}

void CurrentCompetitionsSubMenu::InitializeInternal()
{
    object.Services().Fill(_competitionSystem, _competitionService);
    _widgetsPool = Pool<CompetitionWidget>(_paginationScroll->Content());
}

void CurrentCompetitionsSubMenu::Refresh()
{
    std::vector<CompetitionController*> competitions = _competitionSystem->CompetitionsByType(eCompetitionType::local);
    // Stable, so competitions of equal duration keep the system's order and their cards don't
    // change places through the sort.
    std::ranges::stable_sort(
        competitions, {}, [](const CompetitionController* competition) { return competition->Model().duration; });

    // The list refers to cards of the pool, so both are emptied together before cards are taken
    // again.
    _widgetsPool.ReturnAll();
    _widgets.clear();
    for (CompetitionController* competition : competitions)
    {
        CompetitionWidget& card = _widgetsPool.Take();
        card.Initialize();
        card.SetData(*competition);
        card.onCompetitionClicked.Call(this, [this](CompetitionController& clicked) { onCompetitionClicked(clicked); });
        // The position in this list serves as the card's index on the carousel, see
        // SelectCompetition.
        _widgets.emplace_back(&card);
    }
    _noCompetitionsNotification->SetActive(competitions.empty());
    _paginationScroll->Refresh();
    // RefreshTimer never computes -1, so this makes it write the label even if the seconds are the
    // same as before.
    _shownSeconds = -1;
    RefreshTimer();
}

void CurrentCompetitionsSubMenu::RefreshCompetitionWidget(const CompetitionController& competition)
{
    // Matches by address, so it must be the same controller object that Refresh gave to the card.
    for (CompetitionWidget* card : _widgets)
        if (card->Competition() == &competition)
            card->RefreshState();
}

void CurrentCompetitionsSubMenu::SelectCompetition(const CompetitionController& competition)
{
    // The projection compares each card's competition with the address sought; the distance from
    // the beginning is the carousel's index, 2 for the third card.
    const auto card = std::ranges::find(_widgets, &competition, &CompetitionWidget::Competition);
    _paginationScroll->Refresh(static_cast<int>(card - _widgets.begin()));
}

void CurrentCompetitionsSubMenu::TickInternal(float deltaTime)
{
    // The cards get their ticks from here, so their timers stand still while CompetitionsMenu
    // doesn't tick this sub menu.
    RefreshTimer();
    for (CompetitionWidget* card : _widgets)
        card->Tick(deltaTime);
}

void CurrentCompetitionsSubMenu::RefreshTimer()
{
    // An overdue generation counts as 0, which also keeps -1 free to mean that nothing is shown
    // yet.
    const int remaining = std::max(_competitionService->TimeRemainingForNextGeneration(), 0);
    // Stores the new value and compares the old one, so the text is built once a second and not
    // each tick: going from 90 to 89 writes it, the next tick at 89 doesn't.
    if (std::exchange(_shownSeconds, remaining) != remaining)
        _refreshCompetitionsLabel->SetText(UI::Translate(*this, "UI_NEXT_COMPETITION_GENERATION") +
            CompetitionTexts::FormatStringWithColor(*this, UI::ShortTime(*this, remaining, 2), "standard_menu_purple"));
}

void CompetitionsMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("resultButton", _resultButton);
    fields("competitionsTabButton", _competitionTabButton)("graduatesTabButton", _graduatesTabButton);
    fields("competitionsSubMenu", _competitionsSubMenu)("graduatesListSubMenu", _graduatesListSubMenu);
    fields("studentFullInfoScreenWidget", _studentFullInfoScreenWidget);
}

void CompetitionsMenu::InitializeInternal()
{
    _competitionsSubMenu->Initialize();
    _graduatesListSubMenu->Initialize();
    _studentFullInfoScreenWidget->Initialize(true);
}

void CompetitionsMenu::DisposeInternal()
{
    _competitionsSubMenu->Dispose();
    _graduatesListSubMenu->Dispose();
    _studentFullInfoScreenWidget->Dispose();
}

void CompetitionsMenu::SubscribeToEventsInternal()
{
    Listen(_resultButton->onClick, &Controller(), &CompetitionsMenuController::OnResultButtonClicked);
    // Filling a tab as it opens makes up for the updates that the Refresh methods below skip while
    // it is hidden.
    Listen(_competitionTabButton->onPreShowMenu, [this] { _competitionsSubMenu->Refresh(); });
    Listen(_graduatesTabButton->onPreShowMenu, [this] { _graduatesListSubMenu->Refresh(); });
    Listen(
        _competitionsSubMenu->onCompetitionClicked, &Controller(), &CompetitionsMenuController::OnCompetitionClicked);
    Listen(_graduatesListSubMenu->onGraduateSelected,
        [this](const GraduatePtr& graduate) { OnGraduatedSelected(*graduate); });
}

void CompetitionsMenu::TickInternal(float deltaTime)
{
    if (_competitionTabButton->IsSelected())
        _competitionsSubMenu->Tick(deltaTime);
    _studentFullInfoScreenWidget->Tick(deltaTime);
}

void CompetitionsMenu::RefreshCompetitions()
{
    // Asks about the other tab, so the competitions are also filled when neither tab is selected
    // yet.
    if (!_graduatesTabButton->IsSelected())
        _competitionsSubMenu->Refresh();
}

void CompetitionsMenu::RefreshCompetitionState(const CompetitionController& competition)
{
    if (!_graduatesTabButton->IsSelected())
        _competitionsSubMenu->RefreshCompetitionWidget(competition);
}

void CompetitionsMenu::RefreshGraduates()
{
    if (_graduatesTabButton->IsSelected())
        _graduatesListSubMenu->Refresh();
}

void CompetitionsMenu::SetResultButtonShown(bool shown)
{
    _resultButton->object.SetActive(shown);
}

void CompetitionsMenu::OnGraduatedSelected(GraduateController& graduate)
{
    // The sheet gets its graduate and its values before it shows, so it doesn't appear with those
    // of the graduate picked before.
    _studentFullInfoScreenWidget->Sheet().SetGraduate(graduate);
    _studentFullInfoScreenWidget->Refresh(FullInfoOf(*this, graduate));
    _studentFullInfoScreenWidget->Show();
}

void CompetitionsMenu::OnCloseButtonClicked()
{
    // With the sheet open, the first click closes just the sheet and the next one the menu.
    if (_studentFullInfoScreenWidget->IsShown())
        _studentFullInfoScreenWidget->Hide();
    else
        Controller().HideMenu();
}

void CompetitionsMenuController::Inject(Container& container)
{
    container.Fill(_competitionSystem, _graduateSystem, _entryMenu, _resultsMenu);
}

void CompetitionsMenuController::PreShow()
{
    // Both are called, but their tests on the graduates' tab exclude each other, so only the list
    // on show is rebuilt.
    View().RefreshCompetitions();
    View().RefreshGraduates();
    RefreshResultButton();
}

void CompetitionsMenuController::SubscribeToEventsInternal()
{
    CompetitionsMenu* view = &View();
    Listen(_competitionSystem->onCompetitionCreated, [view](auto&) { view->RefreshCompetitions(); });
    Listen(_competitionSystem->onCompetitionRemoved, view, &CompetitionsMenu::RefreshCompetitions);
    Listen(_competitionSystem->onCompetitionStarted, view, &CompetitionsMenu::RefreshCompetitionState);
    Listen(_competitionSystem->onCompetitionFinished, view, &CompetitionsMenu::RefreshCompetitionState);
    // A second listener to the same event: the one above redraws the card, this one brings up the
    // result button.
    Listen(_competitionSystem->onCompetitionFinished, [this](auto&) { RefreshResultButton(); });
    Listen(_graduateSystem->onGraduatesChanged, view, &CompetitionsMenu::RefreshGraduates);
}

CompetitionController* CompetitionsMenuController::FinishedCompetition() const
{
    // Searches in the system's order and not by duration, so the competition found needn't be the
    // leftmost finished card.
    const auto competitions = _competitionSystem->CompetitionsByType(eCompetitionType::local);
    const auto found = std::ranges::find_if(competitions, &CompetitionController::HasFinished);
    return found == competitions.end() ? nullptr : *found;
}

void CompetitionsMenuController::RefreshResultButton()
{
    // The pointer turns into a bool: no finished competition hides the button.
    View().SetResultButtonShown(FinishedCompetition());
}

void CompetitionsMenuController::OnResultButtonClicked()
{
    // Looks again at the time of the click instead of remembering what the button was shown for;
    // with none left, the click does nothing.
    if (CompetitionController* finished = FinishedCompetition())
        OnCompetitionClicked(*finished);
}

void CompetitionsMenuController::OnCompetitionClicked(CompetitionController& competition)
{
    // A competition that has started but not finished matches neither branch, so a click on it
    // leaves this menu open.
    if (competition.HasFinished())
    {
        HideMenu();
        // The data must be set before ShowMenu, so that the menu opens on this competition; the
        // entry menu below follows the same order.
        _resultsMenu->SetData(competition);
        _resultsMenu->ShowMenu();
    }
    else if (!competition.HasStarted())
    {
        HideMenu();
        _entryMenu->SetData(competition);
        _entryMenu->ShowMenu();
    }
}
} // namespace Quendel
