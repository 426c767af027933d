#pragma once

#include "campus/people/TavrinPeopleModel.h"
#include "engine/data/OrderedMap.h"

namespace Quendel
{
/// Its times are unified; the steps of the student's graph write them.
struct StudentModel : TavrinPeopleModel
{
    static constexpr int NO_TIME = -1;

    using TavrinPeopleModel::TavrinPeopleModel;

    int CompletedAcademicYears = 0;
    bool HasFinished = false; // for good, even if a career becomes longer before the student has left
    bool GaveUp = false;
    bool NewStudent = false; // admitted, and not yet brought by the tram

    bool HasFoundProperClass = false;
    bool HasArrivedToClass = false;
    int StartClassTime = NO_TIME;

    bool HasArrivedToExtraZone = false;
    int StartExtraTime = NO_TIME;

    bool HasArrivedToFreeZone = false;
    int StartFreeTime = NO_TIME; // of what is not paid out yet

    bool AteOnCurrentSchedule = false;
};

struct StudentPersistentModel : TavrinPeoplePersistentModel
{
    int CompletedAcademicYears = 0;
    bool GaveUpStudies = false;
    OrderedMap<std::string, int> Stats = {}; // by the name of their eStatType; one that is missing is rolled anew
    OrderedMap<std::string, float> StatFractions = {}; // the part of a point that each has beyond those

    void Describe(Fields& fields);
};
} // namespace Quendel
