/*
 * Decides which rows make up the day. An edit that passes the validator waits in cachedSchedule,
 * until ApplyLastModification moves it to userSchedule and sets _isCurrentValid. By that flag
 * ScheduleStaticModelsService sends each lookup either to the player's rows or to the static data,
 * and never mixes the two. Load sets the flag anew from what was saved.
 */
#include "campus/schedule/ScheduleSources.h"

#include "campus/schedule/ScheduleValidator.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const StaticSection<TavrinScheduleStaticModel> schedulesSection("schedules");

// The new id comes from the type, not from the old id, so CACHED_EAT can become USER_EAT. Two rows
// of one type get the same id, and the later replaces the earlier.
ScheduleRows Renamed(const ScheduleRows& rows, std::string (*idOf)(std::string_view type))
{
    ScheduleRows renamed;
    for (auto [id, row] : rows)
    {
        row.id = idOf(row.type);
        renamed[row.id] = row;
    }
    return renamed;
}

// Limits each time by itself and leaves the order alone, so a window may still end before it
// starts. That is left to the validator.
void KeepWithinTheDay(ScheduleRows& rows)
{
    for (auto& [id, row] : rows)
        for (int& time : row.scheduleTimes)
            time = std::clamp(time, 0, TimeService::UNIFIED_DAY);
}
} // namespace

void DefaultScheduleModelsService::Inject(Container& container)
{
    _staticModel = &container.Get<GameStaticModel>();
}

std::vector<std::string> DefaultScheduleModelsService::ScheduleIds() const
{
    return _staticModel->All<TavrinScheduleStaticModel>().Ids();
}

const TavrinScheduleStaticModel* DefaultScheduleModelsService::FindScheduleStaticModel(std::string_view id) const
{
    return _staticModel->Find<TavrinScheduleStaticModel>(id);
}

const TavrinScheduleStaticModel* DefaultScheduleModelsService::FromType(eScheduleType type) const
{
    for (const auto& [id, row] : _staticModel->All<TavrinScheduleStaticModel>())
        if (ToScheduleType(row->type) == type)
            return row.get();
    // The search found no row. Only the optional type may be missing without an error in the log.
    if (type != OPTIONAL_SCHEDULE)
        LogError("SCHEDULE from type = " + ConvertScheduleTypeToString(type) + " not found");
    return nullptr;
}

void UserDefinedScheduleModelsService::Inject(Container& container)
{
    container.Fill(_validatorService);
}

bool UserDefinedScheduleModelsService::IsCachedValid() const
{
    // No rows at all also fail the validator, as they leave the whole day uncovered. So this is
    // false as well when nothing waits.
    return _validatorService->IsValidSchedule(CachedSchedule());
}

const ScheduleRows& UserDefinedScheduleModelsService::GetCachedSchedule() const
{
    return CachedSchedule().empty() ? UserDefinedSchedule() : CachedSchedule();
}

std::vector<std::string> UserDefinedScheduleModelsService::ScheduleIds() const
{
    std::vector<std::string> ids;
    for (const auto& [id, row] : UserDefinedSchedule())
        ids.push_back(id);
    return ids;
}

const TavrinScheduleStaticModel* UserDefinedScheduleModelsService::FindScheduleStaticModel(std::string_view id) const
{
    return UserDefinedSchedule().Find(id);
}

const TavrinScheduleStaticModel* UserDefinedScheduleModelsService::FromType(eScheduleType type) const
{
    for (const auto& [id, row] : UserDefinedSchedule())
        if (ToScheduleType(row.type) == type)
            return &row;
    return nullptr;
}

void UserDefinedScheduleModelsService::SetScheduleModification(const ScheduleRows& rows)
{
    // Rejected rows leave an earlier edit waiting as it was.
    if (_validatorService->IsValidSchedule(rows))
        _rows.cachedSchedule = Renamed(rows, GenerateCachedScheduleID);
}

bool UserDefinedScheduleModelsService::ApplyLastModification()
{
    if (!IsCachedValid())
        return false;
    // Copies the rows under their new ids before the cache is cleared. The flag needs no second
    // validation, since the same rows have just passed.
    _rows.userSchedule = Renamed(CachedSchedule(), GenerateUserScheduleID);
    _rows.cachedSchedule.clear();
    _isCurrentValid = true;
    return true;
}

void UserDefinedScheduleModelsService::Load(const TavrinSchedulePersistentModel& saved)
{
    _rows = saved;
    // The limits come before the validation, so that the flag is about the rows as they will be
    // used. Whatever it says, the rows stay in _rows, from which the next save is made.
    KeepWithinTheDay(_rows.userSchedule);
    KeepWithinTheDay(_rows.cachedSchedule);
    _isCurrentValid = _validatorService->IsValidSchedule(UserDefinedSchedule());
}

std::string UserDefinedScheduleModelsService::GenerateCachedScheduleID(std::string_view type)
{
    return "CACHED_" + ToUpper(type);
}

std::string UserDefinedScheduleModelsService::GenerateUserScheduleID(std::string_view type)
{
    return "USER_" + ToUpper(type);
}

void ScheduleStaticModelsService::Inject(Container& container)
{
    container.Fill(_default, _user);
}

std::vector<std::string> ScheduleStaticModelsService::ScheduleIds() const
{
    return _user->IsCurrentValid() ? _user->ScheduleIds() : _default->ScheduleIds();
}

const TavrinScheduleStaticModel* ScheduleStaticModelsService::FindScheduleStaticModel(std::string_view id) const
{
    return _user->IsCurrentValid() ? _user->FindScheduleStaticModel(id) : _default->FindScheduleStaticModel(id);
}

const TavrinScheduleStaticModel* ScheduleStaticModelsService::FromType(eScheduleType type) const
{
    // A type that a valid player's schedule lacks gives none here, even if the static data has it.
    return _user->IsCurrentValid() ? _user->FromType(type) : _default->FromType(type);
}
} // namespace Quendel
