#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
enum class eTavrinPeopleType;
class DraftSystem;
class GameStaticModel;
class MessageBus;
class ServerTimeController;
struct TavrinConfigurationStaticModel;

/// Brings new candidates: by the server's clock, and a few times a day for a video. Neither changes the other's count.
class TavrinDraftService : public Service
{
public:
    /// Those before them are gone.
    Event<eTavrinPeopleType> onRefreshCandidates;

    // The keys are the numbers of people types, and the times the server's.
    OrderedMap<int, int> LastRollsTime; // of the rolls by the clock
    OrderedMap<int, int> RollsByVideoDone; // since the last reset
    int LastResetTimeStamp = 0;

    /// After the save has loaded.
    void Initialize() { TryResetRollsCounter(); }
    /// The clock's rolls begin; a new game has its first within a second.
    void SubscribeToEvents();

    void RefreshCandidates(eTavrinPeopleType type, const std::string& variant = "");
    /// Doesn't check that one is left.
    void OnVideoWatched(eTavrinPeopleType type);
    bool CanRefreshCandidatesManual(eTavrinPeopleType type) const { return VideoRerollsLeft(type) > 0; }
    int VideoRerollsLeft(eTavrinPeopleType type) const;
    int MaxVideoRerolls() const;

    /// Below 0 while one is due.
    int SecondsLeftForNextAutoReroll(eTavrinPeopleType type) const;
    /// Until the device's midnight, when the videos come back.
    int SecondsLeftForNextManualReroll() const;

private:
    void Inject(Container& container) override;
    const TavrinConfigurationStaticModel& Configuration() const;
    int SecondsBetweenRolls() const;
    int LastRollTime(eTavrinPeopleType type) const;
    void OnSecondElapsed(int now);
    void TryResetRollsCounter();

    DraftSystem* _draftSystem = nullptr;
    GameStaticModel* _staticModel = nullptr;
    MessageBus* _messageBus = nullptr;
    ServerTimeController* _serverTime = nullptr;
};
} // namespace Quendel
