/*
 * Removes confidential members from parsed JSON by name, ignoring case. Text that can't be parsed
 * has the quoted values after those names emptied instead, and the session is then cut from the
 * result in both cases.
 */
#include "server-client/Secrets.h"

#include "engine/data/JsonText.h"
#include "engine/data/Text.h"

#include <algorithm>

namespace Quendel
{
namespace
{
constexpr std::string_view secretKeys[] = {
    "session", "idfv", "token", "receipt", "key", "body"}; // a save may note a receipt

void EmptyValuesOf(std::string_view key, std::string& text)
{
    const std::string quoted = "\"" + std::string(key) + "\"";
    const std::string lower = ToLower(text);
    // Goes from the last match to the first: an erasure moves only what stands behind it, so the
    // positions in the unchanged `lower` still fit `text`. The test for 0 keeps `at - 1` from
    // wrapping round.
    for (size_t at = lower.rfind(quoted); at != std::string::npos && at > 0; at = lower.rfind(quoted, at - 1))
        if (const size_t value = text.find_first_not_of(": \t\r\n", at + quoted.size());
            value != std::string::npos && text[value] == '"')
            text.erase(value + 1, ClosingQuote(text, value) - value - 1);
}
} // namespace

JsonValue WithoutSecrets(JsonValue object)
{
    if (auto* members = object.If<JsonValue::Members>())
        std::erase_if(
            *members, [](const auto& member) { return std::ranges::count(secretKeys, ToLower(member.first)); });
    return object;
}

std::string WithoutSecrets(const std::string& text, const std::string& session)
{
    std::string cleaned = text;
    try
    {
        cleaned = WithoutSecrets(JsonValue::Parse(text)).Dump();
    }
    catch (const JsonError&)
    {
        for (const std::string_view key : secretKeys)
            EmptyValuesOf(key, cleaned);
    }
    return session.empty() ? cleaned : Replace(cleaned, session, "");
}
} // namespace Quendel
