#pragma once

#include "game-data/DataWarehouse.h"

#include <optional>

namespace Quendel
{
class Fields;
class GameDynamicModel;

/// A counter that the server made for the player.
struct StatisticsDynamicModel
{
    std::string id;
    int int_value = 0;
    std::optional<std::string> string_value; // its progress message

    /// The message; the value in decimal if the message is there, but empty.
    std::optional<std::string> GetStringValue() const;
    void Describe(Fields& fields);
};

using StatisticsWarehouse = DataWarehouse<StatisticsDynamicModel>;

/// The base game's counters, which come from the server. The campus keeps others of its own in its save.
namespace Frameworks
{
struct StatisticsSettings
{
    std::vector<std::string> keys;

    void Describe(Fields& fields);
};

/// Reads and advances the counters of the player's data. One in the StatisticsWarehouse, if that is bound, goes first.
class StatisticsSystem : public Service
{
public:
    /// Counters only grow, and stop at the largest int. An unknown id throws std::invalid_argument.
    void AddProgress(const std::string& statisticId, int amount);
    int GetProgressValue(const std::string& statisticId, int defaultValue) const;
    /// The default stands for an unknown counter only: a known one without a message gives none.
    std::optional<std::string> GetProgressMessage(const std::string& statisticId, std::string defaultValue) const;
    std::optional<std::string> GetProgressValueAsString(const std::string& statisticId, std::string defaultValue) const
    {
        return GetProgressMessage(statisticId, std::move(defaultValue));
    }

private:
    void Inject(Container& container) override;
    std::shared_ptr<StatisticsDynamicModel> Find(const std::string& statisticId) const;

    StatisticsWarehouse* _statisticsWarehouse = nullptr;
    GameDynamicModel* _gameDynamicModel = nullptr;
};
} // namespace Frameworks
} // namespace Quendel
