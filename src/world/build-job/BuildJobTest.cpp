/*
 * Drives the job by hand and compares everything its listeners heard, in order, as one string. The
 * fixture is both the listener and a bonus that doubles the speed.
 */
#include "world/build-job/BuildJob.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
struct BuildJob : testing::Test, Referable, IBuildJobBonusProvider
{
    void ListenTo(BuildJobController& job)
    {
        job.onBuildJobStarted.Call(this, [this] { heard += "started "; });
        job.onBuildJobUpdated.Call(
            this, [this](float progress) { heard += std::to_string(static_cast<int>(progress * 100)) + "% "; });
        job.onBuildJobSpeedChanged.Call(this, [this](int level) { heard += "speed" + std::to_string(level) + " "; });
        job.onBuildJobFinished.Call(this, [this] { heard += "finished "; });
    }
    float Bonus() const override { return 2; }

    std::string heard;
};

TEST_F(BuildJob, GoesAtTheFactorOfItsSpeedLevelAndFinishesOnce)
{
    BuildJobController job({0, 1, 2}, 40);
    ListenTo(job);
    job.Tick(100);
    job.StartJob();
    // Level 0 has factor 0 here, so even 100 seconds add nothing.
    job.Tick(100);
    EXPECT_EQ(job.RemainingDuration(), 40);
    // The level is already the lowest and stays 0, but it is announced all the same.
    job.SpeedDown();
    job.SpeedUp();
    job.Tick(10);
    // Level 5 becomes 2, the last one. At factor 2 the whole job takes 20 seconds, and three
    // quarters of it are left: 15.
    job.SetSpeedLevel(5);
    EXPECT_EQ(job.RemainingDuration(), 15);
    job.Tick(15);
    job.FinishJob();
    EXPECT_EQ(heard, "started 0% speed0 speed1 25% speed2 finished ");
}

TEST_F(BuildJob, ABonusMultipliesTheSpeed)
{
    EXPECT_EQ(BuildJobController({1}, 60, this).Duration(), 30);
}

TEST_F(BuildJob, LoadingKeepsItsOwnDurationAndASpeedLevelThatExists)
{
    BuildJobController job({1, 2}, 50);
    ListenTo(job);
    job.Load({.duration = 100, .timeElapsed = 25, .speedLevel = 7});
    // Level 7 becomes 1, with factor 2: 50 / 2 = 25 seconds in all, half of them done.
    EXPECT_EQ(job.RemainingDuration(), 12.5);
    BuildJobController shorter({1}, 20);
    ListenTo(shorter);
    // The 25 seconds done exceed this job's 20, so it only reports its end.
    shorter.Load(job.Save());
    EXPECT_EQ(heard, "started 50% finished ");
}

TEST_F(BuildJob, AJobSavedInItsLastMomentIsNotSavedAsDone)
{
    BuildJobController job({1}, 3600);
    job.StartJob();
    job.Tick(3599);
    // The sum of about 3599.9999 is below 3600 as a double, but rounds to 3600 as a float.
    job.Tick(0.9999f);
    ASSERT_TRUE(job.IsWorking());
    EXPECT_LT(job.Save().timeElapsed, job.Save().duration);
}
} // namespace
} // namespace Quendel
