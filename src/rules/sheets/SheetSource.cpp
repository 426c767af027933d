/*
 * Fetches one sheet as JSON, from a web service or from a folder of saved replies, and turns its
 * entries into rows of header and text. Rows calls Fetch, replaces the unwanted letters in the raw
 * reply, parses it and builds a SheetRow from each entry. Whatever goes wrong on the way leaves as
 * a SheetError that names the sheet, and the row and column too once those are known.
 */
#include "rules/sheets/SheetSource.h"

#include "engine/data/JsonText.h"
#include "engine/data/Text.h"
#include "engine/network/Http.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"
#include "engine/platform/Settings.h"
#include "rules/Numbers.h"

#include <algorithm>

namespace Quendel
{
namespace
{
// Row 1 holds the headers, so the entry with index 0 is reported as row 2.
constexpr size_t firstRowBelowHeaders = 2;

/// An id may come from a cell, and must stay one step of the path whatever it holds.
std::string AsPathStep(std::string_view id)
{
    // Each byte outside the plain set becomes "%" and two hex digits: a dot is 46, which is 2 * 16
    // + 14, hence "%2E". Dots are escaped as well, so an id of ".." can't climb to the folder
    // above. The unsigned loop variable keeps both indexes within 0 to 15.
    constexpr std::string_view hexDigits = "0123456789ABCDEF";
    std::string step;
    for (const unsigned char c : id)
        if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' || c == '_')
            step += static_cast<char>(c);
        else
            step += {'%', hexDigits[c / 16], hexDigits[c % 16]};
    return step;
}

/// A feed without rows has no "entry".
JsonValue::List EntriesOf(const JsonValue& reply)
{
    // A missing "feed" is an error, since a refusal may also come as valid JSON; {"feed": {}} on
    // the other hand is a sheet without rows.
    const JsonValue* feed = reply.Find("feed");
    if (!feed || !feed->If<JsonValue::Members>())
        throw JsonError("the reply has no \"feed\"");
    JsonValue::List entries;
    ReadJson(*feed, [&](Fields& fields) { fields("entry", entries); });
    return entries;
}
} // namespace

std::string SheetAddress::Name() const
{
    return "sheet " + std::to_string(number) + " of \"" + spreadsheetId + "\"";
}

// The place is put together before the cells are read, because Fail needs it for its message as
// soon as a cell turns out to be broken.
SheetRow::SheetRow(const SheetAddress& sheet, size_t index, const JsonValue& entry)
    : _place(sheet.Name() + ", row " + std::to_string(firstRowBelowHeaders + index))
{
    const auto* members = entry.If<JsonValue::Members>();
    if (!members)
        throw SheetError(_place + ": it is no object");
    for (const auto& [key, cell] : *members)
    {
        if (key.find("gsx") == std::string::npos)
            continue;
        // Rows has turned each "$" into "_" by now, so "gsx$name" arrives as "gsx_name" and its
        // text lies under "_t" instead of "$t".
        const std::string header = Replace(key, "gsx_", "");
        const std::string* text = TextUnder(cell, "_t");
        if (!text)
            Fail(header, "the cell has no text");
        _cells.emplace_back(header, *text);
    }
}

const std::string* SheetRow::Find(const std::string& header) const
{
    const auto found = std::ranges::find(_cells, header, &Cell::first);
    return found == _cells.end() ? nullptr : &found->second;
}

const std::string& SheetRow::operator[](const std::string& header) const
{
    if (const std::string* text = Find(header))
        return *text;
    Fail(header, "the column is missing");
}

void SheetRow::Fail(const std::string& header, const std::string& problem) const
{
    throw SheetError(_place + ", column \"" + header + "\": " + problem);
}

void SheetSource::Inject(Container& container)
{
    container.Fill(_http);
    // What is kept is a pointer to the settings and not a copy of the endpoint, so a change to it
    // counts from the next fetch on.
    _settings = &container.Get<Settings>().Get<SheetSettings>();
}

std::vector<SheetRow> SheetSource::Rows(const SheetAddress& sheet, const std::vector<std::string>& blankedLetters)
{
    JsonValue::List entries;
    try
    {
        // The letters are replaced in the whole reply before it is parsed, so headers and texts
        // change alike, and the lookups in SheetRow have to use the changed names.
        std::string reply = Replace(Fetch(sheet), "$", "_");
        for (const std::string& letter : blankedLetters)
            reply = Replace(std::move(reply), letter, "_");
        entries = EntriesOf(JsonValue::Parse(reply));
    }
    catch (const std::runtime_error& error)
    {
        throw SheetError(sheet.Name() + " cannot be read: " + error.what());
    }

    // The rows are built outside the try block, so an error in a cell keeps its own message with
    // row and column and isn't wrapped in "cannot be read".
    std::vector<SheetRow> rows;
    for (const JsonValue& entry : entries)
        rows.emplace_back(sheet, rows.size(), entry);
    return rows;
}

std::string SheetSource::Fetch(const SheetAddress& sheet)
{
    const std::string& endpoint = _settings->endpoint;
    if (endpoint.empty())
        throw SheetError("set \"endpoint\" in settings/SheetSettings.json");
    const std::string path =
        "feeds/list/" + AsPathStep(sheet.spreadsheetId) + "/" + std::to_string(sheet.number) + "/public/values";
    // The endpoint's scheme decides between web and folder; both use the same path, but
    // "?alt=json" is added for the web alone.
    if (!endpoint.starts_with("http://") && !endpoint.starts_with("https://"))
        return Files(endpoint, "").Read(path);

    HttpResponse response = _http->Get(endpoint + (endpoint.ends_with('/') ? "" : "/") + path + "?alt=json").Finish();
    if (!response.IsSuccess())
        throw SheetError(response.error);
    // The text is a member of a local object, which a plain return would copy; hence the explicit
    // move.
    return std::move(response.text);
}

JsonValue IntegerOrNull(std::string_view text)
{
    const auto number = LeadingInteger(text);
    return number ? JsonValue(*number) : JsonValue();
}

JsonValue NumberOrNull(std::string_view text)
{
    const auto number = LeadingNumber(text);
    return number ? JsonValue(*number) : JsonValue();
}
} // namespace Quendel
