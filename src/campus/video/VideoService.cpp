/*
 * Hands the campus's start and its passing time on to services that it looks up at each call.
 */
#include "campus/video/VideoService.h"

#include "campus/money/VideoProfits.h"
#include "engine/objects/Container.h"
#include "services/video/VideoAdSystem.h"

namespace Quendel
{
void VideoService::Initialize()
{
    _services->Get<VideoAdSystem>().Initialize();
}

void VideoService::Tick(float seconds)
{
    _services->Get<VideoProfitsService>().Tick(seconds);
}
} // namespace Quendel
