/*
 * Checks the stat rules from outside: parsing, the order of the tiers, what subscribers hear,
 * linkers, lockers and collections. Most cases work on one stat that starts at 100 and compare its
 * three tiers after each step, from the character's own up to the modified one. The expected
 * numbers are chosen so that a share taken of the wrong tier, or an amount taken back wrongly,
 * would show.
 */
#include "rules/stats/StatLinker.h"
#include "rules/stats/StatLockers.h"
#include "rules/stats/StatsCollection.h"

#include "engine/TestEngine.h"

#include <gmock/gmock.h>

namespace Quendel::RPG
{
namespace
{
using enum EStatValueType;
using testing::ElementsAre;

std::shared_ptr<StatModifier> Kept(std::string_view text, EStatValueType tier = Modified, bool round = false)
{
    return StatModifierFactory::Parse(text, StatType::HP, false, round, tier);
}

std::shared_ptr<StatModifier> Permanent(std::string_view text, EStatValueType tier = Modified)
{
    return StatModifierFactory::Parse(text, StatType::HP, true, false, tier);
}

std::vector<float> Tiers(const IStat& stat)
{
    return {stat.GetValue(Character), stat.GetBaseValue(), stat.GetCurrentValue()};
}

class StatsTest : public testing::Test
{
protected:
    // The caller must hold the result, because the calls end when it is destroyed. All streams
    // heard this way write to the same list, in the order of their calls.
    auto Hear(const StatStream& stream)
    {
        return stream.Subscribe([this](float value) { heard.push_back(value); });
    }

    TestLog log;
    Stat hp{StatType::HP, 100};
    std::vector<float> heard;
};

TEST_F(StatsTest, TextsBecomeModifiersThatCanBeTakenBack)
{
    const struct
    {
        std::string text;
        float equipped;
        float current;
    } cases[] = {{"5", 105, 105}, {" -5 ", 95, 95}, {"+1,000.5", 1100.5, 1100.5}, {"1E2", 200, 200},
        {"*0.25", 125, 125}, {"*-0.5", 50, 50}, {"%10", 100, 110}};
    // The modifiers are meant for the equipped tier, so the modified one follows them. "%10" is
    // the exception: it goes to the modified tier whatever tier is asked for, which leaves
    // equipped at 100.
    for (const auto& [text, equipped, current] : cases)
    {
        const auto modifier = Kept(text, Equipped);
        hp.AddModifier(modifier);
        EXPECT_THAT(Tiers(hp), ElementsAre(100, equipped, current)) << text;
        hp.DeleteModifier(modifier);
        EXPECT_THAT(Tiers(hp), ElementsAre(100, 100, 100)) << text;
    }
    // These fail for different reasons: no digits, a mark behind a space, two marks, text after
    // the number, two signs, and values that a float can't hold or that are no number.
    for (const std::string text : {"abc", "", "%", " *2 ", "%*2", "5 hp", "+-5", "nan", "1e99"})
        EXPECT_EQ(Kept(text), StatModifier::NullModifier()) << text;
}

TEST_F(StatsTest, SharesAreTakenOfTheTierBelowAndFollowIt)
{
    hp.AddModifier(Kept("*0.5"));
    hp.AddModifier(StatModifierFactory::CreateSubMultModifier(StatType::HP, "curse", 0.25, false, Modified));
    hp.AddModifier(Kept("*1", Equipped));
    hp.AddModifier(StatModifierFactory::CreateSubModifier(StatType::HP, "rust", 40, false, Equipped));
    // Equipped is 100 + 100 - 40 = 160. Modified takes both shares of that: 160 + 80 - 40 = 200.
    EXPECT_THAT(Tiers(hp), ElementsAre(100, 160, 200));
    hp.SubstractValue(Character, 40);
    // Both upper tiers are worked out from 60: 60 + 60 - 40 = 80, then 80 + 40 - 20 = 100.
    EXPECT_THAT(Tiers(hp), ElementsAre(60, 80, 100));

    hp.ClearModifiers(Equipped);
    // The modified tier's shares stay and are now taken of 60: 60 + 30 - 15 = 75.
    EXPECT_THAT(Tiers(hp), ElementsAre(60, 60, 75));
    hp.AddModifier(Kept("4", Equipped));
    hp.ClearModifiers(Modified);
    EXPECT_THAT(Tiers(hp), ElementsAre(60, 64, 64));
    hp.ClearModifiers();
    EXPECT_THAT(Tiers(hp), ElementsAre(60, 60, 60));
}

TEST_F(StatsTest, ARoundedPercentageGoesToTheEvenNumberAndTakesBackWhatItAdded)
{
    const auto quarter = Kept("%25", Modified, true);
    hp.SetValue(Character, 10);
    hp.AddModifier(quarter);
    // A quarter of 10 is 2.5, which goes to the even 2. Below, a quarter of 14 is 3.5, which goes
    // to 4.
    EXPECT_EQ(hp.GetCurrentValue(), 12);
    hp.SetValue(Character, 14);
    EXPECT_EQ(hp.GetCurrentValue(), 18);
    // Changes the equipped tier alone. A quarter of 1000 would be 250, but the deletion takes back
    // the stored 4: 18 - 4 = 14.
    hp.InternalSetValue(Equipped, 1000);
    hp.DeleteModifier(quarter);
    EXPECT_EQ(hp.GetCurrentValue(), 14);
}

TEST_F(StatsTest, WhatIsNotKeptLastsUntilItsTierIsWorkedOutAnew)
{
    const auto potion = Permanent("5");
    hp.AddModifier(potion);
    hp.DeleteModifier(potion);
    hp.SubstractFromModifiedValue(2);
    // The potion isn't kept, so deleting it changes nothing: 100 + 5 - 2 = 103.
    EXPECT_EQ(hp.GetCurrentValue(), 103);
    hp.AddModifier(Permanent("*0.5", Character));
    hp.ClearModifiers();
    // The character tier keeps its permanent half, while the 3 gained above is gone once the
    // modified tier is worked out anew.
    EXPECT_THAT(Tiers(hp), ElementsAre(150, 150, 150));
}

TEST_F(StatsTest, WhatCannotBeAppliedIsLoggedAndChangesNothing)
{
    log.expectsErrors = true;
    hp.AddModifier(nullptr);
    hp.AddLinker(nullptr);
    hp.RemoveLinker(nullptr);
    hp.AddModifier(Kept("5", Character));
    EXPECT_THAT(Tiers(hp), ElementsAre(100, 100, 100));
    // One line for each refused call, in the order of the calls. The last is refused because it
    // isn't permanent and the character tier keeps none.
    EXPECT_EQ(log.text,
        "#Stats# Received modifier is null\n#Stat# Trying to add a null linker\n#Stat# Trying to remove a null linker\n"
        "#Stats# Modifier \"\" of the character tier must be permanent\n");
}

TEST_F(StatsTest, SubscribersHearTheValueAtOnceAndThenEachChangeOnce)
{
    hp.AddModifier(Kept("1"));
    hp.AddModifier(Kept("2"));
    auto subscription = Hear(hp.SubscribeOnValueChange());
    hp.SetValue(Character, 200);
    hp.SetValue(Character, 200);
    subscription.reset();
    hp.SetValue(Character, 300);
    // 103 is the value offered on subscribing. The change to 200 re-applies both modifiers but is
    // heard once, as 203; setting 200 again is not heard, nor is 300 after the subscription has
    // ended.
    EXPECT_THAT(heard, ElementsAre(103, 203));
}

TEST_F(StatsTest, FilteredStreamsPassTheirValuesAndOnlyTheFirstHearsOfADecrease)
{
    const auto first = Hear(hp.OnValueDecreased());
    const auto second = Hear(hp.OnValueDecreased());
    const auto high = Hear(hp.Where([](float value) { return value > 115; }));
    for (const float value : {90, 120, 110})
        hp.SetModifiedValue(value);
    // The 100 offered at the start is neither a decrease nor above 115. The first subscriber hears
    // 90 and 110, the filtered one 120. The second hears nothing, since the first has already
    // moved the shared last value.
    EXPECT_THAT(heard, ElementsAre(90, 120, 110));
}

TEST_F(StatsTest, ASubscriberMayAddAModifierWhileAnotherIsAdded)
{
    const auto armour = Kept("50", Equipped);
    const auto rescue =
        hp.Where([](float value) { return value < 80; }).Subscribe([&](float) { hp.AddModifier(armour); });
    // This brings the value to 70, so the subscriber adds the armour before this call returns. The
    // end is 100 + 50 - 30 = 120, with each modifier counted once.
    hp.AddModifier(Kept("-30"));
    EXPECT_THAT(Tiers(hp), ElementsAre(100, 150, 120));
}

TEST_F(StatsTest, LinkersTakeBackWhatTheyAddedThoughTheirSourceChanged)
{
    Stat source(StatType::MAX_HP, 79);
    const auto tenth = std::make_shared<RatioBasedLinker>(source, 0.1f, Modified);
    hp.AddLinker(tenth);
    hp.AddLinker(std::make_shared<RatioBasedLinker>(source, -0.2f, Modified));
    // 7.9 and -15.8 lose their fractions toward zero, giving 7 and -15.
    EXPECT_EQ(hp.GetCurrentValue(), 100 + 7 - 15);

    source.SetValue(Character, 200);
    hp.RemoveLinker(tenth);
    // The first removal takes back the 7, though a tenth of the source is now 20. The second finds
    // nothing to remove.
    hp.RemoveLinker(tenth);
    EXPECT_EQ(hp.GetCurrentValue(), 100 - 15);

    hp.AddLinker(std::make_shared<RatioBasedLinker>(source, 0.5f, Equipped));
    hp.ClearModifiers(Modified);
    // The new linker reads 200 and adds 100 to the equipped tier. Clearing works out the modified
    // tier anew, so the other linker reads the source again and adds -40 instead of -15.
    EXPECT_THAT(Tiers(hp), ElementsAre(100, 200, 160));
    hp.ClearLinkers();
    EXPECT_THAT(Tiers(hp), ElementsAre(100, 100, 100));
}

TEST_F(StatsTest, LockersLandOnTheirLimitAndDeleteWhatTheyAdded)
{
    const auto stat = std::make_shared<Stat>(StatType::HP, 100);
    // Leaves room for 10 below the base value of 100, so that an addition can cross the maximum.
    stat->SetModifiedValue(90);
    MaxStatLockerDecorator max(stat);
    MinStatLockerDecorator belowZero(stat, -10);
    MinStatLockerDecorator aboveZero(stat, 10);
    MaxAndMinStatLockerDecorator both(stat);
    const struct
    {
        IStat& locker;
        std::string modifier;
        float current;
    } cases[] = {{max, "20", 100}, {max, "*0.2", 100}, {max, "5", 95}, {max, "-200", -110}, {max, "%50", 140},
        {belowZero, "-200", -10}, {belowZero, "50", 140}, {aboveZero, "-85", 10}, {both, "20", 100}, {both, "*-2", 0},
        {both, "-40", 50}};
    // Each case starts from 90, as the deletion before it restored that. "*0.2" is estimated at
    // 108 and lands on 100; "%50" is not limited and adds half of 100; "*-2" is estimated at -90
    // and lands on 0.
    for (const auto& [locker, text, current] : cases)
    {
        // The same object must go to both calls, because the locker finds its substitute by that
        // pointer.
        const auto modifier = Kept(text);
        locker.AddModifier(modifier);
        EXPECT_EQ(locker.GetCurrentValue(), current) << text;
        locker.DeleteModifier(modifier);
        EXPECT_EQ(locker.GetCurrentValue(), 90) << text;
    }
}

TEST_F(StatsTest, ACollectionRoutesModifiersByKindAndStandsInForMissingStats)
{
    StatsCollection stats({std::make_shared<Stat>(StatType::HP, 1), std::make_shared<Stat>(StatType::MAX_HP, 50)});
    // Takes the place of the stat with 1, so HP still comes first in the values below.
    stats.AddStat(std::make_shared<Stat>(StatType::HP, 10));
    const StatModifierList sword = {Kept("5"), StatModifier::NullModifier(),
        StatModifierFactory::Parse("*0.5", StatType::Parse("max_hp"), false, false, Equipped)};
    const auto values = [&] {
        std::vector<float> current;
        for (const auto& stat : stats)
            current.push_back(stat->GetCurrentValue());
        return current;
    };
    stats.AddModifierList(sword);
    // 10 + 5 and 50 + 25. The null modifier's kind has no stat here, so it is ignored.
    EXPECT_THAT(values(), ElementsAre(15, 75));
    stats.ClearModifiersOfStat(StatType::HP);
    EXPECT_THAT(values(), ElementsAre(10, 75));
    stats.RemoveModifierList(sword);
    // HP was cleared before, so removing its modifier again changes nothing; MAX_HP gives back its
    // 25.
    EXPECT_THAT(values(), ElementsAre(10, 50));

    stats.Clear();
    stats.AddModifierList(sword);
    EXPECT_FALSE(stats.HasStat(StatType::HP));
    EXPECT_THAT(Tiers(stats.GetStat(StatType::HP)), ElementsAre(0, 0, 0));
    // The null stat's streams have ended, so there is no subscription and not even a first value.
    EXPECT_EQ(Hear(stats.GetStat(StatType::HP).SubscribeOnValueChange()), nullptr);
    EXPECT_TRUE(heard.empty());
}
} // namespace
} // namespace Quendel::RPG
