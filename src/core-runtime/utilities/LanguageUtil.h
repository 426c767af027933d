#pragma once

#include <string_view>

namespace Quendel::LanguageUtil
{
/// The code of the texts for a player whose Localization::DeviceLanguage is this one.
constexpr std::string_view GetLanguageCode(std::string_view language)
{
    constexpr std::string_view codes[][2] = {{"Spanish", "ES"}, {"Basque", "ES"}, {"Catalan", "ES"}, {"French", "FR"},
        {"German", "DE"}, {"Japanese", "JA"}, {"Korean", "KO"}, {"Russian", "RU"}};
    for (const auto& [name, code] : codes)
        if (name == language)
            return code;
    return "EN";
}
} // namespace Quendel::LanguageUtil
