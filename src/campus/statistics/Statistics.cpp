/*
 * Keeps the player's statistics in three maps, one for each type of number, and announces changes.
 * A setter stores the value, logs it and then raises the signal of its type; AddInt goes through
 * SetInt and so does the same. The maps are separate: an id set as a double still reads 0 as an
 * int.
 */
#include "campus/statistics/Statistics.h"

#include "campus/statistics/TavrinStatisticsFacade.h"
#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/objects/Container.h"

#include <algorithm>
#include <climits>

namespace Quendel
{
namespace
{
template <class T>
T ValueOf(const std::map<std::string, T>& values, const std::string& id)
{
    // Searched with find, since operator[] would add an entry for each id that is merely asked
    // about. A missing id reads as 0.
    const auto found = values.find(id);
    return found == values.end() ? T() : found->second;
}

void LogUpdate(const std::string& heading, const std::string& id, const std::string& value)
{
    LogInfo(heading + " Updated statistic " + id + " to " + value);
}
} // namespace

void StatisticsSaveModel::Describe(Fields& fields)
{
    fields("intValues", intValues)("doubleValues", doubleValues)("floatValues", floatValues);
}

int StatisticsSystem::GetInt(const std::string& id) const
{
    return ValueOf(_values.intValues, id);
}

double StatisticsSystem::GetDouble(const std::string& id) const
{
    return ValueOf(_values.doubleValues, id);
}

float StatisticsSystem::GetFloat(const std::string& id) const
{
    return ValueOf(_values.floatValues, id);
}

std::vector<Prerequisite> StatisticsSystem::Unmet(std::vector<Prerequisite> prerequisites) const
{
    // Works on its own copy and drops what is met. Only int values count, and a statistic never
    // set meets a goal of 0.
    std::erase_if(prerequisites, [this](const Prerequisite& it) { return GetInt(it.statisticId) >= it.goal; });
    return prerequisites;
}

void StatisticsSystem::SetInt(const std::string& id, int value)
{
    _values.intValues[id] = value;
    LogUpdate("#Statistics#", id, std::to_string(value));
    // Raised after the value is stored, so a listener that calls GetInt gets the new one. It is
    // raised even if the value stays the same.
    onStatisticIntValueChanged(id, value);
}

void StatisticsSystem::SetDouble(const std::string& id, double value)
{
    _values.doubleValues[id] = value;
    LogUpdate("#Statistics#", id, NumberText(value));
    onStatisticDoubleValueChanged(id, value);
}

void StatisticsSystem::SetFloat(const std::string& id, float value)
{
    _values.floatValues[id] = value;
    LogUpdate("#Sstatistics#", id, NumberText(value));
    onStatisticFloatValueChanged(id, value);
}

void StatisticsSystem::AddInt(const std::string& id, int value)
{
    // Added in 64 bits and then clamped, as an int sum could overflow: INT_MAX plus 5 stays
    // INT_MAX.
    SetInt(id, static_cast<int>(std::clamp<int64_t>(int64_t{GetInt(id)} + value, INT_MIN, INT_MAX)));
}

void InstallStatistics(Container& container)
{
    container.Bind<StatisticsSystem, ICurrencyCounters>();
    container.Bind<TavrinStatisticsFacade>();
    container.Bind<CurrencyStatistic>();
}
} // namespace Quendel
