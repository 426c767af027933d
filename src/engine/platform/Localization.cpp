#include "engine/platform/Localization.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"

#include <cstdlib>

namespace Quendel
{
namespace
{
constexpr std::pair<std::string_view, std::string_view> languageNames[] = {{"ca", "Catalan"}, {"de", "German"},
    {"es", "Spanish"}, {"eu", "Basque"}, {"fr", "French"}, {"it", "Italian"}, {"ja", "Japanese"}, {"ko", "Korean"},
    {"nl", "Dutch"}, {"pl", "Polish"}, {"pt", "Portuguese"}, {"ru", "Russian"}, {"tr", "Turkish"}, {"zh", "Chinese"}};

std::optional<std::string> DesktopLocale(const char* category)
{
    for (const char* variable : {"LC_ALL", category, "LANG"})
        if (const char* value = std::getenv(variable); value && *value)
        {
            const std::string locale = value; // "de_AT.UTF-8@euro"
            return locale.substr(0, locale.find_first_of(".@"));
        }
    return std::nullopt;
}
} // namespace

std::string FillIn(std::string_view text, const std::vector<std::string>& arguments)
{
    std::string filled;
    for (size_t i = 0; i < text.size(); ++i)
    {
        const size_t close = text[i] == '{' ? text.find('}', i) : text.npos;
        const int64_t number = close == text.npos ? -1 : ParseInteger(text.substr(i + 1, close - i - 1)).value_or(-1);
        if (number >= 0 && number < std::ssize(arguments))
        {
            filled += arguments[static_cast<size_t>(number)];
            i = close;
        }
        else
            filled += text[i];
    }
    return filled;
}

void Localization::Inject(Container& container)
{
    container.Fill(_files);
    if (container.Get<Clock>().IsReal())
    {
        deviceLocale = DesktopLocale("LC_MESSAGES").value_or(deviceLocale);
        numberLocale = DesktopLocale("LC_NUMERIC").value_or(numberLocale);
    }
    _english = Read("EN").value_or(Sheets());
}

std::optional<Localization::Sheets> Localization::Read(std::string_view code) const
{
    const std::string path = "texts/" + ToLower(code) + ".json";
    try
    {
        const auto text = _files->Find(path);
        if (!text)
            return std::nullopt;
        Sheets sheets;
        FromJson(*text, sheets);
        return sheets;
    }
    catch (const std::exception&)
    {
        LogException("reading " + path);
        return std::nullopt;
    }
}

const std::string* Localization::Find(std::string_view key, std::string_view sheet) const
{
    for (const Sheets* sheets : {&_translated, &_english})
        if (const auto texts = sheets->find(sheet); texts != sheets->end())
            if (const auto text = texts->second.find(key); text != texts->second.end())
                return &text->second;
    return nullptr;
}

std::string Localization::Get(std::string_view key, std::string_view sheet) const
{
    if (const std::string* text = Find(key, sheet))
        return *text;
    std::string complaint = FormatText("texts/en.json has no text {0} in the sheet {1}", key, sheet);
    for (const auto& [name, texts] : _english)
        if (texts.contains(key))
            complaint += "; it stands in " + name;
    if (_missed.insert(complaint).second)
        LogError(complaint);
    return std::string(key);
}

bool Localization::SwitchLanguage(std::string_view code)
{
    if (ToUpper(code) == _language)
        return true;
    auto sheets = Read(code);
    if (!sheets)
        return false;
    _translated = std::move(*sheets);
    _language = ToUpper(code);
    languageChanged();
    return true;
}

std::string Localization::DeviceLanguage() const
{
    const std::string code = Split(deviceLocale, '_').front();
    for (const auto& [known, name] : languageNames)
        if (known == code)
            return std::string(name);
    return "English";
}
} // namespace Quendel
