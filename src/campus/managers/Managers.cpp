/*
 * Keeps the ids of the hired managers and works out from the static rows what they are worth.
 * Hiring adds an id, updates the figures, tells the listeners and then saves; loading only
 * replaces the list. The sums look up the rows by id each time, so no total is stored that could
 * go stale.
 */
#include "campus/managers/Managers.h"

#include "campus/managers/ManagerView.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"
#include "game-data/save/SaveService.h"

#include <algorithm>

namespace Quendel
{
const StaticSection<ManagerStaticModel> managersSection("managers");

void ManagerStaticModel::Describe(Fields& fields)
{
    fields("id", id)("type", type)("subtype", subtype)("value", value);
}

void ManagerServicePersistentModel::Describe(Fields& fields)
{
    fields("unlockedManagers", unlockedManagers);
}

void ManagersService::Inject(Container& container)
{
    container.Fill(_staticModel);
    // May find none; hiring then works without saving.
    _save = container.Find<SaveService>();
}

void ManagersService::InitializeScene(const std::vector<ManagerView*>& views)
{
    _views.assign(views.begin(), views.end());
    ShowViews();
}

void ManagersService::ShowViews()
{
    for (const Ref<ManagerView>& view : _views)
        if (view)
            view->ShowUnlocked(HasManager(view->Id()));
}

void ManagersService::HireManager(const std::string& id)
{
    if (!_staticModel->Find<ManagerStaticModel>(id) || HasManager(id))
        return;
    // Must come first: ShowViews asks HasManager, and the save takes its ids from this list.
    _hired.push_back(id);
    ShowViews();
    onManagerHired();
    if (_save)
        _save->Save();
}

bool ManagersService::HasManager(const std::string& id) const
{
    return std::ranges::find(_hired, id) != _hired.end();
}

const ManagerStaticModel* ManagersService::FindOfType(const std::string& id, std::string_view type) const
{
    const auto* row = _staticModel->Find<ManagerStaticModel>(id);
    return row && row->type == type ? row : nullptr;
}

float ManagersService::GetUnlockedManagerBonusByType(std::string_view type) const
{
    float sum = 0;
    // Two hired managers of the type with 0.25 and 0.5 give 0.75. An id without a row, or with one
    // of another type, adds nothing.
    for (const std::string& id : _hired)
        if (const ManagerStaticModel* row = FindOfType(id, type))
            sum += row->value;
    return sum;
}

int ManagersService::GetUnlockedManagerCountByType(std::string_view type) const
{
    return static_cast<int>(
        std::ranges::count_if(_hired, [&](const std::string& id) { return FindOfType(id, type) != nullptr; }));
}

float ManagersService::GetManagerMaxBonusByType(std::string_view type) const
{
    float sum = 0;
    for (const auto& [id, row] : _staticModel->All<ManagerStaticModel>())
        if (row->type == type)
            sum += row->value;
    return sum;
}

// Drops repeated ids, which would otherwise add their bonus twice. It neither updates the figures
// nor raises onManagerHired.
void ManagersService::Load(const ManagerServicePersistentModel& saved)
{
    _hired.clear();
    for (const std::string& id : saved.unlockedManagers)
        if (!HasManager(id))
            _hired.push_back(id);
}

void ManagerMultipliersService::Inject(Container& container)
{
    container.Fill(_managers);
}

void InstallManagers(Container& container)
{
    container.Bind<ManagersService>();
    container.Bind<ManagerMultipliersService>();
}
} // namespace Quendel
