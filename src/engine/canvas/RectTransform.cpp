#include "engine/canvas/RectTransform.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/platform/Screen.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const vec2 upIsDown(1, -1);

/// `wide.left="24"` replaces `left` on a tablet.
struct WideAttributes
{
    const Placement& usual;
    std::unique_ptr<Placement>& wide;
    const Theme& theme;

    void Describe(Fields& fields)
    {
        wide = std::make_unique<Placement>(usual);
        wide->Describe(fields, theme);
    }
};

bool HasAny(Fields& fields, std::initializer_list<const char*> keys)
{
    std::string text;
    for (const char* key : keys)
        fields(key, text);
    return !text.empty();
}
} // namespace

RectTransform::RectTransform() : _screen(object.Services().Get<Screen>())
{
    // So a view between two rectangles has one too, whatever it derives from.
    if (GameObject* above = object.Parent(); above && above->FindAbove<RectTransform>())
        above->Need<RectTransform>().OnChildrenChanged();
}

void RectTransform::Describe(Fields& fields)
{
    const Theme& theme = object.Services().Get<Theme>();
    _placement.Describe(fields, theme);
    WideAttributes wide{_placement, _widePlacement, theme};
    fields("wide", wide)("pivot", pivot);
    NeedWhatItNames(fields);
}

/// A scene that loads over several frames may have been laid out half made.
void RectTransform::Awake()
{
    OnChildrenChanged();
    if (RectTransform* parent = Parent())
        parent->OnChildrenChanged();
}

void RectTransform::NeedWhatItNames(Fields& fields)
{
    if (HasAny(fields, {"panel", "fill"}))
        object.Need<Image>();
    if (HasAny(fields, {"alpha", "blocksRaycasts"}))
        object.Need<CanvasGroup>();
    if (HasAny(fields, {"sortingOrder"}))
        object.Need<Canvas>();
    bool masks = false;
    fields("mask", masks);
    if (masks)
        object.Need<Mask>();
}

RectTransform* RectTransform::Parent()
{
    if (object.IsDestroyed())
        return nullptr;
    if (GameObject* above = object.Parent(); above != _parentObject || !_parent)
    {
        _parentObject = above;
        _parent = above ? above->Find<RectTransform>() : nullptr;
    }
    return _parent;
}

const std::vector<RectTransform*>& RectTransform::Children()
{
    if (!std::exchange(_childrenChanged, false))
        return _children;
    _children.clear();
    for (GameObject* child : object.Children())
        if (auto* found = child->Find<RectTransform>(); found && child->IsSetActive())
            _children.push_back(found);
    return _children;
}

void RectTransform::OnChildrenChanged()
{
    _childrenChanged = true;
    Invalidate();
}

void RectTransform::Invalidate()
{
    for (RectTransform* rect = this; rect; rect = rect->Parent())
    {
        rect->_stale = true;
        rect->_measured = {};
    }
}

const Placement& RectTransform::Wanted() const
{
    return _widePlacement && CanvasFit(_screen.size).wide ? *_widePlacement : _placement;
}

void RectTransform::Change(const std::function<void(Placement&)>& change)
{
    change(_placement);
    if (_widePlacement)
        change(*_widePlacement);
    Invalidate();
}

void RectTransform::LayOut()
{
    RectTransform* parent = Parent();
    if (!parent)
        return LayOutAsRoot();
    parent->LayOut();
    if (!object.IsSetActive())
        Layout::PlaceAlone(*this, *parent);
}

void RectTransform::LayOutAsRoot()
{
    const CanvasFit fit(_screen.size);
    if (std::exchange(_laidOutWide, fit.wide) != fit.wide)
        for (RectTransform* rect : object.FindAll<RectTransform>(Which::All))
            rect->Invalidate();
    const bool isPinned = _canvas && _canvas->IsPinned();
    Layout::Place(*this, isPinned ? PreferredSize() : fit.size);
    _at = isPinned ? Flipped(_canvas->Pin()) / fit.scale - PivotInSelf() : vec2(0);
}

vec2 RectTransform::Size()
{
    LayOut();
    return _size;
}

vec2 RectTransform::ContentSize()
{
    LayOut();
    return _content;
}

vec2 RectTransform::PreferredSize(float width)
{
    return Layout::Measure(*this, width).size;
}

void RectTransform::SetSize(vec2 size)
{
    SetWidth(size.x);
    SetHeight(size.y);
}

void RectTransform::SetWidth(float width)
{
    Change([width](Placement& wanted) { wanted.width = {Length::Fixed, width}; });
}

void RectTransform::SetHeight(float height)
{
    Change([height](Placement& wanted) { wanted.height = {Length::Fixed, height}; });
}

vec2 RectTransform::PivotInParent()
{
    const RectTransform* parent = Parent();
    const vec2 scrolled = parent && !Wanted().Hangs() ? parent->_scrolled : vec2(0);
    return _at - scrolled + _moved * upIsDown + PivotInSelf();
}

Pose RectTransform::PoseIn(const Pose& parent)
{
    const quat& rotation = transform.Rotation();
    Pose pose{vec2(0), parent.scale * vec2(transform.Scale()), parent.turn};
    if (rotation.z != 0)
        pose.turn -= 2 * std::atan2(rotation.z, rotation.w);
    pose.origin = parent.ToPixels(PivotInParent()) - pose.ToPixels(PivotInSelf());
    return pose;
}

Pose RectTransform::PoseOnScreen()
{
    RectTransform* parent = Parent();
    const Pose above = parent ? parent->PoseOnScreen() : Pose{vec2(0), vec2(CanvasFit(_screen.size).scale)};
    LayOut();
    return PoseIn(above);
}

vec2 RectTransform::Flipped(vec2 pixel) const
{
    return {pixel.x, static_cast<float>(_screen.size.y) - pixel.y};
}

bool RectTransform::SortsByItself() const
{
    return _canvas && _canvas->overrideSorting;
}

bool RectTransform::Covers(vec2 point, float least) const
{
    return glm::all(glm::lessThanEqual(glm::abs(point), glm::max(_size, least) / 2.0f));
}

vec2 RectTransform::LocalPosition()
{
    LayOut();
    const RectTransform* parent = Parent();
    return parent ? (PivotInParent() - parent->PivotInSelf()) * upIsDown : _moved;
}

void RectTransform::SetLocalPosition(vec2 position)
{
    _moved += position - LocalPosition();
}

vec2 RectTransform::WorldPosition()
{
    const Pose pose = PoseOnScreen();
    return Flipped(pose.ToPixels(PivotInSelf()));
}

void RectTransform::SetWorldPosition(vec2 pixel)
{
    RectTransform* parent = Parent();
    if (!parent)
        return;
    if (const Pose above = parent->PoseOnScreen(); !above.IsFlat())
        SetLocalPosition((above.ToUnits(Flipped(pixel)) - parent->PivotInSelf()) * upIsDown);
}

std::array<vec2, 4> RectTransform::WorldCorners()
{
    const Pose pose = PoseOnScreen();
    std::array<vec2, 4> corners{{{0, 1}, {0, 0}, {1, 0}, {1, 1}}};
    for (vec2& corner : corners)
        corner = Flipped(pose.ToPixels(corner * _size));
    return corners;
}

vec2 RectTransform::ToLocal(vec2 pixel)
{
    const Pose pose = PoseOnScreen();
    const vec2 units = pose.IsFlat() ? vec2(0) : pose.ToUnits(Flipped(pixel));
    return {units.x, _size.y - units.y};
}

UIComponent::UIComponent(Coat coat)
    : rect(object.Need<RectTransform>()), theme(object.Services().Get<Theme>()), _coat(coat)
{
    rect._parts.insert(std::ranges::upper_bound(rect._parts, coat, {}, &UIComponent::_coat), this);
    rect.Invalidate();
}
} // namespace Quendel
