/*
 * Shows a tram and tells its controller when each phase is over. The animator reports the end of
 * arriving and leaving, while a timer measures the stop between them. Views are reused, so
 * Initialize and Dispose bracket each trip and a view without a listener reports nothing. The wait
 * zone gives random points on the ground.
 */
#include "campus/tram/TramView.h"

#include "campus/tram/Tram.h"
#include "engine/data/Random.h"
#include "engine/look/Animator.h"
#include "world/zones/ZoneSlots.h"

namespace Quendel
{
namespace
{
const Registered<TramView> tramView;
const Registered<TramViewPoolService> tramViewPoolService;
const Registered<TramWaitZone> tramWaitZone;

constexpr auto LEAVING_FLAG = "Leaving";
constexpr auto ARRIVING_STATE = "Arriving", LEAVING_STATE = "Leaving";
} // namespace

void TramView::Describe(Fields& fields)
{
    fields("entranceSlots", _entranceSlots)("animator", _animator);
}

void TramView::Inject(Container& container)
{
    container.Fill(_tweens);
}

void TramView::Initialize(TramController& animationListener)
{
    _animationListener = &animationListener;
    // PlayLeavingAnimation set the flag on this view's last trip, and nothing else here clears it.
    _animator->SetBool(LEAVING_FLAG, false);
    _animator->finished.Call(this, &TramView::OnAnimationFinished);
}

void TramView::Dispose()
{
    // Otherwise the timer of a tram removed while it stands could end the stop of the next tram
    // that gets this view.
    _stopTimer.Kill();
    _animationListener = nullptr;
}

void TramView::PlayStopAnimation(float seconds)
{
    _stopTimer = _tweens->Sequence(this).AppendInterval(seconds).OnComplete([this] { FinishStopState(); });
}

void TramView::FinishStopState()
{
    if (_animationListener)
        _animationListener->OnStopAnimationFinished();
}

void TramView::PlayLeavingAnimation()
{
    _animator->SetBool(LEAVING_FLAG, true);
}

void TramView::OnAnimationFinished(const std::string& state)
{
    if (_animationListener && state == ARRIVING_STATE)
        _animationListener->OnArriveAnimationFinished();
    else if (_animationListener && state == LEAVING_STATE)
        _animationListener->OnLeaveAnimationFinished();
}

void TramViewPoolService::Initialize()
{
    _pool = Pool<TramView>(object);
    _pool.Reserve(POOL_INITIAL_SIZE);
}

void TramWaitZone::Describe(Fields& fields)
{
    fields("size", _size);
}

void TramWaitZone::Inject(Container& container)
{
    container.Fill(_random);
}

vec3 TramWaitZone::GetRandomPoint() const
{
    const vec3 middle = transform.WorldPosition();
    const auto x = static_cast<float>(_random->Number(-0.5, 0.5));
    const auto z = static_cast<float>(_random->Number(-0.5, 0.5));
    // The size is centred: 16 by 2 reaches 8 to either side in x and 1 in z. The height is 0
    // whatever the zone's own.
    return {middle.x + x * _size.x, 0, middle.z + z * _size.y};
}
} // namespace Quendel
