#include "world/build-job/BuildJob.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
struct BuildJob : testing::Test, IBuildJobListener, IBuildJobBonusProvider
{
    void OnBuildJobStarted() override { heard += "started "; }
    void OnBuildJobUpdated(float progress) override
    {
        heard += std::to_string(static_cast<int>(progress * 100)) + "% ";
    }
    void OnBuildJobSpeedChanged(int level) override { heard += "speed" + std::to_string(level) + " "; }
    void OnBuildJobFinished() override { heard += "finished "; }
    float Bonus() const override { return 2; }

    std::string heard;
};

TEST_F(BuildJob, GoesAtTheFactorOfItsSpeedLevelAndFinishesOnce)
{
    BuildJobController job({0, 1, 2}, 40, this);
    job.Tick(100);
    job.StartJob();
    job.Tick(100);
    EXPECT_EQ(job.RemainingDuration(), 40);
    job.SpeedDown();
    job.SpeedUp();
    job.Tick(10);
    job.SetSpeedLevel(5);
    EXPECT_EQ(job.RemainingDuration(), 15);
    job.Tick(15);
    job.FinishJob();
    EXPECT_EQ(heard, "started 0% speed0 speed1 25% speed2 finished ");
}

TEST_F(BuildJob, ABonusMultipliesTheSpeed)
{
    EXPECT_EQ(BuildJobController({1}, 60, nullptr, this).Duration(), 30);
}

TEST_F(BuildJob, LoadingKeepsItsOwnDurationAndASpeedLevelThatExists)
{
    BuildJobController job({1, 2}, 50, this);
    job.Load({.duration = 100, .timeElapsed = 25, .speedLevel = 7});
    EXPECT_EQ(job.RemainingDuration(), 12.5);
    BuildJobController({1}, 20, this).Load(job.Save());
    EXPECT_EQ(heard, "started 50% finished ");
}

TEST_F(BuildJob, AJobSavedInItsLastMomentIsNotSavedAsDone)
{
    BuildJobController job({1}, 3600, nullptr);
    job.StartJob();
    job.Tick(3599);
    job.Tick(0.9999f);
    ASSERT_TRUE(job.IsWorking());
    EXPECT_LT(job.Save().timeElapsed, job.Save().duration);
}
} // namespace
} // namespace Quendel
