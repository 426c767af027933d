/*
 * Puts a developer menu into the game editor, whose four buttons change the local competitions and
 * graduates of the running campus. The register component creates the menu when it starts and
 * hands it to GameEditor. A press then looks for the campus, builds a CompetitionsShortcuts from
 * its services and calls the chosen method on it. Changes are written straight into the live
 * competition models, and generated graduates come from AddGenerated.
 */
#include "campus/competitions/overlay/CompetitionsShortcuts.h"

#include "base-game/overlay/GameEditor.h"
#include "base-game/overlay/GameEditorUI.h"
#include "campus/city/CityView.h"
#include "campus/competitions/CompetitionFactory.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/prestige/Prestige.h"
#include "engine/data/Random.h"
#include "engine/objects/Scenes.h"

namespace Quendel
{
namespace
{
constexpr int SHORT_DURATION = 30;
constexpr double LOW_COST = 10;
constexpr auto subjects = GetAcademicStats();

/// The overlay outlives the campus, so it looks for that with each press.
class CompetitionsGameEditorMenu : public Service, public IGameEditorMenu
{
    void Inject(Container& container) override { container.Fill(_scenes); }
    std::string Name() const override { return "Contests"; }

    void DrawEditor() override
    {
        Offer("Start the first", &CompetitionsShortcuts::StartFirstCompetitionWithGeneratedCompetitors);
        Offer("Add graduates", &CompetitionsShortcuts::CreateRandomGraduates);
        Offer("Make them cheap", &CompetitionsShortcuts::ModifyCurrentCompetitionsEntryCost);
        Offer("Three subjects", &CompetitionsShortcuts::ModifyCurrentCompetitionStats);
    }

    // Takes a pointer to a member function, as the object to call it on is created only after the
    // press. Without a campus in the scene a press does nothing.
    void Offer(const std::string& text, void (CompetitionsShortcuts::*shortcut)())
    {
        if (!GameEditorUI::Button(text))
            return;
        if (const CityView* campus = _scenes->Root().FindBelow<CityView>())
            std::invoke(shortcut, campus->object.Services().Create<CompetitionsShortcuts>());
    }

    Scenes* _scenes = nullptr;
};

class CompetitionsShortcutsRegister : public Component
{
    void Start() override
    {
        object.Services().Get<GameEditor>().RegisterMenu(object.Services().Create<CompetitionsGameEditorMenu>());
    }
};

const Registered<CompetitionsShortcutsRegister> competitionsShortcutsRegister;
} // namespace

void CompetitionsShortcuts::Inject(Container& container)
{
    container.Fill(_factory, _competitionSystem, _prestigeProvider, _graduateSystem, _currencyService, _random);
}

std::vector<CompetitionController*> CompetitionsShortcuts::Locals() const
{
    return _competitionSystem->CompetitionsByType(eCompetitionType::local);
}

// Rolls stats from the local generator's row, at the current prestige and the given difficulty, so
// that row must exist. The numbers are joined without a separator: 12 and 0 give COMPETITOR_120.
// The graduate is returned whatever AddGraduate makes of it.
GraduatePtr CompetitionsShortcuts::AddGenerated(
    size_t first, size_t second, const std::vector<eStatType>& mainStats, float difficulty)
{
    const CompetitionGeneratorStaticModel& row = *_factory->GetGeneratorFor(eCompetitionType::local);
    const GraduatePtr graduate =
        GraduateSystem::CreateFromStats("COMPETITOR_" + std::to_string(first) + std::to_string(second),
            row.GenerateCpuCompetitorStats(*_random, _prestigeProvider->GetCurrentPrestige(), mainStats, difficulty));
    graduate->Model().visualId = _random->Integer(1, availableVisuals);
    graduate->Model().nameId = _random->Integer(1, availableNames);
    _graduateSystem->AddGraduate(graduate);
    return graduate;
}

void CompetitionsShortcuts::StartFirstCompetitionWithGeneratedCompetitors()
{
    if (Locals().empty() || Locals().front()->HasStarted())
        return;
    CompetitionController& competition = *Locals().front();
    CompetitionModel& model = competition.Model();
    model.cost = 50;
    model.duration = SHORT_DURATION;
    // Noted before the fee is credited, so that a failed start can be undone by the difference:
    // 200 becomes 250, and after three failures 50 is spent again. The new cost and duration stay
    // in either case.
    const double before = _currencyService->MoneyAmount();
    _currencyService->AddMoney(model.cost, "", eCurrencyConcept::Unknown);
    bool hasStarted = false;
    // Starting is tried after each added competitor, so no more are generated than it takes, and
    // three at most.
    for (size_t i = 0; i < 3 && !hasStarted; ++i)
    {
        competition.AddCompetitor(
            AddGenerated(_graduateSystem->Graduates().size(), i, model.mainStats, model.difficulty));
        hasStarted = competition.StartCompetition();
    }
    if (!hasStarted)
        std::ignore =
            _currencyService->SpendMoney(_currencyService->MoneyAmount() - before, "", eCurrencyConcept::Unknown);
}

void CompetitionsShortcuts::CreateRandomGraduates()
{
    // Read once, so the ids share their first number while the second counts up: with 5 graduates
    // they run from COMPETITOR_55 to COMPETITOR_524.
    const size_t before = _graduateSystem->Graduates().size();
    for (size_t i = 0; i < 20; ++i)
    {
        // Takes a run of leading subjects, at least the first one, so graduates with the same
        // count share the same main stats.
        const std::vector mainStats(subjects.begin(), subjects.begin() + _random->Integer(1, subjects.size()));
        AddGenerated(before, before + i, mainStats, static_cast<float>(_random->Number(0.8, 1.1)));
    }
}

void CompetitionsShortcuts::ModifyCurrentCompetitionsEntryCost()
{
    for (CompetitionController* competition : Locals())
        competition->Model().cost = LOW_COST;
}

void CompetitionsShortcuts::ModifyCurrentCompetitionStats()
{
    for (CompetitionController* competition : Locals())
    {
        CompetitionModel& model = competition->Model();
        // With three or more there is nothing to add, and cost and length stay untouched as well.
        if (model.mainStats.size() > 2)
            continue;
        std::vector others(subjects.begin(), subjects.end());
        // Struck from the pool, so that the draw can't bring back a stat that the competition
        // already had.
        for (const eStatType stat : model.mainStats)
            std::erase(others, stat);
        while (model.mainStats.size() <= 2)
            model.mainStats.push_back(TakeRandomStat(*_random, others));
        // Three main stats give a cap of 4.
        model.competitorCap = static_cast<int>(model.mainStats.size()) + 1;
        model.cost = LOW_COST;
        if (competition->HasStarted()) // or it would count as open again, with its graduates bound
            model.endTimestamp = model.startTimestamp + SHORT_DURATION;
        model.duration = SHORT_DURATION;
    }
}
} // namespace Quendel
