/*
 * Checks the static data model from registration to cache. Two row types declared here play the
 * part of upper floors, and a Start stands for one run of the game: it owns the engine, the
 * analytics and the model, and is itself the record that leads "gameData" to the model. Tests that
 * need a second run open another Start on the same folder. The last test reads the real data files
 * and follows the references between them.
 */
#include "game-data/GameStaticModel.h"

#include "engine/TestEngine.h"
#include "engine/data/Crypto.h"
#include "engine/outside/analytics/TestAnalytics.h"
#include "engine/platform/Preferences.h"
#include "game-data/quests/Quest.h"
#include "game-data/store/StoreRecords.h"
#include "rules/resources/ResourcesWarehouse.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
// A section without an entry in reportedAs, so its misses are silent. The default depth of 1 tells
// a row that was reset from one that was zeroed.
struct Pond
{
    int ducks = 0;
    int depth = 1;

    void Describe(Fields& fields) { fields("ducks", ducks)("depth", depth); }
};
const StaticSection<Pond> ponds("ponds");

struct RicherSpin : GachaSpinStaticModel
{
    int sparkle = 0;

    void Describe(Fields& fields)
    {
        // Without this call the row would read only "sparkle" and leave the base keys at their
        // defaults.
        GachaSpinStaticModel::Describe(fields);
        fields("sparkle", sparkle);
    }
};
// The base game has named "spins" already. This adds a second table for the same key and leaves
// the first as it is.
const StaticSection<RicherSpin> richerSpins("spins");

/// One start of the game, as far as the login goes.
struct Start
{
    explicit Start(const std::string& folder = "") : engine({.saved = folder})
    {
        // The members are constructed before this body runs, so the analytics are already set up
        // on these services when the model is bound.
        engine.services.Bind<GameStaticModel>();
        engine.services.Fill(model);
    }

    void Describe(Fields& fields) { fields("gameData", *model); }

    TestEngine engine;
    TestAnalytics analytics{engine.services};
    GameStaticModel* model = nullptr;
};

const std::string bundle = R"({"gameData": {"ponds": {"mill": {"ducks": 3}}}})";
// Has to stay below the bundle: constants of one source file are initialised in their order.
const std::string crc = Crypto::Md5Hex(bundle);

TEST(GameStaticModel, HoldsTheSectionsAndRowTypesOfUpperFloorsInTheOrderOfTheData)
{
    Start game;
    FromJson(R"({"ponds": {"mill": {"ducks": 3}, "east": {}}, "spins": {"low": {"amount": 20, "sparkle": 7}},
                 "unknown": {"a": 1}})",
        *game.model);

    // "mill" before "east" is the order of the data, not of the alphabet. The section "unknown" is
    // passed over without an error.
    EXPECT_EQ(game.model->All<Pond>().Ids(), (std::vector<std::string>{"mill", "east"}));
    EXPECT_EQ(game.model->Find<Pond>("mill")->ducks, 3);
    // The same row "low" was read twice, once into each table.
    EXPECT_EQ(game.model->Find<GachaSpinStaticModel>("low")->amount, 20);
    EXPECT_EQ(game.model->Find<RicherSpin>("low")->sparkle, 7);
    EXPECT_EQ(ToJson(game.model->All<Pond>()), R"({"mill":{"ducks":3,"depth":1},"east":{"ducks":0,"depth":1}})");

    game.model->Clear();
    EXPECT_TRUE(game.model->All<Pond>().empty());
}

TEST(GameStaticModel, ALaterFillingRenewsRowsAtTheirAddressesAndKeepsTheOthers)
{
    Start game;
    FromJson(R"({"ponds": {"mill": {"ducks": 3, "depth": 9}, "east": {"ducks": 1}}})", *game.model);
    const Pond* mill = game.model->Find<Pond>("mill");
    FromJson(R"({"ponds": {"west": {}, "mill": {"ducks": 4}}})", *game.model);

    EXPECT_EQ(mill->ducks, 4);
    // Back from 9 to the default, because the second filling doesn't mention the depth.
    EXPECT_EQ(mill->depth, 1);
    // "west" comes first in the second data but last here: known ids keep their places and new
    // ones are appended.
    EXPECT_EQ(game.model->All<Pond>().Ids(), (std::vector<std::string>{"mill", "east", "west"}));
}

TEST(GameStaticModel, EachMissInASectionOfTheBaseGameIsReported)
{
    Start game;
    EXPECT_FALSE(game.model->Find<Pond>("mill"));
    // Quests are a reported section, but the table's own Find bypasses the report.
    EXPECT_FALSE(game.model->All<QuestStaticModel>().Find("q"));

    game.engine.log.expectsErrors = true;
    EXPECT_FALSE(game.model->GetConfiguration());
    // Asked twice on purpose: a repeated miss is reported again.
    EXPECT_FALSE(game.model->GetConfiguration());
    EXPECT_FALSE(game.model->Find<RicherSpin>("low"));
    EXPECT_EQ(game.model->GetCrc("x"), "");

    std::string reported;
    for (const ErrorEvent& event : game.analytics.All<ErrorEvent>())
    {
        EXPECT_EQ(event.Name, "MISSING_STATIC");
        EXPECT_EQ(event.Severity, ErrorEvent::ESeverity::Critical);
        reported += event.Message + "\n";
    }
    EXPECT_EQ(reported,
        "Missing static of type Configuration with id config\nMissing static of type Configuration with id config\n"
        "Missing static of type Spin with id low\nMissing static of type Crc with id x\n");
    EXPECT_EQ(game.engine.log.text, reported);
}

TEST(GameStaticModel, ARequiredRowThatIsMissingThrowsWithItsSectionAndId)
{
    Start game;
    game.model->SetAndSave(game, "one", bundle);
    EXPECT_EQ(game.model->Require<Pond>("mill").ducks, 3);
    // Ponds aren't reported, so this miss throws without logging an error first.
    EXPECT_THAT([&] { game.model->Require<Pond>("lake"); },
        testing::ThrowsMessage<std::runtime_error>(R"(static-data/ponds.json lacks the row "lake")"));
}

TEST(GameStaticModel, TheNextStartUsesTheCacheOnlyForTheSameIntactBundle)
{
    TestFolder folder;
    {
        // The block ends the first start before the second one opens the same folder.
        Start first(folder.path);
        EXPECT_FALSE(first.model->UseBundleInCache(first, "one", crc));
        // An empty cache is no error and leaves no log line.
        EXPECT_EQ(first.engine.log.text, "");
        EXPECT_TRUE(first.model->SetAndSave(first, "one", bundle));
    }
    Start second(folder.path);
    EXPECT_FALSE(second.model->UseBundleInCache(second, "two", crc));
    EXPECT_FALSE(second.model->UseBundleInCache(second, "one", Crypto::Md5Hex("newer")));
    EXPECT_TRUE(second.model->All<Pond>().empty());
    EXPECT_TRUE(second.model->UseBundleInCache(second, "one", crc));
    EXPECT_EQ(second.model->Find<Pond>("mill")->ducks, 3);
    EXPECT_EQ(second.engine.log.text, "Using GameData from cache! one\n");

    // Name and CRC still match, so only hashing the content can reveal the extra space.
    second.engine.services.Get<Preferences>().SetString("gdf", bundle + " ");
    EXPECT_FALSE(second.model->UseBundleInCache(second, "one", crc));
    EXPECT_TRUE(second.engine.log.Has("wrong CRC. Local=" + Crypto::Md5Hex(bundle + " ") + " Remote=" + crc));
}

TEST(GameStaticModel, ABundleThatCannotBeReadNamesItsRowAndLeavesTheCache)
{
    Start game;
    game.model->SetAndSave(game, "one", bundle);
    game.engine.log.expectsErrors = true;

    EXPECT_FALSE(game.model->SetAndSave(game, "two", R"({"gameData": {"ponds": {"mill": {"ducks": "many"}}}})"));
    EXPECT_TRUE(game.engine.log.Has(R"(FORCING RELOAD. gameData.ponds row "mill": ducks should be a number)"))
        << game.engine.log.text;
    // The bad row was read into a fresh record that never replaced the old one.
    EXPECT_EQ(game.model->Find<Pond>("mill")->ducks, 3);
    // SetAndSave writes the cache only after a successful read, so "one" is still there.
    EXPECT_TRUE(game.model->UseBundleInCache(game, "one", crc));
}

TEST(GameStaticModel, NoBundleChangesTheAccount)
{
    Start game;
    game.model->SetLocalUserId("mine");
    // No section has the key "LocalUserId", so the model ignores it.
    game.model->SetAndSave(game, "one", R"({"gameData": {"LocalUserId": "theirs"}})");
    EXPECT_EQ(game.model->LocalUserId(), "mine");
}

TEST(GameStaticModel, TheCampusDataFitsItsRecordsAndNamesOnlyWhatItHas)
{
    Start game;
    JsonValue sections;
    for (const std::string& path : game.engine.files.List("static-data"))
    {
        // "static-data/quests.json" becomes "quests.json" here and the key "quests" below.
        const std::string name = path.substr(path.find('/') + 1);
        sections[name.substr(0, name.find('.'))] = JsonValue::Parse(game.engine.files.Read(path));
    }
    FromJsonValue(sections, *game.model);

    ASSERT_TRUE(game.model->GetConfiguration());
    EXPECT_EQ(game.model->GetPremiumResourceId(), "gems");
    ASSERT_FALSE(game.model->All<QuestGroupStaticModel>().empty());
    // Each reference goes through the model's Find, so a broken one also logs the missing id.
    for (const auto& [id, group] : game.model->All<QuestGroupStaticModel>())
        for (const std::string& quest : group->quests)
            EXPECT_TRUE(game.model->Find<QuestStaticModel>(quest));
    for (const auto& [id, quest] : game.model->All<QuestStaticModel>())
        for (const std::string& resource : quest->reward_resource)
            EXPECT_TRUE(game.model->Find<ResourceStaticModel>(resource));
    for (const auto& [id, spin] : game.model->All<GachaSpinStaticModel>())
        EXPECT_TRUE(game.model->Find<ResourceStaticModel>(spin->resource));
}
} // namespace
} // namespace Quendel
