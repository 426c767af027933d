#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
class Fields;
class ZonesSystem;
class ZoneView;

struct RectorSettings
{
    int totalRectorsCount = 1;

    void Describe(Fields& fields);
};

/// The block "rector" of a saved campus.
struct RectorPersistentModel
{
    int index = 0;

    void Describe(Fields& fields);
};

/// The rector whom the player has chosen. The figure, a template from worker_rector_01 on, stands at the rectorate.
class RectorService : public Service
{
public:
    int TotalRectorsCount() const { return _settings->totalRectorsCount; }
    /// From 1; 0 until one is chosen.
    int RectorIndex() const { return _rectorIndex; }
    bool HasRectorSelected() const { return _rectorIndex > 0; }
    /// Counted from 0.
    void SetRector(int index);

    void Load(const RectorPersistentModel& saved);
    RectorPersistentModel Save() const { return {_rectorIndex}; }

private:
    void Inject(Container& container) override;
    void RefreshView();

    const RectorSettings* _settings = nullptr;
    ZonesSystem* _zones = nullptr;
    int _rectorIndex = 0;
};

/// None on a campus without one.
ZoneView* FindRectorateView(const ZonesSystem& zones);
} // namespace Quendel
