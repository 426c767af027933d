#include "screens/tutorial/Pointers.h"

#include "engine/canvas/CanvasTweens.h"
#include "engine/look/Camera.h"
#include "engine/look/Stage.h"
#include "engine/time/Frames.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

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
} // namespace

void PointerArrow::Describe(Fields& fields)
{
    fields("arrow", _arrow);
}

bool PointerArrow::IsShown() const
{
    return _arrow->object.IsSetActive();
}

Tween PointerArrow::Appear()
{
    _bobbing.Kill();
    _arrow->rect.SetAnchoredPosition(vec2(0));
    _bobbing = TweenAnchoredPosition(_arrow->rect, {bobWay, 0}, bobSeconds)
                   .SetEase(Ease::InOutQuad)
                   .SetLoops(Tween::endless, true);
    return UIAnimations::BouncyScaleIn(*_arrow);
}

Tween PointerArrow::Disappear()
{
    return UIAnimations::BouncyScaleOut(*_arrow).OnComplete([this] { _bobbing.Kill(); });
}

void PointerArrow::PointAt(vec2 place, vec2 away)
{
    const vec2 screen = rect.Parent()->Size();
    const float reach = rect.Size().x / 2 * transform.Scale().x;
    const vec2 room = vec2(reach + bobWay);
    const vec2 middle = place + normalize(away) * reach;
    rect.SetLocalPosition(glm::clamp(middle, room, glm::max(room, screen - room)) - screen / 2.0f);
    transform.SetRotation(glm::angleAxis(std::atan2(away.y, away.x), vec3(0, 0, 1)));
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
    _sequence.Kill();
    _sequence = UI::Sequence(*this).SetId("UI");
    if (_arrow->IsShown())
        _sequence.Append(_arrow->Disappear()).AppendInterval(moveSeconds - UIAnimations::usualDuration);
    _sequence
        .AppendCallback([this, element = Ref<RectTransform>(&element.Get<RectTransform>()), offset] {
            _element = element;
            _offset = offset;
        })
        .Append(_arrow->Appear());
}

void ScreenPointerService::HideScreenPointer()
{
    _sequence.Kill();
    if (_arrow->IsShown())
        _sequence = UI::Sequence(*this).SetId("UI").Append(_arrow->Disappear());
}

void ScreenPointerService::Follow()
{
    if (!_arrow->IsShown() || !_element)
        return;
    const auto corners = _element->WorldCorners();
    const vec2 low = rect.ToLocal(corners[0]), high = rect.ToLocal(corners[2]);
    const vec2 middle = (low + high) / 2.0f + _offset;
    const vec2 fromCenter = middle - rect.Size() / 2.0f;
    const vec2 away(fromCenter.x > 0 ? -1 : 1, fromCenter.y > 0 ? -1 : 1);
    const vec2 half = (high - low) / 2.0f;
    _arrow->PointAt(middle + away * std::min(half.x, half.y), away);
}

void WorldPointerService::Describe(Fields& fields)
{
    fields("arrow", _arrow);
}

void WorldPointerService::Inject(Container& container)
{
    container.Fill(_stage);
    container.Get<Frames>().On(Frames::Layout, this, [this](float) { Follow(); });
}

void WorldPointerService::ShowWorldPointer(vec3 worldPoint, std::function<void()> onFinished, float scaleFactor)
{
    _sequence.Kill();
    _sequence = UI::Sequence(*this)
                    .SetId("UI")
                    .AppendCallback([=, this] {
                        _place = worldPoint;
                        _arrow->transform.SetScale(vec3(scaleFactor));
                    })
                    .Append(_arrow->Appear())
                    .AppendInterval(worldSeconds - UIAnimations::usualDuration)
                    .OnComplete(std::move(onFinished));
}

void WorldPointerService::HideWorldPointer(std::function<void()> onFinished)
{
    _sequence.Kill();
    _sequence = UI::Sequence(*this).SetId("UI");
    if (_arrow->IsShown())
        _sequence.Append(_arrow->Disappear());
    _sequence.AppendInterval(worldSeconds - _sequence.Duration()).OnComplete(std::move(onFinished));
}

void WorldPointerService::Follow()
{
    const Camera* camera = _stage->MainCamera();
    if (!_arrow->IsShown() || !camera)
        return;
    const vec2 place = vec2(camera->WorldToViewportPoint(_place)) * rect.Size();
    _arrow->PointAt(place, {0, 1});
}
} // namespace Quendel
