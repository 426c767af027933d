#pragma once

#include "campus/stats/StatModel.h"
#include "campus/stats/StatType.h"
#include "engine/objects/Event.h"

#include <algorithm>

namespace Quendel
{
class Random;
class StatsService;

/// One stat of one person.
class StatController
{
public:
    StatController(const StatModel& model, StatsService& owner) : _model(model), _owner(&owner) {}

    const StatModel& Model() const { return _model; }
    const std::string& ID() const { return _model.staticModel->id; }
    int Value() const { return _model.value; }
    int MaxValue() const { return _model.staticModel->maxValue; }
    /// 0 unless it is a teacher's stat.
    int DeltaPoints() const { return _model.deltaPoints.value_or(0); }
    // On the threshold itself it is neither.
    bool IsBelowThreshold() const { return Value() < _model.staticModel->alertThreshold; }
    bool IsAboveThreshold() const { return Value() > _model.staticModel->alertThreshold; }
    /// The part of a point, from 0 to 1, that it is above its value: only whole points show.
    float Fraction() const { return _fraction; }
    void SetFraction(float fraction) { _fraction = std::clamp(fraction, 0.f, 1.f); }

    /// Kept between 0 and the maximum. Only a step from one side of the threshold right to the other is told, so a
    /// drift by single points raises no alert.
    void SetValue(int64_t value);

private:
    friend class StatsService;
    friend class TavrinStatsService;

    void Drift(float hours, bool regenerating);

    StatModel _model;
    StatsService* _owner;
    float _fraction = 0;
};

/// The stats of one person, by id: one for each row of the table. They drift as the game's time passes.
class StatsService : public Service
{
public:
    Event<StatController&> onStatBelowThreshold;
    Event<StatController&> onStatAboveThreshold;

    bool Paused = false;
    bool Regenerating = false;

    /// With a negative time the drift begins at the first OnUnifiedTimeElapsed. Each value starts at the minimum or, if
    /// random, somewhere from there to just below its maximum.
    void Initialize(int currentUnifiedTime, int minInitialValue, bool random);
    void Dispose() { _stats.clear(); }

    std::vector<std::string> StatTypes() const;
    /// None if the id is absent.
    const StatController* Find(std::string_view id) const;
    StatController* Find(std::string_view id) { return const_cast<StatController*>(std::as_const(*this).Find(id)); }

    /// A time earlier than the last one lies on the next day.
    void OnUnifiedTimeElapsed(int unifiedTime);

private:
    void Inject(Container& container) override;

    TavrinStatStaticModelsService* _staticModels = nullptr;
    Random* _random = nullptr;
    std::vector<StatController> _stats;
    int _lastTime = -1;
};

/// The same by kind. Each person has one: `container.Create<TavrinStatsService>()`.
class TavrinStatsService : public StatsService
{
public:
    /// A stat that the table lacks is an error; it is none, its value is 0, and it can't be set.
    const StatController* GetStat(eStatType type) const;
    StatController* GetStat(eStatType type) { return const_cast<StatController*>(std::as_const(*this).GetStat(type)); }
    int GetStatValue(eStatType type) const;
    void SetStat(eStatType type, int value);
    void ModifyStat(eStatType type, int delta);

    /// Leaves a stat alone that isn't a teacher's.
    void SetStatDelta(eStatType type, int deltaPoints);
    /// Takes the model, made by TeacherStatModel, without telling of thresholds.
    void OverrideAsTeacherStat(eStatType type, const StatModel& model);

    static eStatType GetType(const StatController& stat) { return ToStat(stat.ID()); }
};

void InstallStats(Container& container);
} // namespace Quendel
