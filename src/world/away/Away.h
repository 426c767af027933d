#pragma once

#include "engine/objects/Service.h"

#include <cstdint>

namespace Quendel
{
/// All times are whole real seconds.
class IAwayTimeService
{
public:
    virtual ~IAwayTimeService() = default;
    virtual int64_t GetCurrentTime() const = 0;
    virtual int64_t CalculateTimeAwayStartTime() const = 0;
    virtual int64_t CalculateTimeAwayLimit() const = 0;
};

/// Measures how long the game was closed.
class AwayService : public Service
{
public:
    // Both are negative if the clock was set back.
    int64_t CalculateRealTimeAway() const;
    int64_t CalculateLimitedTimeAway() const;

private:
    void Inject(Container& container) override;

    IAwayTimeService* _time = nullptr;
};
} // namespace Quendel
