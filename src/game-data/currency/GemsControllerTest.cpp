// Paying gems, and with it the noted calls, against the real server and a real save file.

#include "game-data/currency/GemsController.h"

#include "game-data/save/NotedCalls.h"
#include "game-data/save/SaveService.h"
#include "game-server/TestServer.h"
#include "server-client/TestDeafServer.h"

#include <filesystem>
#include <set>

namespace Quendel
{
namespace
{
// Holds the noted calls and the finished jobs in one record, so that a save contains both or
// neither of their changes.
struct GemsRoot : GamePersistentModelBase
{
    std::vector<NotedCall> notedCalls;
    std::string finished;

    void Describe(Fields& fields) override
    {
        GamePersistentModelBase::Describe(fields);
        fields("notedCalls", notedCalls)("finished", finished);
    }
};

/// One start of a game in which every job runs but those that have `ended`. Its end is a kill: nothing is saved.
struct GemsGame : Referable, IPersistentModelGeneratorService, IGemsJobs
{
    // The order matters. The saved notes are loaded before the handlers are defined, and RepeatAll
    // comes after both and after the listeners, so that repeated calls find their handlers and are
    // heard. The frames played at the end give the answers time to arrive.
    explicit GemsGame(const TestFolder& profile, std::set<std::string> ended = {})
        : engine({.saved = profile.path}), ended(std::move(ended))
    {
        engine.services.BindInstance<IPersistentModelGeneratorService>(*this);
        engine.services.Bind<GemsController>();
        InstallSave(engine.services);
        server.LogIn();
        engine.services.Fill(saves, noted, gems);
        saves->Initialize();
        saves->Load(nullptr);
        engine.frames.Play(0.5);
        noted->Load(Held().notedCalls);
        gems->Initialize(*noted, *this);
        gems->onGemsSpent.Call(
            this, [this](int delta, int, auto&) { heard += "spent " + std::to_string(delta) + ";"; });
        gems->onGemsSpentError.Call(this, [this](int, auto&) { heard += "failed;"; });
        noted->RepeatAll();
        engine.frames.Play(0.5);
    }

    void GeneratePersistentModel() override
    {
        Held().notedCalls = noted->Save();
        // Keeps a short trace of each save, the finished jobs and the number of open notes: "|1"
        // is a noted payment with nothing finished yet.
        saved.push_back(Held().finished + "|" + std::to_string(Held().notedCalls.size()));
    }
    std::unique_ptr<GamePersistentModelBase> CreateNewPersistentModel() override
    {
        return std::make_unique<GemsRoot>();
    }
    bool HoldsGame(const GamePersistentModelBase&) const override { return true; }
    bool Finish(const std::string& job) override
    {
        if (job == failing)
            throw std::runtime_error("on purpose");
        if (ended.contains(job))
            return false;
        Held().finished += job;
        // Asks for a save halfway through the job on purpose. The semicolon follows afterwards, so
        // a save written right here would show up as "a" without it.
        saves->Save();
        Held().finished += ";";
        return true;
    }

    GemsRoot& Held() { return *saves->GetPersistentModel<GemsRoot>(); }
    void Pay(int amount, const std::string& job)
    {
        gems->SpendPremiumCurrency(amount, job);
        engine.frames.Play(0.5);
    }
    // The server still charges for the payment, but the game does not hear of it until the
    // connection is restored.
    void PayAndLoseTheReplies(int amount, const std::string& job)
    {
        const TestDeafServer deaf(engine.settings.Get<CoreServerSettings>());
        Pay(amount, job);
        deaf.Reconnect();
    }
    /// "a;b; for 5 gems"
    std::string Bought()
    {
        // The price is what is missing from the first 15 gems, so refunds are already taken into
        // account.
        return Held().finished + " for " + std::to_string(atFirst - gems->GetPremiumAmount()) + " gems" +
            (noted->Save().empty() ? "" : ", unsettled");
    }

    static constexpr int atFirst = 15;
    TestEngine engine;
    TestServer server{engine};
    std::set<std::string> ended;
    std::string failing; // a job
    SaveService* saves = nullptr;
    NotedCalls* noted = nullptr;
    GemsController* gems = nullptr;
    std::string heard;
    std::vector<std::string> saved;
};

class GemsTest : public testing::Test
{
protected:
    TestFolder profile;
};

TEST_F(GemsTest, TheCountChangesWithEachReplyAndARefusalIsFinal)
{
    GemsGame game(profile);
    game.gems->SpendPremiumCurrency(2, "a");
    // Both payments go out before a frame is played, so the count is still 15 below. The server
    // then takes 2 and refuses 15 with 13 left, and 2 + 3 makes the 5 gems at the end.
    game.gems->SpendPremiumCurrency(GemsGame::atFirst, "b");
    EXPECT_TRUE(game.gems->CanAffordPremiumPrice(GemsGame::atFirst));
    EXPECT_FALSE(game.gems->CanAffordPremiumPrice(GemsGame::atFirst + 1));
    game.Pay(3, "c");
    EXPECT_EQ(game.heard, "spent 2;failed;spent 3;");
    EXPECT_EQ(game.Bought(), "a;c; for 5 gems");
}

TEST_F(GemsTest, ADoubleTapPaysOnceAndNoSaveHoldsHalfOfIt)
{
    GemsGame game(profile);
    game.gems->SpendPremiumCurrency(2, "a");
    game.Pay(2, "a");
    EXPECT_EQ(game.Bought(), "a; for 2 gems");
    // The first save holds the note without the job, the second the finished job without the note.
    // No save may have the job done and its note still open, or the job would be repeated.
    EXPECT_EQ(game.saved, (std::vector<std::string>{"|1", "a;|0"}));
}

TEST_F(GemsTest, KilledInAnyFrameItIsPaidOnceAtTheNextStart)
{
    // Each round has its own profile and ends the game after 0 to 7 frames, to hit the different
    // stages of a payment. Leaving the inner block is the kill, and the next game on that profile
    // must settle the payment.
    for (int frames = 0; frames < 8; ++frames)
    {
        const TestFolder own;
        {
            GemsGame game(own);
            game.gems->SpendPremiumCurrency(2, "a");
            for (int i = 0; i < frames; ++i)
                game.engine.frames.RunOne();
        }
        EXPECT_EQ(GemsGame(own).Bought(), "a; for 2 gems") << frames;
    }
}

TEST_F(GemsTest, WhatWasChargedWithoutAReplyIsNotChargedAgainAtAnotherPrice)
{
    GemsGame game(profile);
    game.PayAndLoseTheReplies(3, "a");
    EXPECT_TRUE(game.gems->IsUnanswered("a"));
    EXPECT_TRUE(game.engine.log.Has("Currency premium resource provider response failed"));
    game.Pay(1, "b");
    // This asks for 2, but the open payment of 3 has to be repeated instead. With 1 for b that
    // makes 4 gems; a new charge would give another total.
    game.Pay(2, "a");
    EXPECT_EQ(game.Bought(), "b;a; for 4 gems") << "the repeated reply brings the count of today";
}

TEST_F(GemsTest, TheNextStartSettlesWhatHadNoAnswer)
{
    {
        GemsGame game(profile);
        // The prices 1, 2, 4 and 8 add up to the 15 gems there are, so each payment can be
        // covered, and each mix of them has a total of its own. Kept are 1 and 4, while 2 and 8
        // must come back.
        game.PayAndLoseTheReplies(1, "charged");
        game.PayAndLoseTheReplies(2, "charged, and over");
        game.server.Stop();
        game.Pay(4, "unheard");
        game.Pay(8, "unheard, and over");
        EXPECT_EQ(game.heard, "failed;failed;failed;failed;");
    }
    // The second start must find nothing left to repeat and give the same result.
    for (int start = 0; start < 2; ++start)
        EXPECT_EQ(
            GemsGame(profile, {"charged, and over", "unheard, and over"}).Bought(), "charged;unheard; for 5 gems");
}

TEST_F(GemsTest, WhatWasPaidAndThenFailedInTheGameIsDoneByTheNextStart)
{
    {
        GemsGame game(profile);
        game.engine.log.expectsErrors = true;
        // The server has taken the 2 gems when Finish throws, so the note has to survive. The next
        // game does not set this, and there the job goes through without a second charge.
        game.failing = "a";
        game.Pay(2, "a");
        EXPECT_EQ(game.heard, "failed;");
        game.Pay(1, "b");
    }
    EXPECT_EQ(GemsGame(profile).Bought(), "b;a; for 3 gems");
}

TEST_F(GemsTest, TheServersCopyHoldsWhatWasJustPaidFor)
{
    {
        GemsGame game(profile);
        game.Pay(1, "a");
        game.Pay(2, "b"); // long before the next copy is due
    }
    // Without the local save the next start depends on the server's copy, which must already
    // contain both jobs.
    std::filesystem::remove_all(std::filesystem::path(profile.path) / "Save");
    EXPECT_EQ(GemsGame(profile).Bought(), "a;b; for 3 gems");
}

TEST_F(GemsTest, ASessionThatHasEndedSaysNothingOfThePayment)
{
    {
        GemsGame game(profile);
        game.PayAndLoseTheReplies(3, "a");
        // The second try is turned away because of the session, not the payment. If that counted
        // as a refusal, the note would be dropped and the 3 gems lost with nothing to show for
        // them.
        game.engine.settings.Get<CoreServerSettings>().session = "over";
        game.Pay(3, "a");
    }
    EXPECT_EQ(GemsGame(profile).Bought(), "a; for 3 gems");
}
} // namespace
} // namespace Quendel
