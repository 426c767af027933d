/*
 * Compares two values, puts both into words, and reports the outcome that the caller counts as a
 * failure. The public checks do the comparing and the wording and end in Check, which sends one
 * analytics event if the outcome is the one that the mode names and the setting allows it. The
 * outcome goes back to the caller whether or not it was reported.
 */
#include "core-runtime/logging/AssertionSystem.h"

#include "engine/objects/Container.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Localization.h"
#include "engine/platform/Settings.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Quendel
{
namespace
{
bool Approximately(float a, float b)
{
    // The tolerance grows with the larger value: at 1e7 it is about 10, so 1e7 and 1e7 + 2 are
    // equal. For two zeros it would be 0, and the strict comparison would call them different; the
    // tiny floor prevents that.
    constexpr float least = 8 * std::numeric_limits<float>::denorm_min();
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), least);
}

std::string ObjectText(const void* object)
{
    return object ? "object " + std::to_string(reinterpret_cast<uintptr_t>(object)) : "null";
}

std::string Expecting(const std::string& text, EErrorMode mode)
{
    // In mode OnTrue a match is what gets reported, so the text wanted is the opposite.
    return mode == EErrorMode::OnTrue ? "Not " + text : text;
}
} // namespace

void AssertionSystemSettings::Describe(Fields& fields)
{
    fields("SendAnalyticOnError", SendAnalyticOnError);
}

void AssertionSystem::Inject(Container& container)
{
    container.Fill(_analytics);
    // This points into the settings, so a change of SendAnalyticOnError counts from the next
    // check.
    _settings = &container.Get<Settings>().Get<AssertionSystemSettings>();
}

bool AssertionSystem::Check(
    bool outcome, const std::string& expected, const std::string& received, const Message& message, EErrorMode mode)
{
    // OnFalse reports an outcome of false, OnTrue one of true.
    if (outcome == (mode == OnTrue) && _settings->SendAnalyticOnError)
    {
        const std::string place = FormatText("{0}, line {1}", message.at.function_name(), message.at.line());
        _analytics->SendEvent(ErrorEvent{"ASSERTION_FAILED", ErrorEvent::ESeverity::Debug,
            FormatText("{0}\nExpected: {1} Received: {2}\nStack: {3}", message.text, expected, received, place)});
    }
    return outcome;
}

bool AssertionSystem::IsEqual(const void* expected, const void* received, const Message& message, EErrorMode mode)
{
    return Check(expected == received, Expecting(ObjectText(expected), mode), ObjectText(received), message, mode);
}

bool AssertionSystem::IsEqual(int expected, int received, const Message& message, EErrorMode mode)
{
    // Two ints have the same decimal text exactly when they are equal, so the string overload can
    // decide.
    return IsEqual(std::to_string(expected), std::to_string(received), message, mode);
}

bool AssertionSystem::IsEqual(float expected, float received, const Message& message, EErrorMode mode)
{
    const std::string wanted = Expecting(NumberText(expected), mode);
    return Check(Approximately(expected, received), wanted, NumberText(received), message, mode);
}

bool AssertionSystem::IsEqual(
    const std::string& expected, const std::string& received, const Message& message, EErrorMode mode)
{
    return Check(expected == received, Expecting(expected, mode), received, message, mode);
}

bool AssertionSystem::IsNotEqual(const void* expected, const void* received, const Message& message, EErrorMode mode)
{
    // In mode OnTrue the general wording would turn a null into "Not Not null".
    const std::string wanted = !expected && mode == OnTrue ? "null" : Expecting("Not " + ObjectText(expected), mode);
    return Check(expected != received, wanted, ObjectText(received), message, mode);
}

bool AssertionSystem::IsNotEqual(int expected, int received, const Message& message, EErrorMode mode)
{
    return IsNotEqual(std::to_string(expected), std::to_string(received), message, mode);
}

bool AssertionSystem::IsNotEqual(float expected, float received, const Message& message, EErrorMode mode)
{
    const std::string wanted = "NOT " + Expecting(NumberText(expected), mode);
    return Check(!Approximately(expected, received), wanted, NumberText(received), message, mode);
}

bool AssertionSystem::IsNotEqual(
    const std::string& expected, const std::string& received, const Message& message, EErrorMode mode)
{
    return Check(expected != received, Expecting(expected, mode), received, message, mode);
}

bool AssertionSystem::IsTrue(bool received, const Message& message, EErrorMode mode)
{
    // The expected text is the value that would not have been reported, so it depends on the mode
    // alone.
    return Check(received, mode == OnFalse ? "true" : "false", received ? "True" : "False", message, mode);
}

bool AssertionSystem::IsFalse(bool received, const Message& message, EErrorMode mode)
{
    return Check(!received, mode == OnFalse ? "false" : "true", received ? "True" : "False", message, mode);
}
} // namespace Quendel
