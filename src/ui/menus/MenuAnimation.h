#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
/// How the TavrinMenu on the same object comes and goes: its part `content` moves, its part `background` fades.
class MenuAnimation : public UIComponent
{
public:
    virtual void Initialize() {}
    virtual void Dispose() {}
    Tween Show();
    Tween Hide();

protected:
    virtual Tween MoveIn() = 0;
    virtual Tween MoveOut() = 0;

    Ref<CanvasGroup> _content;

private:
    void Describe(Fields& fields) override;

    Ref<CanvasGroup> _background;
};

/// Pops in, a little too large at first.
class ShowUpMenuAnimation : public MenuAnimation
{
    Tween MoveIn() override;
    Tween MoveOut() override;
};

class SlideMenuAnimation : public MenuAnimation
{
public:
    void Initialize() override { _startPosition = _content->rect.AnchoredPosition(); }
    void Dispose() override { _content->rect.SetAnchoredPosition(_startPosition); }

protected:
    explicit SlideMenuAnimation(float awayY) : _awayY(awayY) {}

private:
    Tween MoveIn() override;
    Tween MoveOut() override;

    float _awayY;
    vec2 _startPosition{0};
};

class SlideBottomMenuAnimation : public SlideMenuAnimation
{
public:
    SlideBottomMenuAnimation() : SlideMenuAnimation(-500) {}
};

class SlideTopMenuAnimation : public SlideMenuAnimation
{
public:
    SlideTopMenuAnimation() : SlideMenuAnimation(500) {}
};
} // namespace Quendel
