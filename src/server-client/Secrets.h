#pragma once

#include "engine/data/Json.h"

namespace Quendel
{
/// A call's parameters or its reply, fit for a log or a report: without the session, the install id, the push token,
/// and a purchase's receipt and key.
JsonValue WithoutSecrets(JsonValue object);
/// The same for a text that may be broken JSON, or none at all. The session goes wherever it stands.
std::string WithoutSecrets(const std::string& text, const std::string& session);
} // namespace Quendel
