#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace Quendel
{
class Animator;

/// Does something when the nearest animator, on its object or above, enters or leaves one state:
///
///     <Animator controller="Tram"> <ShowChildObjects state="Waiting" objectNames="Ramp Lamp"/> … </Animator>
///
/// The kinds are DisableChildObjects, EnableChildObjects, ShowChildObjects and AnimationFinishedInformer.
class AnimatorStateBehaviour : public Component
{
protected:
    void Describe(Fields& fields) override;
    virtual void OnStateEnter() {}
    virtual void OnStateExit() {}

    const std::string& State() const { return _state; }
    /// The animator's object.
    GameObject& Animated() const;

private:
    void Inject(Container& container) override;

    std::string _state;
    Ref<Animator> _animator;
};

/// Hears from an AnimationFinishedInformer. It is a component on the animator's object, or else above it.
class IAnimationFinishedListener
{
public:
    virtual ~IAnimationFinishedListener() = default;
    virtual void OnAnimationFinished(const std::string& state) = 0;
};
} // namespace Quendel
