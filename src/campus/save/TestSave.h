#pragma once

#include "campus/save/ReadableSave.h"
#include "engine/platform/Files.h"

namespace Quendel
{
/// One of tests/saves/, for a test to start from. It may change any field first:
///
///     game.Start(TestSave("grown"));
///     game.Start(TestSave("grown").WithMoney(500).WithLevel("T_GYM", 1));
struct TestSave : GamePersistentModel
{
    explicit TestSave(const std::string& name)
        : GamePersistentModel(ReadSave(ContentFolder() + "/../tests/saves/" + name + ".json"))
    {}

    TavrinCityPersistentModel& City() { return cities[currentCityLevel]; }

    TestSave& WithMoney(double amount)
    {
        City().currency.amount = amount;
        return *this;
    }
    TestSave& WithLevel(const std::string& zoneId, int level)
    {
        City().zones[zoneId].level = level;
        return *this;
    }
    /// Its own students, over and over.
    TestSave& WithStudents(size_t count)
    {
        auto& students = City().peoplePersistentModel.studentPersistentModels;
        for (size_t i = 0; students.size() < count; ++i)
            students.push_back(students.at(i));
        students.resize(count);
        return *this;
    }
};
} // namespace Quendel
