#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Component.h"
#include "world/materials/MaterialChanger.h"
#include "world/prefab-loader/PrefabCollectionLoader.h"

#include <map>
#include <optional>

namespace Quendel
{
class BaseSlotView;
class Fsm;
class ITimeScheduled;
class TimeService;

/// Which scenery each level shows.
class ZoneLevelOverrideService
{
public:
    void Add(int originalLevel, int finalLevel) { _finalLevels[originalLevel] = finalLevel; }
    void Add(const std::map<int, int>& finalLevels);
    /// The first entry belongs to level 1.
    void Add(const std::vector<int>& finalLevels);
    void Remove(int originalLevel) { _finalLevels.erase(originalLevel); }
    void Clear() { _finalLevels.clear(); }

    /// A level above all entries is shifted like the highest, one between them like the lowest.
    int FindFinalLevel(int originalLevel) const;

private:
    std::map<int, int> _finalLevels;
};

/// Where the camera looks when it turns to the zone.
class ZoneZoomPoint : public Component
{
public:
    vec3 Position() const;
    /// From 0 to 1.
    float Zoom() const { return _zoom; }

private:
    void Describe(Fields& fields) override;

    float _zoom = 0.5f;
};

/// A zone in the scene. Views inside it are the zones inside it.
///
///     <ZoneView id="T_HUT" initialLevel="1" prefabPrefix="Hut"> <BaseSlotView position="1 0 2"/> </ZoneView>
///
/// Its scenery is one template at a time: Hut_00 before it is built, Hut_01 and so on, and Hut_Building meanwhile.
/// The scenery may bring more slots, a behaviour graph, and elements that follow the clock.
class ZoneView : public Component
{
public:
    /// Once, before its zone is made.
    virtual void Initialize();
    virtual void Dispose();

    /// The name of its object.
    const std::string& Id() const;
    /// Of its row in the static data: the zone's own id, unless the scene gives another.
    const std::string& TemplateId() const { return _templateId.empty() ? Id() : _templateId; }
    /// In a new city.
    int InitialLevel() const { return _initialLevel; }
    /// Each may be none.
    ZoneView* ParentZoneView() const { return _parentZoneView; }
    ZoneZoomPoint* ZoomPoint() const { return _zoomPoint; }
    GameObject* LevelInstance() const { return _loader ? _loader->InstanceInScene() : nullptr; }

    /// Its own first, then those of the scenery.
    const std::vector<Ref<BaseSlotView>>& Slots() const { return _slots; }
    virtual void RefreshSlots();

    void ShowLevel(int level);
    virtual void ShowBuilding();
    virtual void ShowBuildingProgress(float /*progress*/) {}
    virtual void Show();
    virtual void Hide();

    /// A person's job in the zone.
    virtual void OnUseStarted() {}
    virtual void OnUseFinished() {}
    void OnStartUsing() { SendEvent("USING_STARTED"); }
    void OnFinishUsing() { SendEvent("USING_FINISHED"); }
    /// To the scenery's graph, if it has one.
    void SendEvent(const std::string& event);
    /// For a graph that doesn't advance by itself.
    void Tick(float deltaTime);

    virtual void SetVisualOverrides(const std::vector<int>& levels);
    void ClearVisualOverrides() { _levelOverrides.Clear(); }

    /// How an unbuilt zone would look.
    virtual void ShowPlaceholder();
    virtual void HidePlaceholder();
    virtual void ShowSelectionHighlight();
    virtual void HideSelectionHighlight() { _materialChanger.ResetMaterial(); }

protected:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;

    /// Replaces the scenery, unless it is that one already.
    void LoadScenery(const std::string& suffix);
    /// After each ShowLevel: starts the scenery's graph.
    virtual void OnLevelShown();
    /// Of the present scenery.
    void ApplyPlaceholderMaterial() { _materialChanger.ChangeMaterial(_placeholderMaterial, _materialExcludeWords); }
    /// Those on the direct children of the object.
    static std::vector<BaseSlotView*> SlotsOn(const GameObject& parent);

    std::string _prefabPrefix;
    std::vector<std::string> _materialExcludeWords{"shadow"};
    int _level = 0; // the last one shown
    std::vector<Ref<BaseSlotView>> _slots;
    Ref<Fsm> _fsm;

private:
    void StartClockElements();
    void StopClockElements();

    std::string _templateId;
    int _initialLevel = 0;
    Ref<ZoneZoomPoint> _zoomPoint;
    std::string _placeholderMaterial = "Placeholder";
    std::string _highlightMaterial = "Highlight";

    TimeService* _time = nullptr;
    Ref<ZoneView> _parentZoneView;
    std::optional<PrefabCollectionLoader> _loader;
    MaterialChanger _materialChanger;
    ZoneLevelOverrideService _levelOverrides;
    std::vector<Ref<ITimeScheduled>> _clockElements;
};
} // namespace Quendel
