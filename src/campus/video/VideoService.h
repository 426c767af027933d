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
    void WatchVideo(std::string_view /*context*/, IVideoEventsListener& listener) { listener.OnVideoFinished(); }
};
} // namespace Quendel
