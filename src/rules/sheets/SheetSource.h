#pragma once

#include "engine/data/Json.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class Http;

/// A sheet that can't be had, or that doesn't hold what it should. The message says where.
struct SheetError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

struct SheetSettings
{
    /// The spreadsheet service, as "https://host". Anything else is a folder that holds its replies as files, under
    /// the same paths: feeds/list/<spreadsheet id>/<sheet number>/public/values
    std::string endpoint;

    void Describe(Fields& fields) { fields("endpoint", endpoint); }
};

/// Names one sheet of a spreadsheet.
struct SheetAddress
{
    std::string spreadsheetId;
    int number = 1;

    std::string Name() const;
    bool operator==(const SheetAddress&) const = default;
};

class SheetRow
{
public:
    /// Its header and its text.
    using Cell = std::pair<std::string, std::string>;

    SheetRow(const SheetAddress& sheet, size_t index, const JsonValue& entry);

    /// In the sheet's order.
    const std::vector<Cell>& Cells() const { return _cells; }
    /// None if the row has no such column.
    const std::string* Find(const std::string& header) const;
    /// The same; a missing column is an error.
    const std::string& operator[](const std::string& header) const;
    /// Throws a SheetError that names the sheet, the row and the column.
    [[noreturn]] void Fail(const std::string& header, const std::string& problem) const;

private:
    std::string _place;
    std::vector<Cell> _cells;
};

/// Fetches published sheets for the converters. They are tools, so it holds up the program until a sheet is there.
class SheetSource : public Service
{
public:
    /// Every "$" of the sheet, and each of the other letters given, reads as "_". Throws a SheetError if it fails.
    std::vector<SheetRow> Rows(const SheetAddress& sheet, const std::vector<std::string>& blankedLetters = {});

private:
    void Inject(Container& container) override;
    std::string Fetch(const SheetAddress& sheet);

    Http* _http = nullptr;
    const SheetSettings* _settings = nullptr;
};

/// The number with which a text starts, or else null.
JsonValue IntegerOrNull(std::string_view text);
JsonValue NumberOrNull(std::string_view text);
} // namespace Quendel
