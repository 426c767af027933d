/*
 * Tests zones as a game would use them: a scene is settled from markup, its zones are built,
 * loaded or removed, and the outcome is read from scenery names, slots and the events gathered in
 * a string. The two ZoneLevels tests need no scene and check the level lookups alone. Order
 * matters within the scene tests, as later expectations rest on the levels, people and jobs that
 * earlier steps left behind.
 */
#include "engine/look/Renderer.h"
#include "world/zones/TestVillage.h"

namespace Quendel
{
namespace
{
/// The scenery's name, then the slots' in their order.
std::string Shown(ZoneController& zone)
{
    // Needs a zone with scenery, and slots that still have their views.
    std::string text = zone.BaseView()->LevelInstance()->name;
    for (const auto& slot : zone.Slots().All())
        text += " " + slot->View()->object.name;
    return text;
}

struct Zones : testing::Test, Referable, ITimedJobEventsListener
{
    Zones()
    {
        village.Zones().onZoneBuildStarted.Call(this, [this](ZoneController&) { heard += "started "; });
        // Writes the level found during the call, which proves that the zone has it before
        // listeners hear of it.
        village.Zones().onZoneBuildFinished.Call(
            this, [this](ZoneController& zone) { heard += "level" + std::to_string(zone.Level()) + " "; });
    }

    void OnJobStarted(TimedJobController&) override {}
    void OnJobProgress(TimedJobController&) override {}
    void OnJobFinished(TimedJobController& job) override { heard += "job" + std::to_string(job.model.id) + " "; }

    TestVillage village;
    std::string heard;
};

TEST(ZoneLevels, ListsBeginAtLevelOneAndTheirLastEntryGoesOn)
{
    // Level 7 is cut to the last index, 2. Level -2 is raised to 1 and reads index 0, while level
    // 0 gives the default value.
    const int cases[][2] = {{0, 0}, {1, 10}, {3, 30}, {7, 30}, {-2, 10}};
    for (const auto& [level, value] : cases)
        EXPECT_EQ(GetValueFromArray(std::vector{10, 20, 30}, level), value) << level;
    EXPECT_EQ(GetValueFromArray(std::vector<int>(), 2), 0);
}

TEST(ZoneLevels, OverridesShiftTheLevelsAroundThem)
{
    ZoneLevelOverrideService overrides;
    // The higher level is added first: the order of adding must not decide which entry counts as
    // the lowest.
    overrides.Add(4, 6);
    overrides.Add(2, 5);
    const int cases[][2] = {{1, 1}, {2, 5}, {3, 6}, {4, 6}, {9, 11}};
    for (const auto& [level, shown] : cases)
        EXPECT_EQ(overrides.FindFinalLevel(level), shown) << level;
}

TEST_F(Zones, NestedViewsBecomeAHierarchyThatIsBuiltOnlyFromTheTop)
{
    // The row NOTHING doesn't exist, so settling logs errors.
    village.log.expectsErrors = true;
    // A1 sits inside a plain object and still belongs to A. Lost gets no zone, so B inside it has
    // no parent.
    village.Settle(R"(
        <House id="A"><Object><Room id="A1" initialLevel="1"/></Object><Room id="A2"/></House>
        <Room id="Lost" templateId="NOTHING"><Room id="B" initialLevel="1"/></Room>)");
    EXPECT_TRUE(village.log.Has("Failed to create controller for zone view Lost"));
    ZoneController &house = village.Zone("A"), &room = village.Zone("A1");
    EXPECT_EQ(house.Hierarchy().Children(), (std::vector{&room, &village.Zone("A2")}));
    EXPECT_EQ(village.Zones().Create("A", "ROOM"), &house);
    // A1 starts at level 1 too, yet doesn't count as built while the house around it is at level
    // 0.
    EXPECT_EQ(village.Zones().Find(&ZoneController::IsBuilt), std::vector{&village.Zone("B")});
    EXPECT_FALSE(room.BaseView()->IsActive());

    house.Build().LevelUpInstantly();
    house.Build().LevelUpInstantly();
    EXPECT_TRUE(room.IsBuilt());
    EXPECT_FLOAT_EQ(house.ZoneProgress(), 3.f / 7);
    EXPECT_EQ(house.ZoneProgress(9), 1);

    // Cuts the link only: A2 can still be found by its id and its view is active.
    house.Hierarchy().Remove(village.Zone("A2"));
    EXPECT_EQ(house.Hierarchy().Children(), std::vector{&room});
    EXPECT_TRUE(village.Zone("A2").BaseView()->IsActive());

    village.Zones().Remove("A");
    // A child must not keep pointing to a parent that has been destroyed.
    EXPECT_FALSE(room.Hierarchy().ParentZone());
}

TEST_F(Zones, AConstructionChangesSceneryAndSlotsButKeepsTheZonesOwn)
{
    village.Settle(R"(<House id="A"><BaseSlotView id="porch"/></House>)");
    ZoneController& house = village.Zone("A");
    EXPECT_EQ(Shown(house), "Hut_00 Porch");
    // Level 1 comes at once, without a tick and without a started event; the list of events at the
    // end shows it.
    house.Build().LevelUp();
    EXPECT_EQ(Shown(house), "Hut_01 Porch Stool");
    house.Slots().FindSlot(0)->Associate(7);
    // Shared ownership keeps the controller alive after the zone drops it, so that its missing
    // view can be checked.
    const std::shared_ptr<SlotController> stool = house.Slots().All()[1];
    stool->Associate(8);

    house.Build().LevelUp();
    village.Zones().Tick(10);
    EXPECT_EQ(Shown(house), "Hut_Building Porch Ladder");
    // 10 of the 30 seconds for level 2 have passed.
    EXPECT_FLOAT_EQ(house.Build().RemainingTime(), 20);
    EXPECT_FALSE(stool->View());

    // Together with the 10 seconds before, this reaches the duration exactly, which is enough to
    // finish.
    village.Zones().Tick(20);
    EXPECT_EQ(Shown(house), "Hut_02 Porch Bench Bed");
    EXPECT_EQ(house.Slots().FindSlot(0)->PersonId(), 7);
    // The porch kept index 0 and person 7. Bench and Bed are new slots, so person 8 is not carried
    // over from the stool.
    EXPECT_EQ(house.Slots().FindSlots(&SlotController::IsFree).size(), 2u);

    // The first round goes from level 2 to 3. The second starts at 3 and ends there, and is
    // reported all the same.
    for (int i = 0; i < 2; ++i)
    {
        house.Build().LevelUp();
        house.Build().FinishBuildingProcess();
    }
    // Level 3 has no look of its own in this village and shows the scenery of level 2.
    EXPECT_EQ(Shown(house), "Hut_02 Porch Bench Bed");
    EXPECT_EQ(heard, "level1 started level2 started level3 started level3 ");
}

TEST_F(Zones, ARoomShowsOnceItsHouseIsBuilt)
{
    village.Settle(R"(<House id="A"><Room id="A1" initialLevel="1"/></House>)");
    // No tick is needed, as the house reaches level 1 at once. The room had its level from the
    // start and was waiting for the house.
    village.Zone("A").Build().LevelUp();
    EXPECT_TRUE(village.Zone("A1").BaseView()->IsActive());
}

TEST_F(Zones, ASavedConstructionGoesOnWithTodaysDuration)
{
    village.Settle(R"(<House id="A"/>)");
    ZoneController& house = village.Zone("A");
    const auto afterLoading = [&](float duration, float elapsed) {
        // The same house serves all three cases, so the construction of the case before has to go
        // first.
        house.Build().Dispose();
        // The save carries no ids, but the output still has them: they come from the zone itself.
        house.Load({.level = 1, .buildJob = BuildJobSaveModel{duration, elapsed, 0}});
        return ToJson(house.Save());
    };

    const std::string begin = R"({"id":"A","templateId":"HOUSE","level":)";
    // The saved duration of 100 gives way to the present 30, and the 10 elapsed seconds are kept.
    EXPECT_EQ(afterLoading(100, 10), begin + R"(1,"buildJob":{"duration":30.0,"timeElapsed":10.0,"speedLevel":0}})");
    // 60 seconds exceed the present 30, so the construction ends during loading and the save has
    // no buildJob.
    EXPECT_EQ(afterLoading(100, 60), begin + "2}");
    // Here the elapsed time had already reached the saved duration. Such a job is not resumed, and
    // the level stays at the saved 1.
    EXPECT_EQ(afterLoading(20, 20), begin + "1}");
}

TEST_F(Zones, ASlotThatMovesInTheListKeepsItsViewButNotItsPerson)
{
    Scene& scene =
        village.Settle(R"(<Room id="A"><BaseSlotView/><BaseSlotView id="gone"/><BaseSlotView id="last"/></Room>)");
    ZoneController& room = village.Zone("A");
    SlotController& last = *room.Slots().FindSlot(2);
    last.Associate(7);

    // Removes the middle one of three, so the last view moves from index 2 to 1.
    scene.FindNamed("Gone")->Destroy();
    room.RefreshZoneLogic();
    // The controller is the same object as before, found again by its view. Its model was replaced
    // because the index changed, and person 7 went with it.
    EXPECT_EQ(room.Slots().FindSlot(1), &last);
    EXPECT_EQ(last.View()->object.name, "Last");
    EXPECT_TRUE(last.IsFree());
    EXPECT_FALSE(room.Slots().FindSlot(2));
    EXPECT_FALSE(room.Slots().FindSlot(SlotController::NO_SLOT_ID));
    // Nobody has arrived in a slot, so the filter matches none and there is nothing to pick from.
    EXPECT_FALSE(room.Slots().GetRandomSlot(&SlotController::IsPersonInSlot));
}

TEST(ZoneScenery, WhatIsSwitchedOffInItOffersNoSlotButAHiddenZoneKeepsTheOthers)
{
    // The spare slot lies under an object that is switched off, the till does not.
    TestVillage village(R"(
        <Template id="Stall"><Object><BaseSlotView id="till"/><Object active="false"><BaseSlotView id="spare"/></Object></Object></Template>)");
    village.Settle(R"(<House id="A" prefabPrefix="Stall" initialLevel="1"/>)");
    ZoneController& stall = village.Zone("A");
    EXPECT_EQ(Shown(stall), "Stall_01 Till");
    stall.BaseView()->Hide();
    // Gathers the slots again while the whole zone is hidden. The till must survive this, since
    // only switches inside the scenery count.
    stall.ShowViewCurrentLevel();
    EXPECT_EQ(Shown(stall), "Stall_01 Till");
}

TEST_F(Zones, AJobOfATypeLastsAsTheGameSaysOrElseAsAnyJob)
{
    struct Durations : Referable, ITimedJobDurationProvider
    {
        float GetJobDuration(ZoneController& zone, int type) override
        {
            return static_cast<float>(zone.Level() * type);
        }
    } durations;
    village.log.expectsErrors = true;
    village.Settle(R"(<House id="A" initialLevel="2"/>)");
    ZoneTimedJobsSubController& jobs = village.Zone("A").TimedJobs();

    // Without a provider the type 7 is ignored, and the 4 seconds are those of a house at level 2.
    EXPECT_EQ(jobs.CreateJob(this, 7)->model.duration, 4);
    EXPECT_TRUE(
        village.log.Has("The optionalJobDurationProvider hasn't been injected. Using the default job creator."));
    // Bound after the first job and still used for the next, as the provider is looked up at each
    // creation. It gives 2 * 7 = 14.
    village.services.BindInstance<ITimedJobDurationProvider>(durations);
    EXPECT_EQ(jobs.CreateJob(this, 7)->model.duration, 14);
}

TEST_F(Zones, JobsLastAsTheLevelSaysAndTellTheirListenerUntilTheZoneIsDisposed)
{
    village.Settle(R"(<House id="A" initialLevel="2"/>)");
    auto& jobs = village.services.Get<TimedJobsSystem>();
    ZoneController& house = village.Zone("A");
    house.TimedJobs().CreateJob(this)->Start();
    // The first job has run 3 of its 4 seconds when the second starts.
    jobs.Tick(3);
    house.TimedJobs().CreateJob(this)->Start();
    EXPECT_EQ(heard, "");
    // Completes the first job, while the second has run for 1 second.
    jobs.Tick(1);
    // Destroys the zones, so house must not be used from here on. The second job would end in the
    // next tick, but its listener is no longer told.
    village.Zones().Dispose();
    jobs.Tick(10);
    EXPECT_EQ(heard, "job1 ");
}

TEST_F(Zones, APlaceholderAndAHighlightLeaveNoTrace)
{
    Scene& scene = village.Settle(R"(<House id="A"/>)");
    ZoneView& view = *village.Zone("A").BaseView();
    view.ShowPlaceholder();
    EXPECT_EQ(scene.FindBelow<Renderer>()->Material(), "Placeholder");
    view.HidePlaceholder();
    // Level 0 is shown again, and its scenery has no renderer.
    EXPECT_FALSE(scene.FindBelow<Renderer>());

    view.ShowLevel(1);
    view.ShowSelectionHighlight();
    // Shows the level that is already there, so the highlighted scenery stays. If loading didn't
    // reset the material first, the highlight would be taken for the original look and hiding it
    // would bring it back.
    view.ShowLevel(1);
    view.HideSelectionHighlight();
    EXPECT_EQ(scene.FindBelow<Renderer>()->Material(), "");
}
} // namespace
} // namespace Quendel
