#include "screens/tutorial/Pointers.h"

#include "engine/canvas/CanvasTweens.h"
#include "engine/look/Camera.h"
#include "engine/look/Stage.h"
#include "engine/time/Frames.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"
#include "ui/menus/UISystem.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const Registered<PointerArrow> pointerArrow;
const Registered<ScreenPointerService> screenPointerService;
const Registered<WorldPointerService> worldPointerService;

constexpr float bobWay = 20, bobSeconds = 0.5f;
constexpr float moveSeconds = 0.5f;
constexpr float worldSeconds = 1;
constexpr float headerHeight = 184, dockHeight = 224, roomBetweenHeaderHalves = 2600;
} // namespace

void PointerArrow::Describe(Fields& fields)
{
    fields("arrow", _arrow);
}

bool PointerArrow::IsShown() const
{
    return _arrow->object.IsSetActive();
}

void PointerArrow::Appear()
{
    _scaling.Kill();
    _scaling = UIAnimations::BouncyScaleIn(*_arrow);
    _bobbing.Kill();
    _arrow->rect.SetAnchoredPosition(vec2(0));
    _bobbing = TweenAnchoredPosition(_arrow->rect, {bobWay, 0}, bobSeconds)
                   .SetEase(Ease::InOutQuad)
                   .SetLoops(Tween::endless, true);
}

void PointerArrow::Disappear()
{
    _scaling.Kill();
    _scaling = UIAnimations::BouncyScaleOut(*_arrow).OnComplete([this] { _bobbing.Kill(); });
}

void PointerArrow::PointAt(vec2 target, vec2 away, vec2 low, vec2 high)
{
    const float reach = rect.Size().x / 2 * transform.Scale().x;
    const vec2 room(reach + bobWay);
    const vec2 middle = glm::clamp(target + normalize(away) * reach, low + room, glm::max(low + room, high - room));
    const vec2 shaft = glm::clamp(target, low, high) == target ? away : middle - target;
    rect.SetLocalPosition(middle - rect.Parent()->Size() / 2.0f);
    transform.SetRotation(glm::angleAxis(std::atan2(shaft.y, shaft.x), vec3(0, 0, 1)));
}

void ScreenPointerService::Describe(Fields& fields)
{
    fields("arrow", _arrow);
}

void ScreenPointerService::Inject(Container& container)
{
    container.Get<Frames>().On(Frames::Layout, this, [this](float) { Follow(); });
}

void ScreenPointerService::ShowScreenPointer(GameObject& element, vec2 offset)
{
    const auto show = [this, element = Ref<RectTransform>(&element.Get<RectTransform>()), offset] {
        _element = element;
        _offset = offset;
        _arrow->Appear();
    };
    _moving.Kill();
    if (!_arrow->IsShown())
        return show();
    _arrow->Disappear();
    _moving = UI::TweensOf(*this).After(this, moveSeconds, show);
}

void ScreenPointerService::HideScreenPointer()
{
    _moving.Kill();
    _arrow->Disappear();
}

void ScreenPointerService::Follow()
{
    const bool isThere = _element && _element->IsActive();
    _arrow->object.SetActive(isThere);
    if (!isThere)
        return;
    const auto corners = _element->WorldCorners();
    const vec2 low = rect.ToLocal(corners[0]), high = rect.ToLocal(corners[2]);
    const vec2 middle = (low + high) / 2.0f + _offset;
    const vec2 fromCenter = middle - rect.Size() / 2.0f;
    const vec2 away(fromCenter.x > 0 ? -1 : 1, fromCenter.y > 0 ? -1 : 1);
    const vec2 half = (high - low) / 2.0f;
    // It reaches a little into a button, so that it can't mean the one beside it.
    const float edge = std::min(half.x, half.y), tip = std::max(edge - 60, std::min(edge, 40.0f));
    _arrow->PointAt(middle + away * tip, away, vec2(0), rect.Size());
}

void WorldPointerService::Describe(Fields& fields)
{
    fields("arrow", _arrow);
}

void WorldPointerService::Inject(Container& container)
{
    container.Fill(_stage);
    _ui = &container.Get<UISystem>();
    container.Get<Frames>().On(Frames::Layout, this, [this](float) { Follow(); });
}

void WorldPointerService::ShowWorldPointer(vec3 worldPoint, std::function<void()> onFinished, float scaleFactor)
{
    _place = worldPoint;
    _arrow->transform.SetScale(vec3(scaleFactor));
    _arrow->Appear();
    UI::TweensOf(*this).After(this, worldSeconds, std::move(onFinished));
}

void WorldPointerService::HideWorldPointer(std::function<void()> onFinished)
{
    _arrow->Disappear();
    UI::TweensOf(*this).After(this, worldSeconds, std::move(onFinished));
}

void WorldPointerService::Follow()
{
    const Camera* camera = _stage->MainCamera();
    if (!_arrow->IsShown() || !camera)
        return;
    const vec2 place = vec2(camera->WorldToViewportPoint(_place)) * rect.Size();
    const auto [low, high] = FreePart();
    _arrow->PointAt(place, {0, 1}, low, high);
}

std::pair<vec2, vec2> WorldPointerService::FreePart()
{
    const vec2 size = rect.Size();
    const vec2 high = size - vec2(0, size.x < roomBetweenHeaderHalves ? headerHeight : 0);
    const Menu* menu = _ui->TopMostMenu();
    if (!menu)
        return {{0, dockHeight}, high};
    GameObject* sheet = menu->object.FindNamed("Sheet");
    return {{0, sheet ? rect.ToLocal(sheet->Get<RectTransform>().WorldCorners()[1]).y : 0}, high};
}
} // namespace Quendel
