/*
 * Describes people's static rows and saved state to the serializer, and turns people types into
 * names and row ids and back.
 */
#include "campus/people/TavrinPeopleModel.h"

#include "engine/data/EnumUtils.h"
#include "game-data/GameStaticModel.h"
#include "world/city/CitySystem.h"

namespace Quendel
{
const StaticSection<TavrinPeopleStaticModel> campusPeopleSection("people");

eTavrinPeopleType ToPeopleType(std::string_view name)
{
    return FindExactEnum<eTavrinPeopleType>(name).value_or(eTavrinPeopleType::Unknown);
}

void TavrinPeopleStaticModel::Describe(Fields& fields)
{
    PeopleStaticModel::Describe(fields);
    fields("initialAmount", initialAmount)("initialMoney", initialMoney)("hourlyMoney", hourlyMoney);
    fields("initialMaxAmount", initialMaxAmount)("visualSuffix", visualSuffix);
    fields("hiredFromWorkerMenu", hiredFromWorkerMenu);
}

void TavrinPeoplePersistentModel::Describe(Fields& fields)
{
    // The last zone is not saved, so after loading it is empty until a zone is associated.
    fields("visualId", visualId)("nameId", nameId)("associatedZoneId", associatedZoneId);
}

void PeopleTypeConversionService::Inject(Container& container)
{
    container.Fill(_cities);
}

std::string PeopleTypeConversionService::ConvertToStaticModelId(eTavrinPeopleType type) const
{
    // Answered before the city is asked for, so students need none loaded; all other types do.
    if (type == eTavrinPeopleType::Student)
        return "TAVRIN_STUDENT";
    return Ref<CityController>(_cities->CurrentLoadedCity())->CityCode() + "_" + ToUpper(NameOf(type));
}
} // namespace Quendel
