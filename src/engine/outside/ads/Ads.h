#pragma once

#include "engine/objects/Event.h"

#include <string>

namespace Quendel
{
/// Videos that the player watches for a reward. The engine binds LocalAds under it.
///
/// No event comes inside the call that caused it.
class IAds
{
public:
    // Some of the codes of showFailed.
    static constexpr int noAdsToShow = 509;
    static constexpr int noInternetConnection = 520;

    virtual ~IAds() = default;

    virtual void SetUserId(const std::string& /*id*/) {}
    /// Each call is followed by availabilityChanged, so that nobody waits for it in vain.
    virtual void Initialize(const std::string& appKey) = 0;
    virtual void SetPaused(bool /*isPaused*/) {}

    virtual bool IsRewardedVideoAvailable() const = 0;
    /// Ends with either closed or showFailed.
    virtual void ShowRewardedVideo() = 0;

    /// A list of tasks that pay a reward. Not every network has one.
    virtual bool IsOfferwallAvailable() const { return false; }
    virtual void ShowOfferwall() {}

    Event<bool> availabilityChanged;
    Event<int> showFailed;
    // Of one video, in this order.
    Event<> opened;
    Event<> started;
    Event<> ended;
    Event<> rewarded; // not if the player skipped it
    Event<> closed;

    Event<> offerwallOpened;
    Event<> offerwallClosed;
};
} // namespace Quendel
