#pragma once

#include "engine/objects/Service.h"

#include <cstdint>

namespace Quendel
{
class CompetitionSystem;
class GameStaticModel;
class MessageBus;
class ServerTimeController;

/// Runs the competitions on the server's clock: reports those that have finished, and every so often puts new ones in
/// the place of those that nobody has entered.
class CompetitionService : public Service
{
public:
    /// On the server's clock. With 0 the first second of play brings new ones.
    int LastGenerationTimestamp = 0;

    /// When play starts: before that the campus has no prestige to measure a rival by.
    void SubscribeToEvents();

    int64_t NextGenerationTimestamp() const;
    /// Seconds; below 0 when it is overdue.
    int TimeRemainingForNextGeneration() const;

private:
    void Inject(Container& container) override;
    void OnSecondElapsed();

    CompetitionSystem* _system = nullptr;
    GameStaticModel* _staticModel = nullptr;
    MessageBus* _bus = nullptr;
    ServerTimeController* _clock = nullptr;
};

/// Needs the graduates.
void InstallCompetitions(Container& container);
} // namespace Quendel
