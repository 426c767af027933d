/*
 * Checks when spots turn dirty, how a held slot is freed, and how spots are told apart. Yard sets
 * up one spot in a built room and feeds the garbage system minutes and days by hand; Corner plays
 * both the slot and its view, and remembers what it was told to show.
 */
#include "world/garbage/Garbage.h"

#include "world/zones/TestVillage.h"

namespace Quendel
{
namespace
{
struct Corner : Referable, IGarbageSlotController, IGarbageView
{
    explicit Corner(ZoneController& zone) : zone(zone) {}

    IGarbageView* GarbageView() const override { return view; }
    ZoneController& OwnerZone() const override { return zone; }
    bool IsOwnerVisible() const override { return true; }
    bool IsFree() const override { return !held; }
    void Free() override { held = false; }
    // Fixed, so two corners in one zone stand for the same spot.
    int Id() const override { return 4; }
    void ShowDirty() override { looksDirty = true; }
    void ShowClean() override { looksDirty = false; }

    ZoneController& zone;
    // Can be set to null to play a slot that has lost its view.
    IGarbageView* view = this;
    bool held = false;
    bool looksDirty = false;
};

/// One spot, which stays clean for so many minutes.
struct Yard : TestVillage
{
    explicit Yard(int minutes)
    {
        const std::string number = std::to_string(minutes);
        // The same number at both ends of the interval takes the chance out of the draw.
        SetStaticData(R"({"garbages": {"G": {"activateInterval": [)" + number + "," + number + "]}}}");
        // A2 has no initial level and serves as the zone that is not built.
        Settle(R"(<House id="A" initialLevel="1"><Room id="A1" initialLevel="1"/><Room id="A2"/></House>)");
        services.Bind<GarbageSystem>();
        garbage = &services.Get<GarbageSystem>();
        garbage->LoadGarbage("G");
        garbage->Register(corner.emplace(Zone("A1")));
    }

    /// Lets the minutes pass, and gives the one at which dirt shows.
    int DirtyAt(int now)
    {
        // 3000 minutes are a little over two days, enough for a spot that waits past midnight. If
        // no dirt shows, the result is -1.
        for (int minutes = 0; minutes < 3000; ++minutes, now = TimeService::AddUnifiedDurationToTime(now, 1))
        {
            // The change of day is reported before minute 0, so a spot due at 2359 turns dirty at
            // 0 and not a minute later.
            if (now == 0)
                garbage->OnGameDayElapsed();
            garbage->OnGameMinuteElapsed(now);
            if (corner->looksDirty)
                return now;
        }
        return -1;
    }

    GarbageSystem* garbage = nullptr;
    std::optional<Corner> corner;
};

TEST(Garbage, ASpotTurnsDirtyInTheMinuteAfterItsTime)
{
    // Start, minutes to stay clean, and the expected minute of dirt. In the first row the minute
    // 1000 draws 1030, which is past at 1031.
    const int cases[][3] = {
        {1000, 30, 1031}, {2300, 90, 31}, // on the next day
        {2330, 30, 31}, // midnight counts as no time, so it is drawn again
        {2329, 30, 0}, // no minute of the day lies after its time
    };
    for (const auto& [start, minutes, dirty] : cases)
        EXPECT_EQ(Yard(minutes).DirtyAt(start), dirty) << start;
}

TEST(Garbage, CleaningStartsTheWaitAnewAndASlotHeldTooLongIsFreed)
{
    Yard yard(30);
    yard.DirtyAt(1000);
    for (int minute = 0; minute < 500; ++minute)
    {
        // The first 100 minutes find the slot free and don't count; the other 400 just reach the
        // threshold. The time can stand still at 1100, as a dirty spot doesn't look at it.
        yard.corner->held = minute >= 100;
        yard.garbage->OnGameMinuteElapsed(1100);
    }
    EXPECT_TRUE(yard.corner->held);
    yard.garbage->OnGameMinuteElapsed(1100);
    EXPECT_FALSE(yard.corner->held);

    auto& clock = yard.services.Get<TimeService>();
    // Cleaning reads this clock, so the wait runs from 1500 to 1530. Had it begun with the first
    // minute passed on, 1510, dirt would show at 1541.
    clock.SetGameTime(1500);
    clock.Tick(0);
    yard.garbage->Find().at(0)->CleanGarbage();
    EXPECT_EQ(yard.DirtyAt(1510), 1531);
}

TEST(Garbage, ASpotIsKnownByZoneAndNumberAndLeavesEvenWithoutItsView)
{
    Yard yard(30);
    Corner again(yard.Zone("A1")), unbuilt(yard.Zone("A2"));
    yard.corner->held = true;
    // Same zone and number as the first corner, so the spot moves over and the old slot is freed.
    yard.garbage->Register(again);
    yard.garbage->Register(unbuilt);
    ASSERT_EQ(yard.garbage->Find().size(), 1u);
    EXPECT_FALSE(yard.corner->held);

    // Without a view the id can't be put together, so the spot has to be found by its slot.
    again.view = nullptr;
    yard.garbage->Unregister(again);
    EXPECT_TRUE(yard.garbage->Find().empty());
    EXPECT_TRUE(yard.log.Has("#Garbage# Unregistered garbage A1_4 path: A1 - A"));
}
} // namespace
} // namespace Quendel
