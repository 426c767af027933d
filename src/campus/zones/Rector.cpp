/*
 * Keeps the number of the chosen rector and puts the matching figure at the rectorate. SetRector
 * and Load both bring the number into range and then refresh the view, which swaps the figure if
 * the number is new. The service counts from 1, with 0 for no choice, while SetRector takes an
 * index from 0.
 */
#include "campus/zones/Rector.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Text.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Settings.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
class RectorateZoneView : public TavrinZoneView
{
public:
    /// Does nothing while none is chosen, or the chosen one is there already.
    void TrySpawnRectorView(int index)
    {
        // The exchange compares and records in one step. An index of 0 returns before it, so a
        // figure that stands there stays.
        if (index == 0 || std::exchange(_currentRectorIndex, index) == index)
            return;
        if (_rector)
            _rector->Destroy();
        // The number has two digits: 7 makes "worker_rector_07".
        _rector = &_rectorViewPosition->Make("worker_rector_" + Padded(index, 2));
    }

private:
    void Describe(Fields& fields) override
    {
        TavrinZoneView::Describe(fields);
        fields("rectorViewPosition", _rectorViewPosition);
    }

    Ref<GameObject> _rectorViewPosition; // outlives the scenery of each level
    Ref<GameObject> _rector;
    int _currentRectorIndex = -1;
};

const Registered<RectorateZoneView> rectorateZoneView;
} // namespace

void RectorSettings::Describe(Fields& fields)
{
    fields("totalRectorsCount", totalRectorsCount);
}

void RectorPersistentModel::Describe(Fields& fields)
{
    fields("index", index);
}

void RectorService::Inject(Container& container)
{
    container.Fill(_zones);
    _settings = &container.Get<Settings>().Get<RectorSettings>();
}

void RectorService::SetRector(int index)
{
    // Clamps first, then moves to counting from 1: of 3 rectors, index 1 gives 2, 7 gives 3 and -4
    // gives 1.
    _rectorIndex = std::max(std::min(index, TotalRectorsCount() - 1), 0) + 1;
    RefreshView();
}

void RectorService::Load(const RectorPersistentModel& saved)
{
    // Saved numbers count from 1 already, so nothing is added, and 0 stays "none". With 3 rectors
    // a saved 5 becomes 3.
    _rectorIndex = std::max(std::min(saved.index, TotalRectorsCount()), 0);
    RefreshView();
}

// Without a rectorate or its view no figure is made, but the choice is kept.
void RectorService::RefreshView()
{
    if (auto* view = dynamic_cast<RectorateZoneView*>(FindRectorateView(*_zones)))
        view->TrySpawnRectorView(_rectorIndex);
}

ZoneView* FindRectorateView(const ZonesSystem& zones)
{
    const auto isRectorate = [](auto& zone) { return zone.ZoneType() == TavrinZonesConstants::RECTORATE_TYPE; };
    const ZoneController* rectorate = zones.FindFirst(isRectorate);
    return rectorate ? rectorate->BaseView() : nullptr;
}
} // namespace Quendel
