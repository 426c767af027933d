#pragma once

#include "engine/data/Fields.h"

// When students give up, skip, doze and go to the gym. Each record is a file of content/settings/.
namespace Quendel
{
struct StudentSettings
{
    int GiveUpThreshold = 15; // of motivation
    float GiveUpMinProbability = 0; // each hour, just below the threshold
    float GiveUpMaxProbability = 0.05f; // and without any motivation

    void Describe(Fields& fields)
    {
        fields("GiveUpThreshold", GiveUpThreshold);
        fields("GiveUpMinProbability", GiveUpMinProbability)("GiveUpMaxProbability", GiveUpMaxProbability);
    }
};

struct ClassroomSettings
{
    float bathroomBreakProbability = 0; // after each class
    int timeInClassForTotalLearning = 0; // a unified duration
    int energyThreshold = 0; // below it a student may fall asleep
    float sleepInClassProbability = 0; // each minute
    int motivationThreshold = 0; // below it a student may skip
    float skipClassProbability = 0;

    void Describe(Fields& fields)
    {
        fields("bathroomBreakProbability", bathroomBreakProbability);
        fields("timeInClassForTotalLearning", timeInClassForTotalLearning);
        fields("energyThreshold", energyThreshold)("sleepInClassProbability", sleepInClassProbability);
        fields("motivationThreshold", motivationThreshold)("skipClassProbability", skipClassProbability);
    }
};

/// The gym is for those with more energy and less motivation than this.
struct FreeTimeSettings
{
    int energyThresholdForGym = 0;
    int motivationThresholdForGym = 0;

    void Describe(Fields& fields)
    {
        fields("energyThresholdForGym", energyThresholdForGym)("motivationThresholdForGym", motivationThresholdForGym);
    }
};

struct ExtracurricularSettings
{
    int motivationThreshold = 0; // below it a student doesn't go
    int timeForTotalLearning = 0; // a unified duration

    void Describe(Fields& fields)
    {
        fields("motivationThreshold", motivationThreshold)("timeForTotalLearning", timeForTotalLearning);
    }
};
} // namespace Quendel
