/*
 * The tests launch real gachas from JSON definitions, with a generator of a fixed seed, so a run
 * repeats exactly. The fixture offers three categories and one gacha, "daily", whose chests each
 * test writes itself. Random behaviour is checked in two ways: by counting many draws against an
 * expected share, or by replaying a seed under a changed definition. The rest compares prizes,
 * exceptions and logged errors directly.
 */
#include "rules/gacha/GachaController.h"

#include "engine/TestEngine.h"

#include <gmock/gmock.h>

#include <cmath>

namespace Quendel::GachaRules
{
namespace
{
using testing::ElementsAre;

class GachaControllerTest : public testing::Test
{
protected:
    /// Defines the gacha "daily".
    void Define(const std::string& chests)
    {
        // Definitions replace what has the same name, so each call also restores these three
        // categories, whatever a test has removed from them before.
        gacha.SetDefinition(R"({"categories": {
            "one": [{"type": "gems"}],
            "two": [{"type": "card", "json": "a"}, {"type": "card", "json": "b"}],
            "any": [{"type": "card", "json": "%a,b,c"}]},
            "gachas": {"daily": [)" +
            chests + "]}}");
    }

    void DefineChest(const std::string& lines, const std::string& more = "")
    {
        // The additional fields are pasted in front of "prizes", so they must end with a comma.
        Define(R"({"id": "box", "weight": 1, )" + more + R"("prizes": [)" + lines + "]}");
    }

    std::vector<PrizeResult> Launch()
    {
        std::vector<PrizeResult> prizes;
        // If the launch was refused, value() throws and the test fails here instead of going on
        // with an empty list.
        FromJson(gacha.Launch("daily").value(), prizes);
        return prizes;
    }

    /// One field of each prize of a launch.
    template <class T>
    std::vector<T> Launch(T PrizeResult::* field)
    {
        std::vector<T> values;
        for (const PrizeResult& prize : Launch())
            values.push_back(prize.*field);
        return values;
    }

    /// Within four standard deviations.
    static void ExpectShare(int count, int draws, double share)
    {
        // For 100,000 draws and a share of 0.01, about 1000 are expected, with a tolerance of
        // about 126. For a share of 0 the tolerance is 0 too, so a single hit fails.
        EXPECT_NEAR(count, draws * share, 4 * std::sqrt(draws * share * (1 - share))) << "for a share of " << share;
    }

    TestLog log;
    // This is declared before the controller, which keeps a reference to it. A test may assign a
    // new generator to it, and the controller then draws from that.
    Random random{7};
    GachaController gacha{random};
};

TEST_F(GachaControllerTest, ChestsComeByTheirWeights)
{
    // The weights add up to 100, so each reads as a percentage. The chest without weight stands
    // between others, where a wrong comparison in the picking would let it through.
    Define(R"({"id": "rare", "weight": 1, "prizes": []}, {"id": "never", "weight": 0, "prizes": []},
              {"id": "good", "weight": 24, "prizes": []}, {"id": "plain", "weight": 75, "prizes": []})");
    const int draws = 100'000;
    std::map<std::string, int> counts;
    for (int i = 0; i < draws; ++i)
        ++counts[gacha.GetRandomChest("daily")->id];
    ExpectShare(counts["rare"], draws, 0.01);
    ExpectShare(counts["never"], draws, 0);
    ExpectShare(counts["good"], draws, 0.24);
    ExpectShare(counts["plain"], draws, 0.75);
}

TEST_F(GachaControllerTest, ALineStopsAtItsFirstFailedRollAndSpreadsOverItsAlternativesAndAmounts)
{
    DefineChest(R"({"category": "any", "qty": 2, "force_qty": "3-4", "probability": 0.5})");
    const int launches = 4000;
    // Two draws at most give 0, 1 or 2 prizes, and the size of the result is the index.
    int lengths[3] = {};
    std::map<std::string, int> firsts;
    for (int i = 0; i < launches; ++i)
    {
        const std::vector<PrizeResult> prizes = Launch();
        ++lengths[prizes.size()];
        if (!prizes.empty())
            ++firsts[prizes[0].json + std::to_string(prizes[0].value)];
    }
    ExpectShare(lengths[0], launches, 0.5);
    ExpectShare(lengths[1], launches, 0.25);
    ExpectShare(lengths[2], launches, 0.25);
    // Three alternatives times two amounts make six equally likely first prizes, which share the
    // half of the launches that give any.
    for (const std::string first : {"a3", "a4", "b3", "b4", "c3", "c4"})
        ExpectShare(firsts[first], launches, 0.5 / 6);
}

TEST_F(GachaControllerTest, EveryLaunchAnswersWithItsPrizesAsJson)
{
    // Only the first line gives a prize: the second has no "qty", which leaves it at 0 draws, and
    // the third fails each roll. "2-" has an empty upper end, which reads as 0, so the amount
    // stays at the minimum of 2. The misspelt key is the one that a line is read with; the result
    // is written with "highlight".
    DefineChest(R"({"category": "one", "qty": 1, "force_qty": "2-", "hightlight": true},
                   {"category": "two", "force_qty": "1"},
                   {"category": "two", "qty": 1, "force_qty": "1", "probability": 0})");
    // The second round shows that a launch uses nothing up and remembers no prizes from the one
    // before.
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(gacha.Launch("daily"), R"([{"type":"gems","value":2,"highlight":true,"json":"","max":0,"min":2}])");
    EXPECT_EQ(gacha.Launch("weekly"), std::nullopt);
}

TEST_F(GachaControllerTest, DuplicatesAreDrawnAgainWhileThereIsSomethingElse)
{
    // Three draws are made from two cards. The second must avoid the first although it belongs to
    // another line, while the third finds nothing new and is kept as a duplicate.
    DefineChest(R"({"category": "two", "qty": 1, "force_qty": "1"}, {"category": "two", "qty": 2, "force_qty": "1"})");
    for (int i = 0; i < 50; ++i)
    {
        const std::vector<std::string> cards = Launch(&PrizeResult::json);
        // The size is asserted first, because the next line reads two elements.
        ASSERT_EQ(cards.size(), 3u);
        EXPECT_NE(cards[0], cards[1]);
    }
}

TEST_F(GachaControllerTest, AForcedTotalMovesTheLatestDrawsFirstAndOnlyInsideTheirRanges)
{
    const std::string lines = R"({"category": "one", "qty": 1, "force_qty": "7"},
                                 {"category": "two", "qty": 2, "force_qty": "2-5"})";
    for (uint64_t seed = 0; seed < 40; ++seed)
    {
        const auto valuesWith = [&](int total) {
            DefineChest(lines, R"("force_total_columns": [2], "force_total": )" + std::to_string(total) + ",");
            // Starting again from the same seed repeats the same draws, so only the forced total
            // can make the values differ. Defining the chest draws nothing.
            random = Random(seed);
            return Launch(&PrizeResult::value);
        };
        const int earlier = valuesWith(0).at(1);
        EXPECT_THAT(valuesWith(earlier + 3), ElementsAre(7, earlier, 3));
        EXPECT_THAT(valuesWith(10), ElementsAre(7, 5, 5));
        // A total out of reach stops at the ends of the ranges: 5 and 5 for 99, and 2 and 2 for 1.
        EXPECT_THAT(valuesWith(99), ElementsAre(7, 5, 5));
        EXPECT_THAT(valuesWith(1), ElementsAre(7, 2, 2));
    }
}

TEST_F(GachaControllerTest, AKeptDuplicateIsNoPartOfTheForcedTotal)
{
    // The category has a single prize, so the second draw is a kept duplicate. Were it counted, it
    // would be moved first, being the later one. As it is, the first prize alone has to make up
    // the 100, and the second keeps the amount it was drawn with.
    DefineChest(
        R"({"category": "one", "qty": 2, "force_qty": "1-100"})", R"("force_total": 100, "force_total_columns": [1],)");
    EXPECT_THAT(Launch(&PrizeResult::value), ElementsAre(100, testing::Lt(100)));
}

TEST_F(GachaControllerTest, RemovedPrizesComeNoMoreAndAnEmptiedCategoryGivesNothing)
{
    DefineChest(R"({"category": "two", "qty": 2, "force_qty": "1"})");
    gacha.RemoveJsonFromCategoriesPrizes("a");
    // With one card left, the second draw can only repeat it, and the line still gives its two
    // prizes.
    EXPECT_THAT(Launch(&PrizeResult::json), ElementsAre("b", "b"));
    EXPECT_EQ(gacha.categories.at("any").prizes.size(), 1u) << "alternatives go only by their whole text";
    // The category is now empty but still known, so the launch succeeds with an empty list instead
    // of logging an error.
    gacha.RemoveJsonFromCategoriesPrizes("b");
    EXPECT_TRUE(Launch().empty());
}

TEST_F(GachaControllerTest, ALaterDefinitionReplacesOnlyWhatItNamesAndABrokenOneNothing)
{
    DefineChest(R"({"category": "two", "qty": 1, "force_qty": "1"})");
    // An empty "gachas" is enough to be valid and leaves "daily" as it was.
    gacha.SetDefinition(R"({"categories": {"two": [{"type": "skin"}]}, "gachas": {}})");
    const std::pair<std::string, std::string> broken[] = {{"", R"(lacks "gachas")"},
        {R"(, "gachas": {"daily": [{"weight": 1}]})", R"(gachas.daily[0] lacks "prizes")"},
        {R"(, "gachas": {"daily": [{"prizes": [{"qty": 1}]}]})", R"(daily[0].prizes[0] lacks "force_qty")"}};
    for (const auto& [gachas, message] : broken)
    {
        // Each broken text would empty the category "two" if it were applied even in part. The
        // launch at the end still gives the skin, which proves that it wasn't.
        const std::string text = R"({"categories": {"two": []})" + gachas + "}";
        EXPECT_THAT([&] { gacha.SetDefinition(text); }, testing::ThrowsMessage<JsonError>(testing::HasSubstr(message)));
    }
    EXPECT_THAT(Launch(&PrizeResult::type), ElementsAre("skin"));
}

TEST_F(GachaControllerTest, AnIllDefinedGachaIsReportedAndGivesNothing)
{
    log.expectsErrors = true;
    // In order: a chest that can't be picked, a line with an unknown category, and a forced total
    // over a line that the chest doesn't have.
    const std::pair<std::string, std::string> cases[] = {{R"({"weight": 0, "prizes": []})", "weights"},
        {R"({"weight": 1, "prizes": [{"category": "lost", "qty": 1, "force_qty": "1"}]})", R"(category "lost")"},
        {R"({"weight": 1, "force_total": 5, "force_total_columns": [1], "prizes": []})", "line 1"}};
    for (const auto& [chest, words] : cases)
    {
        Define(chest);
        EXPECT_EQ(gacha.Launch("daily"), std::nullopt);
        EXPECT_TRUE(log.Has(words)) << log.text;
    }
}
} // namespace
} // namespace Quendel::GachaRules
