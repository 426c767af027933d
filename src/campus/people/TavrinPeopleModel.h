#pragma once

#include "world/people/PeopleController.h"

namespace Quendel
{
class CitySystem;

enum class eTavrinPeopleType
{
    Unknown,
    Student,
    Teacher,
    Janitor,
    Chef,
};

inline std::vector<std::string_view> Names(eTavrinPeopleType)
{
    return {"Unknown", "Student", "Teacher", "Janitor", "Chef"};
}

/// Unknown unless the text is exactly a type's name.
eTavrinPeopleType ToPeopleType(std::string_view name);

/// A row of the static data's "people" with all that the campus knows of it.
struct TavrinPeopleStaticModel : PeopleStaticModel
{
    int initialAmount = 0; // hired in a new game
    float initialMoney = 0; // the price of hiring one
    float hourlyMoney = 0;
    int initialMaxAmount = 0;
    std::string visualSuffix; // if given, all of the row have this look
    bool hiredFromWorkerMenu = false;

    void Describe(Fields& fields);
};

struct TavrinPeopleModel : PeopleModel
{
    /// Names are numbered from 1 to one less than this.
    static constexpr int MAX_NAMES = 20;

    TavrinPeopleModel(int id, const TavrinPeopleStaticModel& row)
        : PeopleModel(id, row), row(row), peopleType(ToPeopleType(row.type))
    {}

    const TavrinPeopleStaticModel& row;
    eTavrinPeopleType peopleType;
    int visualId = 0; // both are drawn when the person first enters the world
    int nameId = 0;
    std::string associatedZoneId;
    std::string lastAssociatedZoneId;
};

/// What is saved of every student and teacher.
struct TavrinPeoplePersistentModel
{
    int visualId = 0;
    int nameId = 0;
    std::string associatedZoneId;

    static TavrinPeoplePersistentModel Of(const TavrinPeopleModel& person)
    {
        return {person.visualId, person.nameId, person.associatedZoneId};
    }
    void Describe(Fields& fields);
};

class PeopleTypeConversionService : public Service
{
public:
    /// The row of such people in the loaded city: "C01_CHEF". Students have the same in every city.
    std::string ConvertToStaticModelId(eTavrinPeopleType type) const;

private:
    void Inject(Container& container) override;

    CitySystem* _cities = nullptr;
};
} // namespace Quendel
