#pragma once

#include "engine/objects/OwnedCallback.h"
#include "engine/outside/analytics/AnalyticsEvents.h"
#include "services/video/VideoAdProvider.h"

namespace Quendel
{
class GameStaticModel;
class IAnalyticsProvider;
class Preferences;
class ServerTimeController;
class UserModel;
struct ConfigurationStaticModel;

/// Rewarded videos, within the configuration's switch and daily cap and in its order of providers. The reward is for
/// the caller to give.
class VideoAdSystem : public Service
{
public:
    using Answer = OwnedCallback<bool>;

    /// A game may put others here before Initialize.
    std::vector<VideoAdProvider*> adProviders;

    /// After the login; may come more than once. The first on a new UTC date begins the day's count.
    void Initialize();

    /// The answer says whether a video is ready. It comes when a provider next speaks of that.
    void PreloadVideo(Answer onVideoReceived = {});
    /// One answer, true if the video was rewarded; none while another video is showing. The context names the place
    /// for the analytics.
    void ShowVideo(const std::string& context, Answer onVideoShown = {});
    bool IsVideoAvailable() const;
    bool IsMaxWatchedVideosReached() const;
    int WatchedVideos() const;

    /// True if one of the configured providers shows it.
    bool ShowOfferwall(OwnedCallback<> onOpened, OwnedCallback<> onClosed);
    bool IsOfferwallAvailable() const;

private:
    using Action = VideoAdEvent::VIDEO_AD_EVENT_ACTION;

    void Inject(Container& container) override;
    const ConfigurationStaticModel& Configuration() const;
    void ResetCountOnNewDay();
    VideoAdProvider::Callbacks Handlers();
    std::vector<VideoAdProvider*> ProvidersInOrder() const;

    void OnVideoReceived();
    void OnVideoNotReceived();
    void OnVideoFinished(const std::string& provider, bool rewarded);
    void OnVideoCancelled();
    void OnVideoFailed();
    void EndShow(const std::string& after, bool rewarded);
    void OnOfferwall(const std::string& happened, const std::string& eventName, OwnedCallback<> callback);
    void TrackAvailability(Action action);

    UserModel* _user = nullptr;
    GameStaticModel* _staticModel = nullptr;
    ServerTimeController* _serverTime = nullptr;
    IAnalyticsProvider* _analytics = nullptr;
    Preferences* _preferences = nullptr;

    std::vector<EProvider> _providerOrder;
    Answer _onVideoReceived;
    Answer _onVideoShown;
    OwnedCallback<> _onOfferwallOpened;
    OwnedCallback<> _onOfferwallClosed;
    std::string _context;
    size_t _providerReplies = 0; // since the last preload
    bool _isAvailabilityTracked = false; // likewise
    bool _isShowing = false; // from the request to its answer
    bool _isPlaying = false; // a provider has started that video
};

void InstallVideoAds(Container& container);
} // namespace Quendel
