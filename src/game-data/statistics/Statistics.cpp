/*
 * Reads and advances counters by their id. The public calls go through one lookup, which prefers a
 * record in the warehouse to one in the player's data. It shares the record instead of copying it,
 * so progress added here shows up in the player's data.
 */
#include "game-data/statistics/Statistics.h"

#include "engine/objects/Container.h"
#include "game-data/GameDynamicModel.h"

#include <climits>

namespace Quendel
{
std::optional<std::string> StatisticsDynamicModel::GetStringValue() const
{
    // An unset optional is unequal to "", so an unset message stays unset and doesn't turn into
    // the number.
    return string_value == "" ? std::to_string(int_value) : string_value;
}

void StatisticsDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("int_value", int_value)("string_value", string_value);
}

namespace Frameworks
{
void StatisticsSettings::Describe(Fields& fields)
{
    fields("keys", keys);
}

void StatisticsSystem::Inject(Container& container)
{
    container.Fill(_gameDynamicModel);
    // This warehouse may be unbound; the pointer is then null, which Find() allows for.
    _statisticsWarehouse = container.Find<StatisticsWarehouse>();
}

std::shared_ptr<StatisticsDynamicModel> StatisticsSystem::Find(const std::string& statisticId) const
{
    const auto registered = _statisticsWarehouse ? _statisticsWarehouse->Find(statisticId) : nullptr;
    return registered ? registered : _gameDynamicModel->statistics.Share(statisticId);
}

void StatisticsSystem::AddProgress(const std::string& statisticId, int amount)
{
    const auto counter = Find(statisticId);
    if (!counter)
        throw std::invalid_argument("No statistic found with id " + statisticId +
            ". Make sure it's being created by the server and loaded in the game dynamic model during login/register.");
    // Added in 64 bits, because the sum of two ints may overflow. A negative amount counts as 0.
    const int64_t sum = int64_t{counter->int_value} + std::max(amount, 0);
    counter->int_value = static_cast<int>(std::min<int64_t>(sum, INT_MAX));
}

int StatisticsSystem::GetProgressValue(const std::string& statisticId, int defaultValue) const
{
    const auto counter = Find(statisticId);
    return counter ? counter->int_value : defaultValue;
}

std::optional<std::string> StatisticsSystem::GetProgressMessage(
    const std::string& statisticId, std::string defaultValue) const
{
    const auto counter = Find(statisticId);
    // Takes the stored message, not GetStringValue(), so an empty one stays empty here.
    return counter ? counter->string_value : std::move(defaultValue);
}
} // namespace Frameworks
} // namespace Quendel
