/*
 * Runs small graphs of zone and people steps in a village of two houses, and judges each step by
 * the state its graph ends in and the variables it leaves behind. Run writes the graph to the
 * village's files, loads an Fsm for it and ticks it once with zero seconds, so steps that take no
 * time are through when it returns. The village lasts for one test, so a slot that one graph
 * assigns, reaches or frees is still so for the next graph. Zone jobs need time, which the last
 * test passes to TimedJobsSystem before it ticks the graph.
 */
#include "world/graphs/Fsm.h"
#include "world/people/PeopleController.h"
#include "world/people/PeopleSystem.h"
#include "world/zones/TestVillage.h"

namespace Quendel
{
namespace
{
/// Graphs give no vectors away, so this step writes down the x of one.
class SpellPoint : public Step
{
    void Describe(Fields& fields) override { fields("point", _point)("storeText", _text); }
    void OnEnter() override
    {
        // Rounded to a whole number so that the text can be compared: the house's x of 10 and the
        // slot's 1 give "11".
        Write(_text, std::to_string(std::lround(Read(_point).x)));
        Finish();
    }

    GraphValue<vec3> _point;
    GraphValue<std::string> _text;
};
const RegisteredStep<SpellPoint> spellPoint;

struct ZoneSteps : testing::Test
{
    ZoneSteps()
    {
        InstallPeopleDefaults(village.services);
        // Slot ids count from 0 in the order of the views, so the tap is slot 0 and the seat that
        // depends on it is slot 1. Bar has an initialLevel and Cellar has none, which leaves the
        // random choice among the Inn's rooms one candidate.
        village.Settle(R"(
            <House id="Plot"/>
            <House id="Inn" initialLevel="1" position="10 0 0">
              <Room id="Cellar"/>
              <Room id="Bar" initialLevel="1">
                <BaseSlotView id="tap"/>
                <BaseSlotView animationName="sit" slotDependency="tap" position="1 0 0"/>
              </Room>
            </House>)");
    }

    /// A graph that runs the steps, and ends in the state Yes, No or Finished.
    Fsm& Run(const std::string& steps)
    {
        // A fresh name for each call, Steps1, then Steps2, keeps a later graph from taking the
        // file of an earlier one in the same test.
        const std::string name = "Steps" + std::to_string(++graphs);
        // Number starts at -5 because a step may store 0, the id of the tap; -5 in an outcome thus
        // means that nothing was stored. PeopleId is the id under which the tests spawn their
        // guest.
        village.files.Write("graphs/" + name + ".xml",
            "<Graph id=\"" + name + R"(" start="Run">
            <String name="Text"/> <Int name="Number" value="-5"/> <Int name="PeopleId" value="1"/>
            <Vector3 name="Point"/>
            <State id="Run">)" +
                steps + R"(
              <On event="YES" to="Yes"/> <On event="NO" to="No"/> <On event="FINISHED" to="Finished"/>
            </State>
            <State id="Yes"/> <State id="No"/> <State id="Finished"/></Graph>)");
        Fsm& fsm = *village.Load("<Fsm graph=\"" + name + "\"/>").FindBelow<Fsm>();
        fsm.Initialize();
        fsm.Enable();
        fsm.Tick(0);
        return fsm;
    }

    TestVillage village;
    int graphs = 0;
};

TEST_F(ZoneSteps, AnswerAndStoreWhatTheyFind)
{
    const auto slot = [](const std::string& step, int id, const std::string& more = "") {
        return "<Zone" + step + " zoneId='Bar' slotId='" + std::to_string(id) + "' " + more + "/>";
    };
    const auto type = [](const std::string& zoneType) {
        return "<ZoneFindByType zoneType='" + zoneType +
            "' storeZoneId='$Text' onZoneFoundEvent='YES' onZoneNotFoundEvent='NO'/>";
    };
    const auto child = [](const std::string& parent) {
        return "<ZoneFindChidlByType parentZoneId='" + parent +
            "' childZoneType='Room' selectRandom='true' storeChildZoneId='$Text' onChildFoundEvent='YES' onChildNotFoundEvent='NO'/>";
    };
    // Put behind other steps in the same state, this one shows what they did to slot 1.
    const std::string canUse = slot("CanUseSlot", 1, "yesEvent='YES' noEvent='NO'");
    const std::string holder = slot("GetSlotAssociatedId", 1,
        "storeAssociatedId='$Number' onAssociatedIdFoundEvent='YES' onNoAssociatedIdFoundEvent='NO'");
    const std::string linked = "storeLinkedSlotId='$Number' onLinkedSlotEvent='YES' onNoLinkedSlotEvent='NO'";

    // In this order: each finds the slots as those before it left them.
    const std::pair<std::string, std::string> cases[] = {
        {type("House"), "Yes Plot -5"},
        {type("Barn"), "No  -5"},
        {child("Inn"), "Yes Bar -5"},
        {child("Nowhere"), "No  -5"},
        {slot("GetSlotAnimation", 1, "storeAnimationName='$Text'"), "Finished sit -5"},
        {slot("GetSlotWorldPoint", 1, "storeWorldPoint='$Point'") + "<SpellPoint point='$Point' storeText='$Text'/>",
            "Finished 11 -5"},
        {slot("GetLinkedSlotId", 1, linked), "Yes  0"},
        {slot("GetLinkedSlotId", 0, linked), "No  -5"},
        {holder, "No  -5"},
        {slot("AssignSlot", 1, "idToAssign='7'") + slot("ReachSlot", 1) + canUse, "No  -5"},
        {slot("ReachSlot", 0) + canUse, "Yes  -5"},
        {slot("LeaveSlot", 1) + canUse, "No  -5"},
        {holder, "Yes  7"},
        {slot("FreeSlot", 1) + holder, "No  -5"},
    };
    // The slot cases build on each other. Slot 1 is assigned to 7 and reached, but stays unusable
    // until slot 0 is reached too. Leaving slot 1 makes it unusable again while 7 still holds it,
    // and freeing it drops the 7.
    for (const auto& [steps, outcome] : cases)
    {
        // The three parts are joined by single spaces, so an empty Text shows as two spaces in a
        // row, as in "No  -5".
        const Fsm& fsm = Run(steps);
        EXPECT_EQ(
            std::string(fsm.StateName()) + " " + fsm.GetString("Text") + " " + std::to_string(fsm.GetInt("Number")),
            outcome)
            << steps;
    }
}

TEST_F(ZoneSteps, AMissingSlotOrZoneIsLoggedAndTheGraphGoesOn)
{
    village.log.expectsErrors = true;
    village.SetStaticData(R"({"people": {"GUEST": {}}})");
    // With the guest present, the job can fail for want of the zone alone.
    village.services.Get<PeopleSystem>().Spawn(1, "GUEST");

    // Finished and not Yes: a job that could not start does not send its onJobFinishedEvent.
    EXPECT_EQ(Run(R"(<ZoneFreeSlot zoneId="Bar" slotId="9"/>
        <PeopleStartZoneJob zoneId="Moon" onJobFinishedEvent="YES"/>)")
                  .StateName(),
        "Finished");
    EXPECT_TRUE(village.log.Has("Unable to find slot 9 from zone Bar"));
    EXPECT_TRUE(village.log.Has("Unable to free slot 9. No slot found with that id in zone Bar"));
    EXPECT_TRUE(village.log.Has("Failed to find zone Moon to start job."));
}

TEST_F(ZoneSteps, AZoneJobEndsAfterItsTimeOrWhenItIsFinished)
{
    village.SetStaticData(R"({"people": {"GUEST": {}}})");
    ASSERT_TRUE(village.services.Get<PeopleSystem>().Spawn(1, "GUEST"));
    const std::string work = R"(<PeopleStartZoneJob zoneId="Inn" onJobFinishedEvent="YES"/>)";
    // Jobs go first, so that one which ends within these seconds has ended when the graph is
    // ticked.
    const auto stateAfter = [&](Fsm& fsm, float seconds) {
        village.services.Get<TimedJobsSystem>().Tick(seconds);
        fsm.Tick(seconds);
        return fsm.StateName();
    };

    // Nine seconds leave the job running, and the tenth ends it.
    Fsm& whole = Run(work);
    EXPECT_EQ(stateAfter(whole, 9), "Run");
    EXPECT_EQ(stateAfter(whole, 1), "Yes");

    // The second graph ends the job that the first one waits for. Zero seconds then suffice, which
    // shows that the time did not end it.
    Fsm& cutShort = Run(work);
    Run(R"(<PeopleFinishZoneJob zoneId="Inn"/>)");
    EXPECT_EQ(stateAfter(cutShort, 0), "Yes");
}
} // namespace
} // namespace Quendel
