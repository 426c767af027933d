/*
 * Lets spots in a city's zones turn dirty after a random time and stay so until they are cleaned.
 * GarbageSystem holds the spots by zone and view number and passes them the clock's minutes and
 * days; each GarbageController compares the minute with the time it has drawn. LoadGarbage has to
 * succeed before Register, which otherwise ignores the slot. Changes of state are announced
 * through the system's events.
 */
#include "world/garbage/Garbage.h"

#include "core-runtime/time/TimeService.h"
#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"
#include "world/zones/ZoneController.h"

namespace Quendel
{
const StaticSection<GarbageStaticModel> garbagesSection("garbages");

void GarbageStaticModel::Describe(Fields& fields)
{
    fields("id", id)("levels", levels)("levelsThreshold", levelsThreshold)("penaltyLevels", penaltyLevels);
    fields("activateInterval", activateInterval)("cleaningDuration", cleaningDuration);
}

float GarbageModel::GetPenalty(int level) const
{
    return GetValueFromArray(row->penaltyLevels, level);
}

GarbageController::GarbageController(std::string id, IGarbageSlotController& slot, GarbageModel model)
    : _id(std::move(id)), _slot(&slot), _model(std::move(model))
{}

void GarbageController::Inject(Container& container)
{
    container.Fill(_time, _random, _system);
}

void GarbageController::Awake()
{
    _slot->Free();
    RefreshView();
}

std::string GarbageController::GetZonePath() const
{
    std::string path;
    // Climbs from the slot's zone outwards, so a room A1 in a house A gives "A1 - A". Without a
    // slot the path is empty.
    for (auto* zone = _slot ? &_slot->OwnerZone() : nullptr; zone; zone = zone->Hierarchy().ParentZone())
        path += (path.empty() ? "" : " - ") + zone->Id();
    return path;
}

void GarbageController::SetAsDirty()
{
    // The flag is set before the event, so listeners already find the spot dirty. The view comes
    // last and reads the flag again, so it is right even if a listener cleaned the spot at once.
    _isDirty = true;
    _system->onGarbageSpawned(*this);
    RefreshView();
}

void GarbageController::CleanGarbage()
{
    _isDirty = false;
    // Counts from the clock's current time, not from the last minute passed on to the spot.
    DrawNextDirtyTime(_time->GameTime());
    _system->onGarbageCleaned(*this);
    RefreshView();
}

void GarbageController::OverrideSlotController(IGarbageSlotController& slot)
{
    // Whoever held the old slot loses it. The dirt and the drawn time stay with the spot.
    if (_slot)
        _slot->Free();
    _slot = &slot;
}

void GarbageController::RefreshView()
{
    IGarbageView* view = View();
    // View() is null when the slot is gone, so this test must come before the slot is used.
    if (!view || !_slot->IsOwnerVisible())
        return;
    if (_isDirty)
        view->ShowDirty();
    else
        view->ShowClean();
}

void GarbageController::OnGameMinuteElapsed(int unifiedTime)
{
    if (_isDirty)
        return CountBusyMinute();
    // A time on the next day is smaller than now and would seem past already. After 2300 plus 90
    // minutes it is 30, which counts only once the day has changed.
    if (_dirtyNextDay && !_dayHasPassed)
        return;
    // 0 stands for "not drawn", so the first minute draws. A time that falls on midnight is 0 as
    // well and is drawn again once the day has changed.
    if (_nextDirtyTime == 0)
        return DrawNextDirtyTime(unifiedTime);
    const bool itsDayIsOver = !_dirtyNextDay && _dayHasPassed; // no minute of a day lies after 23:59
    // The comparison is strict: a time of 1030 brings dirt at 1031. A time of 2359 has no later
    // minute in its day, so the change of day triggers it.
    if (_nextDirtyTime < unifiedTime || itsDayIsOver)
        SetAsDirty();
}

void GarbageController::OnGameDayElapsed()
{
    if (!_isDirty)
        _dayHasPassed = true;
}

void GarbageController::DrawNextDirtyTime(int now)
{
    _busyMinutes = 0;
    _dayHasPassed = false;
    const std::vector<float>& interval = _model.row->activateInterval;
    // LoadGarbage accepts two numbers and nothing else, so front and back exist. The fraction of a
    // minute is cut off.
    const int minutes = static_cast<int>(_random->Number(interval.front(), interval.back()));
    _nextDirtyTime =
        TimeService::AddUnifiedDurationToTime(now, TimeService::ConvertToUnifiedDuration(minutes / 60, minutes % 60));
    // A sum smaller than its start has passed midnight.
    _dirtyNextDay = _nextDirtyTime < now;
}

void GarbageController::CountBusyMinute()
{
    // The increment stands last, so minutes with a free slot don't count. The slot is freed in the
    // 401st held minute.
    if (!_slot || _slot->IsFree() || ++_busyMinutes <= BUSY_THRESHOLD)
        return;
    _busyMinutes = 0;
    _slot->Free();
}

void GarbageSystem::Inject(Container& container)
{
    _services = &container;
    container.Fill(_staticModel);
}

void GarbageSystem::LoadGarbage(const std::string& id)
{
    const GarbageStaticModel* row = _staticModel->Find<GarbageStaticModel>(id);
    if (!row)
        LogError("#Garbage# No garbage model with key " + id + " was found.");
    else if (row->activateInterval.size() != 2)
        LogError("#Garbage# The activateInterval of " + id + " in the static data should be two numbers.");
    else
        _model = GarbageModel{id, row};
}

void GarbageSystem::Register(IGarbageSlotController& slot)
{
    if (!_model || !slot.OwnerZone().IsBuilt() || !slot.GarbageView())
        return;
    const std::string id = slot.OwnerZone().Id() + "_" + std::to_string(slot.GarbageView()->Id());
    // A known spot keeps its state and moves to the new slot, so a rebuilt view doesn't make it
    // clean.
    if (const auto* known = _spots.Find(id))
        (*known)->OverrideSlotController(slot);
    else
        _spots[id] = _services->Create<GarbageController>(id, slot, *_model);
}

void GarbageSystem::Unregister(const IGarbageSlotController& slot)
{
    const GarbageController* spot = FindOn(slot); // not by its id: the slot may have lost its view by now
    if (!spot)
        return;
    // A copy, because erasing the entry can destroy the spot that owns the string. The path is
    // logged first for the same reason.
    const std::string id = spot->Id();
    LogInfo("#Garbage# Unregistered garbage " + id + " path: " + spot->GetZonePath());
    _spots.erase(id);
}

std::vector<GarbageController*> GarbageSystem::Find(const GarbageFilter& filter) const
{
    std::vector<GarbageController*> found;
    for (const auto& [id, spot] : _spots)
        if (!filter || filter(*spot))
            found.push_back(spot.get());
    return found;
}

GarbageController* GarbageSystem::FindOn(const IGarbageSlotController& slot) const
{
    for (const auto& [id, spot] : _spots)
        if (spot->Slot() == &slot)
            return spot.get();
    return nullptr;
}

void GarbageSystem::OnGameMinuteElapsed(int unifiedTime)
{
    for (size_t i = 0; i < _spots.size(); ++i) // by index: who hears of new dirt may change the spots
    {
        // Holding a share keeps the spot alive even if a listener unregisters it during this very
        // call.
        const std::shared_ptr<GarbageController> spot = _spots.begin()[static_cast<std::ptrdiff_t>(i)].second;
        spot->OnGameMinuteElapsed(unifiedTime);
    }
}

void GarbageSystem::OnGameDayElapsed()
{
    for (const auto& [id, spot] : _spots)
        spot->OnGameDayElapsed();
}
} // namespace Quendel
