/*
 * Places the lesson's arrows on each Layout callback. Showing one stores its target and starts the
 * tweens, while Follow turns the target into a point in the service's own rectangle and hands it
 * to PointerArrow::PointAt, which keeps the arrow within bounds and turns it. The screen service
 * also tries many positions around its target and scores them by what they would cover. It repeats
 * that search a limited number of times after the target has changed or come back.
 */
#include "screens/tutorial/Pointers.h"

#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Selectable.h"
#include "engine/canvas/Text.h"
#include "engine/look/Camera.h"
#include "engine/look/Stage.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Frames.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"
#include "ui/menus/UISystem.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
const Registered<PointerArrow> pointerArrow;
const Registered<ScreenPointerService> screenPointerService;
const Registered<WorldPointerService> worldPointerService;

// The way it bobs counts for the layout too: PointAt keeps that much more room at the edges, and
// HidingTheLeast makes the arrow longer by it.
constexpr float bobWay = 20, bobSeconds = 0.5f;
constexpr float moveSeconds = 0.5f;
constexpr float worldSeconds = 1;
constexpr float headerHeight = 184, dockHeight = 224, roomBetweenHeaderHalves = 2600;
constexpr float arrowLength = 176, arrowHalfWidth = 62;
// With eight looks, the search goes on for at least 0.7 seconds after the target's last change.
constexpr float secondsBetweenLooks = 0.1f;
constexpr int looksAround = 8; // until the menu around the target has come to rest

/// What two boxes share. Less than a sliver counts as nothing.
float SharedArea(const UIExtensions::Box& one, const UIExtensions::Box& other)
{
    // Negative where the boxes are apart. Testing the smaller side also keeps two negative sides,
    // such as -10 and -10, from multiplying to an area of 100.
    const vec2 shared = glm::min(one.max, other.max) - glm::max(one.min, other.min);
    return std::min(shared.x, shared.y) > 4 ? shared.x * shared.y : 0;
}
} // namespace

void PointerArrow::Describe(Fields& fields)
{
    fields("arrow", _arrow);
}

bool PointerArrow::IsShown() const
{
    // Asks the inner object, not the outer one that ScreenPointerService::Follow switches on and
    // off with the target.
    return _arrow->object.IsSetActive();
}

void PointerArrow::Appear()
{
    _scaling.Kill();
    _scaling = UIAnimations::BouncyScaleIn(*_arrow);
    _bobbing.Kill();
    // The last bobbing may have been stopped halfway, so it starts again from the middle.
    _arrow->rect.SetAnchoredPosition(vec2(0));
    _bobbing = TweenAnchoredPosition(_arrow->rect, {bobWay, 0}, bobSeconds)
                   .SetEase(Ease::InOutQuad)
                   .SetLoops(Tween::endless, true);
}

void PointerArrow::Disappear()
{
    _scaling.Kill();
    // The bobbing goes on until the arrow has shrunk away, so that it doesn't freeze while still
    // visible.
    _scaling = UIAnimations::BouncyScaleOut(*_arrow).OnComplete([this] { _bobbing.Kill(); });
}

void PointerArrow::PointAt(vec2 target, vec2 away, vec2 low, vec2 high)
{
    // From the tip to the arrow's middle: half its length, at its present scale.
    const float reach = rect.Size().x / 2 * transform.Scale().x;
    const vec2 room(reach + bobWay);
    // `away` must not be zero, as it is normalized. With a reach of 88, a target at (500, 300) and
    // `away` (0, 1), the middle is at (500, 388) before clamping. The inner max keeps the upper
    // bound from falling below the lower one where the free part is smaller than the arrow.
    const vec2 middle = glm::clamp(target + normalize(away) * reach, low + room, glm::max(low + room, high - room));
    // A target within bounds keeps the chosen direction even if the arrow was pushed aside. For
    // one outside, the shaft runs from the target to the arrow, so the tip turns towards it.
    const vec2 shaft = glm::clamp(target, low, high) == target ? away : middle - target;
    rect.SetLocalPosition(middle - rect.Parent()->Size() / 2.0f);
    // Unturned, the shaft lies to the right of the tip. (1, 1) gives 45 degrees, (0, 1) gives 90.
    transform.SetRotation(glm::angleAxis(std::atan2(shaft.y, shaft.x), vec3(0, 0, 1)));
}

void ScreenPointerService::Describe(Fields& fields)
{
    fields("arrow", _arrow);
}

void ScreenPointerService::Inject(Container& container)
{
    container.Fill(_canvases, _scenes);
    container.Get<Frames>().On(Frames::Layout, this, [this](float seconds) { Follow(seconds); });
}

void ScreenPointerService::ShowScreenPointer(GameObject& element, vec2 offset)
{
    // May run half a second later, so the element is held as a Ref that Follow can test. Until
    // then the old target stays in place, and the arrow shrinks where it was. A wait of zero makes
    // the next Follow search at once.
    const auto show = [this, element = Ref<RectTransform>(&element.Get<RectTransform>()), offset] {
        _element = element;
        _offset = offset;
        _looksLeft = looksAround;
        _untilNextLook = 0;
        _arrow->Appear();
    };
    // Drops a move that is still waiting, so that the latest of several calls wins.
    _moving.Kill();
    if (!_arrow->IsShown())
        return show();
    _arrow->Disappear();
    _moving = UI::TweensOf(*this).After(this, moveSeconds, show);
}

void ScreenPointerService::HideScreenPointer()
{
    // Otherwise a waiting move would bring the arrow back after it was hidden.
    _moving.Kill();
    _arrow->Disappear();
}

void ScreenPointerService::Follow(float seconds)
{
    const bool isThere = _element && _element->IsActive();
    _arrow->object.SetActive(isThere);
    if (!isThere)
    {
        _looksLeft = looksAround; // what stood in its place may be gone when it is back
        return;
    }
    const Box target = UIExtensions::TransformBoundsTo(_element, rect);
    // Stores the new box and returns the old one. A change of place or size starts the series of
    // looks again.
    const Box before = std::exchange(_target, target);
    if (before.min != target.min || before.max != target.max)
        _looksLeft = looksAround;
    _untilNextLook -= seconds;
    // Each search goes through the whole object tree, so it is spaced out. Between searches the
    // arrow still follows with the last stand.
    if (_looksLeft > 0 && _untilNextLook <= 0)
    {
        --_looksLeft;
        _untilNextLook = secondsBetweenLooks;
        // With an offset the lesson has chosen the spot itself, so no search is made.
        _stand = _offset == vec2(0) ? HidingTheLeast(target) : FacingTheMiddle(target);
    }
    _arrow->PointAt(target.Center() + _offset + _stand.tip, _stand.away, vec2(0), rect.Size());
}

ScreenPointerService::Stand ScreenPointerService::FacingTheMiddle(const Box& target)
{
    const vec2 fromCenter = target.Center() + _offset - rect.Size() / 2.0f;
    // Diagonally towards the middle of the screen. A target exactly in the middle gets (1, 1).
    const vec2 away(fromCenter.x > 0 ? -1 : 1, fromCenter.y > 0 ? -1 : 1);
    const vec2 half = (target.max - target.min) / 2.0f;
    // It reaches a little into a button, so that it can't mean the one beside it.
    const float edge = std::min(half.x, half.y), tip = std::max(edge - 60, std::min(edge, 40.0f));
    // A 300 by 100 target has a shorter half of 50, so the tip is 40 from its middle on both axes.
    // At 300 by 300 it is 90, and at 40 by 40 it is 20, right at the corner.
    return {away * tip, away};
}

ScreenPointerService::Stand ScreenPointerService::HidingTheLeast(const Box& target)
{
    // The usual stand comes first and so wins a tie. With the two loops below there are 55
    // candidates, in order of preference.
    std::vector<Stand> stands{FacingTheMiddle(target)};
    const vec2 toMiddle = stands.front().away, half = (target.max - target.min) / 2.0f;
    // A half side of 85 gives 65, which is 20 inside. One of 30 gives 40, which is 10 beyond the
    // edge, so that a small target isn't covered.
    const vec2 edge = half - glm::clamp(half - 44.0f, -10.0f, 20.0f); // a little into it, here too
    // Above and below, with the side that faces the middle first and small shifts before large
    // ones.
    for (const float side : {toMiddle.y, -toMiddle.y})
        for (const float shift : {0.0f, 0.2f, -0.2f, 0.4f, -0.4f, 0.6f, -0.6f, 0.8f, -0.8f})
            stands.push_back({{half.x * shift, edge.y * side}, {0, side}});
    for (const float side : {toMiddle.x, -toMiddle.x})
        for (const float depth : {1.0f, 0.8f, 0.6f, 0.4f, 0.2f, 0.0f}) // a wide one has room on its own face
            for (const float shift : {0.0f, 0.35f, -0.35f})
                stands.push_back({{edge.x * side * depth, half.y * shift}, {side, 0}});

    const std::vector<Box> surroundings = Surroundings(target);
    const auto hides = [&](const Stand& stand) {
        // A slanted one fills little of the corners of its box.
        const vec2 along = normalize(stand.away) * (arrowLength + bobWay) / 2.0f;
        // An upright arrow gets a box of 124 by 196, including its bobbing.
        const vec2 middle = target.Center() + stand.tip + along, half = glm::max(glm::abs(along), arrowHalfWidth);
        const Box arrow{middle - half, middle + half};
        // What is left of the arrow's box after taking away its part on the screen, weighted ten
        // times, so that leaving the screen costs far more than covering something.
        float area = (4 * half.x * half.y - SharedArea(arrow, {vec2(0), rect.Size()})) * 10; // beyond the screen
        for (const Box& box : surroundings)
            area += SharedArea(arrow, box);
        // Small differences don't count: areas of 0 and 30 both give 0, and the earlier candidate
        // is kept.
        return std::round(area / 100);
    };
    return std::ranges::min(stands, {}, hides); // of equals the first
}

std::vector<UIExtensions::Box> ScreenPointerService::Surroundings(const Box& target)
{
    const auto matters = [this](GameObject& object) {
        const bool isPicture = object.Find<Icon>() && !object.IsBelow(_element->object); // the arrow may lie on its own
        return isPicture || object.Find<Text>() || object.Find<Selectable>();
    };
    // 264 units around the target, enough for the arrow on each side of it.
    const Box near{target.min - arrowLength * 1.5f, target.max + arrowLength * 1.5f};
    const auto screen = rect.WorldCorners();
    std::vector<Box> found;
    for (GameObject* object : _scenes->Root().Tree())
    {
        if (!object->Find<RectTransform>() || !matters(*object))
            continue;
        auto& place = object->Get<RectTransform>();
        Box box = UIExtensions::TransformBoundsTo(&place, rect);
        // A left-aligned text counts only as wide as its words: if they take 150 of 600 units, the
        // box shrinks to a quarter. The test for a positive width guards the division.
        if (const Text* text = object->Find<Text>(); text && text->IsLeftAligned() && place.Size().x > 0)
            box.max.x =
                glm::mix(box.min.x, box.max.x, std::min(place.PreferredSize(place.Size().x).x / place.Size().x, 1.0f));
        // A box that contains the whole target, such as a panel behind it or the target itself,
        // can't be avoided and would burden all stands.
        const bool isGround = glm::min(box.min, target.min) == box.min && glm::max(box.max, target.max) == box.max;
        if (isGround || SharedArea(box, near) == 0)
            continue;
        const vec2 middle = (glm::max(box.min, near.min) + glm::min(box.max, near.max)) / 2.0f; // of what is near
        // The place as a fraction of the rectangle, carried over to the line between two opposite
        // corners in the world.
        const GameObject* onTop = _canvases->Raycast(glm::mix(screen[0], screen[2], middle / rect.Size()));
        // The ray may hit a parent or a child of the object. A hit on something unrelated means
        // that the object is covered there, so it doesn't matter.
        if (onTop && (object->IsBelow(*onTop) || onTop->IsBelow(*object)))
            found.push_back(box);
    }
    return found;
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
    // PointAt reads this scale again for its reach, so a larger arrow also keeps more room.
    _arrow->transform.SetScale(vec3(scaleFactor));
    _arrow->Appear();
    // The callback comes after a fixed second and isn't tied to the end of the arrow's own tweens.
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
    // The camera gives fractions of the view: (0.5, 0.5) on 1080 by 1920 becomes (540, 960).
    const vec2 place = vec2(camera->WorldToViewportPoint(_place)) * rect.Size();
    const auto [low, high] = FreePart();
    _arrow->PointAt(place, {0, 1}, low, high);
}

std::pair<vec2, vec2> WorldPointerService::FreePart()
{
    const vec2 size = rect.Size();
    // On a narrow screen the header takes the whole width, so 1080 by 1920 leaves a height of
    // 1736. On a wide one the arrow may go up between its halves.
    const vec2 high = size - vec2(0, size.x < roomBetweenHeaderHalves ? headerHeight : 0);
    const Menu* menu = _ui->TopMostMenu();
    if (!menu)
        return {{0, dockHeight}, high};
    GameObject* sheet = menu->object.FindNamed("Sheet");
    // The free part begins at the height of this corner of the sheet. A menu without a sheet
    // leaves everything down to the lower edge.
    return {{0, sheet ? rect.ToLocal(sheet->Get<RectTransform>().WorldCorners()[1]).y : 0}, high};
}
} // namespace Quendel
