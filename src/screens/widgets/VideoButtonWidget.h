#pragma once

#include "campus/video/VideoService.h"
#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
class BurstUIEffect;

/// Asks for a reward that is given for a video, and tells its screen how that ended:
///
///     <VideoButtonWidget id="videoButton" label="UI_CLAIM"/>
///     Listen(_videoButton->onVideoWatched, &Controller(), &VipMenuController::Claim);
///
/// So it is the screen's subscription that decides whether a click counts.
class VideoButtonWidget : public TavrinButton, public IVideoEventsListener
{
public:
    Event<> onVideoWatched;
    Event<> onVideoCanceled;
    Event<> onVideoError;

    /// The context names the reward: "DRAFT", "SPIN". It answers clicks from now on.
    void Initialize(std::string context);
    /// Makes it clickable, and shows its part `rewardGroup`.
    void Refresh();

private:
    void Describe(Fields& fields) override;
    void PlayEffect() override;
    void OnVideoFinished() override { onVideoWatched(); }
    void OnVideoCanceled() override { onVideoCanceled(); }
    void OnVideoError() override { onVideoError(); }

    std::string _rewardStyle = "gold";
    Ref<GameObject> _rewardGroup;
    Ref<BurstUIEffect> _rewardFx;
    std::string _context;
};
} // namespace Quendel
