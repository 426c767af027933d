/*
 * Turns the signals of the ads into analytics events, bus messages, log lines and the callbacks
 * set by the provider's user. Initialize connects the handlers and then starts the ads. A show
 * runs from ShowVideo, which clears the reward flag, through OnRewarded, which sets it, to
 * OnClosed, which passes it on. The callbacks are called unchecked, so they have to be set before
 * the first signal.
 */
#include "services/video/IronSourceVideoProvider.h"

#include "core-runtime/bus/MessageBus.h"
#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/outside/ads/Ads.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Settings.h"
#include "engine/time/Frames.h"

namespace Quendel
{
namespace
{
const std::string providerName = "IronSource";
const std::string rewardedVideo = "Rewarded Video";
// ShowVideo reports this itself when there is nothing to play, so that case takes the same path as
// a failure reported by the ads.
constexpr int videoNotLoaded = -1;

std::string ErrorName(int code)
{
    switch (code)
    {
    case videoNotLoaded: return "VideoNotLoaded";
    case 509: return "NoAdsToShow";
    case 510: return "ServerResponseFailed";
    case 520: return "NoInternetConnection";
    case 524: return "PlacementCapReached";
    case 526: return "DailyCapReached";
    // An unlisted code remains readable as its number: 7 becomes "7".
    default: return std::to_string(code);
    }
}

void SayOfProvider(const std::string& line)
{
    LogInfo("#Video# " + providerName + ": " + line);
}
} // namespace

void IronSourceSettings::Describe(Fields& fields)
{
    fields("androidGameId", androidGameId)("iosGameId", iosGameId);
}

void IronSourceVideoProvider::Inject(Container& container)
{
    container.Fill(_ads, _analytics, _bus, _frames);
    // Keeps a pointer to the settings object instead of a copy, so that object has to outlive this
    // service.
    _settings = &container.Get<Settings>().Get<IronSourceSettings>();
}

void IronSourceVideoProvider::SetUserId(const std::string& id)
{
    _ads->SetUserId(id);
}

void IronSourceVideoProvider::Initialize()
{
    SayOfProvider("starting.");
    // The handlers are connected before the ads start, so a signal raised during their Initialize
    // is not missed.
    _ads->started.Call(this, &IronSourceVideoProvider::OnStarted);
    _ads->ended.Call(this, &IronSourceVideoProvider::OnEnded);
    _ads->showFailed.Call(this, &IronSourceVideoProvider::OnShowFailed);
    _ads->opened.Call(this, &IronSourceVideoProvider::OnOpened);
    _ads->closed.Call(this, &IronSourceVideoProvider::OnClosed);
    _ads->rewarded.Call(this, &IronSourceVideoProvider::OnRewarded);
    _ads->availabilityChanged.Call(this, &IronSourceVideoProvider::OnAvailabilityChanged);
    _ads->offerwallOpened.Call(this, [this] { _callbacks.offerwallOpened(); });
    _ads->offerwallClosed.Call(this, &IronSourceVideoProvider::OnOfferwallClosed);
    _frames->paused.Call(this, &IronSourceVideoProvider::OnPaused);
    _ads->Initialize(_settings->GameId());
    SayOfProvider("started.");
}

bool IronSourceVideoProvider::IsVideoAvailable() const
{
    // The flag holds what the last signal said. While it is false, as it is before the first
    // signal, the ads are asked directly.
    return _isVideoAvailable || _ads->IsRewardedVideoAvailable();
}

void IronSourceVideoProvider::PreloadVideo()
{
    SayOfProvider("rewarded videos are not preloaded.");
}

bool IronSourceVideoProvider::ShowVideo()
{
    if (!IsVideoAvailable())
    {
        // Runs the videoPlaybackFailed callback before false is returned, so the caller may find
        // its own state changed when ShowVideo comes back.
        OnShowFailed(videoNotLoaded);
        return false;
    }
    // Cleared for each show, so the reward of an earlier video does not count for this one.
    _isRewarded = false;
    _ads->ShowRewardedVideo();
    return true;
}

bool IronSourceVideoProvider::ShowOfferWall()
{
    _ads->ShowOfferwall();
    return IsOfferwallAvailable();
}

bool IronSourceVideoProvider::IsOfferwallAvailable() const
{
    return _ads->IsOfferwallAvailable();
}

void IronSourceVideoProvider::Track(const std::string& name, const std::string& firstCategory)
{
    // Track("Started") sends the name "Started" under Video, IronSource and Rewarded Video;
    // firstCategory replaces only the first of these.
    _analytics->SendEvent(DesignEvent{.Name = name, .Categories = {firstCategory, providerName, rewardedVideo}});
}

void IronSourceVideoProvider::OnStarted()
{
    Track("Started");
    // OnOpened sends StartedVideo as well. A listener can tell them apart by the type, which is
    // "Video" here and "Rewarded Video" there.
    _bus->Notify(StartedVideo{"Video"});
    SayOfProvider("the video has started.");
}

void IronSourceVideoProvider::OnEnded()
{
    Track("Ended");
    _bus->Notify(EndedVideo{});
    SayOfProvider("the video has ended.");
}

void IronSourceVideoProvider::OnRewarded()
{
    Track("Rewarded");
    _bus->Notify(RewardedVideo{});
    SayOfProvider("the video is rewarded.");
    // Only noted here; the videoFinished callback waits for OnClosed.
    _isRewarded = true;
}

void IronSourceVideoProvider::OnOpened()
{
    Track("Opened");
    _bus->Notify(StartedVideo{rewardedVideo});
    SayOfProvider("the video has opened.");
}

void IronSourceVideoProvider::OnClosed()
{
    _bus->Notify(ClosedVideo{rewardedVideo});
    Track("Closed");
    SayOfProvider("the video has closed.");
    // Comes last, because VideoAdSystem reacts by preloading and answering the game. By then the
    // messages about this video are out.
    _callbacks.videoFinished(providerName, _isRewarded);
}

void IronSourceVideoProvider::OnAvailabilityChanged(bool isAvailable)
{
    if (isAvailable)
        Track("Received", "Videos");
    // Set before the callback below, so a listener that asks IsVideoAvailable gets the new state.
    _isVideoAvailable = isAvailable;
    SayOfProvider(isAvailable ? "a video is available." : "no video is available.");
    (isAvailable ? _callbacks.videoReceived : _callbacks.videoNotReceived)();
}

void IronSourceVideoProvider::OnShowFailed(int code)
{
    // Does not use Track, because a failure has a fourth category: code 509 is sent as
    // "NoAdsToShow" under Video, IronSource, Rewarded Video and Failed.
    _analytics->SendEvent(
        DesignEvent{.Name = ErrorName(code), .Categories = {"Video", providerName, rewardedVideo, "Failed"}});
    _bus->Notify(FailedVideo{});
    SayOfProvider("the video could not be shown: " + ErrorName(code));
    _callbacks.videoPlaybackFailed();
}

void IronSourceVideoProvider::OnOfferwallClosed()
{
    SayOfProvider("the offerwall has closed.");
    _callbacks.offerwallClosed();
}

void IronSourceVideoProvider::OnPaused(bool isPaused)
{
    SayOfProvider(isPaused ? "the game pauses." : "the game resumes.");
    // Passes on both changes: true when the game pauses, false when it resumes.
    _ads->SetPaused(isPaused);
}
} // namespace Quendel
