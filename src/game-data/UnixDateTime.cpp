/*
 * Converts a moment to and from a whole number of JSON seconds, and names the kind of value found
 * when it is anything else.
 */
#include "game-data/UnixDateTime.h"

#include "engine/data/Json.h"

namespace Quendel
{
namespace
{
std::string TokenKind(const JsonValue& json)
{
    const std::pair<bool, const char*> kinds[] = {
        {json.If<std::string>(), "String"},
        {json.If<double>(), "Float"},
        {json.If<bool>(), "Boolean"},
        {json.If<JsonValue::List>(), "StartArray"},
        {json.If<JsonValue::Members>(), "StartObject"},
    };
    for (const auto& [fits, name] : kinds)
        if (fits)
            return name;
    return "Null";
}
} // namespace

void UnixDateTime::Describe(Fields& fields)
{
    // Checked only when writing; a negative number in the data is read as it is.
    if (!fields.IsReading() && seconds < 0)
        fields.Fail("Unix epoc starts January 1st, 1970");
    // Starts as an integer, so when writing the check below passes.
    JsonValue json = seconds;
    fields.Visit(json);
    if (!json.If<int64_t>())
        fields.Fail("Unexpected token parsing date. Expected Integer, got " + TokenKind(json) + ".");
    if (fields.IsReading())
        seconds = *json.If<int64_t>();
}
} // namespace Quendel
