#pragma once

#include "campus/zones/TavrinSlotView.h"
#include "world/garbage/Garbage.h"
#include "world/prefab-loader/PrefabCollectionLoader.h"

namespace Quendel
{
class TavrinZoneController;

/// A spot where dirt appears: `<TavrinGarbageSlotView number="1" assetPrefix="Dirt" visualsCount="3"/>` shows one of
/// the templates Dirt_00 to Dirt_02, and keeps the one it drew first.
class TavrinGarbageSlotView : public TavrinSlotView, public IGarbageView
{
public:
    int Type() const override { return static_cast<int>(eSlotType::Garbage); }
    int Id() const override { return _number; }
    void ShowDirty() override;
    void ShowClean() override;
    /// Destroys the dirt.
    void Dispose();

private:
    void Describe(Fields& fields) override;
    void Awake() override;

    int _number = 0;
    std::string _assetPrefix;
    int _visualsCount = 1;
    std::optional<PrefabCollectionLoader> _loader;
};

class TavrinGarbageSlotController : public SlotController, public IGarbageSlotController
{
public:
    using SlotController::SlotController;

    TavrinGarbageSlotView* GarbageView() const override { return dynamic_cast<TavrinGarbageSlotView*>(View()); }
    ZoneController& OwnerZone() const override { return SlotController::OwnerZone(); }
    bool IsOwnerVisible() const override;
    bool IsFree() const override { return SlotController::IsFree(); }
    void Free() override { SlotController::Free(); }
    void Dispose();
};

/// Keeps the garbage system told of a zone's spots, for as long as the zone is built.
class ZoneGarbageSubController
{
public:
    explicit ZoneGarbageSubController(TavrinZoneController& zone);
    void Dispose();

    void RefreshGarbages();
    const std::vector<std::shared_ptr<TavrinGarbageSlotController>>& GarbageSlots() const { return _slots; }

private:
    TavrinZoneController& _zone;
    GarbageSystem& _garbage;
    std::vector<std::shared_ptr<TavrinGarbageSlotController>> _slots;
};
} // namespace Quendel
