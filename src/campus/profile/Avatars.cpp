/*
 * Finds the avatar row that shows a staff member or student, a graduate or a draft candidate. The
 * public overloads that take a controller only gather type, rarity, main stat and visual id from
 * it; GetStaticModel joins these into a row id and searches the static data, so the form of that
 * id is settled in one place.
 */
#include "campus/profile/Avatars.h"

#include "campus/draft/DraftCandidate.h"
#include "campus/graduates/GraduateController.h"
#include "campus/people/TavrinPeopleController.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "game-data/GameStaticModel.h"

namespace Quendel
{
void AvatarService::Inject(Container& container)
{
    container.Fill(_staticModel, _visuals);
}

const AvatarStaticModel* AvatarService::GetAvatarStaticModel(const TavrinPeopleController& person) const
{
    const TavrinPeopleModel& model = person.Model();
    const auto [rarity, mainStat] = person.GetVisualKind();
    // A visualSuffix that parses as an integer wins over visualId; one that doesn't falls back to
    // it.
    const auto visualId = static_cast<int>(ParseInteger(model.row.visualSuffix).value_or(model.visualId));
    return GetStaticModel(model.peopleType, rarity, mainStat, visualId);
}

const AvatarStaticModel* AvatarService::GetAvatarStaticModel(
    const GraduateController& graduate, eStatType mainStat) const
{
    return GetStaticModel(eTavrinPeopleType::Student, eRarityType::Unknown, mainStat, graduate.Model().visualId);
}

const AvatarStaticModel* AvatarService::GetAvatarStaticModel(const DraftCandidateController& candidate) const
{
    return GetStaticModel(
        eTavrinPeopleType::Teacher, candidate.Rarity(), candidate.GetMainStat(), candidate.Model.visualId);
}

const AvatarStaticModel* AvatarService::GetStaticModel(
    eTavrinPeopleType type, eRarityType rarity, eStatType mainStat, int visualId) const
{
    // The visual id, padded to width 2, follows the prefix. Rows must be named in the same way, or
    // Find gives null and the error below lists the parts.
    const std::string id = _visuals->GetPeopleVisualPrefabPrefix(type, rarity, mainStat) + Padded(visualId, 2);
    const auto* avatar = _staticModel->All<AvatarStaticModel>().Find(id);
    if (!avatar)
        LogError("Avatar not found for person of type = " + std::string(NameOf(type)) +
            ", rarity = " + std::string(NameOf(rarity)) + " mainStat = " + std::string(NameOf(mainStat)) +
            ", visual = " + std::to_string(visualId));
    return avatar;
}
} // namespace Quendel
