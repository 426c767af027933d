#pragma once

#include "engine/objects/Pool.h"
#include "ui/shell/TavrinMenu.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class CompetitionAssignPeopleMenuController;
class CompetitionController;
class CompetitionService;
class CompetitionSystem;
class CompetitionWidget;
class CompetitionsMenuController;
class CompetitionsResultsMenuController;
class GraduateController;
class GraduateSystem;
class GraduatesListSubMenu;
class PaginationScroll;
class StudentFullInfoScreenWidget;
class TabulationButton;

/// The local competitions on a carousel, the shortest first, and the time until the next ones come.
class CurrentCompetitionsSubMenu : public BaseWidget
{
public:
    Event<CompetitionController&> onCompetitionClicked;

    /// The carousel returns to its first card.
    void Refresh();
    void RefreshCompetitionWidget(const CompetitionController& competition);
    /// Brings its card to the middle.
    void SelectCompetition(const CompetitionController& competition);

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void TickInternal(float deltaTime) override;
    void RefreshTimer();

    CompetitionSystem* _competitionSystem = nullptr;
    CompetitionService* _competitionService = nullptr;
    Ref<Text> _refreshCompetitionsLabel;
    Ref<PaginationScroll> _paginationScroll;
    Ref<GameObject> _noCompetitionsNotification;
    Pool<CompetitionWidget> _widgetsPool;
    std::vector<Ref<CompetitionWidget>> _widgets;
    int _shownSeconds = -1;
};

/// Two tabs: the competitions, and the graduates who could enter them. It reopens on the one that it showed last. While
/// a result waits, a golden button leads there from both.
class CompetitionsMenu : public MenuView<CompetitionsMenuController>
{
public:
    // Each does nothing while the other tab shows.
    void RefreshCompetitions();
    void RefreshCompetitionState(const CompetitionController& competition);
    void RefreshGraduates();
    void SetResultButtonShown(bool shown);
    CurrentCompetitionsSubMenu& CurrentCompetitions() const { return *_competitionsSubMenu; }

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;
    void TickInternal(float deltaTime) override;
    void OnCloseButtonClicked() override;
    void OnGraduatedSelected(GraduateController& graduate);

    Ref<TavrinButton> _resultButton;
    Ref<TabulationButton> _competitionTabButton;
    Ref<TabulationButton> _graduatesTabButton;
    Ref<CurrentCompetitionsSubMenu> _competitionsSubMenu;
    Ref<GraduatesListSubMenu> _graduatesListSubMenu;
    Ref<StudentFullInfoScreenWidget> _studentFullInfoScreenWidget;
};

class CompetitionsMenuController : public MenuController<CompetitionsMenu>
{
public:
    /// An open one leads to its entry, a finished one to its result.
    void OnCompetitionClicked(CompetitionController& competition);
    void OnResultButtonClicked();

private:
    void Inject(Container& container) override;
    void PreShow() override;
    void SubscribeToEventsInternal() override;
    /// The first whose result waits; may be none.
    CompetitionController* FinishedCompetition() const;
    void RefreshResultButton();

    CompetitionSystem* _competitionSystem = nullptr;
    GraduateSystem* _graduateSystem = nullptr;
    CompetitionAssignPeopleMenuController* _entryMenu = nullptr;
    CompetitionsResultsMenuController* _resultsMenu = nullptr;
};
} // namespace Quendel
