#include "game-data/RecordTable.h"

namespace Quendel
{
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
            fields.Fail("row \"" + id + "\": " + error.what());
        }
    }
}

void DropNullMembers(JsonValue& json)
{
    auto* members = json.If<JsonValue::Members>();
    if (!members)
        return;
    std::erase_if(*members, [](const auto& member) { return member.second.IsNull(); });
    for (auto& [key, member] : *members)
        DropNullMembers(member);
}
} // namespace Quendel
