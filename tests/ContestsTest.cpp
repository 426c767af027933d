// The player sends graduates to contests, and collects their prizes.

#include "TestContests.h"

#include "campus/competitions/CompetitionService.h"
#include "engine/canvas/Slider.h"
#include "screens/competitions/CompetitionWidgets.h"
#include "screens/students/StudentWidgets.h"

namespace Quendel
{
namespace
{
using testing::HasSubstr;

// Shorthands for the tests below. Widgets are looked up anew on each call, so an index means the
// order on the screen at that moment.
struct ContestsTest : TestContests
{
    // Graduates and contests have to be added before this call, which starts the game on them.
    void Open()
    {
        Start();
        Tap("CompetitionButton");
    }
    void Tap(std::string_view name) { game->Tap(name); }
    // Within the fixture this name hides the widget type, so Read has to spell out Quendel::Text.
    std::string Text(std::string_view name) { return game->player.TextOf(name); }
    bool Shows(std::string_view name) { return game->player.Find(name); }

    template <class Widget>
    std::vector<Widget*> All(std::string_view below)
    {
        return game->player.Get(below).FindAll<Widget>();
    }
    // After a claim the same index can mean another contest. An index beyond the last card throws
    // instead of reading past the end.
    CompetitionWidget& Card(size_t index) { return *All<CompetitionWidget>("CompetitionsMenu").at(index); }
    static std::string Read(Component& widget, std::string_view part)
    {
        // The search stays inside one widget, because each card has parts of the same names.
        return widget.object.FindNamed(part, Which::All)->Get<Quendel::Text>().PlainText();
    }
    /// The value in the chosen subject, of each graduate's card there.
    std::string Values(std::string_view below)
    {
        // The order is that of the cards on the screen, so a comparison checks the sorting too.
        // Without cards the result is empty.
        std::vector<std::string> values;
        for (StudentShortInfoWidget* card : All<StudentShortInfoWidget>(below))
            values.push_back(Read(*card, "AcademicStatValue"));
        return Join(values, " ");
    }
    /// For the last free place.
    void Choose(size_t graduate)
    {
        // The index counts those offered now. Whoever already has a place is not among them, so
        // calling this twice with 0 places two different graduates.
        Tap("UnassignedGraduateSlotWidget");
        game->Tap(*All<StudentShortInfoWidget>("StatGroup").at(graduate));
    }
    bool CanTakePart() { return game->CanTap("ParticipateButton"); }
};

// Bob's 150 in science stays below the high score of 180, so he comes second and wins 1,200. Ada's
// 200 is in arts and does not help her here: by science, Bob is offered first.
TEST_F(ContestsTest, EnterPayCloseComeBackAndCollectOnce)
{
    AddGraduate("ada", 90, 200);
    AddGraduate("bob", 150);
    AddOpen(30).highScore = 180;
    Open();
    game->Tap(Card(0));
    EXPECT_EQ(Text("CompetitionAssignPeopleMenu/TitleLabel"), "Science contest");
    EXPECT_EQ(Text("AvailableMoneyLabel"), "5,000");
    EXPECT_FALSE(Shows("MoneyLabel"));
    EXPECT_FALSE(CanTakePart());
    game->Look("contests-entry");
    Choose(0);
    game->Look("contests-entry-filled");
    game->player.Tap("ParticipateButton");
    Tap("ParticipateButton"); // the second half of a double tap
    // The entry costs 1,000 of the 5,000; a second payment would leave 3,000.
    EXPECT_EQ(Text("MoneyLabel"), "4,000");
    EXPECT_EQ(Roll(), "ada bob*");
    EXPECT_EQ(Read(Card(0), "StateLabel"), "Running");
    // A running contest has neither an entry nor a result to open, so the list stays.
    game->Tap(Card(0));
    EXPECT_TRUE(Shows("CompetitionsMenu"));

    // The contest lasts 30 and the absence 40, so it ends while the game is closed.
    Restart(40);
    EXPECT_EQ(Text("CompetitionButton/Notification"), "1");
    game->Look("contests-hud");
    Tap("CompetitionButton");
    game->Tap(Card(0));
    game->Back(); // the prize waits
    game->Tap(Card(0));
    EXPECT_EQ(Text("PrizeDesc"), "Your campus took second place.");
    EXPECT_EQ(Text("ClaimButton"), "Claim");
    game->Look("contests-result");
    // Measured right before the claim, so that only the prize can make the difference. Paid twice,
    // it would be 2,400.
    const double before = game->Money();
    game->player.Tap("ClaimButton");
    Tap("ClaimButton");
    EXPECT_NEAR(game->Money(), before + 1200, 0.01);
    EXPECT_TRUE(Shows("NoCompetitionsNotification"));
    EXPECT_FALSE(Shows("CompetitionButton/Notification"));
    game->Look("contests-empty");

    Restart(1);
    EXPECT_NEAR(game->Money(), before + 1200, 0.01);
    EXPECT_EQ(Roll(), "ada bob");
    EXPECT_THAT(System().Competitions(), testing::IsEmpty());
    EXPECT_EQ(Statistics().GetParticipatedCompetitions(), 1);
    // Second place counts as won.
    EXPECT_EQ(Statistics().GetCompetitionsWon(), 1);
    EXPECT_NEAR(Statistics().GetMoneyWonInCompetitions(), 1200, 0.01);
}

// Against a high score of 180, Ada's 200 wins and Bob's 10 does not. The second pass checks that
// an ordinary result has no picture, confetti or flying money.
TEST_F(ContestsTest, AFirstPlaceIsCelebratedAndItsPrizeFliesToThePurse)
{
    AddGraduate("ada", 200);
    AddGraduate("bob", 10);
    AddStarted(30, 1, {"ada"}).highScore = 180;
    AddStarted(30, 1, {"bob"}).highScore = 180;
    Start();
    game->Wait(2);
    for (const bool isWon : {true, false})
    {
        // The menu stays open after the first claim, so only the first pass opens it. Card 0 is
        // then Bob's contest.
        if (isWon)
            Tap("CompetitionButton");
        game->Tap(Card(0));
        EXPECT_EQ(Shows("CompetitionResultsMenu/Picture"), isWon);
        EXPECT_EQ(Shows("Confetti/Scrap"), isWon);
        game->Look(isWon ? "contests-won" : "contests-lost");
        game->Wait(2);
        game->player.Tap("ClaimButton");
        game->Wait(0.5);
        EXPECT_EQ(Shows("MoneyTrail/FlyingIcon"), isWon);
        game->Wait(2);
    }
}

TEST_F(ContestsTest, AKillUndoesNeitherTheEntryNorTheClaim)
{
    AddGraduate("ada", 200);
    AddOpen(30);
    Open();
    game->Tap(Card(0));
    Choose(0);
    Tap("ParticipateButton");
    // The kill comes right after the tap, so the fee, the mark on the graduate and the statistics
    // must have been kept by then. The contest of 30 is over after 40.
    KillAndStart(40);
    ASSERT_EQ(Roll(), "ada*");
    EXPECT_EQ(game->Money(), 4000);
    EXPECT_EQ(Statistics().GetParticipatedCompetitions(), 1);

    Tap("CompetitionButton");
    game->Tap(Card(0));
    game->player.Tap("ClaimButton");
    KillAndStart(1);
    EXPECT_EQ(Roll(), "ada");
    // The 4,000 left after the fee and the first prize of 2,000, which the kill neither takes back
    // nor pays again.
    EXPECT_EQ(game->Money(), 6000);
    EXPECT_EQ(Statistics().GetCompetitionsWon(), 1);
    EXPECT_THAT(System().Competitions(), testing::IsEmpty());
}

// Plays towards both faculties from a save that has no contests yet: graduates open the first,
// entries the second.
TEST_F(ContestsTest, AYearsGraduatesAndTwoEntriesOpenArtsAndEngineering)
{
    save.WithMoney(400'000).WithLevel("T_FACULTY_ARTS", 0).WithLevel("T_FACULTY_ENGINEERING", 0);
    save.City().peoplePersistentModel.studentPersistentModels.resize(8);
    for (auto& student : save.City().peoplePersistentModel.studentPersistentModels)
        student.CompletedAcademicYears = 2;
    // Too few for the arts faculty. The eight students above, who graduate during the test, make
    // the difference.
    save.statistics.intValues["GRADUATED_STUDENTS"] = 142;
    save.City().calendarPersistentModel.CurrentDay = 1;
    save.gameTime = 2330;
    save.competitions.reset();
    Start();
    // Tries to build the faculty and tells whether work began. The zone decides that, not the
    // menu, which is closed if it is still open. A building that was begun is finished at once, so
    // it is not under way in later steps.
    const auto builds = [&](const char* faculty) {
        game->LookAt(faculty);
        game->TapBuilding(faculty);
        if (!Shows("RequirementsLabel"))
            Tap("BuildButton");
        if (Shows("BuildMenu"))
            game->Back();
        const bool started = game->Zone(faculty).IsBuilding();
        if (started)
            game->Zone(faculty).Build().FinishBuildingProcess();
        return started;
    };
    EXPECT_FALSE(builds("T_FACULTY_ARTS"));
    // The rest needs this button, so the test stops here if it never appears.
    ASSERT_TRUE(game->PlayUntil([&] { return Shows("CompetitionButton"); }));
    game->Wait(1);
    EXPECT_EQ(Text("GraduatedValue"), "8");
    EXPECT_TRUE(builds("T_FACULTY_ARTS"));

    for (const size_t card : {0, 1})
    {
        // Checked with no entry and again with one: both are too few.
        EXPECT_FALSE(builds("T_FACULTY_ENGINEERING"));
        Tap("CompetitionButton");
        if (card > 0)
            game->player.Drag("Carousel", vec2(-game->screen.size.x * 0.6f, 0));
        game->Wait(0.6);
        game->Look("contests-drawn");
        game->Tap(Card(card));
        // Drawn contests may differ in their number of places, so graduates are added until none
        // is free.
        while (Shows("UnassignedGraduateSlotWidget"))
            Choose(0);
        Tap("ParticipateButton");
        game->Back();
    }
    // Two entries suffice; no prize has been claimed in this test.
    EXPECT_TRUE(builds("T_FACULTY_ENGINEERING"));
}

TEST_F(ContestsTest, NoWayOutOfTheEntryBindsAnybody)
{
    AddGraduate("ada", 100);
    AddOpen(180);
    Open();
    // Each way is used twice per round: the first closes the choice of graduates, the second the
    // entry itself.
    const std::function<void()> waysOut[] = {
        [&] { Tap("CompetitionAssignPeopleMenu/CancelButton"); },
        [&] { Tap("CloseButton"); },
        [&] { game->Back(); },
        [&] {
            game->player.Tap(vec2(game->screen.size.x / 2, game->screen.size.y - 5));
            game->Wait(0.6);
        },
    };
    for (const auto& leave : waysOut)
    {
        game->Tap(Card(0));
        EXPECT_FALSE(CanTakePart()); // the last choice is forgotten
        Choose(0);
        Tap("Slots/BoardButton");
        leave(); // first only the choice
        EXPECT_TRUE(CanTakePart());
        // While the entry is open its contest must not be deleted. The second step out has to lift
        // this again, or the contest would stay protected.
        EXPECT_TRUE(System().Competitions().front()->PreventDelete);
        leave();
        EXPECT_TRUE(Shows("CompetitionsMenu") && Shows("MoneyLabel"));
        EXPECT_FALSE(System().Competitions().front()->PreventDelete);
        EXPECT_EQ(Roll(), "ada");
    }

    game->Tap(Card(0));
    Choose(0);
    // Leaves 999, one less than the entry costs.
    EXPECT_TRUE(game->Get<CurrencyService>().SpendMoney(game->Money() - 999, "", eCurrencyConcept::Unknown));
    // Calling the handler directly skips the button's own state, so the entry must check the purse
    // itself and leave Ada free.
    game->player.Get("ParticipateButton").Get<Button>().onClick(); // before the button has heard of it
    game->Wait(0.6);
    EXPECT_EQ(Text("AvailableMoneyLabel"), "999");
    EXPECT_FALSE(CanTakePart());
    EXPECT_EQ(Roll(), "ada");
    Restart(1);
    EXPECT_EQ(Roll(), "ada");
    EXPECT_EQ(Statistics().GetParticipatedCompetitions(), 0);
}

// The two numbers of a graduate are science and arts; techs is 0 for all of them. Places are
// filled from the last subject to the first: arts, science, techs.
TEST_F(ContestsTest, EachPlaceTakesAnotherFreeGraduateAndAYearsEndEmptiesThem)
{
    AddGraduate("busy", 500, 500);
    AddGraduate("ada", 90, 10);
    AddGraduate("bob", 80, 20);
    AddGraduate("cy", 70, 30);
    AddGraduate("di", 60, 40);
    AddOpen(180, {"Techs", "Science", "Arts"});
    AddStarted(600, 500, {"busy"});
    Open();
    game->Look("contests-mixed");
    game->Tap(Card(0));
    Tap("UnassignedGraduateSlotWidget");
    // Sorted by arts, best first. Busy would lead with 500 but is at another contest.
    EXPECT_EQ(Values("StatGroup"), "40 30 20 10");
    game->Look("contests-choosing");
    game->Tap(*All<StudentShortInfoWidget>("StatGroup").at(1));
    Choose(0);
    // Cy has arts with 30 and Ada science with 90. Techs is still free, so the entry cannot be
    // sent.
    EXPECT_EQ(Values("Slots"), "90 30");
    EXPECT_FALSE(CanTakePart());
    game->Look("contests-entry-mixed");

    Tap("Slots/BoardButton");
    // The filled arts place is opened again: Di and Bob are offered, while Ada and Cy hold places.
    EXPECT_EQ(Values("StatGroup"), "40 20");
    game->Tap(*All<StudentShortInfoWidget>("StatGroup").at(0));
    Choose(1); // who was just replaced
    EXPECT_EQ(Values("Slots"), "0 90 40");
    EXPECT_TRUE(CanTakePart());

    // The graduates vanish while the entry is open, so the places must let go of them.
    Graduates().RemoveAllGraduates();
    EXPECT_EQ(Values("Slots"), "");
    EXPECT_FALSE(CanTakePart());
    Tap("UnassignedGraduateSlotWidget");
    EXPECT_TRUE(Shows("NoGraduatesNotification"));
    game->Look("contests-nobody-free");
}

TEST_F(ContestsTest, AFilledPlaceOffersThoseWhoAreFreeNow)
{
    AddGraduate("ada", 100);
    AddGraduate("bob", 90);
    AddOpen(180);
    Open();
    game->Tap(Card(0));
    Choose(0);
    // Each pass swaps the one placed with the one free, so the second pass finds the two reversed.
    // Whoever was replaced must be on offer again at once.
    for (const auto& [placed, free] : {std::pair("100", "90"), {"90", "100"}})
    {
        EXPECT_EQ(Values("Slots"), placed);
        Tap("Slots/BoardButton");
        EXPECT_EQ(Values("StatGroup"), free);
        game->Tap(*All<StudentShortInfoWidget>("StatGroup").front());
    }
}

TEST_F(ContestsTest, AResultIsOneTapAwayFromEitherTab)
{
    AddGraduate("ada", 100);
    AddOpen(30);
    AddOpen(60);
    AddStarted(600, 3, {"ada"});
    Open();
    // The contest still has 3 to run, so there is no result yet; the wait below lets it end.
    EXPECT_FALSE(Shows("ResultButton"));
    Tap("GraduatesTabButton");
    game->Wait(3);
    game->Look("contests-result-waits");
    Tap("ResultButton");
    EXPECT_EQ(Values("CompetitionResultsMenu"), "100");
    game->Back(); // it goes on waiting
    Tap("CompetitionsTabButton");
    game->Look("contests-result-waits-there");
    Tap("ResultButton");
    Tap("ClaimButton");
    EXPECT_TRUE(Shows("CompetitionsMenu") && !Shows("ResultButton"));
}

TEST_F(ContestsTest, SubjectsAddedDuringTheEntryGetFreePlaces)
{
    AddGraduate("ada", 100);
    AddGraduate("bob", 90);
    AddOpen(180);
    Open();
    game->Tap(Card(0));
    // As a shortcut of the overlay may.
    System().Competitions().front()->Model().mainStats.assign(3, eStatType::Science);
    // The entry was opened with one place. The second choice succeeds only if the new subjects
    // have brought places with them; the third place stays free.
    Choose(0);
    Choose(0);
    EXPECT_EQ(Values("Slots"), "100 90");
}

TEST_F(ContestsTest, CardsFollowTheClockWhileThePlayerWatches)
{
    AddGraduate("ada", 100);
    // The difficulties sit at the edges of the labels: 1.1 is still high, and 1.1001 is already
    // very high.
    AddOpen(900, {"Sports"}).difficulty = 1.1f;
    AddStarted(100, 8, {"ada"}).difficulty = 0.8f;
    AddOpen(480, {"Arts", "Techs"}).difficulty = 1.1001f;
    Open();
    const auto summary = [&](size_t index) {
        return Read(Card(index), "CompetitionTitle") + ", " + Read(Card(index), "CompetitorsLabel") + ", " +
            Read(Card(index), "DifficultyLabel");
    };
    // The running contest comes first. The open ones follow with 480 before 900, although they
    // were added the other way round.
    EXPECT_EQ(summary(0), "Science contest, Graduates: 1, Difficulty: low");
    EXPECT_EQ(summary(1), "Mixed contest, Graduates: 2, Difficulty: very high");
    EXPECT_EQ(summary(2), "Sport contest, Graduates: 1, Difficulty: high");
    // Of 100, 92 had passed at the start, and opening the menu takes a little more.
    EXPECT_NEAR(Card(0).object.FindBelow<Bar>()->Value(), 0.95, 0.03);
    // The last digit is left open, because the clock goes on while the test runs.
    EXPECT_THAT(Text("RefreshCompetitionsLabel"), HasSubstr("New contests in 9m 5"));
    // Two contests are open to enter. Once a result waits, the number counts results instead, so
    // it drops to 1 below.
    EXPECT_EQ(Text("CompetitionButton/Notification"), "2");
    game->Look("contests-running");

    game->Wait(9);
    EXPECT_EQ(Read(Card(0), "StateLabel"), "Finished");
    // The card in the middle is enlarged to 1.1 and one beside it shrinks to 0.9, so the scale
    // tells where the carousel stands.
    EXPECT_FLOAT_EQ(Card(0).transform.Scale().x, 1.1f);
    EXPECT_EQ(Text("CompetitionButton/Notification"), "1");
    game->Look("contests-finished");
    game->player.Drag("Carousel", vec2(-game->screen.size.x * 0.6f, 0));
    game->Wait(0.6);
    EXPECT_FLOAT_EQ(Card(0).transform.Scale().x, 0.9f);
    EXPECT_FLOAT_EQ(Card(1).transform.Scale().x, 1.1f);
    game->Look("contests-second");
    game->Tap(Card(1));
    game->Back();
    EXPECT_FLOAT_EQ(Card(1).transform.Scale().x, 1.1f); // back where the player was

    // Makes new contests long overdue. There are three cards afterwards, as before, but the last
    // no longer offers the 2,000 of the contests added here.
    game->Get<CompetitionService>().LastGenerationTimestamp = 0;
    game->Wait(1.5);
    EXPECT_EQ(All<CompetitionWidget>("CompetitionsMenu").size(), 3);
    EXPECT_NE(Read(Card(2), "RewardLabel"), "+2,000");
}

TEST_F(ContestsTest, OnlyTheBestOfATeamIsPaidAndAResultWithoutAPrizeCountsToo)
{
    AddGraduate("ada", 10);
    // Bob leaves the roll once his contest is claimed, whereas Ada and Cy stay and are free again.
    AddGraduate("bob", 200).removeWhenLeavesCompetition = true;
    AddGraduate("cy", 170);
    AddGraduate("di", 10);
    AddStarted(100, -10, {"ada", "bob", "cy"}).prize = 1e9;
    AddStarted(500, -10, {"di"}).highScore = 200;
    Open();
    game->Tap(Card(0));
    EXPECT_EQ(Values("CompetitionResultsMenu"), "10 200 170");
    EXPECT_EQ(Text("CompetitionResultsMenu/PrizeLabel"), "First prize");
    // With 5,000 in the purse, room for 845,000 means a limit of 850,000.
    EXPECT_EQ(Text("CompetitionResultsMenu/VaultNote"), "Only 845,000 fits in the vault. The rest would be lost.");
    game->Look("contests-result-team");
    Tap("ClaimButton");
    EXPECT_EQ(game->Money(), game->Get<CurrencyService>().MaxCurrency());
    EXPECT_EQ(Roll(), "ada cy di*");

    // The first result is gone, so this is Di's contest. Her 10 against 200 earns nothing, and the
    // button says OK instead of Claim.
    game->Tap(Card(0));
    EXPECT_EQ(Values("CompetitionResultsMenu"), "10");
    EXPECT_FALSE(Shows("VaultNote"));
    EXPECT_THAT(Text("CompetitionResultsMenu"), HasSubstr("a lovely day out. Prize 0 OK"));
    game->Look("contests-result-none");
    Tap("ClaimButton");
    EXPECT_EQ(Statistics().GetCompetitionsWon(), 2);
    // The statistics record the whole prize, not just the part that fitted into the vault.
    EXPECT_EQ(Statistics().GetMoneyWonInCompetitions(), 1e9);
}

TEST_F(ContestsTest, TheGraduatesTabShowsTheBestNineAndEachOnesSheet)
{
    // Science rises by 10 with each graduate while arts falls by 1, so the two filters order them
    // in opposite ways.
    for (int i = 1; i <= 12; ++i)
        AddGraduate(std::to_string(i), 10 * i, 200 - i);
    AddStarted(600, 500, {"1"});
    Open();
    Tap("GraduatesTabButton");
    // The sum of both subjects is 200 + 9i, so the twelfth leads and the fourth is the ninth
    // shown. Their best is arts: 188 up to 196.
    EXPECT_EQ(Values("CompetitionsMenu"), "188 189 190 191 192 193 194 195 196"); // by average, each in its best
    Tap("Filter_science");
    EXPECT_EQ(Values("CompetitionsMenu"), "120 110 100 90 80 70 60 50 40");
    Tap("Filter_arts");
    game->Look("contests-graduates");
    // By arts the first card is graduate 1, with 199. Being at a contest does not take anyone off
    // this tab.
    game->Tap(*All<StudentShortInfoWidget>("CompetitionsMenu").front());
    EXPECT_EQ(Text("StudentFullInfoWidget/ScienceLabel"), "10");
    EXPECT_EQ(Text("AvailabilityText"), "At a contest");
    game->Look("contests-graduate");
    game->Back();
    EXPECT_TRUE(Shows("CompetitionsMenu") && !Shows("StudentFullInfoWidget"));

    game->Back();
    Tap("CompetitionButton"); // the same tab and filter again
    EXPECT_EQ(Values("CompetitionsMenu"), "199 198 197 196 195 194 193 192 191");
    // Removed while the tab is open, so the list has to follow. The contest of graduate 1 goes on
    // running without its graduate.
    for (int i = 1; i <= 12; ++i)
        Graduates().Remove(std::to_string(i));
    EXPECT_TRUE(Shows("NoGraduatesNotification"));
    game->Look("contests-no-graduates");
    Tap("CompetitionsTabButton");
    EXPECT_EQ(Read(Card(0), "StateLabel"), "Running");
}
} // namespace
} // namespace Quendel
