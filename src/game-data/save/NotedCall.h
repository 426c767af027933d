#pragma once

#include "engine/data/Json.h"

namespace Quendel
{
/// A call whose result is not in the save yet.
struct NotedCall
{
    std::string kind;
    std::string subject;
    std::string key; // its Idempotency-Key
    JsonValue parameters;

    void Describe(Fields& fields);
};
} // namespace Quendel
