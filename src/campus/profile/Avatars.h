#pragma once

#include "campus/people/PeopleVisuals.h"

namespace Quendel
{
class GraduateController;
class DraftCandidateController;
class TavrinPeopleController;

/// Finds portraits. Each lookup gives none, with an error in the log, if there is no such row.
class AvatarService : public Service
{
public:
    const AvatarStaticModel* GetAvatarStaticModel(const TavrinPeopleController& person) const;
    const AvatarStaticModel* GetAvatarStaticModel(const DraftCandidateController& candidate) const;
    const AvatarStaticModel* GetAvatarStaticModel(const GraduateController& graduate, eStatType mainStat) const;
    /// For somebody who is not on the campus: a graduate is a Student.
    const AvatarStaticModel* GetStaticModel(
        eTavrinPeopleType type, eRarityType rarity, eStatType mainStat, int visualId) const;

private:
    void Inject(Container& container) override;

    GameStaticModel* _staticModel = nullptr;
    TavrinPeopleVisualPrefabsService* _visuals = nullptr;
};
} // namespace Quendel
