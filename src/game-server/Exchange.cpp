/*
 * Reads a command's parameters through checks that throw a Refusal, so that the command gets a
 * usable value or goes no further, and puts the account's present state into the reply.
 */
#include "game-server/Exchange.h"

#include "engine/data/Text.h"

#include <utility>

namespace Quendel::Server
{
bool IsSafeName(std::string_view name)
{
    constexpr std::string_view allowed = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-.";
    // "a..b" fails although its characters are allowed, and so does "..."; a single "." needs its
    // own test.
    return !name.empty() && name.size() <= 64 && name != "." && name.find_first_not_of(allowed) == name.npos &&
        name.find("..") == name.npos;
}

std::string Exchange::Name(std::string_view key) const
{
    const std::string name = Parameter(key);
    Require(IsSafeName(name), ErrorCodes::BadParameters);
    return name;
}

std::string Exchange::ShortText(std::string_view key) const
{
    const std::string text = Parameter(key);
    Require(!text.empty() && text.size() <= 256, ErrorCodes::BadParameters);
    return text;
}

int Exchange::NumberInText(std::string_view key) const
{
    const std::optional<int64_t> number = ParseInteger(Parameter(key));
    Require(number && std::in_range<int>(*number), ErrorCodes::BadParameters);
    return static_cast<int>(*number);
}

void Exchange::ReplyWithPlayer()
{
    // The minimum can bring a time nearer but never puts it off. A spin that is missing from the
    // tables keeps its time.
    for (auto& [id, freeAgain] : account.freeSpins)
        if (const SpinRow* spin = tables.spins.Find(id))
            freeAgain = std::min(freeAgain, spin->FreeAgainAfter(now));
    reply["player"] = account.Player();
}

Belongings& Exchange::OwnBelongings()
{
    Require(account.belongings.has_value(), ErrorCodes::NotImplemented);
    return *account.belongings;
}
} // namespace Quendel::Server
