#pragma once

#include "campus/stats/StatModel.h"

namespace Quendel
{
class DraftCandidateController;
class PrestigeProvider;
class Random;

/// Decides whether a teacher takes the wage that the player offers.
class TeachersHiringSubsystem : public Service
{
public:
    bool MakeOffer(int offer, const DraftCandidateController& candidate);
    float GetHiringChance(int offer, const DraftCandidateController& candidate) const;
    StatModel GetSalaryStat(int salary) const;

private:
    void Inject(Container& container) override;

    PrestigeProvider* _prestige = nullptr;
    Random* _random = nullptr;
    TavrinStatStaticModelsService* _statRows = nullptr;
};

/// 1 where the wage and the campus are just what the candidate expects. It may be below 0 and above 1, even infinitely.
float CalculateHiringChance(int offer, int askedSalary, int campusPrestige, int candidatePrestige);
} // namespace Quendel
