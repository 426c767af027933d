/*
 * Tests how the progress service counts steps, decides that a lesson is completed, and reports to
 * analytics. The fixture is itself the analytics provider: it joins the ids of the events into one
 * string, which the first test compares and empties as it goes.
 */
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "engine/TestEngine.h"
#include "engine/data/Json.h"
#include "engine/outside/analytics/Analytics.h"

namespace Quendel
{
namespace
{
struct TutorialProgressTest : testing::Test, IAnalyticsProvider
{
    TutorialProgressTest()
    {
        engine.services.RebindInstance<IAnalyticsProvider>(*this);
        engine.services.Get<Settings>().Get<TutorialSettings>().tutorials = {
            {eTavrinTutorial::ENERGY, 3}, {eTavrinTutorial::INTRO, 1}, {eTavrinTutorial::LIBRARY, 12}};
        // Created last, so that it finds the fixture as provider and the step counts already in
        // the settings.
        progress = engine.services.Create<TavrinTutorialProgressService>();
    }

    void Initialize() override {}
    bool SendEvent(const AnalyticsEvent& event) override
    {
        // std::get throws for any other kind of event, which fails the test.
        sent += std::get<DesignEvent>(event).Id() + " ";
        return true;
    }

    TestEngine engine;
    // Declared after the engine, so it is destroyed before it.
    std::unique_ptr<TavrinTutorialProgressService> progress;
    std::string sent;
};
} // namespace

TEST_F(TutorialProgressTest, TheLastStepCompletesALessonAndEachIsReported)
{
    progress->CompleteStep("ENERGY", 1);
    EXPECT_EQ(std::exchange(sent, ""), "Tutorial:ENERGY:Steps:01 Tutorial:ENERGY:Start ");
    progress->CompleteStep("ENERGY", 2);
    EXPECT_FALSE(progress->IsCompleted("ENERGY"));
    EXPECT_EQ(std::exchange(sent, ""), "Tutorial:ENERGY:Steps:02 ");
    progress->CompleteStep("ENERGY", 3);
    EXPECT_TRUE(progress->IsCompleted("ENERGY"));
    progress->Complete("ENERGY"); // as its graph does when it ends
    EXPECT_EQ(std::exchange(sent, ""), "Tutorial:ENERGY:Steps:03 Tutorial:ENERGY:Finish Tutorial:ENERGY:Finish ");

    progress->CompleteStep("INTRO", 1);
    progress->CompleteStep("LIBRARY", 10);
    EXPECT_EQ(sent, "Tutorial:INTRO:Steps:01 Tutorial:INTRO:Start Tutorial:LIBRARY:Steps:10 ");
    EXPECT_TRUE(progress->IsCompleted("INTRO"));
    // INTRO, done with its one step of one, stands only among the steps, so IsCompleted doesn't
    // rest on completedTutorials alone.
    EXPECT_EQ(ToJson(progress->Save()),
        R"({"tutorialsSteps":{"ENERGY":3,"INTRO":1,"LIBRARY":10},"completedTutorials":["ENERGY"]})");
}

TEST_F(TutorialProgressTest, ALessonThatStartsAgainLosesNoStepAndOneThatNobodyTeachesIsDone)
{
    progress->Load({{{"LIBRARY", 5}}, {}});
    progress->CompleteStep("LIBRARY", 1);
    EXPECT_EQ(progress->LastCompletedStep("LIBRARY"), 5);
    EXPECT_EQ(progress->LastCompletedStep("ENERGY"), 0);
    EXPECT_FALSE(progress->IsCompleted("ENERGY"));
    // GRADUATE has no entry in the fixture's settings, so it counts as done without a step.
    EXPECT_TRUE(progress->IsCompleted("GRADUATE"));
}
} // namespace Quendel
