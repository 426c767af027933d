#include "core-runtime/utilities/EnumBaseType.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"

#include <deque>

namespace Quendel
{
namespace
{
/// Members are defined before main, in any file.
std::deque<EnumMember>& Members()
{
    static std::deque<EnumMember> members;
    return members;
}
} // namespace

const EnumMember& EnumMember::Define(const void* enumeration, std::string_view name)
{
    return Members().emplace_back(static_cast<int>(Members().size()), ToUpper(name), enumeration);
}

const EnumMember* EnumMember::Parse(const void* enumeration, std::string_view typeName, std::string_view name)
{
    name = Trim(name);
    for (const EnumMember& member : Members())
        if (member.enumeration == enumeration && EqualIgnoringCase(member.name, name))
            return &member;
    LogError(std::string(name) + " is not defined for type Quendel::" + std::string(typeName));
    return nullptr;
}
} // namespace Quendel
