#pragma once

#include "engine/objects/Service.h"

#include <vector>

namespace Quendel
{
class Fields;

/// Waiting times, rising, and beside each its price.
struct TimeToGemsSettings
{
    std::vector<int> secondsIntervals;
    std::vector<int> gemsPerSecondsIntervals;

    void Describe(Fields& fields);
};

class TimeToGemsService : public Service
{
public:
    /// The price of skipping so long a wait: on the straight line between two points of the settings, and never less
    /// than the first nor more than the last.
    int GetGemsCost(float seconds) const;

private:
    void Inject(Container& container) override;

    const TimeToGemsSettings* _settings = nullptr;
};
} // namespace Quendel
