/*
 * Turns two sheets into the JSON text of one gacha definition. The rows of the categories sheet
 * are gathered first, as prizes under their category; then each row of the prizes sheet becomes a
 * chest, appended to the gacha that its roulettename column names. A cell looked up with row[...]
 * ends the conversion if its column is missing, whereas Find lets the column be absent.
 */
#include "rules/sheets/GachaParser.h"

#include "engine/data/Text.h"
#include "rules/Numbers.h"
#include "rules/gacha/GachaDefinition.h"

#include <cmath>

namespace Quendel::GachaParser
{
using namespace GachaRules;

namespace
{
double ReadProbability(const SheetRow& row, const std::string& header)
{
    const std::string* cell = row.Find(header);
    // An absent column and a blank cell both count as 1.
    if (!cell || Trim(*cell).empty())
        return 1;
    const std::optional<double> number = ParseNumber(Trim(*cell));
    if (!number || !std::isfinite(*number))
        row.Fail(header, "\"" + *cell + "\" should be a number such as 0.5");
    return *number;
}

std::vector<PrizeChest> ReadPrizeLines(const SheetRow& row)
{
    std::vector<PrizeChest> lines;
    // The count of lines so far gives the next column number, so the first "empty" or missing
    // prize ends the list: with "empty" in prize3, a filled prize4 is not read.
    while (true)
    {
        const std::string number = std::to_string(lines.size() + 1);
        const std::string* category = row.Find("prize" + number);
        if (!category || *category == "empty")
            return lines;
        PrizeChest& line = lines.emplace_back();
        line.category = *category;
        line.qty = LeadingInteger(row["qty" + number]).value_or(0);
        line.force_qty = row["forceqty" + number];
        line.probability = ReadProbability(row, "probability" + number);
        line.highlight = row["hightlight" + number] == "Yes";
    }
}

Chest ReadChest(const SheetRow& row)
{
    Chest chest;
    chest.id = row["name"];
    chest.weight = LeadingInteger(row["weight"]).value_or(0);
    chest.force_total = LeadingInteger(row["forcetotal"]).value_or(0);
    // Setting the element at the current size appends it, so "1, 2" becomes [1, 2] and a blank
    // cell becomes [null].
    for (const std::string& column : Split(row["forcetotalcolumns"], ','))
        chest.force_qty_columns.Set(chest.force_qty_columns.size(), IntegerOrNull(column));
    chest.prizes = ReadPrizeLines(row);
    return chest;
}
} // namespace

std::string ParseExcelToJsonString(
    SheetSource& source, const std::string& spreadsheetId, int prizesSheet, int categoriesSheet)
{
    GachaDefinition definition;
    for (const SheetRow& row : source.Rows({spreadsheetId, categoriesSheet}))
        definition.categories[row["category"]].prizes.emplace_back(row["type"], row["json"]);
    for (const SheetRow& row : source.Rows({spreadsheetId, prizesSheet}))
        definition.gachas[row["roulettename"]].push_back(ReadChest(row));
    return ToJson(definition);
}
} // namespace Quendel::GachaParser
