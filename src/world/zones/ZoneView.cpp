/*
 * Shows one piece of scenery for a zone and keeps in step what depends on it: slots, materials,
 * behaviour graph and elements on the clock. ShowLevel maps the level through the overrides, swaps
 * the scenery, starts its graph, and then gathers slots and clock elements; ShowBuilding swaps the
 * scenery and gathers slots. Both go through LoadScenery, which lets go of the old scenery's
 * elements and materials first. Initialize has to come before either, since it makes the loader.
 */
#include "world/zones/ZoneView.h"

#include "core-runtime/time/TimeService.h"
#include "engine/data/Text.h"
#include "engine/look/Renderer.h"
#include "engine/objects/GameObject.h"
#include "world/graphs/Fsm.h"
#include "world/zones/ZoneSlots.h"

namespace Quendel
{
const Registered<ZoneView> zoneView;
const Registered<ZoneZoomPoint> zoneZoomPoint;

namespace
{
/// Those of the scenery that are active when it is: it may be hidden with its zone.
template <class T>
std::vector<T*> PartsOf(GameObject* scenery)
{
    std::vector<T*> parts = scenery ? scenery->FindAll<T>(Which::All) : std::vector<T*>();
    // Climbs from the part towards the scenery's root and stops at the first holder that is
    // switched off; a part stays if the climb reaches the root. The root itself and what lies
    // above it are not asked, so a hidden zone keeps its slots.
    std::erase_if(parts, [&](T* part) {
        // T may be an interface such as ITimeScheduled, so the cast crosses over to the component
        // that implements it.
        const GameObject* holder = &dynamic_cast<Component&>(*part).object;
        while (holder != scenery && holder->IsSetActive())
            holder = holder->Parent();
        return holder != scenery;
    });
    return parts;
}
} // namespace

void ZoneLevelOverrideService::Add(const std::map<int, int>& finalLevels)
{
    for (const auto& [level, finalLevel] : finalLevels)
        Add(level, finalLevel);
}

void ZoneLevelOverrideService::Add(const std::vector<int>& finalLevels)
{
    // Counted up before use, so {3, 5} maps level 1 to 3 and level 2 to 5. Entries for other
    // levels stay.
    int level = 0;
    for (const int finalLevel : finalLevels)
        Add(++level, finalLevel);
}

int ZoneLevelOverrideService::FindFinalLevel(int originalLevel) const
{
    if (const auto found = _finalLevels.find(originalLevel); found != _finalLevels.end())
        return found->second;
    if (_finalLevels.empty() || originalLevel < _finalLevels.begin()->first)
        return originalLevel;
    // With the entries 2 to 5 and 4 to 6, level 3 lies between and gives 3 + 5 - 2 = 6, while
    // level 9 lies above and gives 9 + 6 - 4 = 11.
    const auto& [from, to] =
        originalLevel > _finalLevels.rbegin()->first ? *_finalLevels.rbegin() : *_finalLevels.begin();
    return originalLevel + to - from;
}

vec3 ZoneZoomPoint::Position() const
{
    return transform.WorldPosition();
}

void ZoneZoomPoint::Describe(Fields& fields)
{
    fields("zoom", _zoom);
}

void ZoneView::Describe(Fields& fields)
{
    fields("templateId", _templateId)("initialLevel", _initialLevel)("prefabPrefix", _prefabPrefix);
    fields("placeholderMaterial", _placeholderMaterial)("highlightMaterial", _highlightMaterial);
    fields.Optional("zoomPoint", _zoomPoint);
    if (_prefabPrefix.empty())
        fields.Fail("needs a prefabPrefix: how the names of the templates of its scenery begin");
}

void ZoneView::Inject(Container& container)
{
    container.Fill(_time);
}

void ZoneView::Initialize()
{
    _loader.emplace(_prefabPrefix, object);
    // The search begins at the parent object, so a view doesn't find itself.
    _parentZoneView = object.Parent()->FindAbove<ZoneView>();
    RefreshSlots();
}

void ZoneView::Dispose()
{
    // The elements live in the scenery, so they leave the clock before it is unloaded.
    StopClockElements();
    if (_loader)
        _loader->Unload();
}

const std::string& ZoneView::Id() const
{
    return object.name;
}

std::vector<BaseSlotView*> ZoneView::SlotsOn(const GameObject& parent)
{
    std::vector<BaseSlotView*> slots;
    // Slots deeper down are left out, such as those on the children of a nested zone view.
    for (GameObject* child : parent.Children())
        if (auto* slot = child->Find<BaseSlotView>())
            slots.push_back(slot);
    return slots;
}

void ZoneView::RefreshSlots()
{
    _slots.clear();
    // The zone's own slots come first, so their indices don't move when the scenery changes. A
    // slot controller keeps its person only while its index stays the same.
    std::ranges::copy(SlotsOn(object), std::back_inserter(_slots));
    std::ranges::copy(PartsOf<BaseSlotView>(LevelInstance()), std::back_inserter(_slots));
}

void ZoneView::ShowLevel(int level)
{
    _level = level;
    LoadScenery(Padded(_levelOverrides.FindFinalLevel(level), 2));
    // The graph starts before slots and clock elements are gathered, so parts it switches off at
    // once are already left out.
    OnLevelShown();
    RefreshSlots();
    StartClockElements();
}

void ZoneView::OnLevelShown()
{
    if (!_fsm)
        return;
    _fsm->Initialize();
    _fsm->Enable();
}

void ZoneView::ShowBuilding()
{
    // _level keeps the last level shown. No graph is enabled and no clock element starts until the
    // next ShowLevel.
    LoadScenery("Building");
    RefreshSlots();
}

void ZoneView::LoadScenery(const std::string& suffix)
{
    StopClockElements();
    _materialChanger.ResetMaterial(); // or scenery that stays would take a highlight for its own look
    GameObject* scenery = _loader->Load(suffix);
    // A new changer for the renderers now in the scene; a material change made before this is not
    // carried over.
    _materialChanger = MaterialChanger(PartsOf<Renderer>(scenery));
    _fsm = scenery ? scenery->Find<Fsm>() : nullptr;
}

void ZoneView::StartClockElements()
{
    for (ITimeScheduled* element : PartsOf<ITimeScheduled>(LevelInstance()))
    {
        // Initialized before the clock knows it, and below unregistered before it is disposed, so
        // the clock never holds an element that isn't ready.
        element->Initialize();
        _time->Register(element);
        _clockElements.emplace_back(element);
    }
}

void ZoneView::StopClockElements()
{
    // The list is emptied first, so a second stop does nothing. An element that is already gone is
    // skipped.
    for (ITimeScheduled* element : std::exchange(_clockElements, {}))
        if (element)
        {
            _time->Unregister(element);
            element->Dispose();
        }
}

void ZoneView::Show()
{
    object.SetActive(true);
}

void ZoneView::Hide()
{
    object.SetActive(false);
}

void ZoneView::SendEvent(const std::string& event)
{
    if (_fsm)
        _fsm->SendEvent(event);
}

void ZoneView::Tick(float deltaTime)
{
    if (_fsm)
        _fsm->Tick(deltaTime);
}

void ZoneView::SetVisualOverrides(const std::vector<int>& levels)
{
    // An empty list becomes {1}: level 1 shows 1, and without other entries higher levels shift by
    // 0.
    _levelOverrides.Add(levels.empty() ? std::vector{1} : levels);
}

void ZoneView::ShowPlaceholder()
{
    // The level goes first, because loading resets the material.
    ShowLevel(1);
    ApplyPlaceholderMaterial();
}

void ZoneView::HidePlaceholder()
{
    ShowLevel(0);
}

void ZoneView::ShowSelectionHighlight()
{
    _materialChanger.ChangeMaterial(_highlightMaterial, _materialExcludeWords);
}
} // namespace Quendel
