#pragma once

#include "campus/people/StatPopups.h"
#include "campus/stats/Stats.h"

#include <map>
#include <memory>

namespace Quendel
{
class TavrinPeopleController;

/// What a student or a teacher knows, and how it feels.
class PeopleStatsSubController : public Referable
{
public:
    explicit PeopleStatsSubController(TavrinPeopleController& person);

    /// Every stat gets a value by chance.
    void Initialize();
    /// The values can still be read.
    void Dispose();

    int GetStat(eStatType type) const { return _stats->GetStatValue(type); }
    /// Its drift in a game hour, awake and asleep.
    float GetDeltaPerHourStat(eStatType type) const;
    float GetDeltaRegenerationPerHourStat(eStatType type) const;
    /// From 0 to 1.
    float GetEnergyValueNormalized() const;
    std::map<eStatType, int> GetAcademicStats() const;
    std::map<eStatType, int> GetAllStats() const;
    /// The mean of the six subjects.
    float GetAcademicMedian() const;
    /// Of several that are equally high, the first.
    eStatType GetHighestAcademitStat() const;

    void SetStat(eStatType type, int value) { _stats->SetStat(type, value); }
    /// With `show`, the change floats up over the person's head.
    void ModifyStat(eStatType type, int delta, bool show);
    /// A warning over its head, for motivation and energy only. Neither popup shows for somebody who is out of sight.
    void ShowStatLow(eStatType type);

    /// What a teacher's class gives in this stat; 0 for anybody else.
    int GetDeltaPointsForSubject(eStatType type) const;
    void OverrideStatAsTeacherStat(eStatType type, int value, int deltaPoints);

    bool IsRegenerating() const { return _stats->Regenerating; }
    void SetStatServiceRegenerating(bool regenerating) { _stats->Regenerating = regenerating; }
    void OnUnifiedTimeElapsed(int unifiedTime) { _stats->OnUnifiedTimeElapsed(unifiedTime); }
    TavrinStatsService& StatsService() const { return *_stats; }

private:
    std::map<eStatType, int> ValuesOf(const auto& types) const;

    TavrinPeopleController& _person;
    std::unique_ptr<TavrinStatsService> _stats;
    StatPopups _popups;
};
} // namespace Quendel
