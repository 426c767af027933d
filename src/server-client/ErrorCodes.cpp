/*
 * Both lookups are linear searches over small fixed lists, one for codes that report no fault and
 * one that turns a code into its name.
 */
#include "server-client/ErrorCodes.h"

#include <algorithm>

namespace Quendel
{
bool ErrorCodes::SaysNothingWasWrong(int code)
{
    constexpr int own[] = {
        None, BuildingsNone, ItemsNone, SkillsNone, InventoryNone, CharacterNone, CombatLogNone, ClanNone};
    constexpr int ofOtherGames[] = {20000, 20100, 20200, 20300, 20400, 30100};
    return std::ranges::count(own, code) + std::ranges::count(ofOtherGames, code) > 0;
}

std::string ErrorCodesInverse::GetStringFromCode(int code, const std::string& defaultString)
{
#define QUENDEL_ENTRY(name, value) {value, #name},
    // Expands CODE(SpinNotActive, 705) to {705, "SpinNotActive"}, so a code added to the header's
    // list gets its name here as well.
    static constexpr std::pair<int, const char*> names[] = {QUENDEL_ERROR_CODES(QUENDEL_ENTRY)};
    for (const auto& [value, name] : names)
        if (value == code && code != ErrorCodes::NotImplemented && code != ErrorCodes::ProxyError)
            return name;
    return defaultString;
}
} // namespace Quendel
