#pragma once

#include "engine/objects/Service.h"

#include <source_location>
#include <string>

namespace Quendel
{
class Fields;
class IAnalyticsProvider;

struct AssertionSystemSettings
{
    bool SendAnalyticOnError = true;

    void Describe(Fields& fields);
};

/// Which outcome of a check is reported.
enum class EErrorMode
{
    OnTrue,
    OnFalse,
};

/// Checks that run in the players' game. One that fails is sent to analytics; each returns its outcome.
///
///     _assertions->IsEqual(0, errorCode, "The call failed.");
class AssertionSystem : public Service
{
public:
    /// What a check says when it fails, and where it stands in the code.
    struct Message
    {
        Message(std::convertible_to<std::string> auto text, std::source_location at = std::source_location::current())
            : text(std::move(text)), at(at)
        {}

        std::string text;
        std::source_location at;
    };
    using enum EErrorMode;

    /// Objects are equal only to themselves, floats within a millionth.
    bool IsEqual(const void* expected, const void* received, const Message& message, EErrorMode mode = OnFalse);
    bool IsEqual(int expected, int received, const Message& message, EErrorMode mode = OnFalse);
    bool IsEqual(float expected, float received, const Message& message, EErrorMode mode = OnFalse);
    bool IsEqual(
        const std::string& expected, const std::string& received, const Message& message, EErrorMode mode = OnFalse);

    bool IsNotEqual(const void* expected, const void* received, const Message& message, EErrorMode mode = OnFalse);
    bool IsNotEqual(int expected, int received, const Message& message, EErrorMode mode = OnFalse);
    bool IsNotEqual(float expected, float received, const Message& message, EErrorMode mode = OnFalse);
    bool IsNotEqual(
        const std::string& expected, const std::string& received, const Message& message, EErrorMode mode = OnFalse);

    bool IsTrue(bool received, const Message& message, EErrorMode mode = OnFalse);
    bool IsFalse(bool received, const Message& message, EErrorMode mode = OnFalse);

    // Two literals would pass for objects: make one a std::string.
    bool IsEqual(const char*, const char*, const Message&, EErrorMode = OnFalse) = delete;
    bool IsNotEqual(const char*, const char*, const Message&, EErrorMode = OnFalse) = delete;

private:
    void Inject(Container& container) override;
    bool Check(bool outcome, const std::string& expected, const std::string& received, const Message& message,
        EErrorMode mode);

    const AssertionSystemSettings* _settings = nullptr;
    IAnalyticsProvider* _analytics = nullptr;
};
} // namespace Quendel
