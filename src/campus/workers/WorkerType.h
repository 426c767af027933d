#pragma once

#include <string_view>
#include <vector>

namespace Quendel
{
enum class eTavrinPeopleType;

/// Named as the types of people are, but numbered differently.
enum class eWorkerType
{
    Unknown,
    Teacher,
    Chef,
    Janitor,
};

inline std::vector<std::string_view> Names(eWorkerType)
{
    return {"Unknown", "Teacher", "Chef", "Janitor"};
}

eTavrinPeopleType ToPeopleType(eWorkerType type);
/// Unknown for a student.
eWorkerType ToWorkerType(eTavrinPeopleType type);
} // namespace Quendel
