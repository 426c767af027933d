#pragma once

#include "engine/objects/Service.h"

#include <functional>
#include <string>
#include <vector>

namespace Quendel
{
/// The networks that the configuration's "video_ad_providers_order" may name.
enum class EProvider
{
    None = -1,
    BuiltIn,
    CharBoost,
    Flurry,
    AdColony,
    SuperSonic,
    IronSource,
    MaxServiceId, // also any other name
};

EProvider ToProvider(std::string_view name);

/// One network of rewarded videos, as the VideoAdSystem sees it.
class VideoAdProvider : public Service
{
public:
    struct Callbacks
    {
        std::function<void()> videoReceived;
        std::function<void()> videoNotReceived;
        std::function<void(const std::string& provider, bool rewarded)> videoFinished;
        std::function<void()> videoCancelled;
        std::function<void()> videoPlaybackFailed;
        std::function<void()> offerwallOpened;
        std::function<void()> offerwallClosed;
    };

    /// Comes before Initialize.
    void SetCallbacks(Callbacks callbacks) { _callbacks = std::move(callbacks); }

    virtual EProvider AdProvider() const = 0;
    virtual void SetUserId(const std::string& id) = 0;
    /// May come more than once.
    virtual void Initialize() = 0;

    virtual bool IsVideoAvailable() const = 0;
    virtual void PreloadVideo() = 0;
    /// True if a video has started.
    virtual bool ShowVideo() = 0;
    virtual bool ShowOfferWall() = 0;
    virtual bool IsOfferwallAvailable() const = 0;

protected:
    Callbacks _callbacks;
};

// A provider puts these on the bus.
struct StartedVideo
{
    std::string type;
};
struct ClosedVideo
{
    std::string type;
};
struct RewardedVideo
{};
struct EndedVideo
{};
struct FailedVideo
{};
} // namespace Quendel
