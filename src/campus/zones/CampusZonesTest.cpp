/*
 * Tests the campus's zones on a running test campus. All but the last two tests start one, then
 * build, break, select or save zones, let time pass with frames.Play or Tick, and compare what the
 * zones, their scenery and the saves show. Small helpers turn a look, a count of slots or a tap
 * into a plain value to compare. The last two need no campus: one reads a static row from JSON,
 * the other loads a slot's view from markup.
 */
#include "campus/TestCampus.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ZoneStats.h"
#include "engine/look/Effects.h"
#include "engine/look/ModelRenderer.h"
#include "engine/physics/Physics.h"
#include "world/graphs/Fsm.h"
#include "world/queues/Queue.h"

namespace Quendel
{
namespace
{
const std::string philosophy = "T_FACULTY_PHILOSOPHY";
const std::string room1 = "T_CLASSROOM_THEORY_PHILOSOPHY_1";
const std::string room2 = "T_CLASSROOM_THEORY_PHILOSOPHY_2";
const std::string board1 = room1 + "_BOARD";

/// "hidden", or the form and level of its model.
std::string Look(TavrinZoneController& zone)
{
    const ModelRenderer& model = zone.View()->LevelInstance()->Get<ModelRenderer>();
    return model.IsActive() ? std::string(NameOf(model.form)) + " " + std::to_string(model.level) : "hidden";
}

size_t FreeSlots(TavrinZoneController& zone, eSlotType type)
{
    return zone.Slots().FindSlots(FreeSlotOf(type)).size();
}

void Build(TavrinZoneController& zone)
{
    // Raises the zone by one level without any time passing: the construction is started and
    // finished at once.
    zone.Build().LevelUp();
    zone.Build().FinishBuildingProcess();
}

/// What a tap from straight above hits.
std::string TapAt(TestCampus& campus, const std::string& zoneId)
{
    // The ray starts 50 above the zone and goes straight down. The answer is the zone whose
    // collider is hit first, which may be another one, such as the building over a room, or "" if
    // nothing is hit.
    const vec3 above = campus.Zone(zoneId).View()->transform.WorldPosition() + vec3(0, 50, 0);
    const auto hit = campus.services.Get<Physics>().Raycast({above, vec3(0, -1, 0)}, "Gameplay");
    return hit ? hit->collider->object.Get<ZoneView>().Id() : "";
}

TEST(CampusZones, AGrownCampusHasAZoneForEveryRow)
{
    TestCampus campus;
    campus.Start(TestSave("grown"));

    for (const auto& [id, row] : campus.services.Get<GameStaticModel>().All<TavrinZoneStaticModel>())
    {
        SCOPED_TRACE(id);
        TavrinZoneController& zone = campus.Zone(id);
        // People must be able to get in, either through the parent or by an entry point of the
        // zone's own.
        EXPECT_TRUE(zone.HasParent() || zone.View()->EntryPoint());
        EXPECT_LE(zone.Level(), row->maxLevel);
        EXPECT_FALSE(zone.Name().ends_with("_NAME"));
        EXPECT_GE(std::ssize(zone.Slots().FindSlots(FreeSlotOf(eSlotType::Learn))), row->capacity)
            << "its model has fewer desks than students are admitted";
    }
    // The save is declared in the loop's head so that it lives as long as the loop that walks its
    // zones.
    for (TestSave grown("grown"); const auto& [id, saved] : grown.City().zones)
        EXPECT_TRUE(campus.Zone(id).Level() == saved.level && campus.Zone(id).IsUsable()) << id;
    // The search goes by class and so finds the faculty from a board that belongs to one of its
    // rooms.
    EXPECT_EQ(campus.Zone(board1).Hierarchy().FindParent<FacultyController>(), &campus.Zone(philosophy));
    EXPECT_EQ(FreeSlots(campus.Zone(room2), eSlotType::Learn), 14u);
    EXPECT_EQ(FreeSlots(campus.Zone("T_CANTEEN_TABLES"), eSlotType::Use), 24u);
    EXPECT_EQ(campus.Zone("T_CANTEEN").Queue().Controller()->Capacity(), 12);
    EXPECT_EQ(StudentCap(campus.Zones()), 12 * 12);
}

TEST(CampusZones, AConstructionSavedAtAThirdGoesOnByTheTimeAway)
{
    // The first campus is gone before the second starts, so nothing but this text can carry the
    // state over.
    std::string saved;
    {
        TestCampus campus;
        campus.Start();
        campus.Zone("T_FACULTY_MATHEMATICS").Build().LevelUp(); // 90 seconds
        campus.Zone(room1).Repairs().SetAsBroken();
        campus.frames.Play(30);
        saved = campus.Save();
    }
    EXPECT_EQ(saved.find("T_LIBRARY"), std::string::npos);

    TestCampus campus;
    campus.Start(saved);
    // Saving straight after loading must give the same text, which shows that loading neither
    // loses nor adds anything.
    EXPECT_EQ(campus.Save(), saved);
    TavrinZoneController& faculty = campus.Zone("T_FACULTY_MATHEMATICS");
    EXPECT_EQ(Look(faculty), "site 0");
    EXPECT_FALSE(campus.Zone(room1).IsUsable());

    // A step back must neither undo progress nor be made up for later. Of the 90 seconds 30 passed
    // before the save and 30 pass now, so 30 remain and the badge stands at 60 / 90, or two
    // thirds.
    campus.Zones().Tick(-500); // the clock was set back
    campus.Zones().Tick(30);
    EXPECT_NEAR(faculty.Build().RemainingTime(), 30, 0.1);
    ASSERT_EQ(campus.scenes.Root().FindAll<ProgressBadge>().size(), 1u);
    EXPECT_NEAR(campus.scenes.Root().FindBelow<ProgressBadge>()->Progress(), 2.0 / 3, 0.01);

    // One second more than the 30 that remain, so that rounding cannot leave the construction
    // unfinished.
    campus.frames.Play(31);
    EXPECT_EQ(Look(faculty), "built 1");
    EXPECT_TRUE(campus.Zone("T_CLASSROOM_THEORY_MATHEMATICS_1").IsUsable());
    EXPECT_FALSE(campus.scenes.Root().FindBelow<ProgressBadge>());
}

TEST(CampusZones, ASelectedBuildingShowsItsRoomsAndClosesForAConstruction)
{
    TestCampus campus;
    campus.Start();
    // In this order: the faculty, a room that is built, a room that is not, and the board of the
    // latter.
    const auto looks = [&] {
        return Look(campus.Zone(philosophy)) + ", " + Look(campus.Zone(room1)) + ", " + Look(campus.Zone(room2)) +
            ", " + Look(campus.Zone(room2 + "_BOARD"));
    };
    EXPECT_EQ(looks(), "built 1, hidden, hidden, hidden");
    // While the roof is closed, a tap over a room means its building, and one over the tables
    // means the canteen.
    EXPECT_EQ(TapAt(campus, room1), philosophy);
    EXPECT_EQ(TapAt(campus, "T_CANTEEN_TABLES"), "T_CANTEEN");

    campus.Zone(philosophy).SetSelected(true);
    // A room at level 0 has a model to show when the roof opens, but the board in it stays hidden.
    EXPECT_EQ(looks(), "opened 1, built 1, built 0, hidden");
    EXPECT_EQ(TapAt(campus, room1), room1);

    // The faculty stays selected all the while. The construction alone closes the roof and its
    // rooms, and its end opens them again, now at level 2.
    campus.Zone(philosophy).Build().LevelUp();
    EXPECT_EQ(looks(), "built 1, hidden, hidden, hidden");
    EXPECT_FALSE(campus.Zone(room1).IsUsable());
    campus.Zone(philosophy).Build().FinishBuildingProcess();
    EXPECT_EQ(looks(), "opened 2, built 1, built 0, hidden");

    campus.Zone(philosophy).SetSelected(false);
    EXPECT_EQ(looks(), "built 2, hidden, hidden, hidden");
}

TEST(CampusZones, ARoomThatIsLoadedManuallyShowsAndHidesWithItsRoof)
{
    TestCampus campus;
    campus.Start();
    // Set in the rows before the faculty is first opened, so that even the first showing of the
    // rooms goes by it.
    for (const std::string& id : {room1, board1})
        campus.services.Get<GameStaticModel>().All<TavrinZoneStaticModel>().Find(id)->manualLoad = true;
    const auto looks = [&] { return Look(campus.Zone(room1)) + ", " + Look(campus.Zone(board1)); };

    campus.Zone(philosophy).SetSelected(true);
    EXPECT_EQ(looks(), "built 1, built 0");
    // Only the room is told to hide and to show, and its board, a zone of its own, must follow
    // both times.
    campus.Zone(room1).HideHierarchyView();
    EXPECT_EQ(looks(), "hidden, hidden");
    campus.Zone(room1).ShowHierarchyView();
    EXPECT_EQ(looks(), "built 1, built 0");
    campus.Zone(philosophy).SetSelected(false);
    EXPECT_EQ(looks(), "hidden, hidden");
}

TEST(CampusZones, WhatStandsOutdoorsShowsWithItsBuildingAndAnOutlineOutlastsAConstruction)
{
    TestCampus campus;
    campus.Start();
    EXPECT_EQ(Look(campus.Zone("T_CANTEEN_TABLES")), "hidden");
    // The tables are not built themselves: they appear because the canteen to which they belong
    // is.
    Build(campus.Zone("T_CANTEEN"));
    EXPECT_EQ(Look(campus.Zone("T_CANTEEN_TABLES")), "built 1");

    TavrinZoneController& rectorate = campus.Zone("T_RECTORATE");
    // Asks for the level's instance anew each time, so after the construction it reads the model
    // that stands then and not the one on which the outline was switched on.
    const auto material = [&] { return rectorate.View()->LevelInstance()->Get<ModelRenderer>().Material(); };
    rectorate.View()->ShowSelectionHighlight();
    Build(rectorate);
    EXPECT_EQ(material(), "Highlight");
    rectorate.View()->HideSelectionHighlight();
    EXPECT_EQ(material(), "");
}

TEST(CampusZones, ARoomBuiltUnderAClosedRoofGetsItsSeatsAndKeepsItsPeopleWhenItGrows)
{
    TestCampus campus;
    campus.Start();
    TavrinZoneController& room = campus.Zone(room2);
    // At level 0 the room has no seats. They must come with the first level, although the faculty
    // is closed and the room out of sight.
    EXPECT_EQ(FreeSlots(room, eSlotType::Learn), 0u);
    Build(room);
    EXPECT_EQ(FreeSlots(room, eSlotType::Learn), 14u);

    const Ref<SlotController> seat = room.Slots().FindSlot(FreeSlotOf(eSlotType::Learn));
    // Person 7 sits here while the room grows to level 2. The same slot must keep its person, and
    // its view must still lie close to the room.
    seat->Associate(7);
    Build(room);
    EXPECT_EQ(seat->PersonId(), 7);
    EXPECT_LT(glm::distance(seat->View()->Position(), room.View()->transform.WorldPosition()), 5.7f);
}

TEST(CampusZones, DirtAppearsOnlyInWhatIsBuiltAndCanBeCleaned)
{
    TestCampus campus;
    campus.Start();
    EXPECT_EQ(campus.Garbage().Find().size(), 9u); // faculty 2, its room, its bathroom, rectorate, garden 4
    const auto dirtInSight = [&] {
        return std::ranges::count(campus.scenes.Root().FindAll<ModelRenderer>(), "Dirt", &ModelRenderer::shape);
    };

    // These are 73.5 seconds, when nothing may be dirty yet. The next step adds 229.5, and after
    // 303 in all each of the nine spots must be.
    campus.frames.Play(4.9 * 15);
    EXPECT_TRUE(campus.Garbage().Find(&GarbageController::IsDirty).empty());
    campus.frames.Play(15.3 * 15);
    EXPECT_EQ(campus.Garbage().Find(&GarbageController::IsDirty).size(), 9u);
    // The faculty has to be open, since some of the spots are in its rooms and would otherwise be
    // out of sight.
    campus.Zone(philosophy).SetSelected(true);
    EXPECT_EQ(dirtInSight(), 9);

    // The building grows and is cleaned while it is closed. Opening it again must not bring the
    // old dirt back.
    campus.Zone(philosophy).SetSelected(false);
    Build(campus.Zone(philosophy));
    for (GarbageController* spot : campus.Garbage().Find())
        spot->CleanGarbage();
    campus.Zone(philosophy).SetSelected(true);
    EXPECT_EQ(dirtInSight(), 0);

    // A second faculty adds four spots to the nine.
    Build(campus.Zone("T_FACULTY_ARTS"));
    EXPECT_EQ(campus.Garbage().Find().size(), 13u);
    campus.services.Get<CitySystem>().Dispose();
    EXPECT_TRUE(campus.Garbage().Find().empty());
}

/// Takes a free slot when it is let in.
struct Guest : Referable, IQueueEventsListener
{
    void OnAssignQueuePosition(vec3 point) override { place = point; }
    // The slot that is found is used unchecked, so the queue must let a guest in only while one is
    // free. Associating takes it at once, which keeps the next guest out of it.
    void OnFinishQueue() override { (slot = zone->FindSlotInHierarchy(FreeSlotOf(eSlotType::Use)))->Associate(1); }
    void OnCloseQueue() override {}
    void OnQueueWaitTimeOut() override { impatient = true; }

    TavrinZoneController* zone = nullptr;
    SlotController* slot = nullptr;
    vec3 place{0};
    bool impatient = false;
};

TEST(CampusZones, ABathroomLetsOneInEachSecondWhileAStallIsFreeAndWhole)
{
    TestCampus campus;
    campus.Start();
    TavrinZoneController& bathroom = campus.Zone("T_BATHROOM_PHILOSOPHY");
    QueueController& queue = *bathroom.Queue().Controller();
    Guest guests[4];
    for (Guest& guest : guests)
    {
        guest.zone = &bathroom;
        ASSERT_TRUE(queue.Enqueue(guest));
    }

    // One guest a second: after 2.2 seconds two of the four are in. Nine seconds later the third
    // is in as well, and with no stall left the fourth has moved up to the first place and run out
    // of patience, but still stands there.
    campus.frames.Play(2.2);
    EXPECT_EQ(queue.QueueCount(), 2);
    campus.frames.Play(9);
    EXPECT_EQ(queue.QueueCount(), 1);
    EXPECT_EQ(guests[3].place, queue.GetPosition(0));
    EXPECT_TRUE(guests[3].impatient);

    // Tells the two conditions apart. A stall falls free while the bathroom is broken, and the
    // guest must go on waiting; after the repair the same stall lets them in.
    bathroom.Repairs().SetAsBroken();
    guests[0].slot->Free();
    campus.frames.Play(2);
    EXPECT_EQ(queue.QueueCount(), 1);
    bathroom.Repairs().Repair();
    campus.frames.Play(1.1);
    EXPECT_EQ(guests[3].slot, guests[0].slot);
}

TEST(CampusZones, TheCanteenLetsInOnlyWhileFoodCanBePickedUp)
{
    TestCampus campus;
    campus.Start(TestSave("grown"));
    TavrinZoneController& canteen = campus.Zone("T_CANTEEN");
    SlotController* counter = canteen.Slots().FindSlot(FreeSlotOf(eSlotType::ServeFood));
    // Each place to pick up food is made to depend on the counter, so that none can be used until
    // somebody stands there to serve.
    for (SlotController* pickUp : canteen.Slots().FindSlots(FreeSlotOf(eSlotType::ReceiveFood)))
        pickUp->View()->slotDependency = counter->View();
    Guest guest;
    guest.zone = &canteen;
    canteen.Queue().Controller()->Open();
    ASSERT_TRUE(canteen.Queue().Controller()->Enqueue(guest));

    // Called directly, so the test does not depend on the queue's own timing. Nobody is at the
    // counter yet, and the guest must stay outside.
    canteen.Queue().TryToDequeue();
    EXPECT_FALSE(guest.slot);
    // Stands in for a chef who arrives at the counter.
    counter->OnPersonReachesSlot();
    canteen.Queue().TryToDequeue();
    ASSERT_TRUE(guest.slot);
    // The guest queued at the canteen, but the free seat is found in the zone below it.
    EXPECT_EQ(guest.slot->OwnerZone().Id(), "T_CANTEEN_TABLES");
}

TEST(CampusZones, AUseBreaksAZoneByItsChanceLessTheBonus)
{
    TestCampus campus;
    campus.Start();
    // A chance of 1 takes luck out of the test. A bonus of 1 leaves 1 - 1 = 0, so the first use
    // breaks nothing, and a bonus of 0 leaves 1, so the second surely does. The third has the full
    // bonus again and is still true, because the zone is broken already.
    campus.services.Get<GameStaticModel>().All<TavrinZoneStaticModel>().Find(room1)->breakProbability = 1;
    ZoneRepairsSubController& repairs = campus.Zone(room1).Repairs();
    EXPECT_FALSE(repairs.CheckIfBrokenAfterUse(1));
    EXPECT_TRUE(repairs.CheckIfBrokenAfterUse(0));
    EXPECT_TRUE(repairs.CheckIfBrokenAfterUse(1));
}

TEST(CampusZones, EachNewScenerysGraphIsStartedOnceAndHearsOfBreaks)
{
    TestCampus campus({.templates = R"(
        <Template id="Pump"><Fsm graph="Pump"><ZoneBreakEffect id="leak"/></Fsm></Template>)"});
    // The library, the graph and the scene must all be in place before Start, which loads the
    // city.
    campus.services.Bind<GraphLibrary>();
    // No event leads from Broken to Running but INITIALIZE. If the graph were started a second
    // time, a broken garden would show as Running, and the test would notice.
    campus.files.Write("graphs/Pump.xml", R"(
        <Graph id="Pump" start="New">
          <String name="ZoneId"/> <On event="INITIALIZE" to="Running"/> <On event="ZONE_BROKEN" to="Broken"/>
          <State id="New"/> <State id="Running"/> <State id="Broken"/>
        </Graph>)");
    // A city with nothing but a garden, which starts at level 1 with the scenery from the template
    // above.
    campus.files.Write("scenes/City01.xml", R"(
        <Scene>
          <CityView tag="CityView"><Object id="zoomPoint"/></CityView>
          <CampusZone id="T_GARDEN" prefabPrefix="Pump" initialLevel="1"/>
        </Scene>)");
    campus.Start();
    TavrinZoneController& garden = campus.Zone("T_GARDEN");
    const auto state = [&] {
        GameObject& scenery = *garden.View()->LevelInstance();
        const Fsm& fsm = scenery.Get<Fsm>();
        return fsm.GetString("ZoneId") + " " + std::string(fsm.StateName()) +
            (scenery.FindNamed("Leak") ? " leaks" : "");
    };

    EXPECT_EQ(state(), "T_GARDEN Running");
    garden.Repairs().SetAsBroken();
    // Showing the same level again must leave its graph alone: the state stays Broken and the leak
    // goes on.
    garden.ShowViewCurrentLevel();
    EXPECT_EQ(state(), "T_GARDEN Broken leaks");
    garden.Repairs().Repair();
    // The graph has no event for a repair, so Running can only come from the new level's scenery,
    // whose own graph begins at New and is started once.
    Build(garden);
    EXPECT_EQ(state(), "T_GARDEN Running");
}

TEST(TavrinZoneModel, PrerequisitesAreGroupedByLevelAndGoalsRoundedToEven)
{
    TavrinZoneStaticModel row;
    FromJson(
        R"({"prerequisites_raw": "[[A,B],[],[C,D]]", "prerequisitesGoalsToLevelUpRAW": [[0.5, 1.5], [], [2.5]]})", row);
    // Indexed by level, and the first list belongs to level 1, so level 0 needs nothing. Halves go
    // to the even neighbour: 0.5 becomes 0, 1.5 becomes 2 and 2.5 becomes 2. D has no goal and is
    // left out. Level 4 is beyond the lists and takes the last one.
    const std::vector<Prerequisite> byLevel[] = {{}, {{"A", 0}, {"B", 2}}, {}, {{"C", 2}}, {{"C", 2}}};
    for (int level = 0; level < std::ssize(byLevel); ++level)
        EXPECT_EQ(row.prerequisites.For(level), byLevel[level]) << level;
}

TEST(TavrinSlotView, AnimationsFallBackToLowerLevelsButRemotePointsDoNot)
{
    TestEngine engine;
    // The levels stand in falling order, so the lookup cannot lean on the order in the markup.
    // Level 2 has neither animations nor a point, which is what tells the two kinds of fallback
    // apart.
    const auto& slot = *engine
                            .Load(R"(
        <TavrinSlotView animationName="idle">
          <Object id="remotePoint" name="Near"/>
          <SlotLevel level="3" animations="cheer"/>
          <SlotLevel level="2"/>
          <SlotLevel level="1" animations="sit"><Object id="remotePoint" name="Far"/></SlotLevel>
        </TavrinSlotView>)")
                            .FindBelow<TavrinSlotView>();

    // Below all levels the slot's own animation counts. Level 2 has none and takes that of level
    // 1, and level 5 takes that of level 3, the highest there is.
    EXPECT_EQ(slot.GetAnimation(0), "idle");
    EXPECT_EQ(slot.GetAnimation(2), "sit");
    EXPECT_EQ(slot.GetAnimation(5), "cheer");
    EXPECT_EQ(slot.GetPivotPoint(1)->name, "Far");
    // Level 2 has no point of its own and goes straight to the slot's, passing over the one of
    // level 1.
    EXPECT_EQ(slot.GetPivotPoint(2)->name, "Near");
}
} // namespace
} // namespace Quendel
