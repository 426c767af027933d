/*
 * Takes an applicant from the first roll of its stats to the answer to its one offer. Model holds
 * what is passed on to the staff when it is hired, while the offer fields record the outcome,
 * which MakeOffer saves. Rolls, hiring chances and free desks come from services that are looked
 * up with each call, so the container has to outlive the candidate.
 */
#include "campus/draft/DraftCandidate.h"

#include "campus/admission/StatsGenerator.h"
#include "campus/draft/TeachersHiring.h"
#include "campus/people/PeopleVisuals.h"
#include "campus/stats/PeopleStatsGenerators.h"
#include "campus/stats/Subjects.h"
#include "campus/workers/WorkersSystem.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "game-data/save/SaveService.h"

namespace Quendel
{
DraftCandidateController::DraftCandidateController(
    Container& services, eTavrinPeopleType type, const std::string& generatorType, std::optional<StatModels> stats)
    : type(type),
      generatorType(generatorType.empty() ? TeacherStatsGenerator::DEFAULT_TYPE : generatorType),
      _services(services)
{
    if (stats)
        Model.Stats = std::move(*stats);
    else
        Reroll();
    // Needs the stats in place, since rarity and main stat are both read from them.
    Model.visualId = services.Get<TavrinPeopleVisualPrefabsService>().SelectRandomPrefabSuffix(
        eTavrinPeopleType::Teacher, Rarity(), GetMainStat());
    Model.nameId = GenerateRandomName();
}

void DraftCandidateController::Reroll(const std::string& otherGeneratorType)
{
    // Replaces the stats alone; look and name stay as they were drawn, even if the rarity or the
    // best subject changes.
    Model.Stats = _services.Get<StatsGeneratorService>().GenerateStats(
        type, otherGeneratorType.empty() ? generatorType : otherGeneratorType);
}

int DraftCandidateController::GenerateRandomName() const
{
    return _services.Get<Random>().Integer(1, TavrinPeopleModel::MAX_NAMES);
}

float DraftCandidateController::GetHiringChance(int offer) const
{
    return _services.Get<TeachersHiringSubsystem>().GetHiringChance(offer, *this);
}

bool DraftCandidateController::AwaitsOffer() const
{
    return !offerReceived && !_services.Get<WorkersSystem>().IsWorkersCountAtMax(ToWorkerType(type));
}

bool DraftCandidateController::MakeOffer(int offer)
{
    if (!AwaitsOffer())
        return false;
    // Set before the answer is known, so that a refusal uses up the offer too, and a second call
    // stops at the check above.
    offerReceived = true;
    offerReceivedAmount = offer;
    auto& hiring = _services.Get<TeachersHiringSubsystem>();
    hired = hiring.MakeOffer(offer, *this);
    if (hired)
    {
        // Overwrites the wage that it asked for before the stats go to Hire, so the worker starts
        // on the one offered.
        Model.Stats[TavrinStatStaticModelsService::STAT_SALARY_ID] = hiring.GetSalaryStat(offer);
        _services.Get<WorkersSystem>().Hire(ToWorkerType(type), Model.Stats, Model.visualId, Model.nameId);
    }
    _services.Get<SaveService>().Save();
    return hired;
}

int DraftCandidateController::GetStat(eStatType stat) const
{
    const StatModel* found = Model.Stats.Find(ToStringLower(stat));
    return found ? found->value : 0;
}

eStatType DraftCandidateController::GetMainStat() const
{
    return BestSubject([this](eStatType stat) { return GetStat(stat); });
}

eStatType DraftCandidateController::GetMainAcademicStat() const
{
    // Collected in the order of the stats, which is what settles a tie.
    std::vector<eStatType> own;
    for (const auto& [id, stat] : Model.Stats)
        own.push_back(ToStat(id));
    return BestSubject([this](eStatType stat) { return GetStat(stat); }, own);
}
} // namespace Quendel
