/*
 * Shows all research in rows of cards and keeps them up to date. The controller fills the rows
 * once, when it is initialised, and later only asks for refreshes; the view passes refresh,
 * filter, wheel and disposal on to each row. The chosen tab isn't stored here: it lives in which
 * cards are active.
 */
#include "screens/research/InvestigationMenu.h"

#include "campus/research/InvestigationSystem.h"
#include "screens/research/InvestigationWidgets.h"
#include "ui/buttons/TabulationButton.h"

namespace Quendel
{
const Registered<InvestigationMenu> investigationMenu;

void InvestigationMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("navigationWidget", _navigationWidget)("investigationRow", _investigationRows);
}

void InvestigationMenu::SetData(const InvestigationSystem& research)
{
    // Each row gets the full list and picks its own research by index.
    for (int index = 0; index < std::ssize(_investigationRows); ++index)
        _investigationRows[index]->SetData(index, research.Investigations());
}

void InvestigationMenu::DisposeInternal()
{
    for (InvestigationRowWidget* row : _investigationRows)
        row->Dispose();
}

void InvestigationMenu::SubscribeToEventsInternal()
{
    using enum eInvestigationType;
    for (const eInvestigationType type : {Studies, Economy, Employees})
        Listen(_navigationWidget->FilterButton(type).onSelected, [this, type](auto*) { ApplyFilter(type); });
}

void InvestigationMenu::PreShow()
{
    // Brings the cards up to date before they are seen, as refreshes on events are skipped while
    // the menu is hidden.
    Refresh(true);
    SelectInvestigationTab(eInvestigationType::Studies);
}

void InvestigationMenu::PostShow()
{
    object.Services().Get<UISystem>().HideMainMenu();
}

void InvestigationMenu::PreHide()
{
    object.Services().Get<UISystem>().ShowMainMenu();
}

void InvestigationMenu::OnWheel(float notches)
{
    for (InvestigationRowWidget* row : _investigationRows)
        row->OnWheel(notches);
}

void InvestigationMenu::Refresh(bool resetRectPos)
{
    for (InvestigationRowWidget* row : _investigationRows)
        row->Refresh(resetRectPos);
}

void InvestigationMenu::SelectInvestigationTab(eInvestigationType type)
{
    _navigationWidget->Select(type);
    // Called directly because Select tells nobody, so the listeners on the tabs wouldn't do it.
    ApplyFilter(type);
}

void InvestigationMenu::ApplyFilter(eInvestigationType filter)
{
    for (InvestigationRowWidget* row : _investigationRows)
        row->ApplyFilter(filter);
}

void InvestigationMenuController::Inject(Container& container)
{
    container.Fill(_investigationSystem);
}

void InvestigationMenuController::InitializeInternal()
{
    View().SetData(*_investigationSystem);
    // Passes false so that a row the player has scrolled stays where it is.
    const auto refresh = [this](const InvestigationController&) {
        if (View().IsVisible())
            View().Refresh(false);
    };
    _investigationSystem->onInvestigationStartedLeveling.Call(this, refresh);
    _investigationSystem->onInvestigationFinishedLeveling.Call(this, refresh);
}
} // namespace Quendel
