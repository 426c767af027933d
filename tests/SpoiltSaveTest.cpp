// Spoils the blocks of a grown campus's save in general ways. It knows no block by name, so a new one is covered too.

#include "TestGame.h"

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "game-data/save/LocalSave.h"

#include <set>

namespace Quendel
{
namespace
{
using List = JsonValue::List;
using Members = JsonValue::Members;

constexpr size_t rounds = 3; // each spoils every third block

struct Way
{
    const char* name;
    bool goesInside; // to every value in the block, the innermost first
    void (*spoil)(JsonValue& value); // none: the block is missing

    friend void PrintTo(const Way& way, std::ostream* out) { *out << way.name; }
};

bool IsNumber(const JsonValue& value)
{
    return value.If<int64_t>() || value.If<double>();
}

bool IsSingle(const JsonValue& value)
{
    return !value.If<List>() && !value.If<Members>();
}

void AddUnknownIds(JsonValue& value)
{
    if (value.If<std::string>())
        value = "NO_SUCH_ID";
    else if (auto* members = value.If<Members>(); members && !members->empty())
        value["NO_SUCH_ID"] = JsonValue(members->front().second);
}

void DoubleEntries(JsonValue& value)
{
    if (auto* list = value.If<List>())
        for (const JsonValue& element : List(*list))
            list->push_back(element);
}

const Way ways[] = {
    {"Missing", false, nullptr},
    {"Null", false, [](JsonValue& value) { value = JsonValue(); }},
    {"WrongType", false, [](JsonValue& value) { value = IsSingle(value) ? JsonValue(List(1, 1)) : "words"; }},
    {"NullValues", true, [](JsonValue& value) { value = IsSingle(value) ? JsonValue() : value; }},
    {"Negative", true, [](JsonValue& value) { value = IsNumber(value) ? -7 : value; }},
    {"Huge", true, [](JsonValue& value) { value = IsNumber(value) ? INT32_MAX : value; }},
    {"Astronomical", true, [](JsonValue& value) { value = IsNumber(value) ? 1.7e308 : value; }},
    {"UnknownIds", true, AddUnknownIds},
    {"Doubled", true, DoubleEntries},
};

void Spoil(JsonValue& value, const Way& way)
{
    if (auto* list = value.If<List>(); list && way.goesInside)
        for (JsonValue& element : *list)
            Spoil(element, way);
    if (auto* members = value.If<Members>(); members && way.goesInside)
        for (auto& [key, member] : *members)
            Spoil(member, way);
    way.spoil(value);
}

/// The root and its campus, whose members are the blocks.
std::vector<JsonValue*> Holders(JsonValue& save)
{
    return {&save["cities"]["1"], &save};
}

/// Returns the names of those that it spoilt.
std::set<std::string> SpoilBlocks(JsonValue& save, const Way& way, size_t round)
{
    std::set<std::string> spoilt;
    size_t count = 0;
    for (JsonValue* holder : Holders(save))
    {
        Members blocks;
        for (auto [name, block] : *holder->If<Members>())
        {
            const bool isHit = name != "cities" && count++ % rounds == round;
            if (isHit)
                spoilt.insert(name);
            if (isHit && way.spoil)
                Spoil(block, way);
            if (!isHit || way.spoil)
                blocks.emplace_back(name, block);
        }
        *holder = blocks;
    }
    return spoilt;
}

/// Values move on in play, and depend on other blocks. But no entry goes, and no level or balance.
void ExpectStillThere(const JsonValue& before, const JsonValue& after, const std::string& path)
{
    if (const auto* list = before.If<List>())
        EXPECT_GE(after.If<List>() ? after.If<List>()->size() : 0, list->size()) << path;
    else if (const auto* members = before.If<Members>())
        for (const auto& [key, member] : *members)
        {
            ASSERT_TRUE(after.Find(key)) << path << "." << key;
            ExpectStillThere(member, *after.Find(key), path + "." + key);
        }
    else if (path.ends_with(".level"))
        EXPECT_EQ(before.Dump(), after.Dump()) << path;
    else if (path.ends_with(".lifetimeAmount"))
    {
        EXPECT_LE(ParseNumber(before.Dump()), ParseNumber(after.Dump())) << path;
    }
}

/// Starts from the save, or else from the profile's; plays into the next hour, quits, and returns what was saved.
JsonValue Play(const TestFolder& profile, const JsonValue& save = {})
{
    TestGame game(profile);
    game.clock.frame = 0.25;
    const auto file = game.services.Create<LocalSave>();
    if (!save.IsNull())
        file->Write(save.Dump());
    game.Start();
    game.Wait(16);
    game.Quit();
    return JsonValue::Parse(file->Read().value());
}

class SpoiltSaveTest : public testing::TestWithParam<Way>
{};

TEST_P(SpoiltSaveTest, TheGameStartsTwiceAndTheOtherBlocksAreStillThere)
{
    TestSave grown = TestSave("grown").WithStudents(12);
    grown.City().zones["T_FACULTY_MATHEMATICS"].buildJob = BuildJobSaveModel{.duration = 420, .speedLevel = 1};
    JsonValue whole = Play(TestFolder(), ToJsonValue<GamePersistentModel>(grown));

    for (size_t round = 0; round < rounds; ++round)
    {
        JsonValue save = whole;
        const std::set<std::string> spoilt = SpoilBlocks(save, GetParam(), round);
        SCOPED_TRACE(Join({spoilt.begin(), spoilt.end()}, " "));
        TestFolder profile;
        Play(profile, save);
        JsonValue after = Play(profile);

        for (size_t holder = 0; holder < Holders(whole).size(); ++holder)
            for (const auto& [name, block] : *Holders(whole)[holder]->If<Members>())
                if (name != "cities" && !spoilt.contains(name))
                    ExpectStillThere(block, (*Holders(after)[holder])[name], name);
    }
}

INSTANTIATE_TEST_SUITE_P(, SpoiltSaveTest, testing::ValuesIn(ways), testing::PrintToStringParamName());
} // namespace
} // namespace Quendel
