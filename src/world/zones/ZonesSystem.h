#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"
#include "world/zones/ZoneController.h"

#include <map>

namespace Quendel
{
class GameStaticModel;

/// A game with zone classes of its own binds one.
class IZoneControllerFactory
{
public:
    virtual ~IZoneControllerFactory() = default;
    /// Asked only for a row that exists.
    virtual std::unique_ptr<ZoneController> Create(const std::string& id, const std::string& templateId) = 0;
};

/// All zones of the loaded city, in the order of their creation, which is that of the scene.
///
///     zones.Find("T_LIBRARY");
///     zones.Find<TavrinZoneController>([](auto& zone) { return zone.IsUsable(); });
class ZonesSystem : public Service, public ZoneList
{
public:
    /// Also, and twice, for a construction that goes on after loading.
    Event<ZoneController&> onZoneBuildStarted;
    /// The zone has its new level.
    Event<ZoneController&> onZoneBuildFinished;
    Event<SlotController&> onSlotAssigned;
    Event<SlotController&> onSlotFreed;

    /// Makes a zone for each zone view at or below the object, binds it, and links the zones as their views are nested.
    void CreateZonesOf(GameObject& scene);
    /// An id that exists already gives that zone. None for an empty id, or if the static data has no such row.
    ZoneController* Create(const std::string& id, const std::string& templateId);
    void Remove(const std::string& id);
    void Dispose();

    /// Advances the constructions: by a frame, or by all the time the player was away. Time never runs backwards.
    void Tick(float deltaTime);

    const std::vector<ZoneController*>& All() const { return _zones; }
    using ZoneList::Find;
    /// None if there is no such zone.
    ZoneController* Find(std::string_view id) const;
    template <class T>
    T* Find(std::string_view id) const
    {
        return dynamic_cast<T*>(Find(id));
    }

private:
    void Inject(Container& container) override;
    void CreateZoneOf(ZoneView& view);
    void ResolveHierarchy();

    Container* _services = nullptr;
    GameStaticModel* _staticModel = nullptr;
    std::map<std::string, std::unique_ptr<ZoneController>, std::less<>> _zonesById;
};
} // namespace Quendel
