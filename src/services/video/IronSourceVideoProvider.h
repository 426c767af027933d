/*
 * Declares a video provider on top of the ads engine, together with its settings. Callers use the
 * overrides, while the private handlers run when a signal connected in Initialize arrives;
 * ShowVideo also calls OnShowFailed directly. Two flags carry what has to be remembered between
 * signals.
 */
#pragma once

#include "services/video/VideoAdProvider.h"

namespace Quendel
{
class Fields;
class Frames;
class IAds;
class IAnalyticsProvider;
class MessageBusController;

struct IronSourceSettings
{
    std::string androidGameId;
    std::string iosGameId; // also that of a desktop

    const std::string& GameId() const { return iosGameId; }
    void Describe(Fields& fields);
};

/// Plays videos through the engine's IAds, and tells the analytics and the bus how each goes.
class IronSourceVideoProvider : public VideoAdProvider
{
public:
    EProvider AdProvider() const override { return EProvider::IronSource; }
    void SetUserId(const std::string& id) override;
    void Initialize() override;

    bool IsVideoAvailable() const override;
    void PreloadVideo() override;
    bool ShowVideo() override;
    bool ShowOfferWall() override;
    bool IsOfferwallAvailable() const override;

private:
    void Inject(Container& container) override;
    void OnStarted();
    void OnEnded();
    void OnRewarded();
    void OnOpened();
    void OnClosed();
    void OnAvailabilityChanged(bool isAvailable);
    void OnShowFailed(int code);
    void OnOfferwallClosed();
    void OnPaused(bool isPaused);
    // Only a received video passes another category, "Videos".
    void Track(const std::string& name, const std::string& firstCategory = "Video");

    IAds* _ads = nullptr;
    IAnalyticsProvider* _analytics = nullptr;
    MessageBusController* _bus = nullptr;
    Frames* _frames = nullptr;
    const IronSourceSettings* _settings = nullptr;
    // What availabilityChanged last said; false before it has said anything.
    bool _isVideoAvailable = false;
    // Belongs to one show: ShowVideo clears it, OnRewarded sets it and OnClosed reports it.
    bool _isRewarded = false;
};
} // namespace Quendel
