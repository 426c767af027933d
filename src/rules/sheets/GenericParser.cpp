/*
 * Converts a sheet row by row into one JSON object, letting the prefix of each header pick the
 * function that reads the cell. ReadSheet drives it: KindOf finds the column's kind, the kind's
 * reader makes the value, and the same kind decides whether the cell's text may become the key of
 * the row. A calc- cell calls ReadSheet again for another sheet, and the list of open sheets
 * travels along so that a circle ends in an error instead of endless recursion.
 */
#include "rules/sheets/GenericParser.h"

#include "engine/data/Text.h"
#include "rules/Numbers.h"

#include <algorithm>
#include <ctime>

namespace Quendel::GenericParser
{
namespace
{
// What a reader may need besides the text, above all to name the place of an error. It holds
// references into the loop of ReadSheet, so a reader must not keep it beyond its call.
struct Cell
{
    const SheetRow& row;
    const std::string& header;
    const std::string& text;
    SheetSource& source;
    const std::vector<SheetAddress>& openSheets; // its own, and those whose cells led there

    [[noreturn]] void Fail(const std::string& problem) const { row.Fail(header, "\"" + text + "\" " + problem); }
};

// The list of open sheets is taken by value: each nested read extends its own copy, so two cells
// side by side may lead to the same sheet without being taken for a circle.
JsonValue ReadSheet(SheetSource& source, const SheetAddress& sheet, std::vector<SheetAddress> openSheets);

JsonValue ListOf(std::string_view text, JsonValue (*read)(std::string_view))
{
    JsonValue::List list;
    for (const std::string& part : Split(text, ','))
        list.push_back(read(part));
    return list;
}

JsonValue Trimmed(std::string_view text)
{
    return std::string(Trim(text));
}

JsonValue ReadBool(const Cell& cell)
{
    // The accented capital is replaced beforehand, so that "SÍ" matches "sí" whatever ToLower does
    // with letters outside ASCII.
    const std::string word = ToLower(Replace(cell.text, "Í", "í"));
    return word == "true" || word == "verdadero" || word == "si" || word == "sí";
}

JsonValue ReadDate(const Cell& cell)
{
    // Reads digits at a fixed position. A text that is too short or holds no number there gives
    // -1, which lies below each lower bound used here, so it fails by the same test as a number
    // out of range.
    const auto part = [&](size_t at, size_t digits, int least, int most) {
        const bool isThere = at + digits <= cell.text.size();
        const int64_t number = isThere ? ParseInteger(cell.text.substr(at, digits)).value_or(-1) : -1;
        if (number < least || number > most)
            cell.Fail("should be a date such as 31/12/2021 14:30:00");
        return static_cast<int>(number);
    };
    // std::tm counts months from 0 and years from 1900, so 12/2021 is stored as 11 and 121. The -1
    // for tm_isdst leaves it to mktime to find out whether summer time applies.
    std::tm local{.tm_sec = part(17, 2, 0, 59),
        .tm_min = part(14, 2, 0, 59),
        .tm_hour = part(11, 2, 0, 23),
        .tm_mday = part(0, 2, 1, 31),
        .tm_mon = part(3, 2, 1, 12) - 1,
        .tm_year = part(6, 4, 1, 9999) - 1900,
        .tm_isdst = -1};
    return static_cast<int64_t>(std::mktime(&local));
}

JsonValue ReadMatrix(const Cell& cell)
{
    JsonValue::List rows;
    // Split takes a single character, so "],[" first becomes a null character. "[1,2],[3,4]" then
    // parts into "[1,2" and "3,4]", and the brackets left over are dropped before the numbers are
    // read.
    for (const std::string& row : Split(Replace(cell.text, "],[", std::string(1, '\0')), '\0'))
        rows.push_back(ListOf(Replace(Replace(row, "[", ""), "]", ""), NumberOrNull));
    return rows;
}

JsonValue ReadOtherSheet(const Cell& cell)
{
    const std::vector<std::string> parts = Split(cell.text, ',');
    // A wrong count of parts and a part that is no integer both end up as -1, so the test below
    // covers them along with negative numbers.
    const int64_t number = parts.size() == 2 ? ParseInteger(Trim(parts[1])).value_or(-1) : -1;
    if (number < 0 || Trim(parts[0]).empty())
        cell.Fail("should be a spreadsheet id, a comma and a sheet number");
    const SheetAddress sheet{std::string(Trim(parts[0])), SaturatedInt(static_cast<double>(number))};
    // ReadSheet has already added the current sheet to the list, so a cell that names its own
    // sheet is caught too.
    if (std::ranges::count(cell.openSheets, sheet) > 0)
        cell.Fail("names a sheet that leads to this very cell");
    try
    {
        return ReadSheet(cell.source, sheet, cell.openSheets);
    }
    catch (const SheetError& error)
    {
        // Failing anew puts this cell's place in front of the inner message, so an error several
        // sheets deep lists the cells that led to it, outermost first.
        cell.row.Fail(cell.header, error.what());
    }
}

JsonValue ReadText(const Cell& cell)
{
    return cell.text;
}

enum class Keying
{
    Never,
    IfFirst,
    Always,
};

struct ColumnKind
{
    std::string_view prefix;
    JsonValue (*read)(const Cell& cell);
    Keying keying = Keying::Never;
    bool leavesOutEmpty = false;
};

const ColumnKind& KindOf(const std::string& header)
{
    static const ColumnKind kinds[] = {
        {"int-", [](const Cell& cell) { return IntegerOrNull(cell.text); }},
        {"bool-", ReadBool},
        {"date-", ReadDate, Keying::IfFirst},
        {"float-", [](const Cell& cell) { return NumberOrNull(cell.text); }},
        {"list-", [](const Cell& cell) { return ListOf(cell.text, Trimmed); }, Keying::Never, true},
        {"listfloat-", [](const Cell& cell) { return ListOf(cell.text, NumberOrNull); }},
        {"matrixfloat-", ReadMatrix},
        {"listint-", [](const Cell& cell) { return ListOf(cell.text, IntegerOrNull); }},
        {"calc-", ReadOtherSheet},
        {"key-", ReadText, Keying::Always},
        {"", ReadText, Keying::IfFirst},
    };
    // The first match wins. The empty prefix fits whatever header is left and must stay last:
    // ahead of the others it would hide them, and without it the search could end with nothing to
    // dereference.
    return *std::ranges::find_if(kinds, [&](const ColumnKind& kind) { return header.starts_with(kind.prefix); });
}

JsonValue ReadSheet(SheetSource& source, const SheetAddress& sheet, std::vector<SheetAddress> openSheets)
{
    openSheets.push_back(sheet);
    JsonValue objects = JsonValue::Members();
    for (const SheetRow& row : source.Rows(sheet, {"ç"}))
    {
        JsonValue object = JsonValue::Members();
        std::string key;
        for (const auto& [header, text] : row.Cells())
        {
            const ColumnKind& kind = KindOf(header);
            // This comes before the cell is read, so "soon" under "date-x-ignorefield" is passed
            // over and not refused as a date.
            if (header.find("ignorefield") != std::string::npos || (kind.leavesOutEmpty && text.empty()))
                continue;
            object[header.substr(kind.prefix.size())] = kind.read({row, header, text, source, openSheets});
            // An empty text leaves the key empty, so the next text or date can still supply it. A
            // key- column overrides a key taken earlier, even if it stands last in the row.
            if (kind.keying == Keying::Always || (kind.keying == Keying::IfFirst && key.empty()))
                key = text;
        }
        // Assigning replaces the whole object of an earlier row with this key. A row that yields
        // no key is stored under the empty string.
        objects[key] = std::move(object);
    }
    return objects;
}
} // namespace

JsonValue ParseSheetToObject(SheetSource& source, const std::string& spreadsheetId, int sheetNumber)
{
    return ReadSheet(source, {spreadsheetId, sheetNumber}, {});
}

std::string ParseSheetToString(SheetSource& source, const std::string& spreadsheetId, int sheetNumber)
{
    return ParseSheetToObject(source, spreadsheetId, sheetNumber).Dump();
}
} // namespace Quendel::GenericParser
