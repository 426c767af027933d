#include "core-runtime/timed-jobs/TimedJobs.h"

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "engine/objects/Container.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
/// Owner, effect and view in one, so that its diary shows the order in which they hear.
struct Witness : Referable, ITimedJobEventsListener, ITimedJobEffect, ITimedJobView, ITimedJobViewsPool
{
    void OnJobStarted(TimedJobController&) override { diary += "started "; }
    void OnJobProgress(TimedJobController& job) override { diary += NumberText(job.Progress()) + " "; }
    void OnJobFinished(TimedJobController&) override
    {
        diary += "finished ";
        whenFinished();
    }

    void Start() override { diary += "e"; }
    void Apply(float) override { diary += "e"; }
    void Finish() override { diary += "e"; }

    vec3 Position() const override { return {}; }
    void SetPosition(const vec3&) override {}
    void ShowStart() override { diary += "v"; }
    void ShowProgress(float) override { diary += "v"; }
    void ShowFinish() override { diary += "v"; }

    ITimedJobView& Spawn() override { return *this; }
    void Despawn(ITimedJobView&) override { diary += "despawned "; }

    std::string diary;
    std::function<void()> whenFinished = [] {};
};

struct TimedJobsTest : testing::Test
{
    TimedJobsTest()
    {
        container.BindInstance<ITimedJobViewsPool>(*witness);
        container.Bind<TimedJobsSystem>();
        container.Fill(jobs);
    }

    std::shared_ptr<Witness> witness = std::make_shared<Witness>();
    Container container;
    TimedJobsSystem* jobs = nullptr;
};
} // namespace

TEST_F(TimedJobsTest, EffectsViewAndOwnerHearOfEachStepAndOfTheEndOnce)
{
    const auto job = jobs->CreateWithSpeedFactor(10, {witness}, [] { return 2.f; }, witness.get());
    job->SpawnInWorld();
    jobs->Tick(100);
    job->Start();
    for (int i = 0; i < 3; ++i)
    {
        EXPECT_EQ(jobs->Find(1), job);
        jobs->Tick(2);
    }
    job->Finish();
    job->DespawnFromWorld();
    EXPECT_EQ(witness->diary, "evstarted ev0.4 ev0.8 evfinished despawned ");
    EXPECT_EQ(jobs->Find(1), nullptr);
}

TEST_F(TimedJobsTest, ASavedJobGoesOnWhereItWasOrIsOnlyReportedFinished)
{
    const auto first = jobs->Create(10, {}, witness.get());
    first->Start();
    jobs->Tick(5);
    TimedJobSaveModel saved;
    FromJson(ToJson(first->Save()), saved);
    jobs->Dispose();
    witness->diary.clear();

    jobs->Create(10, {witness}, witness.get())->Load(saved);
    jobs->Create(4, {witness}, witness.get())->Load(saved);
    jobs->Tick(1);
    EXPECT_EQ(witness->diary, "started 0.5 finished e0.6 ");
    ASSERT_EQ(jobs->CurrentJobs().size(), 1u);
    EXPECT_EQ(jobs->Find([](const TimedJobController& job) { return job.IsWorking(); }).at(0)->model.id, 2);
}

TEST_F(TimedJobsTest, ListenersMayRemoveAndCreateJobsAndDieDuringATick)
{
    auto mortal = std::make_unique<Witness>();
    jobs->Create(0, {}, witness.get())->Start();
    jobs->Create(0, {}, witness.get())->Start();
    jobs->CreateWithSpeedFactor(9, {}, [&] { return static_cast<float>(mortal->diary.size()); }, mortal.get())->Start();
    witness->whenFinished = [&] {
        jobs->Remove(1);
        jobs->Remove(2);
        mortal.reset();
        jobs->Create(9, {}, witness.get())->Start();
    };
    jobs->Tick(1);
    EXPECT_EQ(witness->diary, "started started finished started ");
    ASSERT_EQ(jobs->CurrentJobs().size(), 1u);
    EXPECT_EQ(jobs->CurrentJobs()[0]->model.id, 4);
}
} // namespace Quendel
