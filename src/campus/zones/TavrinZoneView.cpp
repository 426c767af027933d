#include "campus/zones/TavrinZoneView.h"

#include "engine/data/Log.h"
#include "engine/look/Effects.h"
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

namespace
{
/// Metres. A plot or an opened building is tapped at its floor, so that taps reach what stands on it.
constexpr float floorHeight = 0.3f;
/// Metres between a zone's top and the progress of its construction.
constexpr float indicatorGap = 2;

void PutAt(TavrinSlotView& slot, const ShapePlace& place)
{
    const std::vector<std::string_view> kinds = Names(eSlotType());
    if (const auto kind = std::ranges::find(kinds, place.kind); kind != kinds.end())
        slot.type = static_cast<eSlotType>(kind - kinds.begin());
    else
        LogError("The shape of " + slot.object.Path() + " has a place of the kind \"" + place.kind +
            "\", which is no eSlotType.");
    slot.animationName = place.animation;
    slot.transform.SetPosition(place.at);
    slot.transform.SetRotation(glm::angleAxis(glm::radians(place.turn), vec3(0, 1, 0)));
}
} // namespace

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
    fields.Optional("buildIndicatorPivot", _buildIndicatorPivot);
}

void TavrinZoneView::Inject(Container& container)
{
    ZoneView::Inject(container);
    container.Fill(_shapes);
}

void TavrinZoneView::Initialize()
{
    if (!_shape.empty())
    {
        const Element& shape = _shapes->Get(_shape);
        _hasRoof = !shape.Text("opened").empty();
        _isIndoors = !shape.Text("indoors").empty();
    }
    _collider = object.Find<BoxCollider>();
    _height = _collider ? _collider->size.y : 0;
    ZoneView::Initialize();
}

vec3 TavrinZoneView::BuildIndicatorPosition() const
{
    if (_buildIndicatorPivot)
        return _buildIndicatorPivot->transform.WorldPosition();
    return transform.WorldPosition() + vec3(0, _height + indicatorGap, 0);
}

void TavrinZoneView::SetRoofShown(bool shown)
{
    _isOpened = !shown && _level > 0 && !_isSite;
    DressScenery();
}

void TavrinZoneView::SetLevel(int level)
{
    if (std::exchange(_level, level) != level)
        RefreshSlots();
}

void TavrinZoneView::RefreshSlots()
{
    PlaceSlots();
    _slots.clear();
    AddSlotsOn(object);
    if (const GameObject* scenery = LevelInstance())
        AddSlotsOn(*scenery);
}

/// The slots outlive the scenery and only move with the level, so that nobody loses a seat to a change of looks.
void TavrinZoneView::PlaceSlots()
{
    if (_shape.empty())
        return;
    const std::vector<ShapePlace>& places = _shapes->Places(_shape, std::max(_level, 1));
    for (; _placeSlots.size() > places.size(); _placeSlots.pop_back())
        _placeSlots.back()->object.Destroy();
    while (_placeSlots.size() < places.size())
        _placeSlots.emplace_back(&object.AddChild("Slot").Add<TavrinSlotView>());
    for (size_t i = 0; i < places.size(); ++i)
        PutAt(*_placeSlots[i], places[i]);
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
    if (std::exchange(_dressed, LevelInstance()) != LevelInstance())
        _isOpened = false;
    DressScenery();
    Show();
}

void TavrinZoneView::ShowBuilding()
{
    if (_level == 0)
        ZoneView::ShowBuilding();
    _isSite = true;
    _isOpened = false;
    DressScenery();
    Show();
}

void TavrinZoneView::DressScenery()
{
    FitCollider();
    ModelRenderer* model = LevelInstance() ? LevelInstance()->Find<ModelRenderer>() : nullptr;
    if (!model || _shape.empty())
        return;
    model->shape = _shape;
    model->level = _level;
    model->form = _isSite ? ShapeForm::Site : _isOpened ? ShapeForm::Opened : ShapeForm::Built;
}

void TavrinZoneView::FitCollider()
{
    if (!_collider)
        return;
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
    _initializedFsm = nullptr;
}

void TavrinZoneView::InitializeFSM()
{
    if (!_fsm || _fsm == _initializedFsm || !object.IsActive())
        return;
    _initializedFsm = _fsm;
    _fsm->Initialize();
    _fsm->SetString("ZoneId", Id());
    _fsm->Enable();
    _fsm->SendEvent("INITIALIZE");
}

void TavrinZoneView::PlayBuildingFinishedEffect()
{
    if (!_buildingFinishedEffect)
        _buildingFinishedEffect = &object.Make<Particles>("BuildingFinishedEffect");
    _buildingFinishedEffect->Play();
}

void TavrinZoneView::SetBroken(bool broken)
{
    if (GameObject* scenery = LevelInstance())
        for (ZoneBreakEffect* effect : scenery->FindAll<ZoneBreakEffect>(Which::All))
            effect->object.SetActive(broken);
}
} // namespace Quendel
