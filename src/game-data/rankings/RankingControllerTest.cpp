/*
 * Checks how leaderboards are stored, expire and are refreshed. The first test reads JSON straight
 * into the controller and moves the engine's clock by hand, so the ages are exact. The second
 * sends refreshes to a local web server and plays frames before it looks at what the callbacks
 * heard.
 */
#include "game-data/rankings/RankingController.h"

#include "engine/network/TestWebServer.h"
#include "game-data/GameData.h"
#include "game-server/TestServer.h"

namespace Quendel
{
namespace
{
class RankingTest : public testing::Test, public Referable
{
protected:
    RankingTest()
    {
        InstallGameData(engine.services);
        engine.services.Fill(rankings);
    }

    TestEngine engine;
    TestServer server{engine};
    RankingController* rankings = nullptr;
};

TEST_F(RankingTest, EachRankingIsReplacedWholeAndExpiresByItself)
{
    EXPECT_TRUE(rankings->IsRankingExpired("week"));
    EXPECT_FALSE(rankings->GetRanking("week"));
    FromJson(R"({"rankings": {"week": {"position": 4, "ranking": [{}, {}]}, "month": {}}})", *rankings);
    // With the default duration of 1800 seconds, "month" is one second short of expiring here. The
    // later step of 1 brings it to 1800, which already counts as expired, while "week", replaced
    // in between, is then one second old.
    engine.clock.unixTime += 1799;
    EXPECT_FALSE(rankings->IsRankingExpired("month"));

    FromJson(R"({"rankings": {"week": {"ranking": [{"nick": "Ann"}]}}})", *rankings);
    engine.clock.unixTime += 1;
    EXPECT_TRUE(rankings->IsRankingExpired("month"));
    EXPECT_TRUE(rankings->GetRanking("month"));
    EXPECT_FALSE(rankings->IsRankingExpired("week"));
    // The second "week" names no position, so 0 shows that the 4 of the first was not merged into
    // it.
    EXPECT_EQ(rankings->GetRanking("week")->position, 0);
    EXPECT_EQ(rankings->GetRanking("week")->GetRankingCount(), 1);

    engine.clock.unixTime -= 86400;
    EXPECT_TRUE(rankings->IsRankingExpired("week")) << "or a clock that is set back would keep it for a day";
}

TEST_F(RankingTest, ARefreshTakesTheServersReply)
{
    const TestWebServer host(TestWebServer::InTurn({
        TestWebServer::Answer(R"({"result": 2, "errorCode": 13})"),
        TestWebServer::Answer(R"({"result": 1, "rankingData": {"rankings": {"week": {"ranking": [{"nick": "Bo"}]}}}})"),
    }));
    engine.settings.Get<CoreServerSettings>().UseServer(host.url);

    std::string heard;
    const auto showLeader = [&] { heard += rankings->GetRanking("week")->GetRankingItem(0).nick; };
    for (int i = 0; i < 2; ++i)
        rankings->RefreshRanking(this, showLeader, [&] { heard += "failed "; });
    rankings->RefreshRanking(this);
    engine.frames.Play(1);

    EXPECT_EQ(heard, "failed Bo");
    EXPECT_TRUE(host.Requests().at(2).starts_with("POST /index.php/User/RefreshRanking "));
}
} // namespace
} // namespace Quendel
