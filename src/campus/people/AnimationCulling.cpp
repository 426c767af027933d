#include "campus/people/AnimationCulling.h"

#include "campus/people/TavrinPeopleController.h"
#include "campus/zones/TavrinSlotView.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/look/Animator.h"
#include "engine/look/Figure.h"
#include "engine/time/Frames.h"
#include "engine/time/Routine.h"

namespace Quendel
{
/// Beside a Figure: passes on that it has left the picture at once, and that it has come at the end of the frame.
class PeopleRendererListener : public Component
{
public:
    PeopleAnimationCullingSubController* receiver = nullptr;

private:
    void Inject(Container& container) override { container.Fill(_frames); }
    void Awake() override { object.Get<Figure>().visibilityChanged.Call(this, &PeopleRendererListener::OnChanged); }

    void OnChanged(bool isVisible)
    {
        if (isVisible)
            _frames->Start(this, TellVisible());
        else if (receiver)
            receiver->OnBecameInvisible();
    }

    Routine TellVisible()
    {
        co_await EndOfFrame();
        if (receiver && object.Get<Figure>().IsVisible())
            receiver->OnBecameVisible();
    }

    Frames* _frames = nullptr;
};
const Registered<PeopleRendererListener> peopleRendererListener;

void PeopleAnimationCullingSubController::BindToViewRenderer()
{
    Dispose();
    _renderer = _person.View()->object.FindBelow<PeopleRendererListener>(Which::All);
    if (_renderer)
        _renderer->receiver = this;
}

void PeopleAnimationCullingSubController::Dispose()
{
    if (_renderer)
        _renderer->receiver = nullptr;
    _renderer = nullptr;
    _isVisible = false;
}

void PeopleAnimationCullingSubController::OnBecameVisible()
{
    _isVisible = true;
    PlayCurrentAnimation();
}

/// An animator forgets its state only while it is switched off. One that still has it keeps it: else whoever dozes
/// would sit up whenever the player looks.
void PeopleAnimationCullingSubController::PlayCurrentAnimation()
{
    TavrinPeopleView& view = *_person.View();
    Animator* animator = view.GetAnimator();
    if (!animator || animator->State().id != "idle")
        return;
    const SlotController* slot = _person.Slot().CurrentLockedSlot();
    if (view.IsMoving())
        view.SetMoving(true);
    else if (const auto* place = slot && slot->CanStartUsing() ? dynamic_cast<TavrinSlotView*>(slot->View()) : nullptr)
        if (const std::string& animation = place->GetAnimation(slot->OwnerZone().Level()); !animation.empty())
            animator->Play(animation);
}
} // namespace Quendel
