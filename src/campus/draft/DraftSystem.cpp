/*
 * Creates the candidates of a type and owns them until that type is generated again or all are
 * replaced by a load. Others get plain pointers from GetCandidates and must fetch them anew after
 * either. InstallDraft binds the draft's services to the container.
 */
#include "campus/draft/DraftSystem.h"

#include "campus/draft/DraftPersistence.h"
#include "campus/draft/DraftService.h"
#include "campus/draft/TeachersHiring.h"
#include "campus/people/TavrinPeopleModel.h"
#include "engine/data/Fields.h"
#include "engine/objects/Container.h"

#include <set>

namespace Quendel
{
void DraftSettings::Describe(Fields& fields)
{
    fields("draftSalaryStepIncrease", draftSalaryStepIncrease);
}

void DraftSystem::GenerateCandidates(int amount, eTavrinPeopleType type, const std::string& generatorType)
{
    Candidates& candidates = _candidates[type];
    // Destroys the former controllers, and with them what earlier pointers refer to. An amount of
    // 0 leaves the list empty.
    candidates.clear();
    std::set<int> names; // nobody has a namesake, as long as there are others
    while (std::ssize(candidates) < amount)
    {
        const auto& candidate =
            candidates.emplace_back(std::make_unique<DraftCandidateController>(*_services, type, generatorType));
        // Draws again until the name is new. The second condition ends the search once MAX_NAMES -
        // 1 names are taken, or it would never stop: with MAX_NAMES at 4, a fourth candidate keeps
        // a repeated name.
        while (names.contains(candidate->Model.nameId) && std::ssize(names) < TavrinPeopleModel::MAX_NAMES - 1)
            candidate->Model.nameId = candidate->GenerateRandomName();
        names.insert(candidate->Model.nameId);
    }
}

std::vector<DraftCandidateController*> DraftSystem::GetCandidates(eTavrinPeopleType type) const
{
    std::vector<DraftCandidateController*> all;
    // Uses find because operator[] would add an empty list, which a const method can't do.
    if (const auto found = _candidates.find(type); found != _candidates.end())
        for (const auto& candidate : found->second)
            all.push_back(candidate.get());
    return all;
}

void InstallDraft(Container& container)
{
    container.Bind<DraftPersistentGeneratorService>();
    container.Bind<DraftSystem>();
    container.Bind<TavrinDraftService>();
    container.Bind<TeachersHiringSubsystem>();
}
} // namespace Quendel
