#pragma once

#include "engine/data/Random.h"
#include "engine/time/Clock.h"

#include <string>

namespace Quendel::RandomIdGenerator
{
/// For an item or a building that the game makes: "ID1577836800-4711042".
inline std::string GenerateNewId(const Clock& clock, Random& random)
{
    const auto now = static_cast<int64_t>(clock.UnixTime());
    return "ID" + std::to_string(now) + "-" + std::to_string(random.Integer(100'000, INT32_MAX));
}
} // namespace Quendel::RandomIdGenerator
