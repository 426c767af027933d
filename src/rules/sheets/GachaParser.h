#pragma once

#include "rules/sheets/SheetSource.h"

/// Makes a GachaDefinition of two sheets. What goes wrong is thrown as a SheetError.
///
/// - Categories, a row for each prize: category, type, json.
/// - Prizes, a row for each chest: name, weight, forcetotal, forcetotalcolumns, roulettename, and then for each prize
///   line prize1, qty1, forceqty1, hightlight1 and perhaps probability1, and so on up to a prize that says "empty".
namespace Quendel::GachaParser
{
std::string ParseExcelToJsonString(
    SheetSource& source, const std::string& spreadsheetId, int prizesSheet = 1, int categoriesSheet = 2);
} // namespace Quendel::GachaParser
