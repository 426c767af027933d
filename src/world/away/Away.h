#pragma once

#include "engine/objects/Service.h"

#include <memory>
#include <string>
#include <vector>

namespace Quendel
{
class Fields;

/// For trying out the welcome back. A game's own away settings derive from it.
struct AwaySettings
{
    bool forceAwayTime = false;
    int forcedTime = 60;

    void Describe(Fields& fields);
};

/// What happened while the player was away.
class IAwaySimulationResult
{
public:
    virtual ~IAwaySimulationResult() = default;
    virtual double MoneyGenerated() const = 0;
    virtual void SetMoneyGenerated(double amount) = 0;
    virtual double MoneySpent() const = 0;
    virtual void SetMoneySpent(double amount) = 0;
    virtual double MoneyBalance() const = 0;
    virtual int GameTimeElapsed() const = 0;
    virtual std::vector<std::string> DeltaKeys() const = 0;
    virtual void AddAmountDelta(const std::string& key, int delta) = 0;
    virtual int GetAmountDelta(const std::string& key) const = 0;
};

/// All times are whole real seconds.
class IAwayTimeService
{
public:
    virtual ~IAwayTimeService() = default;
    virtual int64_t GetCurrentTime() const = 0;
    virtual int64_t CalculateTimeAwayStartTime() const = 0;
    virtual int64_t CalculateTimeAwayLimit() const = 0;
    virtual bool HasUnlimitedTime() const = 0;
};

class IAwaySimulatorService
{
public:
    virtual ~IAwaySimulatorService() = default;
    virtual std::unique_ptr<IAwaySimulationResult> SimulateGame(int64_t seconds) = 0;
};

/// Measures how long the game was closed, and has the game catch up with that time.
class AwayService : public Service
{
public:
    /// Both are negative if the clock was set back.
    int64_t CalculateRealTimeAway() const;
    int64_t CalculateLimitedTimeAway() const;
    int64_t CalculateTimeAwayLimit() const { return _time->CalculateTimeAwayLimit(); }

    /// None in a game that binds no simulator.
    std::unique_ptr<IAwaySimulationResult> SimulateGame(int64_t seconds);

private:
    void Inject(Container& container) override;

    IAwayTimeService* _time = nullptr;
    IAwaySimulatorService* _simulator = nullptr;
};
} // namespace Quendel
