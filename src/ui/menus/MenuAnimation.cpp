/*
 * Builds the tweens by which a menu's content and background come and go: both fade together while
 * a derived class moves the content through MoveIn and MoveOut. A sliding animation needs
 * Initialize before Show, because that is where it learns the content's place of rest.
 */
#include "ui/menus/MenuAnimation.h"

#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
using namespace UIAnimations;

const Registered<ShowUpMenuAnimation> showUpMenuAnimation;
const Registered<SlideBottomMenuAnimation> slideBottomMenuAnimation;
const Registered<SlideTopMenuAnimation> slideTopMenuAnimation;

void MenuAnimation::Describe(Fields& fields)
{
    fields("background", _background)("content", _content);
}

Tween MenuAnimation::Show()
{
    // The callback stands first, so that both fades begin at 0; Join then runs them beside the
    // move.
    return UI::Sequence(*this)
        .AppendCallback([this] { _content->alpha = _background->alpha = 0; }) // a template has them opaque
        .Append(FadeIn(*_content))
        .Join(FadeIn(*_background))
        .Join(MoveIn());
}

Tween MenuAnimation::Hide()
{
    return UI::Sequence(*this).Append(FadeOut(*_content)).Join(FadeOut(*_background)).Join(MoveOut());
}

Tween ShowUpMenuAnimation::MoveIn()
{
    return BouncyScaleIn(*_content);
}

Tween ShowUpMenuAnimation::MoveOut()
{
    return BouncyScaleOut(*_content);
}

Tween SlideMenuAnimation::MoveIn()
{
    return AppearVertical(*_content, _awayY, _startPosition.y);
}

Tween SlideMenuAnimation::MoveOut()
{
    return DisappearVertical(*_content, 0, _awayY);
}
} // namespace Quendel
