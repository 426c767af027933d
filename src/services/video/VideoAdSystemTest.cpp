/*
 * Plays rewarded videos and offerwalls in a scripted game and checks what the caller hears, what
 * the analytics record and what counts towards the daily cap. VideoGame loads the configuration,
 * sets the server's time and starts the video system; a test then asks for videos, lets frames run
 * and reads the answers, which gather in one string. LocalAds answers as the IronSource network
 * and is steered through its members, while OtherNetwork adds a second network whose callbacks a
 * test calls by hand.
 */
#include "services/video/VideoAdSystem.h"

#include "engine/outside/ads/LocalAds.h"
#include "server-client/ServerTimeController.h"
#include "services/TestScriptedGame.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::ElementsAre;

// In seconds. A whole number of days puts midnight exactly on a UTC date change, and 1,728,000,000
// still fits an int.
constexpr int videoDay = 24 * 3600, midnight = 20'000 * videoDay;

struct VideoGame : ScriptedGame
{
    explicit VideoGame(const std::string& order = "[]")
    {
        clock.frame = 0.1;
        // The order is pasted in as it stands, so it has to be a JSON array. The cap of three is
        // what the tests count against.
        SetTables(R"({"config": {"config": {"video_ads_enabled": true, "max_daily_video_ads": 3,
            "video_ad_providers_order": )" +
            order + "}}}");
        InitializeAt(midnight);
    }

    void InitializeAt(int time)
    {
        // The time has to be set before the start, because the start decides by the date whether a
        // new count begins.
        services.Get<ServerTimeController>().SetServerReferenceTime(time);
        videos.Initialize();
        frames.Play(0.3);
    }
    // Makes the request without running a frame. A request that gets no answer leaves no trace in
    // the string.
    void Ask(const std::string& context = "SPIN")
    {
        videos.ShowVideo(context, {this, [this](bool rewarded) { answers += rewarded ? "yes " : "no "; }});
    }
    /// The answers since the last time, when all is over.
    std::string Answers()
    {
        // Two seconds are twenty frames of 0.1. The exchange empties the string, so the next call
        // returns only newer answers.
        frames.Play(2);
        return std::exchange(answers, "");
    }
    std::string Watch()
    {
        Ask();
        return Answers();
    }
    std::vector<std::string> VideoRecords() const
    {
        std::vector<std::string> ids;
        for (const VideoAdEvent& event : analytics.All<VideoAdEvent>())
            ids.push_back(event.Id());
        return ids;
    }

    // Bound before the constructor's body runs, which already starts the system through them.
    VideoAdSystem& videos = services.Get<VideoAdSystem>();
    LocalAds& ads = services.Get<LocalAds>();
    std::string answers;
};

TEST(VideoAdSystem, AVideoIsRewardedAndReportedOnceHoweverOftenTheSystemWasStarted)
{
    VideoGame game;
    // The constructor has started the system once already. Handlers registered twice would double
    // the reports below.
    game.InitializeAt(midnight);
    game.analytics.events.clear();
    std::string heard;
    MessageBus& bus = game.services.Get<MessageBus>();
    bus.Subscribe<StartedVideo>(&game, [&](const StartedVideo& event) { heard += event.type + ", "; });
    bus.Subscribe<RewardedVideo>(&game, [&](const RewardedVideo&) { heard += "rewarded, "; });
    bus.Subscribe<ClosedVideo>(&game, [&](const ClosedVideo&) { heard += "closed"; });

    EXPECT_EQ(game.Watch(), "yes ");
    // One video sends StartedVideo twice, with a different type each time, before the reward and
    // the closing.
    EXPECT_EQ(heard, "Rewarded Video, Video, rewarded, closed");
    const std::string path = "Video:IronSource:Rewarded Video:";
    EXPECT_THAT(game.Reported("Video"),
        ElementsAre(path + "Opened", path + "Started", path + "Ended", path + "Rewarded", path + "Closed"));
    EXPECT_THAT(game.VideoRecords(), ElementsAre("Saw:IronSource:SPIN:VIDEO"));
}

TEST(VideoAdSystem, SkippedVideosCountTowardsTheCapWhichEndsWithTheFirstStartOnAnotherDate)
{
    VideoGame game;
    // Watched, skipped and watched again make three, so the fourth request meets the cap though
    // the second one gave no reward.
    EXPECT_EQ(game.Watch(), "yes ");
    game.ads.isSkipped = true;
    EXPECT_EQ(game.Watch(), "no ");
    game.ads.isSkipped = false;
    EXPECT_EQ(game.Watch(), "yes ");
    EXPECT_EQ(game.Watch(), "no ");
    EXPECT_EQ(game.analytics.All<VideoAdEvent>().back().action, VideoAdEvent::VIDEO_AD_EVENT_ACTION::MaxVideos);

    // Ten seconds before the next midnight is still the same date, so this start keeps the full
    // count. The start at midnight itself clears it.
    game.InitializeAt(midnight + videoDay - 10);
    EXPECT_FALSE(game.videos.IsVideoAvailable());
    game.InitializeAt(midnight + videoDay);
    EXPECT_TRUE(game.videos.IsVideoAvailable());
    EXPECT_EQ(game.Watch(), "yes ");
}

TEST(VideoAdSystem, ARequestHasOneAnswerWhateverHappensDuringItsVideo)
{
    VideoGame game;
    // This request stays open through the loop. The network changes its word twice and two more
    // requests come, yet three requests give a single answer.
    game.Ask();
    for (const bool hasVideos : {false, true})
    {
        game.ads.SetHasVideos(hasVideos);
        game.frames.Play(0.3);
        game.Ask("DRAFT");
    }
    EXPECT_EQ(game.Answers(), "yes ");
    // The record carries the context of the latest request, although that one had no answer of its
    // own.
    EXPECT_EQ(game.VideoRecords().back(), "Saw:IronSource:DRAFT:VIDEO");
}

TEST(VideoAdSystem, AFailureIsNamedAndBlocksNoLaterVideo)
{
    VideoGame game;
    // The first code is reported by a name, the second, which has none, by its number.
    for (const int code : {IAds::noInternetConnection, 7})
    {
        game.ads.failure = code;
        EXPECT_EQ(game.Watch(), "no ");
    }
    game.ads.failure.reset();
    game.ads.SetHasVideos(false);
    game.frames.Play(0.3);
    EXPECT_EQ(game.Watch(), "no ");
    const std::string path = "Video:IronSource:Rewarded Video:Failed:";
    EXPECT_THAT(game.Reported(path), ElementsAre(path + "NoInternetConnection", path + "7", path + "VideoNotLoaded"));

    game.ads.SetHasVideos(true);
    EXPECT_EQ(game.Watch(), "yes ");
    // The three failures before it add nothing to the count.
    EXPECT_EQ(game.videos.WatchedVideos(), 1);
}

TEST(VideoAdSystem, TheConfigurationChoosesTheProvidersOrSwitchesAllOff)
{
    // Flurry has no provider in this game, so it is passed over for IronSource, and alone it
    // leaves nobody to ask. An order without a single known name works like an empty one.
    const std::pair<const char*, const char*> cases[] = {
        {R"(["Flurry", "IronSource"])", "yes yes "}, {R"(["Nonsense"])", "yes yes "}, {R"(["Flurry"])", "no no "}};
    for (const auto& [order, answers] : cases)
    {
        VideoGame game(order);
        const std::string first = game.Watch();
        EXPECT_EQ(first + game.Watch(), answers) << order;
    }
    VideoGame game;
    // The system isn't started again here, so the switch has to be read when a video is asked for.
    game.SetTables(R"({"config": {"config": {"video_ads_enabled": false, "max_daily_video_ads": 3}}})");
    EXPECT_EQ(game.Watch(), "no ");
}

TEST(VideoAdSystem, APreloadIsAnsweredByTheNextWordOfAProvider)
{
    VideoGame game;
    game.analytics.events.clear();
    for (const bool hasVideos : {false, true})
    {
        game.videos.PreloadVideo({&game, [&](bool isReady) { game.answers += isReady ? "ready" : "none"; }});
        // Two seconds pass in silence: a preload isn't answered from what is known already, but
        // waits for the network to speak.
        EXPECT_EQ(game.Answers(), "");
        game.ads.SetHasVideos(hasVideos);
        EXPECT_EQ(game.Answers(), hasVideos ? "ready" : "none");
    }
    // Each preload is tracked afresh, which is why the second one has a record too.
    EXPECT_THAT(game.VideoRecords(), ElementsAre("NoVideos:Statistics:VIDEO", "Available:Statistics:VIDEO"));
}

TEST(VideoAdSystem, TheBootGoesOnAfterItsPreloadWithOrWithoutVideos)
{
    for (const bool hasVideos : {true, false})
    {
        VideoGame game;
        game.ads.SetHasVideos(hasVideos);
        game.frames.Play(0.3);
        // The boot waits for the preload task, which in turn waits for the start of the ads. With
        // no videos the task still has to finish, or the boot would hang.
        TaskManager& tasks = *game.Load(R"(<TaskManager>
            <TaskInitVideoAds id="ads"/> <TaskPreloadVideoAd dependencies="ads" isBoot="true"/>
          </TaskManager>)")
                                  .FindBelow<TaskManager>();
        tasks.StartTasks();
        EXPECT_TRUE(game.PlayUntil([&] { return tasks.BootCompleted(); }, 2)) << hasVideos;
    }
}

/// A network that has an offerwall, and whose videos the player breaks off.
struct OtherNetwork : VideoAdProvider
{
    // Has to match the name in the configured order, or the system won't pick this provider.
    EProvider AdProvider() const override { return EProvider::Flurry; }
    void SetUserId(const std::string&) override {}
    void Initialize() override {}
    bool IsVideoAvailable() const override { return true; }
    void PreloadVideo() override {}
    // Claims to have begun and then stays silent, so the video counts as showing until a test
    // calls one of the callbacks.
    bool ShowVideo() override { return true; }
    bool ShowOfferWall() override { return true; }
    bool IsOfferwallAvailable() const override { return true; }

    using VideoAdProvider::_callbacks;
};

TEST(VideoAdSystem, ACancelledVideoIsRefusedAndNotCounted)
{
    // Declared before the game so that it outlives it, since the system keeps a plain pointer to
    // it.
    OtherNetwork other;
    VideoGame game(R"(["Flurry"])");
    game.videos.adProviders.push_back(&other);
    // Started again because a provider has to be in the list before Initialize to be taken up.
    game.InitializeAt(midnight);
    // The second round shows that a cancelled video isn't still taken as showing, which would
    // leave the request unanswered.
    for (int video = 0; video < 2; ++video)
    {
        game.Ask();
        other._callbacks.videoCancelled();
        EXPECT_EQ(game.Answers(), "no ");
    }
    EXPECT_EQ(game.analytics.All<VideoAdEvent>().back().action, VideoAdEvent::VIDEO_AD_EVENT_ACTION::Cancelled);
    EXPECT_EQ(game.videos.WatchedVideos(), 0);
}

TEST(VideoAdSystem, AnOfferwallComesFromTheFirstNetworkThatHasOne)
{
    OtherNetwork other;
    VideoGame game(R"(["IronSource", "Flurry"])");
    const auto show = [&] {
        return game.videos.ShowOfferwall(
            {&game, [&] { game.answers += "opened "; }}, {&game, [&] { game.answers += "closed"; }});
    };
    // The operator reaches show() only if no offerwall is available, so both have to say no.
    EXPECT_FALSE(game.videos.IsOfferwallAvailable() || show());

    game.videos.adProviders.push_back(&other);
    game.InitializeAt(midnight);
    EXPECT_TRUE(game.videos.IsOfferwallAvailable() && show());
    other._callbacks.offerwallOpened();
    game.ads.offerwallClosed(); // the system hears either network
    EXPECT_EQ(game.Answers(), "opened closed");
    EXPECT_THAT(game.Reported("Offerwall"), ElementsAre("Offerwall:OfferwallOpened", "Offerwall:OfferwallClosed"));
}
} // namespace
} // namespace Quendel
