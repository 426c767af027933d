// The rules of building in the running game. What the menus show of them has tests of its own.

#include "TestGame.h"
#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/builders/Builders.h"
#include "campus/city/TavrinCityModel.h"
#include "campus/managers/Managers.h"
#include "campus/money/CurrencyService.h"
#include "campus/prestige/Prestige.h"
#include "campus/statistics/Statistics.h"
#include "campus/stats/StatType.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZoneRequirements.h"
#include "campus/zones/ZoneSelectService.h"
#include "campus/zones/ZoneStats.h"
#include "engine/look/Figure.h"
#include "game-data/GameStaticModel.h"
#include "server-client/UserModel.h"
#include "world/camera/CameraBounds3d.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
// Plays the rules of building through a whole running game: a test starts it, begins and finishes
// constructions by zone id, and reads the outcome from the services and from the figures and
// models in the scene. The constructor only launches; Start is left to the test, which may pass a
// save, and has to come before the first look at a zone. Begin and Finish are the two halves of a
// construction, and Raise does both with no game time between them. Restart launches again on the
// same profile folder, so the new game goes on from what the old one left there.
class BuildingTest : public testing::Test, public Referable
{
protected:
    BuildingTest() { Launch(); }

    // emplace destroys the game that was there before it makes the next one, so references to its
    // zones and services must not be kept across this call. Clock and screen belong to the game
    // and are therefore set anew each time.
    void Launch()
    {
        game.emplace(profile);
        game->clock.frame = 0.1;
        game->screen.size = {540, 960};
    }

    // Quit comes first, so that the old game has finished with the profile before another one
    // opens it. Start gets no save here: the state has to come from the folder.
    void Restart()
    {
        game->Quit();
        Launch();
        game->Start();
    }

    TavrinZoneController& Zone(std::string_view id) { return game->Zone(id); }
    BuildersService& Builders() { return game->Get<BuildersService>(); }

    // Starting the construction and staffing it are two calls. A new campus has one builder, who
    // is idle again once the construction ends, so a second Begin before Finish would find nobody
    // to send.
    void Begin(std::string_view id)
    {
        Zone(id).Build().LevelUp();
        Builders().PutToWork(Builders().AnyIdle(), Zone(id));
    }
    void Finish(std::string_view id) { Zone(id).Build().FinishBuildingProcess(); }
    void Raise(std::string_view id)
    {
        Begin(id);
        Finish(id);
    }

    /// Where those of that outfit stand.
    std::vector<vec3> Figures(Outfit outfit)
    {
        std::vector<vec3> places;
        for (const Figure* figure : game->scenes.Root().FindAll<Figure>())
            if (figure->outfit == outfit)
                places.push_back(figure->transform.WorldPosition());
        return places;
    }

    // Declared before the game, and so destroyed after it: the folder outlives the game that works
    // in it.
    TestFolder profile;
    std::optional<TestGame> game;
};

TEST_F(BuildingTest, ALevelNeedsItsMoneyItsPrerequisitesAndNoConstructionAboveOrBelow)
{
    game->Start();
    const auto& rules = game->Get<ZoneRequirementsService>();
    // Fills the purse before each question. With the default of 1e9 a refusal must come from the
    // level, the prerequisites or a construction, not from the price.
    const auto can = [&](const std::string& id, double money = 1e9) {
        CurrencySaveModel purse;
        purse.amount = money;
        game->Get<CurrencyService>().Load(purse);
        return rules.CanLevelUp(Zone(id));
    };

    EXPECT_FALSE(can("T_BATHROOM_PHILOSOPHY")); // at its last level
    EXPECT_FALSE(can("T_CLASSROOM_THEORY_ARTS_2")); // in an unbuilt faculty
    // The price is 1200: one less is refused, and the exact sum is enough.
    EXPECT_FALSE(can(secondRoom, 1199));
    EXPECT_TRUE(can(secondRoom, 1200));

    Raise("T_FACULTY_MATHEMATICS");
    EXPECT_FALSE(can("T_GYM"));
    // The faculty alone does not open the gym. One requisite for its level 1 is still missing, the
    // rectorate at level 2, and a single Raise of the rectorate meets it.
    EXPECT_EQ(rules.GetRequisitesToAcomplish(Zone("T_GYM"), 1), (std::vector<Prerequisite>{{"T_RECTORATE_LVL", 2}}));
    Raise("T_RECTORATE");
    EXPECT_TRUE(can("T_GYM"));

    // Both must hold before the board is begun, or the refusals after it would prove nothing.
    ASSERT_TRUE(can(philosophy) && game->Get<BuildersService>().HaveEnoughBuilders(Zone(secondRoom)));
    Begin(firstBoard);
    EXPECT_FALSE(can(philosophy));
    // A construction blocks what lies above it, but not the room next door. That no builder is
    // left is a separate question, which CanLevelUp does not answer.
    EXPECT_TRUE(can(secondRoom));
    EXPECT_FALSE(game->Get<BuildersService>().HaveEnoughBuilders(Zone(secondRoom)));
    Finish(firstBoard);
    Begin(philosophy);
    EXPECT_FALSE(can(firstBoard));
}

TEST_F(BuildingTest, AFinishedRoomRaisesSeatsPrestigeAndCountsOnceAndFreesItsBuilder)
{
    game->Start();
    std::vector<int> told;
    auto& prestige = game->Get<PrestigeProvider>();
    prestige.onPrestigeUpdated.Call(this, [&](int value) { told.push_back(value); });
    EXPECT_EQ(prestige.GetMoneyCost(), 24'200); // rooms of unbuilt faculties add nothing
    EXPECT_EQ(prestige.GetCurrentPrestige(), 70);

    Begin(secondRoom);
    EXPECT_FALSE(Builders().ThereIsAnyIdle());
    // The construction runs out by itself in this time, so the Finish after it meets a room that
    // is already built. Level 1, a single prestige value and a count of 2 show that the late call
    // adds nothing.
    game->Wait(12.5);
    Finish(secondRoom); // the gems arrive just too late
    prestige.RefreshPrestige();

    EXPECT_EQ(Zone(secondRoom).Level(), 1);
    // The room brings the sum from 24,200 to 25,400 and the prestige from 70 to 72. The extra
    // RefreshPrestige finds the same value and does not tell it again.
    EXPECT_EQ(told, std::vector{72});
    // Two built rooms with 12 seats each.
    EXPECT_EQ(StudentCap(game->Get<ZonesSystem>()), 24);
    EXPECT_EQ(game->Get<StatisticsSystem>().GetInt("T_FACULTY_PHILOSOPHY_CLASSROOM_LVL_1_COUNT"), 2);
    EXPECT_EQ(game->Get<StatisticsSystem>().GetInt("ROOT_GARDEN_LVL_1_COUNT"), 1);
    EXPECT_TRUE(Builders().ThereIsAnyIdle());
    EXPECT_TRUE(Figures(Outfit::Builder).empty());
}

TEST_F(BuildingTest, AConstructionThatEndsWhileTheCampusLoadsLeavesNoCountHalfDone)
{
    TestSave save = TestSave("grown").WithLevel(firstRoom, 1);
    save.City().zones[firstRoom].buildJob = BuildJobSaveModel{.duration = 9000, .timeElapsed = 8000}; // shorter by now
    game->Start(save);

    // No time is played after Start, so the job has ended during loading. The seats must come out
    // as twelve rooms of 12, with this one counted exactly once.
    EXPECT_EQ(Zone(firstRoom).Level(), 2);
    EXPECT_EQ(StudentCap(game->Get<ZonesSystem>()), 12 * 12);
    EXPECT_TRUE(Builders().ThereIsAnyIdle());
}

TEST_F(BuildingTest, PrestigeKeepsItsValueWhereItsFormulaEnds)
{
    game->Start();
    // Twice 12,700 is 25,400, which is just what is invested once the second room stands.
    game->Get<GameStaticModel>().All<TavrinCityStaticModel>().Find("CITY_01")->factorPrestigeMaxMoneyCost = 12'700;
    Raise(secondRoom); // 25,400 invested: the denominator is 0
    // The board takes the sum beyond that point. The prestige stays at 70, although the same room
    // brings 72 with the factor left as it was.
    Raise(firstBoard);
    EXPECT_EQ(game->Get<PrestigeProvider>().GetCurrentPrestige(), 70);
}

TEST_F(BuildingTest, BuildersFollowTheResourceUpToFourAndGoBackToTheirSitesAfterARestart)
{
    game->Start();
    Begin("T_FACULTY_MATHEMATICS");
    // The one builder is already at work, so there is no idle one to hand over, and PutToWork
    // answers false. Release does the same for a zone where nobody works.
    EXPECT_FALSE(Builders().PutToWork(Builders().AnyIdle(), Zone(secondRoom)));
    EXPECT_FALSE(Builders().Release(Zone(secondRoom)));

    Restart();
    ASSERT_EQ(Builders().Builders().size(), 1u);
    EXPECT_EQ(Builders().Builders()[0].WorkingZone(), &Zone("T_FACULTY_MATHEMATICS"));
    // One builder in the service is drawn as a team of three figures.
    EXPECT_EQ(Figures(Outfit::Builder).size(), 3u);

    // A resource of 6 gives four builders, of whom one is at his site: 4 - 1 = 3 idle. Setting it
    // back to 1 takes none of them away.
    for (const int amount : {6, 1})
    {
        game->Get<UserModel>().resources["builder"].Set(amount);
        EXPECT_EQ(Builders().IdleBuilders().size(), 3u);
    }
}

TEST_F(BuildingTest, EveryConstructionHasItsTeamAndOnlyAFirstOneIsABareSite)
{
    game->Start();
    for (TavrinZoneController* zone : game->Get<ZonesSystem>().Find<TavrinZoneController>())
        while (!zone->IsAtMaxLevel())
        {
            const int level = zone->Level();
            SCOPED_TRACE(zone->Id() + " from " + std::to_string(level));
            Begin(zone->Id());
            const ModelRenderer& model = zone->View()->LevelInstance()->Get<ModelRenderer>();
            EXPECT_EQ(model.form, level == 0 ? ShapeForm::Site : ShapeForm::Built);
            const std::vector<vec3> team = Figures(Outfit::Builder);
            EXPECT_EQ(team.size(), 3u);
            for (const vec3 place : team)
            {
                EXPECT_LT(glm::distance(place, zone->View()->transform.WorldPosition()), 13);
                // At a first construction the team stands on the ground; at a later one it stands
                // higher than 1.
                EXPECT_EQ(place.y > 1, level > 0) << "on the scaffold";
            }
            Finish(zone->Id());
            // An ASSERT, because a zone that did not rise would keep the while loop running for
            // ever.
            ASSERT_EQ(zone->Level(), level + 1);
            EXPECT_FALSE(zone->View()->object.FindNamed("Scaffold", Which::All));
        }
}

TEST_F(BuildingTest, TotalsAddTheBuiltRoomsEachWithItsBonuses)
{
    game->Start();
    Raise(firstBoard);
    Begin(secondRoom);
    // Both are taken once and asked again after the bonuses have changed, so they must work out
    // their totals at each call.
    const ZoneStatsSubController faculty = Zone(philosophy).Stats(), unbuilt = Zone("T_FACULTY_MATHEMATICS").Stats();
    // The second room is still under construction, so these are the 12 seats of the first room
    // alone.
    EXPECT_EQ(faculty.TotalCapacity(), 12);
    EXPECT_EQ(faculty.TotalEnergyCost(), 16 + 5 + 1 + 2);
    EXPECT_EQ(faculty.TotalExtraStatWithBonus(), 20 + 5 + 5);
    EXPECT_EQ(unbuilt.TotalCapacity() + unbuilt.TotalEnergyCost(), 0);
    EXPECT_EQ(unbuilt.TotalCapacityWhenBuilt(), 12);
    EXPECT_EQ(unbuilt.TotalExtraStatWhenBuiltWithBonus(), 5);

    auto& bonuses = game->Get<BonusRuntimeModel>();
    bonuses.FacultyLearningCapacity[philosophy].AddBonus("a", 0.25f);
    bonuses.StatLearningCapacity[eStatType::Letters].AddBonus("b", 0.25f);
    bonuses.StatEarningBonus[eStatType::Letters].AddBonus("c", 0.5f);
    bonuses.TotalEarning.AddBonus("d", 0.25f);
    bonuses.EatBonus.AddBonus("e", 1);
    bonuses.FreeTimeBonus.AddBonus("f", 0.5f);
    bonuses.GymMotivationBonus.AddBonus("g", 1);
    // Bonuses are shares that are added up before they are applied: 30 * (1 + 0.25 + 0.25) = 45.
    // Multiplied one after the other they would give 46.875.
    EXPECT_EQ(faculty.TotalExtraStatWithBonus(), 45);
    EXPECT_EQ(unbuilt.ExtraStatWithBonus(1), 20);
    // Again a sum: 1 + 0.5 for the stat + 0.25 for all earning = 1.75.
    EXPECT_EQ(faculty.TotalExtraIncomeWithBonus(), 0.5 * 1.75);
    EXPECT_EQ(Zone("T_RECTORATE").Stats().TotalExtraIncomeWithBonus(), 12.5);
    Raise("T_CANTEEN");
    EXPECT_EQ(Zone("T_CANTEEN").Stats().TotalEnergyStatWithBonus(), (14 + 4) * 2);
    EXPECT_EQ(Zone("T_GARDEN").Stats().TotalEnergyStatWithBonus(), 7.5);
    EXPECT_EQ(Zone("T_GARDEN").Stats().TotalMotivationWithBonus(), 3);
    EXPECT_EQ(Zone("T_GYM").Stats().MotivationWithBonus(1), 16);

    for (const auto& [id, row] : game->Get<GameStaticModel>().All<ManagerStaticModel>())
        game->Get<ManagersService>().HireManager(id);
    const float managers = game->Get<ManagerMultipliersService>().GetMaxProfitsMultiplier();
    // With a multiplier of 0 the next check would pass even if managers were left out. Their share
    // is added to the 1.75 too.
    ASSERT_GT(managers, 0);
    EXPECT_FLOAT_EQ(faculty.GetEarningBonus(), 1.75f + managers);
}

TEST_F(BuildingTest, CrossesShowWhatMayBeBuiltAndRoomsHaveSignsOnlyWhileTheirBuildingIsSelected)
{
    game->Start();
    // Writes the signs of a zone as text: "+" for the build cross, "[]" for the indoor selection,
    // "!" for the teacher's bubble. So "[]!,+[],," means that the first room has selection and
    // bubble, the second has cross and selection, and board and canteen have nothing.
    const auto signs = [&](const std::string& id) {
        const ZoneWidgetsSubController& widgets = Zone(id).ZoneWidgets();
        return std::string(widgets.IsBuildCrossShown() ? "+" : "") + (widgets.IsIndoorSelectionShown() ? "[]" : "") +
            (widgets.IsBubbleTeacherShown() ? "!" : "");
    };
    const auto all = [&] {
        return signs(firstRoom) + "," + signs(secondRoom) + "," + signs(firstBoard) + "," + signs("T_CANTEEN");
    };
    auto& selection = game->Get<ZoneSelectService>();
    EXPECT_EQ(all(), "!,,,");
    EXPECT_FALSE(Zone(philosophy).View()->BubbleTeacherPivot()) << "it took the part of a room for its own";

    selection.Select(Zone(philosophy));
    EXPECT_EQ(all(), "[]!,+[],,");
    Begin(secondRoom);
    EXPECT_EQ(all(), "[]!,,,");
    selection.SetRoomSelected(&Zone(firstRoom));
    Finish(secondRoom);
    // With a room selected the selection signs are gone from both rooms. The canteen gets its
    // cross now that the second room stands.
    EXPECT_EQ(all(), "!,!,,+");
    selection.SetRoomSelected(nullptr);
    EXPECT_EQ(all(), "[]!,[]!,,+");
    Begin(philosophy);
    // A construction of the faculty takes all signs off its rooms. The canteen keeps its cross
    // although the one builder is busy.
    EXPECT_EQ(all(), ",,,+");
    Finish(philosophy);
    selection.Deselect();
    EXPECT_EQ(all(), "!,!,,+");
}

TEST_F(BuildingTest, TheCameraStaysNearASelectedBuildingWhicheverWayThatIsTurned)
{
    game->Start();
    game->Wait(1);
    game->Get<CameraService>().SetZoomFactor(0); // from farther off it keeps nearer to the middle of the campus
    auto& camera = game->Get<CameraBounds3d>();
    // Sends the camera to the target, gives it time to settle, and returns the point that the
    // middle of the view looks at.
    const auto reach = [&](vec3 target) {
        camera.MoveCamera(target, 0.1f);
        game->Wait(1);
        return camera.GetProjectedViewportPoint(vec2(0.5f));
    };
    for (const std::string id : {"T_FACULTY_PHILOSOPHY", "T_FACULTY_ARTS", "T_RECTORATE"})
    {
        // 28 to the side is well beyond the 11 allowed while the building is selected, but can be
        // reached before and after.
        const vec3 building = Zone(id).View()->transform.WorldPosition(), away = building + vec3(28, 0, 0);
        const vec3 before = reach(away);
        game->Get<ZoneSelectService>().Select(Zone(id));
        camera.RepositionCamera();
        EXPECT_EQ(camera.GetProjectedViewportPoint(vec2(0.5f)), before) << "it jumped";
        EXPECT_LT(glm::distance(reach(building), building), 1) << id;
        EXPECT_LT(glm::distance(reach(away), building), 11) << id;
        game->Get<ZoneSelectService>().Deselect();
        EXPECT_LT(glm::distance(reach(away), away), 1) << id;
    }
}

TEST_F(BuildingTest, APreviewLeavesThePlotUnbuiltAndNeverHidesWhatWasBuiltMeanwhile)
{
    game->Start();
    TavrinZoneController& library = Zone("T_LIBRARY");
    // Level and material of the model in one text. A built zone with no special material gives
    // just the level, as in "1".
    const auto look = [&] {
        const ModelRenderer& model = library.View()->LevelInstance()->Get<ModelRenderer>();
        return std::to_string(model.level) + model.Material();
    };

    library.View()->ShowPlaceholder();
    // Showing the current level, which is 0 here, must not wipe out the preview.
    library.ShowViewCurrentLevel();
    EXPECT_EQ(look(), "1Placeholder");
    EXPECT_FALSE(library.Slots().HasSlot(FreeSlotOf(eSlotType::Use)));
    Raise("T_LIBRARY");
    EXPECT_EQ(look(), "1Highlight");
    // The preview is closed only after the library was built, and this must leave the real level 1
    // standing.
    library.View()->HidePlaceholder();
    EXPECT_EQ(look(), "1");
}

TEST_F(BuildingTest, TheChosenRectorStandsAtTheRectorateAlsoAfterItGrewAndAfterARestart)
{
    game->Start();
    EXPECT_TRUE(Figures(Outfit::Rector).empty());
    // Sets each index in turn, from 0 up to the count itself. The last one stays: it is 6, as the
    // restart shows.
    for (int index = 0; index <= game->Get<RectorService>().TotalRectorsCount(); ++index)
        game->Get<RectorService>().SetRector(index);
    // The rectorate changes its model here; the rector must neither get lost with the old one nor
    // stand there twice.
    Raise("T_RECTORATE");
    EXPECT_EQ(Figures(Outfit::Rector).size(), 1u);

    Restart();
    EXPECT_EQ(game->Get<RectorService>().RectorIndex(), 6);
    EXPECT_TRUE(Zone("T_RECTORATE").View()->object.FindNamed("worker_rector_06"));
}
} // namespace
} // namespace Quendel
