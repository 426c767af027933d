#pragma once

#include "engine/objects/Service.h"

#include <string_view>

namespace Quendel
{
class IVideoEventsListener
{
public:
    virtual ~IVideoEventsListener() = default;
    virtual void OnVideoFinished() = 0;
    virtual void OnVideoCanceled() = 0;
    virtual void OnVideoError() = 0;
};

/// Where every video button asks for its reward. The campus gives it at once, without an advertisement.
class VideoService : public Service
{
public:
    void Initialize();
    void WatchVideo(std::string_view /*context*/, IVideoEventsListener& listener) { listener.OnVideoFinished(); }
    /// Counts the profits' boost down.
    void Tick(float seconds);

    /// Never, since there are no advertisements to be rid of.
    bool IsNoAdsOfferShown() const { return false; }

private:
    void Inject(Container& container) override { _services = &container; }

    Container* _services = nullptr; // so that a button works without a campus
};
} // namespace Quendel
