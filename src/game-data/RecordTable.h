#pragma once

#include "engine/data/Json.h"
#include "engine/data/OrderedMap.h"

#include <memory>

namespace Quendel
{
/// What reading data does to the records that a table already holds.
enum class Filling
{
    Renew, // a record that comes again starts from its defaults, at its old address; the others stay
    Merge, // a record that comes again keeps what the data leaves out or gives as null; the others stay
    Replace, // all go
};

/// Calls `read` for each row of the object that `fields` stands at, except the null ones. An error names the row.
void ReadRows(Fields& fields, const std::function<void(const std::string& id, JsonValue& row)>& read);
void DropNullMembers(JsonValue& json);

/// Records by id, in the order in which they came. In data it is an object from id to record.
///
///     for (const auto& [id, quest] : quests)
///         Show(quest->progress);
template <class Row, Filling filling = Filling::Merge>
class RecordTable
{
public:
    /// None if the id is absent.
    Row* Find(std::string_view id) { return Share(id).get(); }
    const Row* Find(std::string_view id) const { return Share(id).get(); }

    /// For who keeps the record, even after the table has let go of it.
    std::shared_ptr<Row> Share(std::string_view id) const
    {
        const auto* found = _rows.Find(id);
        return found ? *found : nullptr;
    }

    /// Takes the place of any record with that id. None removes it.
    void Set(const std::string& id, std::shared_ptr<Row> row)
    {
        if (row)
            _rows[id] = std::move(row);
        else
            Remove(id);
    }

    void Remove(const std::string& id) { _rows.erase(id); }
    void Clear() { _rows.clear(); }

    std::vector<std::string> Ids() const
    {
        std::vector<std::string> ids;
        for (const auto& [id, row] : _rows)
            ids.push_back(id);
        return ids;
    }

    size_t size() const { return _rows.size(); }
    bool empty() const { return _rows.empty(); }
    auto begin() const { return _rows.begin(); }
    auto end() const { return _rows.end(); }

    void Describe(Fields& fields)
    {
        if (!fields.IsReading())
            fields.Visit(_rows);
        else if constexpr (filling == Filling::Replace)
        {
            RecordTable read;
            read.Read(fields);
            *this = std::move(read);
        }
        else
            Read(fields);
    }

private:
    void Read(Fields& fields)
    {
        ReadRows(fields, [this](const std::string& id, JsonValue& json) { ReadRow(id, json); });
    }

    void ReadRow(const std::string& id, JsonValue& json)
    {
        std::shared_ptr<Row> held = Share(id);
        const auto row = held && filling == Filling::Merge ? held : std::make_shared<Row>();
        if (filling == Filling::Merge)
            DropNullMembers(json);
        FromJsonValue(json, *row);
        if (!held)
            _rows[id] = row;
        else if constexpr (filling == Filling::Renew)
            *held = std::move(*row);
    }

    OrderedMap<std::string, std::shared_ptr<Row>> _rows;
};
} // namespace Quendel
