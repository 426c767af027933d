/*
 * Turns the competitions into their saved form and back. Of the competitors only the ids are
 * saved: on loading, graduates are looked up again and scored anew, and a local competition gets a
 * newly drawn rival. Numbers from the save are brought into range before a controller is built on
 * them. The graduates therefore have to be loaded before the competitions, or their ids find
 * nobody.
 */
#include "campus/competitions/CompetitionPersistence.h"

#include "campus/competitions/CompetitionFactory.h"
#include "campus/competitions/CompetitionService.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/graduates/GraduateSystem.h"
#include "engine/data/EnumUtils.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "server-client/ServerTimeController.h"

#include <algorithm>

namespace Quendel
{
namespace
{
// Far above what a game reaches, and low enough that no time, score or sum overflows.
constexpr int LONGEST_DURATION = 30 * 24 * 3600;
constexpr int HIGHEST_PRESTIGE = 1'000'000;
constexpr float HIGHEST_DIFFICULTY = 100;
constexpr double HIGHEST_AMOUNT = 1e15;

CompetitionPersistentModel Serialize(const CompetitionModel& model)
{
    // Filled by position, so the order here has to follow that of the fields in
    // CompetitionPersistentModel. The two empty lists are filled below.
    CompetitionPersistentModel saved{model.startTimestamp, model.endTimestamp, model.duration,
        std::string(NameOf(model.type)), {}, model.cost, model.prize, model.difficulty, model.userPrestige,
        model.competitorCap, {}, model.highScore};
    for (const eStatType stat : model.mainStats)
        saved.mainStats.emplace_back(NameOf(stat));
    for (const auto& [id, competitor] : model.competitors)
        saved.competitors.push_back(id);
    return saved;
}

CompetitionModel Deserialize(const CompetitionPersistentModel& saved)
{
    CompetitionModel model;
    model.startTimestamp = std::max(saved.startTimestamp, 0);
    model.endTimestamp = std::max(saved.endTimestamp, 0);
    // At least 1, because with a duration of 0 and both times at 0 HasStarted would take an open
    // competition for a running one.
    model.duration = std::clamp(saved.duration, 1, LONGEST_DURATION);
    // A save without a type is read as local. A name that the enum lacks becomes unknown, and
    // LoadCompetition drops it if no row has that key.
    model.type = saved.type.empty() ? eCompetitionType::local
                                    : FindEnum<eCompetitionType>(saved.type).value_or(eCompetitionType::unknown);
    for (const std::string& name : saved.mainStats)
        model.mainStats.push_back(ToStat(name));
    model.cost = std::clamp(saved.cost, 0., HIGHEST_AMOUNT);
    model.prize = std::clamp(saved.prize, 0., HIGHEST_AMOUNT);
    model.difficulty = std::clamp(saved.difficulty, 0.f, HIGHEST_DIFFICULTY);
    model.userPrestige = std::clamp(saved.userPrestige, 0, HIGHEST_PRESTIGE);
    // Leaves room for a rival and one graduate.
    model.competitorCap = std::max(saved.competitorCap, 2);
    model.highScore = std::max(saved.highScore, 0);
    return model;
}
} // namespace

void CompetitionPersistentModel::Describe(Fields& fields)
{
    fields("startTimestamp", startTimestamp)("endTimestamp", endTimestamp)("duration", duration)("type", type);
    fields("mainStats", mainStats)("cost", cost)("prize", prize)("difficulty", difficulty);
    fields("userPrestige", userPrestige)("competitorCap", competitorCap)("competitors", competitors);
    fields("highScore", highScore);
}

void CompetitionsPersistentModel::Describe(Fields& fields)
{
    fields("competitions", competitions)("lastGenerationTimestamp", lastGenerationTimestamp);
}

void CompetitionPersistentGeneratorService::Inject(Container& container)
{
    _services = &container;
    container.Fill(_system, _service, _factory, _graduates, _clock);
}

CompetitionsPersistentModel CompetitionPersistentGeneratorService::Save() const
{
    CompetitionsPersistentModel saved{{}, _service->LastGenerationTimestamp};
    for (const CompetitionController* competition : _system->Competitions())
        saved.competitions.push_back(Serialize(competition->Model()));
    return saved;
}

void CompetitionPersistentGeneratorService::Load(const CompetitionsPersistentModel& saved)
{
    // A time ahead of the clock is pulled back to now, and one below 0 is raised to 0.
    _service->LastGenerationTimestamp = std::max(std::min(saved.lastGenerationTimestamp, _clock->Time()), 0);
    for (const CompetitionPersistentModel& competition : saved.competitions)
        LoadCompetition(competition);
}

void CompetitionPersistentGeneratorService::LoadCompetition(const CompetitionPersistentModel& saved)
{
    const CompetitionModel model = Deserialize(saved);
    const CompetitionGeneratorStaticModel* row = _factory->GetGeneratorFor(model.type);
    if (!row || model.mainStats.empty() || !std::ranges::all_of(model.mainStats, IsAcademic))
        return LogWarning("#Save# A competition of an unknown type or subject was left out.");

    // The model is copied, not moved, since its type and high score are needed again below.
    auto competition = _services->Create<CompetitionController>(model, *row);
    CompetitionModel& times = competition->Model();
    // Concerns running competitions whose start lies ahead of the clock. With a start of 1000, an
    // end of 1600 and a clock at 900, both move by 100, to 900 and 1500. The distance between them
    // stays the duration, so HasStarted still holds.
    if (const int early = times.startTimestamp - _clock->Time(); competition->HasStarted() && early > 0)
    {
        times.startTimestamp -= early; // the clock was turned back
        times.endTimestamp -= early;
    }
    // The saved id of a rival matches no graduate and is passed over here. AddCompetitor also
    // turns away a graduate whom an earlier competition of the save has already taken.
    for (const std::string& id : saved.competitors)
        if (const GraduatePtr* graduate = _graduates->Graduates().Find(id))
            competition->AddCompetitor(*graduate);
    if (model.type == eCompetitionType::local)
        competition->AddCompetitor(_factory->GenerateCpuCompetitor(*competition));
    // AddCompetitor has just raised the high score from the present scores. For a running
    // competition the saved one takes its place, so that the tiers are measured against the same
    // mark as before. An open one keeps the new value.
    if (competition->HasStarted())
        competition->Model().highScore = model.highScore; // whatever the new rival would score
    // Handed over last, so that the system receives it with its times, competitors and high score
    // complete.
    _system->AddCompetition(std::move(competition));
}
} // namespace Quendel
