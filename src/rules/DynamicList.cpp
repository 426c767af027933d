/*
 * Holds JSON values and forgives reads past the end or of the wrong kind. IntegerAt reads through
 * operator[], so a missing entry takes the same path as a stored null.
 */
#include "rules/DynamicList.h"

#include "engine/data/Text.h"
#include "rules/Numbers.h"

#include <cmath>

namespace Quendel
{
const JsonValue& DynamicList::operator[](size_t index) const
{
    // Static, so that the returned reference outlives the call.
    static const JsonValue none;
    return index < _values.size() ? _values[index] : none;
}

int DynamicList::IntegerAt(size_t index) const
{
    const JsonValue& value = (*this)[index];
    // Null, booleans, lists and objects match no branch below and leave this 0.
    double number = 0;
    if (const auto* whole = value.If<int64_t>())
        number = static_cast<double>(*whole);
    else if (const auto* fraction = value.If<double>())
        number = *fraction;
    else if (const auto* text = value.If<std::string>())
        number = ParseNumber(*text).value_or(0);
    return SaturatedInt(std::nearbyint(number));
}

void DynamicList::Set(size_t index, JsonValue value)
{
    if (index >= _values.size())
        _values.resize(index + 1);
    _values[index] = std::move(value);
}

void DynamicList::Describe(Fields& fields)
{
    JsonValue json = _values;
    fields.Visit(json);
    // A null is let through and reads as an empty list, while an object or a single value is
    // refused.
    if (!json.IsNull() && !json.If<JsonValue::List>())
        fields.Fail("should be a list");
    if (fields.IsReading())
        _values = json.IsNull() ? JsonValue::List() : std::move(*json.If<JsonValue::List>());
}
} // namespace Quendel
