#pragma once

#include "rules/sheets/SheetSource.h"

/// Makes an object of any sheet, with an object for each row. What goes wrong is thrown as a SheetError.
///
/// The start of a header says how its cells are read, and the rest is their key:
///
///     int-  float-     a number, or else null
///     bool-            true for "true", "verdadero", "si" and "sí", in any case
///     date-            "05/03/2021 14:30:00", day first and in the machine's time zone, as Unix seconds
///     list-            "a, b" as texts; an empty cell is left out
///     listint-  listfloat-  matrixfloat-      "1,2" and "[1,2],[3,4]"
///     calc-            "<spreadsheet id>,<sheet number>": that sheet, converted
///     key-             a text, and the key of the row
///
/// Any other header holds text, and one with "ignorefield" in it is left out. Without a key column, the first text or
/// date of a row is its key. Of rows with one key, the last counts.
namespace Quendel::GenericParser
{
JsonValue ParseSheetToObject(SheetSource& source, const std::string& spreadsheetId, int sheetNumber);
std::string ParseSheetToString(SheetSource& source, const std::string& spreadsheetId, int sheetNumber);
} // namespace Quendel::GenericParser
