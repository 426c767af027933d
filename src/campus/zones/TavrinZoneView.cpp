/*
 * Shows a zone of the campus and decides how it looks, where it can be tapped and which slots it
 * offers. Level changes, constructions, the roof and the menus' marks each set a few flags and
 * then call DressScenery, which works out the collider, the highlight and the form of the model
 * from all of them together. Slots are kept apart from that: RefreshSlots gathers them from the
 * zone itself, its scenery and its scaffold, and has to run whenever the level or the scaffold
 * changes.
 */
#include "campus/zones/TavrinZoneView.h"

#include "engine/data/EnumUtils.h"
#include "engine/data/LeastOf.h"
#include "engine/data/Log.h"
#include "engine/look/Effects.h"
#include "engine/look/ModelCollider.h"
#include "engine/look/ModelRenderer.h"
#include "engine/objects/GameObject.h"
#include "engine/physics/Physics.h"
#include "world/graphs/Fsm.h"
#include "world/queues/Queue.h"

#include <algorithm>

namespace Quendel
{
const Registered<TavrinZoneView> tavrinZoneView;
const Registered<ZoneBreakEffect> zoneBreakEffect;
const Registered<CameraPlanes> cameraPlanes;

namespace
{
/// Metres. A plot or an opened building is tapped at its floor, so that taps reach what stands on it.
constexpr float floorHeight = 0.3f;
/// Metres between a zone's top and the progress of its construction.
constexpr float indicatorGap = 4;

// A kind that is no eSlotType is logged and leaves the slot's type as it was, but the slot is
// still placed.
void PutAt(TavrinSlotView& slot, const ShapePlace& place)
{
    if (const auto kind = FindExactEnum<eSlotType>(place.kind))
        slot.type = *kind;
    else
        LogError("The shape of " + slot.object.Path() + " has a place of the kind \"" + place.kind +
            "\", which is no eSlotType.");
    slot.animationName = place.animation;
    slot.transform.SetPosition(place.at);
    slot.transform.SetRotation(glm::angleAxis(glm::radians(place.turn), vec3(0, 1, 0)));
}

/// Food is picked up only while a chef stands at the nearest place for serving it.
TavrinSlotView* CounterAcross(const TavrinSlotView& pickUp, std::vector<Ref<TavrinSlotView>> slots)
{
    // The list is a copy, so erasing from it leaves the zone's own slots alone.
    std::erase_if(slots, [](const TavrinSlotView* slot) { return slot->type != eSlotType::ServeFood; });
    const auto distance = [&](const TavrinSlotView* slot) {
        return glm::distance(slot->Position(), pickUp.Position());
    };
    return LeastOf(slots, distance).Get();
}
} // namespace

void CameraPlanes::Describe(Fields& fields)
{
    fields("leftPlane", _planes[0])("rightPlane", _planes[1])("bottomPlane", _planes[2])("topPlane", _planes[3]);
}

void CameraPlanes::Awake()
{
    // glm's quat takes w first, so this is the identity. Set in world space, it cancels the turn
    // of the building.
    transform.SetWorldRotation(quat(1, 0, 0, 0));
}

TavrinZoneView::TavrinZoneView()
{
    _prefabPrefix = "ZoneScenery";
    _materialExcludeWords.emplace_back("fx");
}

void TavrinZoneView::Describe(Fields& fields)
{
    ZoneView::Describe(fields);
    fields("shape", _shape)("orderInMenu", _orderInMenu);
    fields("queueShouldStartOpen", _queueShouldStartOpen)("buildIndicatorScale", _buildIndicatorScale);
    fields.Optional("entryPoint", _entryPoint).Optional("queueView", _queueView);
    fields.Optional("buildIndicatorPivot", _buildIndicatorPivot).Optional("buildCrossPivot", _buildCrossPivot);
    fields.Optional("bubbleTeacherPivot", _bubbleTeacherPivot).Optional("cameraPlanes", _cameraPlanes);
    fields.Optional("roomShadow", _roomShadow).Optional("selectIndicator", _selectIndicator);
    fields("marksCorners", _marksCorners);
}

void TavrinZoneView::Inject(Container& container)
{
    ZoneView::Inject(container);
    container.Fill(_shapes);
}

void TavrinZoneView::Initialize()
{
    // Without a shape both flags stay false, and the zone counts as roofless and outdoors.
    if (!_shape.empty())
    {
        const Element& shape = _shapes->Get(_shape);
        _hasRoof = !shape.Text("opened").empty();
        _isIndoors = !shape.Text("indoors").empty();
    }
    _collider = object.Find<BoxCollider>();
    // Has to be read before FitCollider first flattens the collider, because the full height is
    // later restored from this value.
    _height = _collider ? _collider->size.y : 0;
    if (_marksCorners && _collider)
        AddCornerPivots();
    ZoneView::Initialize();
}

/// Each has the zone towards its -x and -z.
void TavrinZoneView::AddCornerPivots()
{
    // The order goes with the quarter turns below. For a collider of 10 by 6, the first pivot is
    // at (5, 0, 3) with a turn of 0, the second at (5, 0, -3) with 90, then come 180 and 270.
    const vec2 corners[] = {{1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    for (float turn = 0; const vec2 corner : corners)
    {
        GameObject& pivot = object.AddChild("Corner");
        pivot.transform.SetPosition(vec3(corner.x, 0, corner.y) * _collider->size / 2.0f);
        pivot.transform.SetRotation(glm::angleAxis(glm::radians(std::exchange(turn, turn + 90)), vec3(0, 1, 0)));
        _indoorSelectionPivots.emplace_back(&pivot);
    }
}

std::vector<vec3> TavrinZoneView::Outskirts() const
{
    constexpr float wallHeight = 3;
    // Without a collider all the corners fall together, leaving only a point at the floor and one
    // at wall height.
    const vec3 size = _collider ? _collider->size : vec3(0);
    std::vector<vec3> points;
    for (const float x : {-size.x / 2, size.x / 2})
        for (const float z : {-size.z / 2, size.z / 2})
            for (const float y : {0.0f, wallHeight})
                points.emplace_back(transform.World() * vec4(x, y, z, 1));
    if (ZoomPoint() && !_isOpened)
        points.push_back(ZoomPoint()->Position());
    return points;
}

vec3 TavrinZoneView::BuildIndicatorPosition() const
{
    if (_buildIndicatorPivot)
        return _buildIndicatorPivot->transform.WorldPosition();
    // Uses the stored height and not the collider's present one, so the place stays the same when
    // the collider is flattened.
    return transform.WorldPosition() + vec3(0, _height + indicatorGap, 0);
}

void TavrinZoneView::SetRoofShown(bool shown)
{
    // An empty plot or a zone with a scaffold can't be opened: asking for it leaves the roof on.
    _isOpened = !shown && _level > 0 && !_scaffold;
    DressScenery();
}

void TavrinZoneView::SetLevel(int level)
{
    // The exchange returns the old level, so the slots are gathered again only after a real
    // change.
    if (std::exchange(_level, level) != level)
        RefreshSlots();
}

void TavrinZoneView::RefreshSlots()
{
    // Comes first because it may create and destroy slots, which the list below must reflect.
    PlaceSlots();
    _slots.clear();
    AddSlotsOn(object);
    if (const GameObject* scenery = LevelInstance())
        AddSlotsOn(*scenery);
    if (_scaffold)
        AddSlotsOn(*_scaffold);
}

/// The slots outlive the scenery and only move with the level, so that nobody loses a seat to a change of looks.
void TavrinZoneView::PlaceSlots()
{
    if (_shape.empty())
        return;
    // An empty plot takes the places of level 1, which is where its builders' places come from.
    std::vector<ShapePlace> places = _shapes->Places(_shape, std::max(_level, 1));
    if (_level > 0) // from now on they work on the scaffold
        std::erase_if(places, [](const ShapePlace& place) { return place.kind == NameOf(eSlotType::Builder); });
    // Slots are reused by index. Going from five places to three destroys the last two and moves
    // the others; going to six adds one.
    for (; _placeSlots.size() > places.size(); _placeSlots.pop_back())
        _placeSlots.back()->object.Destroy();
    while (_placeSlots.size() < places.size())
        _placeSlots.emplace_back(&object.AddChild("Slot").Add<TavrinSlotView>());
    for (size_t i = 0; i < places.size(); ++i)
        PutAt(*_placeSlots[i], places[i]);
    // Needs a loop of its own: the nearest counter can be found only once each slot has its new
    // type and position. It also clears the dependency of a reused slot that no longer receives
    // food.
    for (TavrinSlotView* slot : _placeSlots)
        slot->slotDependency = slot->type == eSlotType::ReceiveFood ? CounterAcross(*slot, _placeSlots) : nullptr;
}

void TavrinZoneView::AddSlotsOn(const GameObject& parent)
{
    for (BaseSlotView* slot : SlotsOn(parent))
        if (_level > 0 || slot->Type() == static_cast<int>(eSlotType::Builder))
            _slots.emplace_back(slot);
}

void TavrinZoneView::OnLevelShown()
{
    _isSite = false;
    // The roof stays off if the scenery is still the same one; new scenery starts closed.
    if (std::exchange(_dressed, LevelInstance()) != LevelInstance())
        _isOpened = false;
    DressScenery();
    Show();
}

void TavrinZoneView::ShowBuilding()
{
    if (_level == 0)
        ZoneView::ShowBuilding();
    else if (!_scaffold && !_shape.empty())
        PutUpScaffold();
    _isSite = _level == 0;
    _isOpened = false;
    DressScenery();
    Show();
}

/// The one that its model names, or else that model's site.
void TavrinZoneView::PutUpScaffold()
{
    const Element* owner = &_shapes->Get(_shape);
    if (owner->Text("scaffold").empty())
        owner = _shapes->Find(owner->Text("site"));
    if (!owner || owner->Text("scaffold").empty())
        return;
    _scaffold = &object.AddChild("Scaffold");
    _scaffold->layer = object.layer;
    _scaffold->Add<ModelCollider>();
    ModelRenderer& model = _scaffold->Add<ModelRenderer>();
    model.shape = owner->Text("scaffold");
    // Set before the places are read, since they depend on the shape and the level.
    model.level = _level;
    for (const ShapePlace& place : model.Places())
        PutAt(_scaffold->AddChild("Slot").Add<TavrinSlotView>(), place);
    // Adds the scaffold's slots to those on offer; above level 0 the builders' places of the model
    // itself are left out.
    RefreshSlots();
}

void TavrinZoneView::UnloadAllBuildingScaffoldViews()
{
    if (!_scaffold)
        return;
    _scaffold->Destroy();
    // Drops the slots that went with the scaffold.
    RefreshSlots();
}

void TavrinZoneView::SetMark(Mark mark)
{
    _mark = mark;
    DressScenery();
}

// Callers set their flags first, as this only reads them. The collider is fitted even when there
// is no scenery to dress.
void TavrinZoneView::DressScenery()
{
    FitCollider();
    const bool isGhost = _mark == Mark::Placeholder && _level == 0 && !_isSite;
    // Clears the old outline, so that a change from highlight to ghost leaves none behind. The
    // base is named here because this class's own version goes through SetMark and back into this
    // method without end.
    ZoneView::HideSelectionHighlight();
    if (isGhost)
        ApplyPlaceholderMaterial();
    else if (_mark != Mark::None)
        ZoneView::ShowSelectionHighlight();

    ModelRenderer* model = LevelInstance() ? LevelInstance()->Find<ModelRenderer>() : nullptr;
    if (!model || _shape.empty())
        return;
    model->shape = _shape;
    // A ghost borrows the look of level 1 while the zone itself stays at level 0.
    model->level = isGhost ? 1 : _level;
    model->form = _isSite ? ShapeForm::Site : _isOpened ? ShapeForm::Opened : ShapeForm::Built;
}

void TavrinZoneView::FitCollider()
{
    if (!_collider)
        return;
    // Flat means 0.3 high with its centre at 0.15, so the bottom stays on the floor. An empty plot
    // inside another zone keeps its full height.
    const bool isFlat = _isOpened || (_level == 0 && !_isSite && !ParentZoneView());
    _collider->size.y = isFlat ? floorHeight : _height;
    _collider->center.y = _collider->size.y / 2;
}

void TavrinZoneView::Show()
{
    if (GameObject* scenery = LevelInstance())
        scenery->SetActive(true);
    if (_collider)
        _collider->enabled = true;
    InitializeFSM();
}

void TavrinZoneView::Hide()
{
    if (GameObject* scenery = LevelInstance())
        scenery->SetActive(false);
    if (_collider)
        _collider->enabled = false;
    // Forgotten so that the next Show starts the graph again.
    _initializedFsm = nullptr;
}

void TavrinZoneView::InitializeFSM()
{
    // A graph that is already running is not restarted by another Show. An inactive object is not
    // recorded as initialized, so a later Show can still do it.
    if (!_fsm || _fsm == _initializedFsm || !object.IsActive())
        return;
    _initializedFsm = _fsm;
    _fsm->Initialize();
    // The id is set before the graph is enabled, so that its first states can already use it.
    _fsm->SetString("ZoneId", Id());
    _fsm->Enable();
    _fsm->SendEvent("INITIALIZE");
}

void TavrinZoneView::PlayBuildingFinishedFX()
{
    if (!_buildingFinishedEffect)
        _buildingFinishedEffect = &object.Make<Particles>("BuildingFinishedEffect");
    // A zone inside another gets a smaller burst. The effect is reused, so its scale and place are
    // set at each call.
    _buildingFinishedEffect->transform.SetScale(vec3(ParentZoneView() ? 0.4f : 1));
    _buildingFinishedEffect->transform.SetPosition(vec3(0, _height, 0));
    _buildingFinishedEffect->Play();
}

void TavrinZoneView::SetShadowPlaneActive(bool active)
{
    if (_roomShadow)
        _roomShadow->SetActive(active);
}

void TavrinZoneView::SetSelectorIndicatorActive(bool active)
{
    if (_selectIndicator)
        _selectIndicator->SetActive(active);
}

void TavrinZoneView::SetBroken(bool broken)
{
    if (GameObject* scenery = LevelInstance())
        for (ZoneBreakEffect* effect : scenery->FindAll<ZoneBreakEffect>(Which::All))
            effect->object.SetActive(broken);
    if (!_brokenSign && broken)
        _brokenSign = &object.Make("BrokenSign");
    if (_brokenSign)
        _brokenSign->SetActive(broken);
}
} // namespace Quendel
