#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/time/Tweens.h"
#include "ui/UIExtensions.h"

#include <functional>

namespace Quendel
{
class CanvasGroup;
class Canvases;
class Scenes;
class Stage;
class UISystem;

/// An arrow on the screen, gently bobbing. Pointers pass through it.
class PointerArrow : public UIComponent
{
public:
    void Appear();
    void Disappear();
    bool IsShown() const;

    /// Its tip goes to `target`, and its shaft lies in the direction `away` from there. It moves to stay between `low`
    /// and `high`, and turns to a target that is outside. All in units from its parent's lower left corner.
    void PointAt(vec2 target, vec2 away, vec2 low, vec2 high);

private:
    void Describe(Fields& fields) override;

    Ref<CanvasGroup> _arrow;
    Tween _scaling;
    Tween _bobbing;
};

/// Points at something on the screens, and follows it: from the side that faces the middle, unless it would hide there
/// what the player wants to read or could take for its target.
class ScreenPointerService : public UIComponent
{
public:
    /// Moves there if it is visible already.
    void ShowScreenPointer(GameObject& element, vec2 offset = vec2(0));
    void HideScreenPointer();

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override { container.BindInstance(*this); }
    void Inject(Container& container) override;
    void Follow(float seconds);

    using Box = UIExtensions::Box;
    /// Where the arrow's tip is, from the middle of the target, and where its shaft lies from there.
    struct Stand
    {
        vec2 tip{0};
        vec2 away{0};
    };
    Stand FacingTheMiddle(const Box& target);
    Stand HidingTheLeast(const Box& target);
    /// The texts, icons and controls that the player sees on the target and around it.
    std::vector<Box> Surroundings(const Box& target);

    Canvases* _canvases = nullptr;
    Scenes* _scenes = nullptr;
    Ref<PointerArrow> _arrow;
    Ref<RectTransform> _element;
    vec2 _offset{0};
    Box _target;
    Stand _stand;
    int _looksLeft = 0;
    float _untilNextLook = 0;
    Tween _moving;
};

/// Hovers over something on the campus, in front of all roofs, or points there from the edge of what the screens leave
/// free. Showing and hiding take a second.
class WorldPointerService : public UIComponent
{
public:
    void ShowWorldPointer(vec3 worldPoint, std::function<void()> onFinished, float scaleFactor = 1);
    void HideWorldPointer(std::function<void()> onFinished);

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override { container.BindInstance(*this); }
    void Inject(Container& container) override;
    void Follow();
    /// What no header, dock or sheet covers.
    std::pair<vec2, vec2> FreePart();

    Stage* _stage = nullptr;
    Ref<UISystem> _ui;
    Ref<PointerArrow> _arrow;
    vec3 _place{0};
};
} // namespace Quendel
