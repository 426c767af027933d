/*
 * Hands the request to the generator for that kind of person, together with the one number that
 * its roll depends on. Mark and prestige are read at each call, so a cut-off changed just before,
 * as GetAdmissions does for a trial, already counts.
 */
#include "campus/admission/StatsGenerator.h"

#include "campus/admission/Admission.h"
#include "campus/people/TavrinPeopleModel.h"
#include "campus/prestige/Prestige.h"
#include "campus/stats/PeopleStatsGenerators.h"
#include "engine/objects/Container.h"

namespace Quendel
{
void StatsGeneratorService::Inject(Container& container)
{
    container.Fill(_students, _teachers, _admission, _prestige);
}

StatModels StatsGeneratorService::GenerateStats(eTavrinPeopleType peopleType, std::string_view variant) const
{
    const auto typeOr = [&](std::string_view usual) { return variant.empty() ? usual : variant; };
    if (peopleType == eTavrinPeopleType::Student)
        return _students->GenerateStats(typeOr(StudentStatsGenerator::DEFAULT_TYPE), _admission->CutOff());
    if (peopleType == eTavrinPeopleType::Teacher)
        return _teachers->GenerateStats(typeOr(TeacherStatsGenerator::DEFAULT_TYPE), _prestige->GetCurrentPrestige());
    return {};
}
} // namespace Quendel
