#pragma once

#include "campus/statistics/Prerequisites.h"
#include "engine/objects/Event.h"
#include "game-data/currency/CurrencyStatistic.h"

#include <map>

namespace Quendel
{
struct StatisticsSaveModel
{
    std::map<std::string, int> intValues;
    std::map<std::string, double> doubleValues;
    std::map<std::string, float> floatValues;

    void Describe(Fields& fields);
    bool operator==(const StatisticsSaveModel&) const = default;
};

/// The named counters that prerequisites and quests ask for. The three kinds are apart: an id that was set as a double
/// reads 0 as an int, like one that was never set. The campus's own ids are formed by TavrinStatisticsFacade.
class StatisticsSystem : public Service, public ICurrencyCounters
{
public:
    /// For each Set and Add, even if the value stays. Loading tells nobody.
    Event<std::string /*id*/, int> onStatisticIntValueChanged;
    Event<std::string /*id*/, double> onStatisticDoubleValueChanged;
    Event<std::string /*id*/, float> onStatisticFloatValueChanged;

    int GetInt(const std::string& id) const;
    double GetDouble(const std::string& id) const override;
    float GetFloat(const std::string& id) const;

    /// Those that are not met yet.
    std::vector<Prerequisite> Unmet(std::vector<Prerequisite> prerequisites) const;

    void SetInt(const std::string& id, int value);
    void SetDouble(const std::string& id, double value) override;
    void SetFloat(const std::string& id, float value);

    /// Stops at the ends of an int.
    void AddInt(const std::string& id, int value);
    void AddDouble(const std::string& id, double value) { SetDouble(id, GetDouble(id) + value); }
    void AddFloat(const std::string& id, float value) { SetFloat(id, GetFloat(id) + value); }

    void Load(const StatisticsSaveModel& saved) { _values = saved; }
    StatisticsSaveModel Save() const { return _values; }

private:
    StatisticsSaveModel _values;
};

/// Also makes the purse keep its counters here.
void InstallStatistics(Container& container);
} // namespace Quendel
