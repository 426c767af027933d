/*
 * Runs video ads over a list of providers and stops at the configured number of videos a day.
 * PreloadVideo and ShowVideo each store an answer, which a provider's callback later takes out and
 * calls. _isShowing lasts from the accepted request to the end of the show, and _isPlaying marks
 * that a provider has started a video. Finished, cancelled and failed shows meet in EndShow, which
 * preloads the next video before it answers the caller.
 */
#include "services/video/VideoAdSystem.h"

#include "core-runtime/tasks/Task.h"
#include "engine/data/Log.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Preferences.h"
#include "game-data/GameStaticModel.h"
#include "server-client/ServerTimeController.h"
#include "server-client/UserModel.h"
#include "services/video/IronSourceVideoProvider.h"

#include <algorithm>
#include <array>
#include <utility>

namespace Quendel
{
namespace
{
// The count and its date are kept in the preferences, so they outlast a run of the game.
const std::string watchedKey = "VideoAdSystem_watchedVideos";
const std::string resetDateKey = "VideoAdSystem_lastWatchedVideosResetDate";

void Say(const std::string& line)
{
    LogInfo("#Video# " + line);
}

class TaskInitVideoAds : public Task
{
    void DoStart() override
    {
        // Only starts the providers. What they have to offer is reported through callbacks, so the
        // task need not wait.
        object.Services().Get<VideoAdSystem>().Initialize();
        Complete();
    }
};

/// Belongs right after TaskInitVideoAds: a network that has spoken of its videos already may never do so again.
class TaskPreloadVideoAd : public Task
{
    void DoStart() override
    {
        // Ignores whether a video came: the task completes on false as well as on true.
        object.Services().Get<VideoAdSystem>().PreloadVideo({this, ForThisStart([this](bool) { Complete(); })});
    }
};

const Registered<TaskInitVideoAds> taskInitVideoAds;
const Registered<TaskPreloadVideoAd> taskPreloadVideoAd;
} // namespace

EProvider ToProvider(std::string_view name)
{
    // The names follow the order of EProvider, which begins at -1, hence the final - 1. "None" at
    // index 0 gives -1 and "IronSource" at 6 gives 5. An unlisted name yields the end, 7, and so
    // 6, which is MaxServiceId. A new network has to take the same place in both lists.
    constexpr std::array names{"None", "BuiltIn", "CharBoost", "Flurry", "AdColony", "SuperSonic", "IronSource"};
    return static_cast<EProvider>(std::ranges::find(names, name) - names.begin() - 1);
}

void VideoAdSystem::Inject(Container& container)
{
    container.Fill(_user, _staticModel, _serverTime, _analytics, _preferences);
    adProviders = {&container.Get<IronSourceVideoProvider>()};
}

const ConfigurationStaticModel& VideoAdSystem::Configuration() const
{
    return _staticModel->Require<ConfigurationStaticModel>("config");
}

void VideoAdSystem::Initialize()
{
    Say("Video system initializating...");
    ResetCountOnNewDay();
    // Emptied first, so that a second Initialize replaces the order instead of appending to it.
    _providerOrder.clear();
    for (const std::string& name : Configuration().video_ad_providers_order)
        if (const EProvider provider = ToProvider(name); provider != EProvider::MaxServiceId)
            _providerOrder.push_back(provider);
    std::erase(adProviders, nullptr);
    for (VideoAdProvider* provider : adProviders)
    {
        // The id and the callbacks are set first, because a provider may signal as soon as it is
        // initialized.
        provider->SetUserId(_user->id_user);
        provider->SetCallbacks(Handlers());
        provider->Initialize();
    }
    Say("Video system initialization DONE.");
}

void VideoAdSystem::ResetCountOnNewDay()
{
    constexpr int day = 24 * 3600;
    const int now = _serverTime->Time();
    // Without a stored date, today is stored, so the comparison below finds the same day and
    // leaves the count alone.
    if (!_preferences->HasKey(resetDateKey))
        _preferences->SetInt(resetDateKey, now);
    // Integer division numbers the days, so the count restarts when the day changes, not 24 hours
    // after the last reset. The times 86399 and 86400 are a second apart but fall on days 0 and 1.
    if (_preferences->GetInt(resetDateKey) / day == now / day)
        return;
    _preferences->SetInt(resetDateKey, now);
    _preferences->SetInt(watchedKey, 0);
}

VideoAdProvider::Callbacks VideoAdSystem::Handlers()
{
    // The lambdas hold a plain this, so the system has to live for as long as a provider may
    // signal.
    return {
        .videoReceived = [this] { OnVideoReceived(); },
        .videoNotReceived = [this] { OnVideoNotReceived(); },
        .videoFinished = [this](const std::string& provider, bool rewarded) { OnVideoFinished(provider, rewarded); },
        .videoCancelled = [this] { OnVideoCancelled(); },
        .videoPlaybackFailed = [this] { OnVideoFailed(); },
        .offerwallOpened = [this] { OnOfferwall("opened", "OfferwallOpened", _onOfferwallOpened); },
        .offerwallClosed = [this] { OnOfferwall("closed", "OfferwallClosed", _onOfferwallClosed); },
    };
}

std::vector<VideoAdProvider*> VideoAdSystem::ProvidersInOrder() const
{
    std::vector<VideoAdProvider*> providers;
    // The outer loop runs over the names, so their order decides. A provider that is not named is
    // left out, and an empty order gives an empty list.
    for (const EProvider name : _providerOrder)
        for (VideoAdProvider* provider : adProviders)
            if (provider->AdProvider() == name)
                providers.push_back(provider);
    return providers;
}

int VideoAdSystem::WatchedVideos() const
{
    return static_cast<int>(_preferences->GetInt(watchedKey));
}

bool VideoAdSystem::IsMaxWatchedVideosReached() const
{
    // With a limit of 5, the fifth finished video is the last of the day; a limit of 0 allows
    // none.
    return WatchedVideos() >= Configuration().max_daily_video_ads;
}

bool VideoAdSystem::IsVideoAvailable() const
{
    return !IsMaxWatchedVideosReached() && std::ranges::any_of(adProviders, &VideoAdProvider::IsVideoAvailable);
}

void VideoAdSystem::PreloadVideo(Answer onVideoReceived)
{
    Say("Preloading video.");
    if (!Configuration().video_ads_enabled)
    {
        Say("Canceling video preload. Video Ads are disabled in the config file.");
        return onVideoReceived(false);
    }
    // Starts a new round of replies, in which TrackAvailability sends at most one event.
    _providerReplies = 0;
    _isAvailabilityTracked = false;
    if (IsMaxWatchedVideosReached())
    {
        Say("Unable to preload videos. Max videos reached.");
        return onVideoReceived(false);
    }
    // Stored before the providers are asked, as one of them may reply from within PreloadVideo.
    _onVideoReceived = std::move(onVideoReceived);
    Say("Trying to preload videos for each provider.");
    for (VideoAdProvider* provider : adProviders)
        provider->PreloadVideo();
}

void VideoAdSystem::ShowVideo(const std::string& context, Answer onVideoShown)
{
    Say("Trying to show video");
    if (!Configuration().video_ads_enabled)
    {
        Say("Canceling visualization. Video Ads are disabled in the config file.");
        return onVideoShown(false);
    }
    if (IsMaxWatchedVideosReached())
    {
        Say("Canceling visualization. Max videos reached as configured in the config file.");
        _analytics->SendEvent(VideoAdEvent{Action::MaxVideos, context});
        return onVideoShown(false);
    }
    _context = context;
    // Claims the show and reads the earlier state in one step. A request during a show leaves the
    // answer of the first one in place.
    if (std::exchange(_isShowing, true))
        return Say("Canceling visualization. Already showing a video.");

    _onVideoShown = std::move(onVideoShown);
    Say(_providerOrder.empty() ? "Showing video in default order." : "Showing video in server order.");
    for (VideoAdProvider* provider : _providerOrder.empty() ? adProviders : ProvidersInOrder())
    {
        // May call back before it returns. A provider without a video reports a failure, upon
        // which OnVideoFailed ends the show, answers the caller and clears _isShowing.
        const bool hasStarted = provider->ShowVideo();
        if (!_isShowing) // the caller has its answer, so a further video could reward nobody
            return;
        // The assignment is intended. It follows the check above, so a show that has already ended
        // is not marked as playing.
        if ((_isPlaying = hasStarted))
            return;
    }
    // Reached if there was no provider to ask, or if each returned false without ending the show.
    OnVideoFailed();
}

void VideoAdSystem::TrackAvailability(Action action)
{
    // The first action of a round wins: once Available is sent, a later NoVideos is not.
    if (!std::exchange(_isAvailabilityTracked, true))
        _analytics->SendEvent(VideoAdEvent{action});
}

// These two speak of the next video. One that is playing has its own end.
void VideoAdSystem::OnVideoReceived()
{
    Say("Received new video.");
    ++_providerReplies;
    TrackAvailability(Action::Available);
    // The answer is taken out before it is called, so it may itself start a new preload and store
    // another answer without that one being lost.
    std::exchange(_onVideoReceived, {})(true);
}

void VideoAdSystem::OnVideoNotReceived()
{
    Say("Recived NO new video.");
    // Waits until as many replies have come as there are providers. With two, the first refusal
    // sends nothing and the second sends NoVideos.
    if (++_providerReplies == adProviders.size())
        TrackAvailability(Action::NoVideos);
    const Answer onVideoReceived = std::exchange(_onVideoReceived, {});
    // With no show under way, or with one already playing, the news concerns only the preload.
    // Otherwise the requested show has not started, and it ends below with false.
    if (!_isShowing || _isPlaying)
        return onVideoReceived(false);
    // Cleared before the answer, so the caller may ask for another show from within it.
    _isShowing = false;
    std::exchange(_onVideoShown, {})(false);
}

void VideoAdSystem::OnVideoFinished(const std::string& provider, bool rewarded)
{
    Say(std::string("Video has finished. Rewarded: ") + (rewarded ? "True" : "False"));
    _analytics->SendEvent(VideoAdEvent{Action::Saw, _context, provider});
    // Counts a finished video whether or not it was rewarded, and does so before EndShow, whose
    // preload checks the limit. Widening to 64 bits first keeps the addition from overflowing an
    // int.
    _preferences->SetInt(watchedKey, int64_t{WatchedVideos()} + 1);
    EndShow("finishing one", rewarded);
}

void VideoAdSystem::OnVideoCancelled()
{
    Say("Video has been canceled by the user.");
    // A cancelled video is reported but does not add to the day's count.
    _analytics->SendEvent(VideoAdEvent{Action::Cancelled, _context});
    EndShow("canceling one", false);
}

void VideoAdSystem::OnVideoFailed()
{
    Say("Video failed to be shown.");
    EndShow("failing to show the previous one", false);
}

void VideoAdSystem::EndShow(const std::string& after, bool rewarded)
{
    // The flags go first: if a provider replied "no video" during the preload while _isShowing was
    // still set, OnVideoNotReceived would take the show as waiting and answer false, even for a
    // rewarded video. The answer goes last, when the system is ready for another request.
    _isShowing = _isPlaying = false;
    Say("Preloading the next video after " + after + ".");
    PreloadVideo();
    std::exchange(_onVideoShown, {})(rewarded);
}

bool VideoAdSystem::ShowOfferwall(OwnedCallback<> onOpened, OwnedCallback<> onClosed)
{
    // Stored before the providers are asked, since an offerwall may open during the call.
    _onOfferwallOpened = std::move(onOpened);
    _onOfferwallClosed = std::move(onClosed);
    // Stops at the first provider that returns true, so those after it are not asked.
    return std::ranges::any_of(ProvidersInOrder(), &VideoAdProvider::ShowOfferWall);
}

bool VideoAdSystem::IsOfferwallAvailable() const
{
    return std::ranges::any_of(ProvidersInOrder(), &VideoAdProvider::IsOfferwallAvailable);
}

// Takes the callback by value, so the one that runs stays intact even if it calls ShowOfferwall,
// which replaces the stored ones.
void VideoAdSystem::OnOfferwall(const std::string& happened, const std::string& eventName, OwnedCallback<> callback)
{
    Say("Offerwall " + happened);
    _analytics->SendEvent(DesignEvent{.Name = eventName, .Categories = {"Offerwall"}});
    callback();
}

// Both bindings are needed, because VideoAdSystem::Inject gets the provider from the container.
void InstallVideoAds(Container& container)
{
    container.Bind<IronSourceVideoProvider>();
    container.Bind<VideoAdSystem>();
}
} // namespace Quendel
