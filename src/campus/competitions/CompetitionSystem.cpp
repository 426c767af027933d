/*
 * Holds the competitions and carries them from creation to removal, raising events along the way.
 * New ones enter through AddCompetition, which applies the cap, and leave through
 * RemoveCompetition, which lets the competitors go first; Collect and the clearing of unused ones
 * both use it. Queries hand out raw pointers to the owned objects, so a pointer is good only until
 * its competition is removed.
 */
#include "campus/competitions/CompetitionSystem.h"

#include "campus/competitions/CompetitionFactory.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "game-data/save/SaveService.h"

#include <algorithm>

namespace Quendel
{
void CompetitionSystem::Inject(Container& container)
{
    container.Fill(_factory, _purse, _graduates, _random, _save, _statistics);
}

void CompetitionSystem::Awake()
{
    // A graduate marked to go with its competition is taken off the campus as soon as it leaves
    // one; the others stay.
    onCompetitorLeaves.Call(this, [this](const CompetitionController&, const GraduateController& graduate) {
        if (graduate.Model().RemoveWhenLeavesCompetition)
            _graduates->Remove(graduate.Model().ID);
    });
}

std::vector<CompetitionController*> CompetitionSystem::Competitions() const
{
    std::vector<CompetitionController*> all;
    for (const auto& [type, competitions] : _competitions)
        for (const auto& competition : competitions)
            all.push_back(competition.get());
    return all;
}

std::vector<CompetitionController*> CompetitionSystem::CompetitionsByType(eCompetitionType type) const
{
    std::vector<CompetitionController*> all = Competitions();
    std::erase_if(all, [type](const CompetitionController* competition) { return competition->Model().type != type; });
    return all;
}

CompetitionController* CompetitionSystem::FindFirstContest() const
{
    const auto isFree = [](const auto& entry) { return !entry.second->Model().competition; };
    const auto freeGraduates = std::ranges::count_if(_graduates->Graduates(), isFree);
    std::vector<CompetitionController*> contests = CompetitionsByType(eCompetitionType::local);
    // Contests that need more graduates than are free drop out too: one with three main stats is
    // no use while only two graduates are without a competition.
    std::erase_if(contests, [&](const CompetitionController* contest) {
        return contest->HasStarted() || !contest->CanAffordCompetition() ||
            contest->Model().DifficultyLevel() == eDifficulty::very_high ||
            std::ssize(contest->Model().mainStats) > freeGraduates;
    });
    // Pairs compare the flag first, and false sorts before true, so a medium contest of duration
    // 600 beats a harder one of 60. Duration decides only between contests with the same flag, and
    // of equal ones the earliest wins.
    const auto rank = [](const CompetitionController* contest) {
        return std::pair(contest->Model().DifficultyLevel() > eDifficulty::medium, contest->Model().duration);
    };
    return contests.empty() ? nullptr : std::ranges::min(contests, {}, rank);
}

std::vector<eCompetitionType> CompetitionSystem::ClientGeneratedCompetitionTypes() const
{
    return _factory->GetClientGeneratedCompetitionTypes();
}

int CompetitionSystem::GetCompetitionsCapForType(eCompetitionType type) const
{
    return _factory->CompetitionCap(type);
}

bool CompetitionSystem::CanAddCompetition(eCompetitionType type) const
{
    // An entry stays in the map when its last competition is removed, so from then on the cap
    // applies even to an empty type.
    const auto* competitions = _competitions.Find(type);
    return !competitions || std::ssize(*competitions) < GetCompetitionsCapForType(type);
}

bool CompetitionSystem::AddCompetition(std::unique_ptr<CompetitionController> competition)
{
    const eCompetitionType type = competition->Model().type;
    if (!CanAddCompetition(type))
    {
        competition->PopAllCompetitors();
        return false;
    }
    _competitions[type].push_back(std::move(competition));
    return true;
}

CompetitionController* CompetitionSystem::CreateCompetition(eCompetitionType type)
{
    // Lengths that the type already holds are struck out, started competitions included: with a
    // Short and a Long one present, only Mid is left to pick.
    std::vector missing{eDurationType::Short, eDurationType::Mid, eDurationType::Long};
    for (const CompetitionController* existing : CompetitionsByType(type))
        std::erase(missing, _factory->GetDurationType(type, existing->Model().duration));
    if (!CanAddCompetition(type) || missing.empty())
        return nullptr;

    std::unique_ptr<CompetitionController> made = _factory->Create(type, _random->Pick(missing));
    // Taken before ownership moves on. If the competition is refused, it is destroyed and the Ref
    // reads as null, which is then what the caller gets. The same goes for one that a listener
    // removes while it hears of the creation.
    const Ref<CompetitionController> competition = made.get();
    if (made && AddCompetition(std::move(made)))
        onCompetitionCreated(*competition);
    return competition;
}

bool CompetitionSystem::RemoveCompetition(eCompetitionType type, CompetitionController& competition)
{
    // Compares addresses, so a competition passed with the wrong type isn't found, and nothing
    // changes.
    if (std::ranges::count(CompetitionsByType(type), &competition) == 0)
        return false;
    // Has to precede the erase, which destroys the competition. The caller's reference is dead
    // from there on, also for those who listen to onCompetitionRemoved.
    competition.PopAllCompetitors();
    std::erase_if(_competitions[type], [&](const auto& held) { return held.get() == &competition; });
    onCompetitionRemoved();
    return true;
}

bool CompetitionSystem::Collect(CompetitionController& competition)
{
    if (!competition.HasFinished())
        return false;
    _save->SaveAfter([&] {
        // Read before the removal, which lets the competitors go and destroys the competition.
        const double prize = competition.OwnPrize();
        RemoveCompetition(competition.Model().type, competition);
        _purse->AddMoney(prize, "", eCurrencyConcept::Unknown);
        _statistics->SetCompetitionsWon(_statistics->GetCompetitionsWon() + 1);
        _statistics->AddMoneyWonInCompetitions(prize);
    });
    return true;
}

void CompetitionSystem::RefreshCompetitions()
{
    const std::vector<CompetitionController*> all = Competitions();
    // A listener may remove competitions while this loop runs, for instance by collecting one.
    // Their Refs turn null and are skipped, where raw pointers would dangle.
    for (const auto& competition : std::vector<Ref<CompetitionController>>(all.begin(), all.end()))
        if (competition && competition->HasFinished())
            onCompetitionFinished(*competition);
}

void CompetitionSystem::TryRemoveUnusedLocalCompetitions()
{
    // CompetitionsByType returns a vector of its own, so erasing from the stored one doesn't
    // disturb the loop.
    for (CompetitionController* competition : CompetitionsByType(eCompetitionType::local))
        if (!competition->HasStarted() && !competition->PreventDelete)
            RemoveCompetition(eCompetitionType::local, *competition);
}
} // namespace Quendel
