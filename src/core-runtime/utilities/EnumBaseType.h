#pragma once

#include "engine/data/Fields.h"
#include "engine/data/TypeName.h"

#include <compare>

namespace Quendel
{
/// One member of a typed enumeration. It lives as long as the program.
struct EnumMember
{
    int value; // counted over all enumerations, in the order of their definition
    std::string name; // in capitals
    const void* enumeration;

    static const EnumMember& Define(const void* enumeration, std::string_view name);
    /// Ignores case and surrounding spaces. None, and an error in the log, if the enumeration has no such member.
    static const EnumMember* Parse(const void* enumeration, std::string_view typeName, std::string_view name);
};

/// An open set of names that data refers to. Its members are small values, written by name in data:
///
///     struct StatType : EnumBaseType<StatType>
///     {
///         static const StatType NONE, HP;
///         static StatType GetDefaultValue() { return NONE; }
///     };
///     inline const StatType StatType::NONE = Define("NONE");
///     inline const StatType StatType::HP = Define("HP");
///
/// A class derived from it may define more members. Where the set is closed, use an enum with `Names` instead.
template <class T>
class EnumBaseType
{
public:
    // A variable that was given no member is the default one.
    int Value() const { return Member().value; }
    const std::string& Name() const { return Member().name; }

    /// The default member, after an error in the log, for a name that is unknown.
    static T Parse(std::string_view name) { return Of(EnumMember::Parse(&enumeration, TypeName<T>(), name)); }
    static std::vector<T> Parse(const std::vector<std::string>& names)
    {
        std::vector<T> members;
        for (const std::string& name : names)
            members.push_back(Parse(name));
        return members;
    }

    /// Members that were defined later come first.
    int CompareTo(const EnumBaseType& other) const { return other.Value() - Value(); }
    std::strong_ordering operator<=>(const EnumBaseType& other) const { return CompareTo(other) <=> 0; }
    bool operator==(const EnumBaseType& other) const { return Value() == other.Value(); }

    void Describe(Fields& fields)
    {
        std::string name = Name();
        fields.Visit(name);
        if (fields.IsReading())
            *this = Parse(name);
    }

protected:
    static T Define(std::string_view name) { return Of(&EnumMember::Define(&enumeration, name)); }

private:
    static T Of(const EnumMember* member)
    {
        T value;
        value._member = member;
        return value;
    }
    const EnumMember& Member() const { return _member ? *_member : *T::GetDefaultValue()._member; }

    /// Its address stands for T.
    static inline char enumeration = 0;

    const EnumMember* _member = nullptr;
};
} // namespace Quendel
