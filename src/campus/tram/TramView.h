#pragma once

#include "engine/objects/Pool.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
class Animator;
class BaseSlotView;
class Random;
class TramController;

/// A tram in the world (templates/campus/tram.xml). Its animator sets off in "Arriving" whenever it is taken from the
/// pool.
class TramView : public Component
{
public:
    void Initialize(TramController& animationListener);
    void Dispose();

    /// Where its doors are while it stands.
    const std::vector<Ref<BaseSlotView>>& GetEntranceSlots() const { return _entranceSlots; }
    void PlayStopAnimation(float seconds);
    void PlayLeavingAnimation();

private:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    void OnAnimationFinished(const std::string& state);
    void FinishStopState();

    Tweens* _tweens = nullptr;
    std::vector<Ref<BaseSlotView>> _entranceSlots;
    Ref<Animator> _animator;
    Ref<TramController> _animationListener;
    Tween _stopTimer;
};

/// Holds the trams, below the campus's CityView. They stop where it stands.
class TramViewPoolService : public Component
{
public:
    static constexpr size_t POOL_INITIAL_SIZE = 4;

    void Initialize();
    void Dispose() { _pool.Dispose(); }
    TramView& Spawn() { return _pool.Take(); }
    void Despawn(TramView& view) { _pool.Return(view); }

private:
    Pool<TramView> _pool;
};

/// Where students wait for the tram, below the campus's CityView: `<TramWaitZone size="16 2"/>`, x and z around it.
class TramWaitZone : public Component
{
public:
    vec3 GetRandomPoint() const;

private:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;

    Random* _random = nullptr;
    vec2 _size{1};
};
} // namespace Quendel
