// A player's save is read by its keys, and so is what the server keeps of a player. A key that is renamed costs every
// player its value, and nobody would hear of it.

#include "campus/save/GamePersistentModel.h"
#include "engine/data/Json.h"
#include "engine/platform/Files.h"
#include "game-server/Account.h"

#include <gtest/gtest.h>

#include <map>

namespace Quendel
{
namespace
{
/// From the path of each value, "cities.1.energy.level", to its JSON. A list or record that is empty counts as one.
using Values = std::map<std::string, std::string>;

void Collect(const JsonValue& json, const std::string& path, Values& values)
{
    const std::string inner = path.empty() ? "" : path + ".";
    const auto* list = json.If<JsonValue::List>();
    const auto* members = json.If<JsonValue::Members>();
    if ((!list || list->empty()) && (!members || members->empty()))
        values[path] = json.Dump();
    for (size_t i = 0; list && i < list->size(); ++i)
        Collect((*list)[i], inner + std::to_string(i), values);
    if (members)
        for (const auto& [key, member] : *members)
            Collect(member, inner + key, values);
}

/// What the game writes after it has read this.
template <class Record>
Values Rewrite(const JsonValue& json)
{
    Record record;
    FromJsonValue(json, record);
    Values values;
    Collect(ToJsonValue(record), "", values);
    return values;
}

bool IsSingle(const JsonValue& json)
{
    return !json.If<JsonValue::List>() && !json.If<JsonValue::Members>();
}

/// The same records, each as a new one is.
JsonValue WithoutValues(const JsonValue& json)
{
    JsonValue::List elements;
    if (const auto* list = json.If<JsonValue::List>())
        for (const JsonValue& element : *list)
            if (!IsSingle(element))
                elements.push_back(WithoutValues(element));
    JsonValue::Members records;
    if (const auto* members = json.If<JsonValue::Members>())
        for (const auto& [key, member] : *members)
            if (!IsSingle(member))
                records.emplace_back(key, WithoutValues(member));
    return json.If<JsonValue::List>() ? JsonValue(elements) : JsonValue(records);
}

template <class Record>
void ExpectEveryKey(const std::string& file)
{
    const JsonValue json = JsonValue::Parse(Files(ContentFolder() + "/..", "").Read(file));
    Values saved;
    Collect(json, "", saved);
    Values written = Rewrite<Record>(json);
    Values unset = Rewrite<Record>(WithoutValues(json));

    for (const auto& [path, value] : saved)
        EXPECT_EQ(written[path], value)
            << path
            << " is in players' saves, and the game no longer writes it. Let it keep this key. If a new one must "
            << "replace it, let Describe read the old one as well, and move that from " << file
            << " into a test beside its feature.";
    for (const auto& [path, value] : written)
        if (!value.empty() && (!saved.contains(path) || unset[path] == value))
            ADD_FAILURE() << "There is the new key \"" << path << "\". Add it to " << file << " with any value but "
                          << unset[path] << ", the one of a new game; from then on this test guards it.";
}

TEST(CompleteSaveTest, EveryKeyOfTheSaveIsReadAndWritten)
{
    ExpectEveryKey<GamePersistentModel>("tests/saves/complete.json");
}

TEST(CompleteSaveTest, SoIsEveryKeyThatTheServerKeepsOfAPlayer)
{
    ExpectEveryKey<Server::Account>("tests/saves/account.json");
}
} // namespace
} // namespace Quendel
