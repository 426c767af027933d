#pragma once

#include "world/away/Away.h"

#include <optional>

namespace Quendel
{
class RestartManager;
class SaveService;
class TimeService;

/// The player has been away since the last frame before the last save, and all of that time counts.
class TavrinAwayTimeService : public Service, public IAwayTimeService
{
public:
    /// The campus has been played, or simulated, up to now, but for what a restart has yet to make up for.
    void Tick();
    /// What a save is stamped with: it may be made long after, minimised or when the machine has woken.
    int PlayedUntil() const;

    int64_t GetCurrentTime() const override;
    /// 0 in a game that was never saved.
    int64_t CalculateTimeAwayStartTime() const override;
    int64_t CalculateTimeAwayLimit() const override { return INT32_MAX; }

private:
    void Inject(Container& container) override;

    RestartManager* _restarts = nullptr;
    SaveService* _save = nullptr;
    TimeService* _time = nullptr;
    std::optional<int> _playedUntil;
};
} // namespace Quendel
