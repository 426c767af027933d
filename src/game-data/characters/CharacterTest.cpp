/*
 * Tests how a character gets its stats from its level curve, from the inventories it wears and
 * from items put on by hand, and how it waits for its evolution target. The fixture loads a small
 * set of definitions from JSON into the engine's services. Each test then registers the items and
 * inventories it needs and builds characters from a kind and a JSON record. Items and inventories
 * go in before the character whose record names them.
 */
#include "game-data/characters/Character.h"

#include "engine/TestEngine.h"

namespace Quendel
{
namespace
{
class CharacterTest : public testing::Test
{
protected:
    CharacterTest()
    {
        engine.services.Bind<GameStaticModel>();
        engine.services.Bind<InventoryWarehouse>();
        engine.services.Bind<CharacterFactory>();
        // The pointers are null until this call, and the JSON below is read straight into what
        // definitions points to, so binding and filling come first.
        engine.services.Fill(definitions, inventories, factory);
        FromJson(R"({
            "leveling": {"steps": {"curve": [0, 0.25, 0.333, 0.75, 1]}},
            "characters": {"knight": {"id": "knight", "max_level": 10, "hp": [100, 200], "hp_curve": "steps"},
                           "statue": {"hp": [7, 9], "hp_curve": "steps", "evolution_target": "c2"},
                           "ghost": {"id": "ghost", "hp": [7, 9], "hp_curve": "unknown"}},
            "items": {"ring": {"type": "item", "categories": ["Equippable"]}},
            "inventories": {"worn": {"id": "worn", "affect_owner": true}, "bag": {"id": "bag"}}})",
            *definitions);
    }

    // The pointer starts out empty and reading fills it. Keys that the JSON leaves out keep the
    // record's defaults, so a test spells out just what it is about.
    template <class T>
    static std::shared_ptr<T> Read(const std::string& json)
    {
        std::shared_ptr<T> record;
        FromJson(json, record);
        return record;
    }

    // The kind has to be one of the characters defined in the constructor, because the result of
    // Find is dereferenced unchecked.
    std::shared_ptr<Character> Make(const std::string& kind, const std::string& json)
    {
        return factory->Create(*definitions->Find<CharacterStaticModel>(kind), Read<CharacterDynamicModel>(json));
    }

    void AddRing(const std::string& id, const std::string& json)
    {
        const auto& ring = *definitions->Find<ItemStaticModel>("ring");
        items.Register(id, std::make_shared<Item>(ring, Read<ItemDynamicModel>(json)));
    }

    // The id names both the definition and the registered inventory, so it must be "worn" or
    // "bag".
    void AddInventory(const std::string& id, const std::string& json)
    {
        const auto& definition = *definitions->Find<InventoryStaticModel>(id);
        inventories->Register(id, std::make_shared<Inventory>(definition, Read<InventoryDynamicModel>(json), items));
    }

    // Inventories kept by the engine's warehouse are built with this one. Being declared before
    // the engine, it is destroyed after it.
    ItemWarehouse items;
    TestEngine engine;
    GameStaticModel* definitions = nullptr;
    InventoryWarehouse* inventories = nullptr;
    CharacterFactory* factory = nullptr;
};

TEST_F(CharacterTest, HealthFollowsTheCurveRoundedUp)
{
    // Level 4 shows the rounding: 0.333 of the way from 100 to 200 is 133.3, which must become
    // 134. Levels below the first or far beyond max_level stay at the ends of the range, 100 and
    // 200.
    const std::pair<int, float> cases[] = {{-3, 100}, {1, 100}, {3, 125}, {4, 134}, {10, 200}, {2'000'000'000, 200}};
    for (const auto& [level, health] : cases)
    {
        const auto knight = Make("knight", R"({"level": )" + std::to_string(level) + "}");
        EXPECT_EQ(knight->GetStatValue(RPG::StatType::MAX_HP), health) << "level " << level;
        EXPECT_EQ(knight->GetStatValue(RPG::StatType::HP), health);
    }
    // The statue has no max_level, so it is 0, and even level 5 must give the lower health.
    EXPECT_EQ(Make("statue", R"({"level": 5})")->GetStatValue(RPG::StatType::HP), 7);

    // A curve that is not defined gives 0 health and an error that names both the character and
    // its kind.
    engine.log.expectsErrors = true;
    EXPECT_EQ(Make("ghost", R"({"id": "g"})")->GetStatValue(RPG::StatType::HP), 0);
    EXPECT_TRUE(engine.log.Has("g[ghost]"));
}

TEST_F(CharacterTest, OnlyWhatIsWornChangesTheStats)
{
    engine.log.expectsErrors = true; // FOO is no stat
    AddRing("plain", R"({"stats_modified": ["MAX_HP", "FOO", ""], "stats_modified_values": ["12", "5", "5"]})");
    AddRing("fine", R"({"stats_modified": ["max_hp"], "stats_modified_values": ["*0.5"]})");
    AddRing("spare", R"({"stats_modified": ["MAX_HP"], "stats_modified_values": ["1000"]})");
    // The slots are listed out of order, and one names an item that is not registered. The items
    // must come back by position, fine at 1 before plain at 4, with the lost one left out.
    AddInventory("worn", R"({"slots": [{"position": 4, "itemId": "plain"}, {"position": 1, "itemId": "fine"},
                                       {"position": 2, "itemId": "lost"}]})");
    AddInventory("bag", R"({"slots": [{"position": 0, "itemId": "spare"}]})");

    const auto knight = Make("knight", R"({"inventories": ["bag", "lost", "worn"]})");
    // The level gives 100, "*0.5" adds 50 and "12" adds 12, which makes 162. The spare ring's 1000
    // is missing because the bag does not affect its owner. HP stays at 100, as the rings change
    // MAX_HP alone.
    EXPECT_EQ(knight->GetStatValue(RPG::StatType::MAX_HP), 162);
    EXPECT_EQ(knight->GetStatValue(RPG::StatType::HP), 100);
    EXPECT_EQ(knight->EquipedItems(), (std::vector{items.Find("fine"), items.Find("plain")}));

    knight->UnEquipitem(items.Find("fine"));
    // The spare ring was never worn, so taking it off must change nothing but the log. Without the
    // fine ring's 50, 112 is left.
    knight->UnEquipitem(items.Find("spare"));
    EXPECT_EQ(knight->GetStatValue(RPG::StatType::MAX_HP), 112);
    EXPECT_TRUE(engine.log.Has("#Item# trying to delete unequiped item"));
}

TEST_F(CharacterTest, AnItemEquippedTwiceCountsTwiceAndComesOffOnceAtATime)
{
    AddRing("ring", R"({"stats_modified": ["HP"], "stats_modified_values": ["%10"]})");
    const auto knight = Make("knight", "{}");
    // The null between the two rings is logged, and the ring after it must still be put on.
    knight->EquipItems({items.Find("ring"), nullptr, items.Find("ring")});
    EXPECT_TRUE(engine.log.Has("#Item# trying to add null item"));
    // Each ring adds 10 percent of the base 100, so two give 120 and not a compounded 121. Each
    // pass checks the health first and then removes one of them.
    for (const float health : {120, 110})
    {
        EXPECT_EQ(knight->GetStatValue(RPG::StatType::HP), health);
        knight->UnEquipitem(items.Find("ring"));
    }
    EXPECT_EQ(knight->GetStatValue(RPG::StatType::HP), 100);
    EXPECT_TRUE(knight->EquipedItems().empty());
}

TEST_F(CharacterTest, StaysPendingUntilWhatItEvolvesIntoIsThere)
{
    CharacterWarehouse characters;
    characters.RegisterAndResolve("c1", Make("statue", "{}"));
    // The statue evolves into "c2", which is the id of a registered character and not of a kind.
    // Until that id is registered, c1 counts as failed, and registering c2 must resolve it without
    // another call for c1.
    EXPECT_EQ(characters.FailedElements().Count(), 1u);
    characters.RegisterAndResolve("c2", Make("knight", "{}"));
    EXPECT_EQ(characters.Find("c1")->EvolutionTarget.lock(), characters.Find("c2"));
    EXPECT_EQ(characters.FailedElements().Count(), 0u);
}
} // namespace
} // namespace Quendel
