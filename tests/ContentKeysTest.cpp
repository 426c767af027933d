// A key that no record reads is misspelt, or left over: the game would go on with a default and say nothing.

#include "engine/TestEngine.h"
#include "engine/canvas/drawing/Sprites.h"
#include "engine/data/JsonFile.h"
#include "engine/data/Text.h"
#include "game-data/GameStaticModel.h"
#include "game-server/Tables.h"

#include <gmock/gmock.h>

#include <regex>
#include <set>

namespace Quendel
{
namespace
{
using Reader = std::function<void(const JsonValue& file)>;

/// Finds the keys of a file that a reader passes by: those that may hold nonsense without its noticing.
class UnreadKeys
{
public:
    UnreadKeys(std::string file, std::string text, Reader read)
        : _file(std::move(file)), _text(std::move(text)), _read(std::move(read))
    {}

    /// From its name, in which `*` is any row of a table, to its file and line.
    std::map<std::string, std::string> Find(bool isTable)
    {
        JsonValue all = JsonValue::Parse(_text);
        _read(all); // it must be sound as it is
        // The document as a whole is probed first. A misspelt file name matches no section or
        // record, so no reader objects to the nonsense, and the file then stands in the result for
        // all its keys.
        if (!IsRead(all, all))
            return {{_file, _file}};
        if (!isTable)
            LookInside(all, all, {}, "");
        else if (const auto* rows = all.If<JsonValue::Members>())
            for (const auto& row : *rows)
            {
                // A probe reads the whole document again, so each row gets a document of its own
                // and a probe costs one row. The path still begins with the row's key, because
                // LineOf looks it up in the full text.
                JsonValue alone = JsonValue::Members{row};
                LookInside(alone, alone[row.first], {row.first}, "*");
            }
        return _found;
    }

private:
    // A text field would accept the word, and a list of anything would accept the nested lists. A
    // key therefore counts as read as soon as one of the two makes the reader throw.
    bool IsRead(const JsonValue& all, JsonValue& value) const
    {
        static const JsonValue tooDeep = JsonValue::Parse("[[[[[[]]]]]]");
        return Notices(all, value, tooDeep) || Notices(all, value, "nonsense"); // some lists take any elements
    }

    // The value must lie inside the document, or be the document, since the reader gets the whole
    // of it with the nonsense in place. Only a JsonError counts as noticing; other exceptions end
    // the test.
    bool Notices(const JsonValue& all, JsonValue& value, const JsonValue& nonsense) const
    {
        const JsonValue sound = std::exchange(value, nonsense);
        bool noticed = false;
        try
        {
            _read(all);
        }
        catch (const JsonError&)
        {
            noticed = true;
        }
        // Each probe must differ from the file in one place only. The copy has new storage, so
        // pointers into the value must be taken after its probe, as LookInside does.
        value = sound;
        return noticed;
    }

    // The path keeps list indices, to find the line, while the name drops them: scenes.0.id and
    // scenes.1.id are both scenes.id, and one probe serves both.
    void LookInside(const JsonValue& all, JsonValue& value, JsonPath path, const std::string& name)
    {
        path.emplace_back();
        if (auto* elements = value.If<JsonValue::List>())
            for (size_t i = 0; i < elements->size(); ++i)
            {
                path.back() = std::to_string(i);
                LookInside(all, (*elements)[i], path, name);
            }
        if (auto* members = value.If<JsonValue::Members>())
            for (auto& [key, member] : *members)
            {
                path.back() = key;
                const std::string inner = name.empty() ? key : name + "." + key;
                // An unread name is reported once, at its first place, and nothing below it is
                // searched.
                if (_found.contains(_file + " " + inner))
                    continue;
                // A name known from an earlier row needs no new probe, but its value is still
                // searched, as it may hold inner keys that the earlier one lacked.
                if (_known.contains(inner) || IsRead(all, member))
                {
                    _known.insert(inner);
                    LookInside(all, member, path, inner);
                }
                else
                    _found[_file + " " + inner] = _file + ":" + std::to_string(LineOf(_text, path));
            }
    }

    std::string _file;
    std::string _text;
    Reader _read;
    std::set<std::string> _known;
    std::map<std::string, std::string> _found;
};

/// By the game, and by its server.
void ReadTable(const std::string& section, const JsonValue& rows)
{
    // One objection is enough, so a key that only the game or only the server reads still counts
    // as read.
    GameStaticModel model;
    FromJsonValue(JsonValue::Members{{section, rows}}, model);
    TestFiles files("none", "none");
    files.Write("static-data/" + section + ".json", rows.Dump());
    // The braces matter: with round brackets this statement would declare a variable called files.
    Server::Tables{files};
}

void ReadSettings(const std::string& record, const JsonValue& values)
{
    // A name that is not known reads nothing and throws nothing, which is how Find recognises a
    // stray settings file.
    for (const auto& [name, make] : Settings::Known())
        if (name == record)
            ReadJson(values, make);
}

std::map<std::string, std::string> FindUnread(const Files& files)
{
    std::map<std::string, std::string> unread;
    for (const std::string folder : {"static-data", "settings"})
        for (const std::string& path : files.List(folder))
        {
            const bool isTable = folder == "static-data";
            const Reader read = std::bind_front(isTable ? ReadTable : ReadSettings, std::filesystem::path(path).stem());
            // Each name begins with its file's path, so names from two files cannot collide in the
            // merge.
            unread.merge(UnreadKeys(path, files.Read(path), read).Find(isTable));
        }
    return unread;
}

TEST(ContentKeysTest, ARecordReadsEveryKeyOfTheTablesAndSettings)
{
    for (const auto& [name, place] : FindUnread(Files(ContentFolder(), "none")))
        ADD_FAILURE() << place << ": no record reads \"" << name << "\"";
}

TEST(ContentKeysTest, AndOfThoseOfTheExampleGame)
{
    Files files(ContentFolder(), "none");
    files.EnterGame("example");
    EXPECT_THAT(FindUnread(files), testing::IsEmpty());
}

TEST(ContentKeysTest, AMisspeltNameIsFoundAtAnyDepth)
{
    TestFiles files("none", "none");
    files.Write("static-data/zones.json", R"({"T_A": {"moneyCost": [1]},
        "T_B": {"monyCost": [1]}})");
    files.Write("static-data/zoens.json", "{}");
    files.Write("settings/KernelSettings.json", R"({"scenes": [{"id": 0},
        {"id": 1,
         "sceneNmae": "Game"}]})");
    files.Write("settings/TimeSetings.json", "{}");

    using testing::Pair;
    // A stray file is listed under its bare path, without a key or a line. The scene's index 1 is
    // absent from its name, but the line, 3, is that of the second scene.
    EXPECT_THAT(FindUnread(files),
        testing::UnorderedElementsAre(Pair("static-data/zones.json *.monyCost", "static-data/zones.json:2"),
            Pair("settings/KernelSettings.json scenes.sceneNmae", "settings/KernelSettings.json:3"),
            testing::Key("static-data/zoens.json"), testing::Key("settings/TimeSetings.json")));
}

/// A screen says so as well, but only when it shows that row.
TEST(ContentKeysTest, EveryIconOfTheTablesCanBeDrawn)
{
    TestEngine engine;
    // The pattern itself contains a bracket followed by a quote, which would end a plain raw
    // string, hence the delimiter. Only text values match.
    const std::regex icon(R"re("icon\w*": *"([^"]*)")re");
    for (const std::string& path : engine.files.List("static-data"))
    {
        // The iterator and its matches point into this string, so it has to outlive the loop.
        const std::string text = engine.files.Read(path);
        for (std::sregex_iterator found(text.begin(), text.end(), icon), end; found != end; ++found)
            if (const std::string name = found->str(1); !engine.services.Get<Sprites>().Has(name))
                ADD_FAILURE() << path << ":" << std::count(text.begin(), text.begin() + found->position(), '\n') + 1
                              << ": nothing is drawn for the icon \"" << name << "\"";
    }
}
} // namespace
} // namespace Quendel
