/*
 * Checks what reaches the log and analytics, with a test engine that collects the log's text and a
 * test provider that collects events. The assertion test turns the outcome and report of a check
 * into one string and compares it with a table.
 */
#include "core-runtime/logging/AssertionSystem.h"
#include "core-runtime/logging/Debug.h"
#include "engine/TestEngine.h"
#include "engine/outside/analytics/TestAnalytics.h"

#include <gmock/gmock.h>

namespace Quendel
{
TEST(DebugTest, ThePlayersBuildIsSilentAndTheWholeLogCanBeSwitchedOff)
{
    TestEngine engine({.content = "none"});
    Debug::isDebugBuild = false;
    Debug::LogError("hidden");
    // This is the engine's LogWarning, not the one in Debug, so isDebugBuild doesn't hold it back.
    LogWarning("direct");
    Debug::isDebugBuild = true;

    // Called twice because the second call must not replace the saved sink.
    Debug::DisableLogs();
    Debug::DisableLogs();
    LogError("silenced");
    Debug::EnableLogs();
    Debug::EnableLogs();
    Debug::Log("shown", &engine.scenes.Root().AddChild("Lamp"));
    EXPECT_EQ(engine.log.text, "direct\nshown (Root/Lamp)\n");
}

TEST(DebugTest, ChoppingLeavesAShortLastPiece)
{
    EXPECT_THAT(Debug::Chop("0123456789", 4), testing::ElementsAre("0123", "4567", "89"));
    EXPECT_TRUE(Debug::Chop("", 4).empty());
}

TEST(AssertionSystemTest, AFailedCheckIsReportedWithItsValuesAndItsPlace)
{
    using enum EErrorMode;
    TestEngine engine({.content = "none"});
    TestAnalytics analytics(engine.services);
    const auto checks = engine.services.Create<AssertionSystem>();
    // The check runs as the argument, before the body reads the events. Clearing them keeps one
    // case out of the next, and the stack is cut off because it changes with the place of the
    // call.
    const auto reported = [&](bool outcome) {
        std::string text = outcome ? "true" : "false";
        for (const ErrorEvent& event : analytics.All<ErrorEvent>())
            text += ", " + event.Message.substr(0, event.Message.find("\nStack: "));
        analytics.events.clear();
        return text;
    };
    const int one = 1, otherOne = 1;

    // 1e7 + 2 lies within the tolerance of about 10 and so counts as equal. The two ints have the
    // same value but different addresses, and only the addresses are compared. The void* cast and
    // the std::string pick the overload.
    const std::pair<std::string, const char*> cases[] = {
        {reported(checks->IsEqual(0, 0, "m")), "true"},
        {reported(checks->IsEqual(0, 404, "m")), "false, m\nExpected: 0 Received: 404"},
        {reported(checks->IsEqual(1e7f, 1e7f + 2, "m", OnTrue)), "true, m\nExpected: Not 1e+07 Received: 10000002"},
        {reported(checks->IsEqual(&one, &otherOne, "m", OnTrue)), "false"},
        {reported(checks->IsNotEqual(0.5f, 0.5f, "m")), "false, m\nExpected: NOT 0.5 Received: 0.5"},
        {reported(checks->IsNotEqual(std::string("a"), "b", "m", OnTrue)), "true, m\nExpected: Not a Received: b"},
        {reported(checks->IsNotEqual(static_cast<void*>(nullptr), nullptr, "m")),
            "false, m\nExpected: Not null Received: null"},
        {reported(checks->IsTrue(true, "m", OnTrue)), "true, m\nExpected: false Received: True"},
        {reported(checks->IsFalse(true, "m")), "false, m\nExpected: false Received: True"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(text, expected);

    checks->IsTrue(false, "m");
    const ErrorEvent event = analytics.All<ErrorEvent>().at(0);
    EXPECT_EQ(event.Name, "ASSERTION_FAILED");
    EXPECT_EQ(event.Severity, ErrorEvent::ESeverity::Debug);
    // The default source_location is taken where the Message is made, in this test's body, whose
    // function name contains the suite's name.
    EXPECT_THAT(event.Message, testing::HasSubstr("AssertionSystemTest"));

    analytics.events.clear();
    engine.settings.Get<AssertionSystemSettings>().SendAnalyticOnError = false;
    EXPECT_EQ(reported(checks->IsTrue(false, "m")), "false");
}
} // namespace Quendel
