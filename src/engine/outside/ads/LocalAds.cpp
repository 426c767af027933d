#include "engine/outside/ads/LocalAds.h"

#include "engine/objects/Container.h"
#include "engine/time/Frames.h"

namespace Quendel
{
void LocalAds::Inject(Container& container)
{
    container.Fill(_frames);
}

void LocalAds::Initialize(const std::string&)
{
    _isInitialized = true;
    _frames->Start(this, Announce());
}

void LocalAds::SetHasVideos(bool hasVideos)
{
    if (hasVideos != std::exchange(_hasVideos, hasVideos) && _isInitialized)
        _frames->Start(this, Announce());
}

void LocalAds::ShowRewardedVideo()
{
    if (failure || !IsRewardedVideoAvailable())
        _frames->Start(this, Fail(failure.value_or(noAdsToShow)));
    else
        _frames->Start(this, Play());
}

Routine LocalAds::Announce()
{
    co_await NextFrame();
    availabilityChanged(_hasVideos);
}

Routine LocalAds::Fail(int code)
{
    co_await NextFrame();
    showFailed(code);
}

Routine LocalAds::Play()
{
    _isShowing = true;
    co_await NextFrame();
    opened();
    started();
    co_await Seconds(videoSeconds);
    _isShowing = false;
    ended();
    if (!isSkipped)
        rewarded();
    closed();
}
} // namespace Quendel
