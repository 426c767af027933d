// The player wins teachers in the shop's spins, and keeps or exchanges them.

#include "TestGame.h"

#include "campus/spins/TeacherSpins.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "server-client/ErrorCodes.h"
#include "server-client/TestDeafServer.h"
#include "services/TestIntercept.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::StartsWith;

/// 200 gems to begin with, and each pack has one rank.
void RichAndPredictable(TestFiles& files)
{
    // Each pack's prize is then certain: the free talent spin brings a professor, the legend spin
    // a genius and the token spin an eminence.
    const std::string resources = "static-data/resources.json";
    files.Write(resources, Replace(*files.Find(resources), R"("initial": 15)", R"("initial": 200)"));
    files.Write("settings/GameServerSettings.json", R"({"gachas": {"TEACHERS_LOW": {"professor": 1},
        "TEACHERS_HIGH": {"genius": 1}, "TEACHERS_TOKENS": {"eminence": 1}}})");
}

/// One start of a new campus, with the shop at its spins. Its end is a kill: nothing is saved then.
struct Spinner : WithSpeaker, TestGame
{
    explicit Spinner(const TestFolder& profile, double hoursLater = 0) : TestGame(profile, {}, RichAndPredictable)
    {
        services.RebindInstance<ISpeaker>(speaker);
        clock.frame = 0.1;
        // The hours count from the time at which each test game begins, not from the start before.
        // A smaller number than last time therefore sets the clock back.
        clock.unixTime += hoursLater * 3600;
        Start();
        Wait(0.5);
        if (!OpenMenus().empty())
            Back(); // the welcome after a time away
        Tap("ShopButton");
        Tap("GachasButton");
    }

    /// Until the reveal is over.
    void Buy(const std::string& spin, const std::string& button = "GemsButton")
    {
        // The first tap only opens the offer. The second one pays, in gems unless another button
        // is named.
        Tap(spin + "/BuyButton");
        Look(spin + "-offer");
        Tap("SpinInfoPopup/" + button);
        Wait(2.5);
    }
    void SpinForFree()
    {
        Tap("TalentSpin/VideoButton");
        Wait(1.5);
    }
    // The video button is there only while the spin is free; otherwise the label holds the time
    // left.
    std::string FreeIn()
    {
        return player.Find("TalentSpin/VideoButton") ? "now" : player.TextOf("TalentSpin/RemainingTimeLabel");
    }

    std::vector<TeacherController*> Teachers() { return Get<WorkersSystem>().Teachers(); }
    /// "50 gems, 0 tokens, Genius"
    std::string Owns()
    {
        std::string owned =
            player.TextOf("RightPanel/GemsLabel") + " gems, " + player.TextOf("RightPanel/TokensLabel") + " tokens";
        for (const TeacherController* teacher : Teachers())
            owned += ", " + std::string(NameOf(teacher->Rarity()));
        return owned;
    }
    void Answer(const std::string& command, const std::string& reply)
    {
        // Each call replaces the replies set before. Naming a command that the game never sends
        // thus lets the server answer for itself again.
        server.Start(GameServices(), {{"/index.php/" + command, TestWebServer::Answer(reply)}});
    }
    /// The server acts on each call, and the game never hears of it.
    void LoseReplies() { deaf.emplace(settings.Get<CoreServerSettings>()); }

    TestIntercept server;
    // Empty until LoseReplies, and kept here so that a test can reconnect it later.
    std::optional<TestDeafServer> deaf;
};

// Every test gets a new folder, and the starts within one test share it.
class SpinsTest : public testing::Test
{
protected:
    TestFolder profile;
};

TEST_F(SpinsTest, APaidSpinRevealsATeacherWhoIsHiredAtTheWageTheyAsk)
{
    {
        Spinner game(profile);
        // The legend spin costs 150 of the 200 gems.
        game.Buy("LegendSpin");
        game.Look("genius");
        ASSERT_EQ(game.Owns(), "50 gems, 0 tokens, Genius");
        EXPECT_FALSE(game.player.Find("SpinInfoPopup") || game.player.Find("LoadingPopup"));
        // The wage differs from teacher to teacher, so the expected text is built from the one who
        // came.
        const int asked = game.Teachers()[0]->Stats().GetStat(eStatType::Cache);
        EXPECT_EQ(game.player.TextOf("TopText"), "Legend pack");
        EXPECT_EQ(game.player.TextOf("TeacherGachaMenu/Details"),
            "Wage -" + std::to_string(asked) + "/h Worth x20 Asks for 40% less Fire Keep");
        EXPECT_EQ(std::ranges::count(game.speaker.sounds, "genius_appear"), 1);
        game.Tap("AcceptButton");
        EXPECT_FALSE(game.player.Find("TeacherGachaMenu"));
    }
    // The game before was killed, so the teacher and the price were kept without a regular end.
    EXPECT_EQ(Spinner(profile).Owns(), "50 gems, 0 tokens, Genius");
}

TEST_F(SpinsTest, AnExchangeWaitsForTheServerAndItsTokensBuyAnotherSpin)
{
    {
        Spinner game(profile);
        game.log.expectsErrors = true;
        game.Buy("LegendSpin");
        // The server refuses, so the teacher must stay and no tokens may come.
        game.Answer("Teacher/Exchange", R"({"result": 2, "errorCode": 1})");
        game.Tap("TeacherGachaMenu/FireButton");
        game.Tap("ExchangeButton");
        game.Wait(0.6);
        game.Tap("BinaryChoicePopup/ConfirmButton");
        EXPECT_EQ(game.Owns(), "50 gems, 0 tokens, Genius");

        game.Answer("Nothing", "");
        // The exchange is still open after the refusal and can be tried again from the same place.
        game.Tap("ExchangeButton");
        game.Wait(1);
        EXPECT_FALSE(game.player.Find("TeacherGachaMenu"));
    }
    Spinner game(profile);
    // The genius brought 20 tokens, and the token spin takes 10 of them.
    EXPECT_EQ(game.Owns(), "50 gems, 20 tokens");
    game.Buy("TokenSpin", "TokensButton");
    game.Look("eminence");
    EXPECT_EQ(game.Owns(), "50 gems, 10 tokens, Eminence");
}

TEST_F(SpinsTest, AnExchangeWhoseReplyIsLostTakesTheTeacherAtTheNextStart)
{
    {
        Spinner game(profile);
        game.log.expectsErrors = true;
        game.Buy("LegendSpin");
        // From here on the server does exchange the teacher, but the game keeps showing the genius
        // because it cannot know.
        game.LoseReplies();
        game.Tap("TeacherGachaMenu/FireButton");
        game.Tap("ExchangeButton");
        ASSERT_TRUE(game.PlayUntil([&] { return game.player.Sees("the next start finishes the exchange"); }));
        EXPECT_EQ(game.Owns(), "50 gems, 0 tokens, Genius");
    }
    // The first start finishes the exchange, and the second must not add another 20 tokens.
    for (int start = 0; start < 2; ++start)
        EXPECT_EQ(Spinner(profile).Owns(), "50 gems, 20 tokens");
}

TEST_F(SpinsTest, TheFreeSpinWaitsItsTimeAcrossStartsAndNoLongerAfterAWrongClock)
{
    constexpr double year = 365 * 24;
    {
        Spinner game(profile, year);
        game.SpinForFree();
        game.Look("professor");
        game.Tap("AcceptButton");
        EXPECT_EQ(game.Owns(), "200 gems, 0 tokens, Professor");
        EXPECT_THAT(game.FreeIn(), StartsWith("23h 59m"));
    }
    // 24 - 10.5 leaves 13.5 hours.
    EXPECT_THAT(Spinner(profile, year + 10.5).FreeIn(), StartsWith("13h "));
    // The clock is now a year behind the spin. Counted from the spin, the wait would be a year and
    // a day; it is cut to 24 hours from this start.
    EXPECT_THAT(Spinner(profile, 0).FreeIn(), StartsWith("23h 59m"));
    // This is 24.1 hours after the corrected start, so the shortened wait must have been kept even
    // though that game was killed.
    Spinner game(profile, 24.1);
    ASSERT_EQ(game.FreeIn(), "now");
    game.SpinForFree();
    EXPECT_EQ(game.Owns(), "200 gems, 0 tokens, Professor, Professor");
}

TEST_F(SpinsTest, KilledInAnyFrameOfASpinThePlayerHasTheGemsOrTheTeacher)
{
    int hiredWhenKilled = 0, hiredAtAStart = 0;
    // All rounds share one profile, so teachers and costs add up. Nine spins at 20 gems take at
    // most 180 of the 200.
    for (int frames = 0; frames < 9; ++frames)
    {
        Spinner game(profile);
        const int hired = static_cast<int>(game.Teachers().size());
        // Holds at every start: 20 gems are gone for each teacher who is there, and none without
        // one.
        ASSERT_EQ(game.player.TextOf("RightPanel/GemsLabel"), std::to_string(200 - 20 * hired)) << frames;
        // Counts the teachers who were not there at the kill but came with the next start. If 0
        // were hired at the kill and 1 is there now, the call had gone out and its reply was still
        // missing.
        hiredAtAStart += hired - hiredWhenKilled;
        game.Tap("TalentSpin/CardButton");
        game.player.Tap("SpinInfoPopup/GemsButton");
        for (int frame = 0; frame < frames; ++frame)
            game.frames.RunOne();
        hiredWhenKilled = static_cast<int>(game.Teachers().size());
        // Teachers beyond those brought by a start had arrived before a kill. With 2 hired and 1
        // of them brought by a start, both sides of the reply have been seen.
        if (hired > hiredAtAStart) // the last kill came after the reply
            break;
    }
    EXPECT_GT(hiredAtAStart, 0) << "no kill came between the call and its reply";
}

TEST_F(SpinsTest, SpinsWhoseRepliesAreLostBringTheirTeachersOnceByTheNextTryOrTheNextStart)
{
    {
        Spinner game(profile);
        game.log.expectsErrors = true;
        game.LoseReplies();
        game.SpinForFree();
        game.Tap("BinaryChoicePopup/ConfirmButton");
        game.Buy("LegendSpin");
        EXPECT_TRUE(game.player.Sees("you pay only once"));
        game.Tap("BinaryChoicePopup/ConfirmButton");
        // The server has carried out both spins, but the game has not heard of either.
        EXPECT_TRUE(game.Teachers().empty());

        game.deaf->Reconnect();
        // The offer is still open, and the same spin is asked for again. The server hands over the
        // genius it already drew, and 150 gems are paid once: 200 - 150 = 50.
        game.Tap("SpinInfoPopup/GemsButton");
        game.Wait(1);
        EXPECT_EQ(game.Owns(), "50 gems, 0 tokens, Genius");
    }
    // The free spin was not tried again, so its professor comes with the next start, after the
    // genius. The second start adds nobody.
    for (int start = 0; start < 2; ++start)
        EXPECT_EQ(Spinner(profile).Owns(), "50 gems, 0 tokens, Genius, Professor");
}

TEST_F(SpinsTest, ARefusedSpinSaysThatNothingWasPaidAndIsNotRepeated)
{
    {
        Spinner game(profile);
        game.log.expectsErrors = true;
        game.Answer("Spin/Launch", R"({"result": 2, "errorCode": 705})");
        game.Buy("LegendSpin");
        EXPECT_TRUE(game.player.Sees("nothing was paid"));
        game.Tap("BinaryChoicePopup/ConfirmButton");
        // The player is back at the offer, with nothing left that blocks the screen.
        EXPECT_TRUE(game.player.Find("SpinInfoPopup") && !game.player.Find("LoadingPopup"));

        int code = 0;
        auto& spins = game.Get<TavrinGachaSpinSystem>();
        // An unknown spin is turned down within the call itself, so the code can be read without
        // playing a frame.
        spins.LauchSpinForFree("TEACHER_GACHA_SPIN_PREMIUM_HIGH", {}, {&spins, [&](int error) { code = error; }});
        EXPECT_EQ(code, ErrorCodes::SpinNotFound);
    }
    // A refused spin is settled. If it were sent again at this start, the gems would fall or a
    // teacher would come.
    EXPECT_EQ(Spinner(profile).Owns(), "200 gems, 0 tokens");
}

TEST_F(SpinsTest, EveryPrizeWithAnExchangeIdIsHiredInItsOrderAndNoOtherIsRevealed)
{
    Spinner game(profile);
    // The first prize has no exchangeId, so it is not hired. The reply is made up and takes no
    // gems, so all 200 remain.
    game.Answer("Spin/Launch", R"({"result": 1, "prizes": [{"json": "genius"}, {"json": "eminence", "exchangeId": "a"},
        {"json": "professor", "exchangeId": "b"}]})");
    game.Buy("LegendSpin");
    EXPECT_EQ(game.Owns(), "200 gems, 0 tokens, Eminence, Professor");
    EXPECT_EQ(game.Teachers().back()->Model().exchangeId, "b");
    // The two who were hired are not shown either, and the loading popup must still go away.
    EXPECT_FALSE(game.player.Find("TeacherGachaMenu") || game.player.Find("LoadingPopup"));
}
} // namespace
} // namespace Quendel
