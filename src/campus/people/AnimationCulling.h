#pragma once

#include "engine/objects/Ref.h"

namespace Quendel
{
class PeopleRendererListener;
class TavrinPeopleController;

/// When a person comes into the picture again, its figure shows what it is doing.
class PeopleAnimationCullingSubController
{
public:
    explicit PeopleAnimationCullingSubController(TavrinPeopleController& person) : _person(person) {}

    void BindToViewRenderer();
    void Dispose();

    bool IsVisible() const { return _isVisible; }
    void OnBecameVisible();
    void OnBecameInvisible() { _isVisible = false; }

private:
    void PlayCurrentAnimation();

    TavrinPeopleController& _person;
    Ref<PeopleRendererListener> _renderer;
    bool _isVisible = false;
};
} // namespace Quendel
