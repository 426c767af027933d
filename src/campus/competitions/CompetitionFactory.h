#pragma once

#include "campus/competitions/CompetitionController.h"

namespace Quendel
{
class GameStaticModel;
class PrestigeProvider;
class ZonesSystem;

/// Draws new competitions, and the rival that each local one has.
class CompetitionFactory : public Service
{
public:
    static constexpr auto CPU_COMPETITOR_ID = "CPU_COMPETITOR_ID";

    /// None if the type has no row.
    const CompetitionGeneratorStaticModel* GetGeneratorFor(eCompetitionType type) const;
    int CompetitionCap(eCompetitionType type) const;
    eDurationType GetDurationType(eCompetitionType type, int duration) const;
    std::vector<eCompetitionType> GetClientGeneratedCompetitionTypes() const;
    /// The subjects of the built faculties, each once.
    std::vector<eStatType> AvailableAcademicStats() const;

    /// None without a row, or if it would have no main stat and so no place for the player.
    std::unique_ptr<CompetitionController> Create(eCompetitionType type, eDurationType durationType);
    /// It is none of the campus's graduates.
    GraduatePtr GenerateCpuCompetitor(const CompetitionController& competition);

private:
    void Inject(Container& container) override;

    Container* _services = nullptr;
    GameStaticModel* _staticModel = nullptr;
    PrestigeProvider* _prestige = nullptr;
    ZonesSystem* _zones = nullptr;
    Random* _random = nullptr;
};
} // namespace Quendel
