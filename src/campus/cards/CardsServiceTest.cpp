/*
 * Checks cards and packs in a scripted game with two cards and one spin. The fixture binds the
 * services, sets the tables and only then initializes the cards, which are made from those tables.
 * Open collects each result in the order of arrival, and PlayUntil runs the game until both packs
 * have reported.
 */
#include "campus/cards/CardsService.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "server-client/ErrorCodes.h"
#include "services/TestScriptedGame.h"
#include "services/spins/GachaSpinSystem.h"

namespace Quendel
{
namespace
{
struct CardsServiceTest : testing::Test
{
    CardsServiceTest()
    {
        // Does by hand what a component in the scene Boot does in the game.
        game.services.Rebind<TavrinGameDynamicModel, GameDynamicModel>();
        game.services.Bind<GachaSpinSystem>();
        InstallBonuses(game.services);
        InstallCards(game.services);
        // OWL's first price list rounds to 10, 20, 40; the second list must have no effect. FOX
        // has neither prices nor a bonus, for the empty cases.
        game.SetTables(R"({"bonuses": {"B": {"id": "B", "type": "REPAIR_SPEED", "maxLevel": 2, "bonus": [1, 3]}},
            "premiumResearches": {"OWL": {"id": "OWL", "bonusId": "B", "prices": [[9.5, 20.4, 40], [1]]},
                                  "FOX": {"id": "FOX"}},
            "spins": {"PACK": {"id": "PACK", "active": true, "end_date": 2147483647, "resource": "gems"}}})");
        game.services.Fill(cards);
        cards->Initialize();
    }
    float Bonus() { return game.services.Get<BonusRuntimeModel>().RepairSpeed.AdditiveBonusFloat(); }
    void Open(const std::string& pack)
    {
        cards->OpenCardsPackAsync(pack, {&game, [this](const auto& result) { results.push_back(result); }});
    }

    ScriptedGame game;
    CardsService* cards = nullptr;
    std::vector<CardPackOpeningResult> results;
};

TEST_F(CardsServiceTest, ACardFollowsThePlayersRecordAndGrantsItsBonusFromLevelOne)
{
    const CardModel& owl = cards->Find("OWL")->Model;
    // Nothing was loaded for FOX: the refresh within Initialize made its record.
    EXPECT_EQ(game.services.Get<TavrinGameDynamicModel>().cards.Find("FOX")->templateId, "FOX");
    EXPECT_EQ(Bonus(), 0);
    // Levels -1 and 5 lie outside the three entries and take the nearest one.
    for (const auto& [level, fragments] : {std::pair{-1, 10}, {0, 10}, {1, 20}, {5, 40}})
        EXPECT_EQ(owl.GetRequiredFragmentsForLevel(level), fragments);
    EXPECT_EQ(cards->Find("FOX")->Model.FragmentsRequiredForNextLevel(), 0);

    game.SetPlayerData(R"({"premiumResearches": {"OWL": {"level": 2, "tokens": 7}}})");
    cards->RefreshCards();
    // The second refresh shows that applying a bonus again doesn't add it twice: it stays 3, the
    // entry for level 2.
    cards->RefreshCards();
    EXPECT_EQ(owl.fragments, 7);
    EXPECT_EQ(Bonus(), 3);
    EXPECT_EQ(cards->Find([](const CardController& card) { return card.Model.level > 0; }).size(), 1u);
    cards->Dispose();
    EXPECT_EQ(Bonus(), 0);
}

TEST_F(CardsServiceTest, PacksOpenOneAfterTheOtherAndCountTheFragmentsOfKnownCards)
{
    game.Answer(R"({"result": 1, "prizes": [{"json": "OWL", "value": 2}, {"json": "BAT", "value": 9},
        {"json": "OWL", "value": 3}]})");
    Open("PACK");
    Open("PACK");
    game.AwaitReplies();
    // The second pack has sent nothing yet, as it waits in Open while the first holds the flag.
    EXPECT_EQ(game.sent.size(), 1u);
    ASSERT_TRUE(game.PlayUntil([&] { return results.size() == 2; }));

    const CardPackOpeningResult& result = results.back();
    EXPECT_TRUE(result.success);
    ASSERT_EQ(result.cards.size(), 3u);
    EXPECT_EQ(result.cards[0]->id, "OWL");
    EXPECT_FALSE(result.cards[1]);
    // The two OWL prizes add up, 2 + 3, and BAT's 9 are left out because no such card exists.
    EXPECT_EQ(result.cardFragments, (std::map<std::string, int>{{"OWL", 5}}));
    // Still 0, since no refresh has followed the spin.
    EXPECT_EQ(cards->Find("OWL")->Model.fragments, 0);
}

TEST_F(CardsServiceTest, ASpinThatFailsGivesItsCodeAndHoldsUpNoOther)
{
    // Open logs an error for each failed pack, so the log has to expect them.
    game.log.expectsErrors = true;
    game.Refuse(ErrorCodes::SpinNotEnoughResources);
    Open("NONE");
    Open("PACK");
    ASSERT_TRUE(game.PlayUntil([&] { return results.size() == 2; }));
    // NONE is missing from the spin table, while PACK is there and meets the scripted refusal,
    // which comes out as ResultCallError.
    EXPECT_EQ(results[0].errorCode, ErrorCodes::SpinNotFound);
    EXPECT_EQ(results[1].errorCode, ErrorCodes::ResultCallError);
    EXPECT_FALSE(results[1].success);
}
} // namespace
} // namespace Quendel
