#include "engine/data/JsonFile.h"

#include "engine/data/JsonText.h"
#include "engine/data/Text.h"

#include <algorithm>

namespace Quendel
{
int LineOf(std::string_view text, const JsonPath& path)
{
    JsonPath here;
    std::vector<int> counts; // of the elements so far, for each open bracket; -1 for a brace
    bool entryFollows = false;
    for (size_t i = 0; (i = text.find_first_not_of(" \t\r\n", i)) != text.npos; ++i)
    {
        const char letter = text[i];
        const size_t start = i;
        if (letter == '"')
            i = ClosingQuote(text, i);
        if (entryFollows && letter != '}' && letter != ']' && !here.empty())
        {
            here.back() = counts.back() < 0 ? text.substr(start + 1, i - start - 1) : std::to_string(counts.back()++);
            if (std::ranges::equal(here, path, EqualIgnoringCase))
                return 1 + static_cast<int>(std::ranges::count(text.substr(0, start), '\n'));
        }
        entryFollows = letter == '{' || letter == '[' || letter == ',';
        if (letter == '{' || letter == '[')
        {
            here.emplace_back();
            counts.push_back(letter == '{' ? -1 : 0);
        }
        else if ((letter == '}' || letter == ']') && !here.empty())
        {
            here.pop_back();
            counts.pop_back();
        }
    }
    return 1;
}

void ReadJsonFile(const std::string& file, std::string_view text, const std::function<void(Fields&)>& visit)
{
    try
    {
        ReadJson(JsonValue::Parse(text), visit);
    }
    catch (const JsonMisfit& misfit)
    {
        throw JsonError(file + ":" + std::to_string(LineOf(text, misfit.path)) + ": " + misfit.what());
    }
    catch (const JsonError& error) // the parser tells the line itself
    {
        throw JsonError(file + ": " + error.what());
    }
}
} // namespace Quendel
