#pragma once

#include "engine/data/Json.h"

namespace Quendel
{
/// A list of values of any kind, which may be read past its end. In JSON it is a plain array.
class DynamicList
{
public:
    DynamicList() = default;
    DynamicList(std::initializer_list<JsonValue> values) : _values(values) {}

    /// Null past the end.
    const JsonValue& operator[](size_t index) const;
    /// A fraction rounds to the nearest whole number, a half to the even one. What is no number reads as 0.
    int IntegerAt(size_t index) const;
    /// Past the end, the list grows by nulls.
    void Set(size_t index, JsonValue value);

    size_t size() const { return _values.size(); }
    bool empty() const { return _values.empty(); }
    bool operator==(const DynamicList&) const = default;

    void Describe(Fields& fields);

private:
    JsonValue::List _values;
};
} // namespace Quendel
