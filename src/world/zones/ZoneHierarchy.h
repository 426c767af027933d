#pragma once

#include <functional>
#include <string_view>
#include <vector>

namespace Quendel
{
class ZoneController;

/// Picks zones of the class T. An empty one takes them all.
template <class T = ZoneController>
using ZoneFilter = std::type_identity_t<std::function<bool(T&)>>;

/// The zone as a T, if it is one and passes the filter.
template <class T>
T* Matching(ZoneController* zone, const ZoneFilter<T>& filter)
{
    T* typed = dynamic_cast<T*>(zone);
    return typed && (!filter || filter(*typed)) ? typed : nullptr;
}

/// Zones in a fixed order, and the ways to look for some: `zones.Find<CanteenController>()`.
class ZoneList
{
public:
    template <class T = ZoneController>
    std::vector<T*> Find(const ZoneFilter<T>& filter = {}) const
    {
        std::vector<T*> found;
        for (ZoneController* zone : _zones)
            if (T* matching = Matching<T>(zone, filter))
                found.push_back(matching);
        return found;
    }

    /// None if nothing matches.
    template <class T = ZoneController>
    T* FindFirst(const ZoneFilter<T>& filter = {}) const
    {
        for (ZoneController* zone : _zones)
            if (T* matching = Matching<T>(zone, filter))
                return matching;
        return nullptr;
    }

protected:
    std::vector<ZoneController*> _zones;
};

/// The zone around a zone, and those in it. Searches look at the direct children.
class ZoneHierarchySubController : public ZoneList
{
public:
    explicit ZoneHierarchySubController(ZoneController& zone) : _zone(zone) {}

    ZoneController* ParentZone() const { return _parent; }
    const std::vector<ZoneController*>& Children() const { return _zones; }

    void Add(ZoneController& child);
    /// The child takes this zone's parent for its own.
    void Remove(ZoneController& child);
    /// Hides the zone's view under a parent that is not built, and shows it otherwise.
    void SetParent(ZoneController* parent);
    /// Leaves no link between this zone and another.
    void Dispose();

    using ZoneList::Find;
    ZoneController* Find(std::string_view id) const;

    /// The nearest match, beginning with the zone itself.
    template <class T>
    T* FindParent(const ZoneFilter<T>& filter = {}) const
    {
        if (T* matching = Matching<T>(&_zone, filter))
            return matching;
        const ZoneHierarchySubController* above = Above();
        return above ? above->FindParent<T>(filter) : nullptr;
    }

private:
    ZoneHierarchySubController* Above() const;

    ZoneController& _zone;
    ZoneController* _parent = nullptr;
};
} // namespace Quendel
