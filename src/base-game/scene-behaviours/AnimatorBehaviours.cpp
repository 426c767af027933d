/*
 * Turns the state changes of an animator into actions on the objects around it. The base class
 * finds its animator in Describe, listens to it from Inject on, and calls OnStateEnter or
 * OnStateExit when the reported state is its own. The kinds below fill in these two hooks: three
 * switch objects found by name under the animator, and one passes the end of the state on to
 * listeners.
 */
#include "base-game/scene-behaviours/AnimatorBehaviours.h"

#include "core-runtime/logging/Debug.h"
#include "engine/look/Animator.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
// A kind with fields of its own must call this from its override, or Inject has no animator to
// listen to.
void AnimatorStateBehaviour::Describe(Fields& fields)
{
    fields("state", _state);
    _animator = object.FindAbove<Animator>();
    if (!_animator)
        fields.Fail("needs an Animator on its object or above it");
}

/// So early that it hears of the animator's first state.
void AnimatorStateBehaviour::Inject(Container&)
{
    _animator->entered.Call(this, [this](const std::string& state) {
        // The animator reports each of its states here, so those of other behaviours are passed
        // over.
        if (state == _state)
            OnStateEnter();
    });
    _animator->left.Call(this, [this](const std::string& state) {
        if (state == _state)
            OnStateExit();
    });
}

GameObject& AnimatorStateBehaviour::Animated() const
{
    return _animator->object;
}

namespace
{
/// Switches the objects that it names, on entering its state and, if asked to, on leaving it.
class SwitchChildObjects : public AnimatorStateBehaviour
{
protected:
    // Does the same on entering and on leaving. With onExit, a DisableChildObjects disables once
    // more and does not undo its first switch.
    virtual void Switch() = 0;

    // Gives one entry for each name, empty where nothing was found. SetActive relies on this to
    // name the missing object by its index. Which::All lets it find inactive objects as well,
    // without which there would be nothing to enable.
    std::vector<Ref<GameObject>> FindObjects() const
    {
        std::vector<Ref<GameObject>> found;
        for (const std::string& name : _objectNames)
            found.emplace_back(Animated().FindNamed(name, Which::All));
        return found;
    }

    void SetActive(const std::vector<Ref<GameObject>>& objects, bool active) const
    {
        for (size_t i = 0; i < objects.size(); ++i)
            if (objects[i])
                objects[i]->SetActive(active);
            else
                Debug::LogError("Unable to find object with name " + _objectNames[i] + " under " + Animated().name);
    }

private:
    void Describe(Fields& fields) override
    {
        AnimatorStateBehaviour::Describe(fields);
        fields("objectNames", _objectNames)("onEnter", _onEnter)("onExit", _onExit);
    }
    void OnStateEnter() override
    {
        if (_onEnter)
            Switch();
    }
    void OnStateExit() override
    {
        if (_onExit)
            Switch();
    }

    std::vector<std::string> _objectNames;
    bool _onEnter = true;
    bool _onExit = false;
};

/// Looks for its objects only once.
class DisableChildObjects : public SwitchChildObjects
{
    void Switch() override
    {
        // A name that was not found keeps its empty entry, so the list counts as filled and the
        // name is not looked up again. Each later switch logs it as missing.
        if (_objects.empty())
            _objects = FindObjects();
        SetActive(_objects, false);
    }

    std::vector<Ref<GameObject>> _objects;
};
const Registered<DisableChildObjects> disableChildObjects;

class EnableChildObjects : public SwitchChildObjects
{
    // Searches at each switch, so it also finds objects that were added since the last one.
    void Switch() override { SetActive(FindObjects(), true); }
};
const Registered<EnableChildObjects> enableChildObjects;

/// Those of its objects that exist are active while the state lasts.
class ShowChildObjects : public AnimatorStateBehaviour
{
    void Describe(Fields& fields) override
    {
        AnimatorStateBehaviour::Describe(fields);
        fields("objectNames", _objectNames);
    }
    void OnStateEnter() override { SetActive(true); }
    void OnStateExit() override { SetActive(false); }

    void SetActive(bool active) const
    {
        // A name without an object is passed over silently here, unlike in SwitchChildObjects.
        for (const std::string& name : _objectNames)
            if (GameObject* found = Animated().FindNamed(name, Which::All))
                found->SetActive(active);
    }

    std::vector<std::string> _objectNames;
};
const Registered<ShowChildObjects> showChildObjects;

class AnimationFinishedInformer : public AnimatorStateBehaviour
{
    void OnStateExit() override
    {
        // Held as Ref and checked before each call, because one listener may destroy another.
        std::vector<Ref<IAnimationFinishedListener>> listeners;
        AddListenersOn(Animated(), listeners);
        // Only when the animator's own object has no listener are those above asked, and then on
        // every object up to the root.
        if (listeners.empty())
            for (GameObject* above = Animated().Parent(); above; above = above->Parent())
                AddListenersOn(*above, listeners);
        if (listeners.empty())
            Debug::LogWarning(
                "No IAnimationFinishedListener is attached. Attach one, or remove the informer.", &object);
        for (const Ref<IAnimationFinishedListener>& listener : listeners)
            if (listener)
                listener->OnAnimationFinished(State());
    }

    static void AddListenersOn(GameObject& holder, std::vector<Ref<IAnimationFinishedListener>>& listeners)
    {
        // FindAll also returns listeners on objects further down, so only those that sit on the
        // holder itself are kept. The interface is no Component, hence the cast across to the one
        // that implements it.
        for (IAnimationFinishedListener* listener : holder.FindAll<IAnimationFinishedListener>(Which::All))
            if (&dynamic_cast<Component&>(*listener).object == &holder)
                listeners.emplace_back(listener);
    }
};
const Registered<AnimationFinishedInformer> animationFinishedInformer;
} // namespace
} // namespace Quendel
