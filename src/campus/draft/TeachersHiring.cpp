/*
 * Turns an offer into a chance and draws whether the teacher accepts. The wage is weighed against
 * the candidate's Cache stat, and the campus's prestige against the candidate's own. MakeOffer and
 * GetHiringChance share one formula, so the chance shown is the one that decides.
 */
#include "campus/draft/TeachersHiring.h"

#include "campus/draft/DraftCandidate.h"
#include "campus/prestige/Prestige.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"

namespace Quendel
{
namespace
{
/// Half the share by which the one exceeds the other; 0 if it doesn't.
float Lead(int one, int other)
{
    // 60 against 40 is a ratio of 1.5 and gives 0.25. Zero against zero is NaN, which isn't above
    // 1, so it gives 0.
    const float ratio = static_cast<float>(one) / static_cast<float>(other);
    return ratio > 1 ? (ratio - 1) * 0.5f : 0;
}
} // namespace

float CalculateHiringChance(int offer, int askedSalary, int campusPrestige, int candidatePrestige)
{
    // Must come first: no campus prestige, however high, may make up for an offer of nothing.
    if (offer == 0)
        return 0;
    const float refusal = Lead(candidatePrestige, campusPrestige) * 1.6f + Lead(askedSalary, offer) * 1.4f;
    const float attraction = Lead(campusPrestige, candidatePrestige) * 0.4f + Lead(offer, askedSalary);
    return 1 - refusal + attraction;
}

void TeachersHiringSubsystem::Inject(Container& container)
{
    container.Fill(_prestige, _random, _statRows);
}

bool TeachersHiringSubsystem::MakeOffer(int offer, const DraftCandidateController& candidate)
{
    if (offer == 0)
        return false;
    const float chance = GetHiringChance(offer, candidate);
    return chance >= 1 || _random->Number() < chance;
}

float TeachersHiringSubsystem::GetHiringChance(int offer, const DraftCandidateController& candidate) const
{
    return CalculateHiringChance(offer, candidate.GetStat(eStatType::Cache), _prestige->GetCurrentPrestige(),
        candidate.GetStat(eStatType::Prestige));
}

StatModel TeachersHiringSubsystem::GetSalaryStat(int salary) const
{
    return {_statRows->FindStatStaticModel(TavrinStatStaticModelsService::STAT_SALARY_ID), salary};
}
} // namespace Quendel
