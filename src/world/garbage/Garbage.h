#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace Quendel
{
class Fields;
class GameStaticModel;
class GarbageController;
class GarbageSystem;
class Random;
class TimeService;
class ZoneController;

/// A row of the static data's "garbages"; a city's has the city's id.
struct GarbageStaticModel
{
    std::string id;
    int levels = 0;
    std::vector<float> levelsThreshold; // the percentage of dirty spots from which each dirt level applies
    std::vector<float> penaltyLevels;
    std::vector<float> activateInterval; // the fewest and the most game minutes that a spot stays clean
    float cleaningDuration = 0;

    void Describe(Fields& fields);
};

struct GarbageModel
{
    std::string id;
    const GarbageStaticModel* row = nullptr;

    float GetPenalty(int level) const;
    float GetCleaningDuration() const { return row->cleaningDuration; }
};

class IGarbageView
{
public:
    virtual ~IGarbageView() = default;
    /// Unique within its zone.
    virtual int Id() const = 0;
    virtual void ShowDirty() = 0;
    virtual void ShowClean() = 0;
};

/// The slot of a zone on which a spot lies. Whoever goes to clean the spot holds the slot.
class IGarbageSlotController
{
public:
    virtual ~IGarbageSlotController() = default;
    virtual IGarbageView* GarbageView() const = 0;
    virtual ZoneController& OwnerZone() const = 0;
    virtual bool IsOwnerVisible() const = 0;
    virtual bool IsFree() const = 0;
    virtual void Free() = 0;
};

/// One spot. It turns dirty after a random stretch of game time, and stays so until somebody cleans it.
class GarbageController : public Service
{
public:
    /// The game minutes for which a dirty spot's slot may be held before it is taken from the holder.
    static constexpr int BUSY_THRESHOLD = 400;

    GarbageController(std::string id, IGarbageSlotController& slot, GarbageModel model);

    const std::string& Id() const { return _id; }
    const GarbageModel& Model() const { return _model; }
    /// Both are none once the slot is gone.
    IGarbageSlotController* Slot() const { return _slot; }
    IGarbageView* View() const { return _slot ? _slot->GarbageView() : nullptr; }
    /// The ids of its zone and of those around it.
    std::string GetZonePath() const;

    bool IsDirty() const { return _isDirty; }
    /// A unified time of day; 0 until one is drawn.
    int NextDirtyTime() const { return _nextDirtyTime; }

    void SetAsDirty();
    void CleanGarbage();
    void OverrideSlotController(IGarbageSlotController& slot);
    /// Shows whether it is dirty, if its zone can be seen. A zone that comes into sight asks for it.
    void RefreshView();

    void OnGameMinuteElapsed(int unifiedTime);
    void OnGameDayElapsed();

private:
    void Inject(Container& container) override;
    void Awake() override;

    void DrawNextDirtyTime(int now);
    void CountBusyMinute();

    std::string _id;
    Ref<IGarbageSlotController> _slot;
    GarbageModel _model;
    TimeService* _time = nullptr;
    Random* _random = nullptr;
    GarbageSystem* _system = nullptr;

    bool _isDirty = false;
    int _nextDirtyTime = 0;
    bool _dirtyNextDay = false;
    bool _dayHasPassed = false; // since the draw
    int _busyMinutes = 0;
};

using GarbageFilter = std::function<bool(const GarbageController&)>;

/// The spots of the loaded city. Nothing of them is saved: a city loads clean.
class GarbageSystem : public Service
{
public:
    /// A spot has turned dirty.
    Event<GarbageController&> onGarbageSpawned;
    Event<GarbageController&> onGarbageCleaned;

    /// Before the city's zones are made. Spots that exist keep the row they have.
    void LoadGarbage(const std::string& id);
    /// None before LoadGarbage.
    const GarbageModel* Model() const { return _model ? &*_model : nullptr; }

    /// Ignores a slot without a view, or in a zone that is not built. A spot that is known already moves to the slot.
    void Register(IGarbageSlotController& slot);
    void Unregister(const IGarbageSlotController& slot);

    /// In the order of their registration. Without a filter, all.
    std::vector<GarbageController*> Find(const GarbageFilter& filter = {}) const;
    /// None if no spot lies on the slot.
    GarbageController* FindOn(const IGarbageSlotController& slot) const;

    /// The game passes on its clock's events.
    void OnGameMinuteElapsed(int unifiedTime);
    void OnGameDayElapsed();

private:
    void Inject(Container& container) override;

    Container* _services = nullptr;
    GameStaticModel* _staticModel = nullptr;
    std::optional<GarbageModel> _model;
    OrderedMap<std::string, std::shared_ptr<GarbageController>> _spots;
};
} // namespace Quendel
