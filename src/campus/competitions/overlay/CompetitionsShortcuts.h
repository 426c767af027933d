#pragma once

#include "campus/competitions/CompetitionController.h"

namespace Quendel
{
class CompetitionFactory;
class GraduateSystem;
class PrestigeProvider;

/// What a developer presses to try the local competitions without playing for years.
class CompetitionsShortcuts : public Service
{
public:
    // Looks and names are drawn from 1 to one less than these.
    int availableVisuals = 43;
    int availableNames = 15;

    /// It runs for half a minute, and costs nothing in the end. Nothing happens without one, or if it has started.
    void StartFirstCompetitionWithGeneratedCompetitors();
    /// As many of twenty as fit.
    void CreateRandomGraduates();
    void ModifyCurrentCompetitionsEntryCost();
    /// Those with fewer get three main stats, and become cheap and short.
    void ModifyCurrentCompetitionStats();

private:
    void Inject(Container& container) override;
    std::vector<CompetitionController*> Locals() const;
    /// Its id ends in the two numbers.
    GraduatePtr AddGenerated(size_t first, size_t second, const std::vector<eStatType>& mainStats, float difficulty);

    CompetitionFactory* _factory = nullptr;
    CompetitionSystem* _competitionSystem = nullptr;
    PrestigeProvider* _prestigeProvider = nullptr;
    GraduateSystem* _graduateSystem = nullptr;
    CurrencyService* _currencyService = nullptr;
    Random* _random = nullptr;
};
} // namespace Quendel
