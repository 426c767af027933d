/*
 * Reads a table's rows one at a time and adds the row's id to any error, so that the message and
 * the path lead from the table down to the field.
 */
#include "game-data/RecordTable.h"

#include "engine/data/JsonFile.h"

namespace Quendel
{
namespace
{
/// A row is read by itself, so its error knows only the way from the row on.
[[noreturn]] void FailInRow(const Fields& table, const std::string& id, const JsonError& error)
{
    try
    {
        table.Fail("row \"" + id + "\": " + error.what());
    }
    catch (JsonMisfit& misfit)
    {
        // The table's path gameData, ponds grows by "mill" and then by the row's own path, such as
        // "ducks". The line of an error is looked up with it.
        misfit.path.push_back(id);
        if (const auto* inRow = dynamic_cast<const JsonMisfit*>(&error))
            misfit.path.insert(misfit.path.end(), inRow->path.begin(), inRow->path.end());
        throw;
    }
}
} // namespace

void ReadRows(Fields& fields, const std::function<void(const std::string&, JsonValue&)>& read)
{
    OrderedMap<std::string, JsonValue> rows;
    fields.Visit(rows);
    for (auto& [id, row] : rows)
    {
        try
        {
            if (!row.IsNull())
                read(id, row);
        }
        catch (const JsonError& error)
        {
            FailInRow(fields, id, error);
        }
    }
}

void DropNullMembers(JsonValue& json)
{
    auto* members = json.If<JsonValue::Members>();
    if (!members)
        return;
    // Nulls inside lists stay, as only objects are searched.
    std::erase_if(*members, [](const auto& member) { return member.second.IsNull(); });
    for (auto& [key, member] : *members)
        DropNullMembers(member);
}
} // namespace Quendel
