// When a lesson starts and what it hears of the game, and what the game holds back meanwhile.

#include "TestGame.h"

#include "campus/energy/Energy.h"
#include "campus/money/VideoProfits.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentSystem.h"
#include "campus/tutorial/InputService.h"
#include "campus/tutorial/TavrinTutorialsHelper.h"
#include "campus/tutorial/TutorialsService.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/Rector.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "core-runtime/time/TimeService.h"
#include "screens/energy/EnergyMenu.h"
#include "screens/schedule/ScheduleMenu.h"
#include "screens/zone/GenericZoneMenu.h"
#include "screens/zone/ZoneMenuWidgets.h"
#include "server-client/UserModel.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
namespace
{
using enum eTavrinTutorial;

/// What the lessons in these tests may hear. Each has a state named after the last that it heard.
constexpr const char* events[] = {"UI/OPEN/ENERGYMENU", "UI/CLOSE/ENERGYMENU", "UI/OPEN/BUILDMENU",
    "UI/OPEN/GENERICZONEMENU", "UI/SUBZONE_SELECTED/T_CLASSROOM_THEORY_PHILOSOPHY_1_BOARD",
    "UI/ZONE_MENU_SWITCH/TEACHER", "ZONE_BUILD_START/T_GYM", "ZONE_BUILT/T_GYM", "WORKER/HIRED",
    "OPEN_SCHEDULE_EDITOR_SUBMENU", "GRADUATE_SLOT_SELECTED", "GRADUATE_SELECTED"};

/// A game whose lessons have two steps, and only listen until the test ends them.
struct Class : TestGame
{
    // The lessons are planned before Start, so that the starting game already finds their settings
    // and graphs. A test that names none here plans them later with Plan or PlanNow.
    Class(const TestFolder& profile, const std::vector<eTavrinTutorial>& lessons = {}) : TestGame(profile)
    {
        clock.frame = 0.1;
        Plan(lessons);
    }

    // Adds to the lessons already in the settings and writes a graph file for each new one. The
    // order of the list matters: of two lessons that are due, the earlier one starts.
    void Plan(const std::vector<eTavrinTutorial>& lessons)
    {
        // The transitions stand outside the states, so an event is followed from whichever state
        // the graph is in. After UI/OPEN/ENERGYMENU the state has that very name, and until
        // something is heard it is Start.
        std::string graph = R"(<Graph id="Lesson" start="Start"><State id="Start"/>)";
        // These variables are declared without a value, and no transition below reads them.
        for (const std::string text : {"RECTORATE_ID", "RECTORATE_VISUAL", "FACULTY_NAME", "ENERGY_HEADER_BUTTON",
                 "FACULTY_ID", "FACULTY_TUTORIAL_COLLIDER", "FIRST_CLASSROOM_ID", "FIRST_CLASSROOM_VISUAL",
                 "TEACHERS_BUTTON", "MAKE_OFFER_BUTTON", "TEACHER_TAB", "ASSIGN_BUTTON", "ASSIGN_BUTTON_2",
                 "COMPETITION_BUTTON", "COMPETITION_WIDGET", "GRADUATE_SLOT_WIDGET", "GRADUATE_WIDGET",
                 "PARTICIPATE_BUTTON", "CLOSE_BUTTON", "COMPETITIONS_TAB_BUTTON"})
            graph += "<String name=\"" + text + "\"/>";
        graph += R"(<Bool name="TEACHER_ALREADY_HIRED"/><Bool name="TEACHER_ALREADY_ASSIGNED"/>)";
        graph += R"(<Int name="COMPETITION_MONEY"/>)";
        for (const std::string event : events)
            graph += "<On event=\"" + event + "\" to=\"" + event + "\"/><State id=\"" + event + "\"/>";
        for (const eTavrinTutorial lesson : lessons)
        {
            // The 2 is the number of steps: completing step 1 leaves the lesson unfinished,
            // completing step 2 ends it.
            services.Get<Settings>().Get<TutorialSettings>().tutorials.push_back({lesson, 2});
            // The text is the same for every lesson and only the file name differs. The closing
            // tag is added here, so the shared text stays open.
            files.Write("graphs/tutorial/" + std::string(NameOf(lesson)) + ".xml", graph + "</Graph>");
        }
    }
    /// Plans only this one. The start of the game would have begun whatever is due.
    void PlanNow(eTavrinTutorial lesson)
    {
        // The list is exchanged between Dispose and Initialize, so the service is set up again
        // knowing one lesson. A lesson still running from an earlier round goes too, which lets
        // the tests call this repeatedly on one game and then expect nothing to run.
        Get<TutorialsService>().Dispose();
        services.Get<Settings>().Get<TutorialSettings>().tutorials.clear();
        Plan({lesson});
        Get<TutorialsService>().Initialize(Get<GameSystem>().object);
    }

    /// The money that VAULT_FULL waits for is 501 coins away, and the research of SCHEDULE less than five seconds.
    void StartBeforeLaterLessons()
    {
        // VAULT_FULL is not yet due at 7500, and 7000 + 501 = 7501 is the first amount above it.
        TestSave save = TestSave("grown").WithMoney(7000);
        // The grown save counts lessons as completed, SCHEDULE among them, and those would not
        // start by themselves again.
        save.tutorial = {};
        // The wait below uses 1.5 of these 5 seconds, so about 3.5 are left when a test begins,
        // and waiting 5 more is sure to reach the end of the research.
        save.City().investigations.InvestigationSaveModels = {
            {.Id = "I_EDITOR_SCHEDULE", .TimeFinishLevelUp = static_cast<int>(clock.unixTime) + 5, .IsLeveling = true}};
        Start(save);
        Wait(1.5);
    }

    // Gives an empty string when no lesson runs.
    std::string Running() { return Get<UserModel>().currentTutorialId; }
    void CompleteStep(eTavrinTutorial lesson, int step)
    {
        Get<TavrinTutorialProgressService>().CompleteStep(NameOf(lesson), step);
    }
    // Ends the lesson at once, whatever step it has reached, while CompleteStep goes through the
    // saved progress.
    void Finish(eTavrinTutorial lesson) { Get<TutorialsService>().FinishTutorial(NameOf(lesson)); }
    std::string LastHeard()
    {
        // The running lesson is an object under the game's own, named after the lesson, and its
        // graph is on it. Call this only while a lesson runs, as the object found is used without
        // a check.
        return std::string(Get<GameSystem>().object.FindNamed(Running())->Get<Fsm>().StateName());
    }
    size_t StudentsAfterTheYear()
    {
        // Raises the end of the year by hand, so no days need to be played. The result is the
        // number of students present afterwards, not just of those who have come.
        Get<CalendarService>().onAcademicYearFinish();
        return Get<StudentSystem>().Students().size();
    }
};
} // namespace

TEST(TutorialStartsTest, LessonsComeOneByOneAndAKilledGameGoesOnWhereItWas)
{
    TestFolder profile;
    const std::vector lessons{INTRO, NAME_CAMPUS, SCHEDULE};
    {
        // This block and the next end without Quit, so the following game has only what was stored
        // along the way.
        Class game(profile, lessons);
        game.Start();
        game.Wait(1);
        EXPECT_EQ(game.Running(), "INTRO");
        EXPECT_TRUE(game.Get<UserModel>().IsTutorialRunning());
        // The first of two steps, so the next game has to begin INTRO again.
        game.CompleteStep(INTRO, 1);
        game.Wait(0.2);
    }
    {
        Class game(profile, lessons);
        game.Start();
        game.Wait(1);
        EXPECT_EQ(game.Running(), "INTRO");
        // The last step completes INTRO, so the third game goes on to the next lesson in the list.
        game.CompleteStep(INTRO, 2);
        game.Wait(0.2);
    }
    Class game(profile, lessons);
    game.Start();
    game.Wait(1);
    EXPECT_EQ(game.Running(), "NAME_CAMPUS");
    game.Get<RectorService>().SetRector(0);
    game.Finish(NAME_CAMPUS);
    game.Wait(1);
    EXPECT_FALSE(game.Get<UserModel>().IsTutorialRunning());
    EXPECT_FALSE(game.Get<TavrinTutorialsHelper>().TryStartAnyTutorial()); // the research is missing
}

/// Those that could start now, if each were the only one.
std::string DueIn(TestGame& game)
{
    // Tries the lessons one at a time as the whole list, since otherwise an earlier one that is
    // due would hide those after it. The names come back in the order of the enum, with spaces
    // between them.
    std::string due;
    auto& lessons = game.Get<TutorialsService>();
    for (int i = 0; i < std::ssize(Names(INTRO)); ++i)
    {
        // The index is cast to the lesson, which relies on the enum's values running from 0
        // without gaps.
        const TutorialSetting setting{static_cast<eTavrinTutorial>(i), 2};
        const std::string_view lesson = NameOf(setting.id);
        game.services.Get<Settings>().Get<TutorialSettings>().tutorials = {setting};
        lessons.Initialize(game.Get<GameSystem>().object);
        // This only asks which lesson would start and starts none, so the campus can be asked
        // again after a change.
        if (lessons.FindTutorialToStart() == lesson)
            due += (due.empty() ? "" : " ") + std::string(lesson);
        lessons.Dispose();
    }
    return due;
}

TEST(TutorialStartsTest, EachLessonHasItsMoment)
{
    TestFolder fresh, grown;
    TestGame newCampus(fresh);
    newCampus.Start();
    newCampus.Wait(1);
    EXPECT_EQ(DueIn(newCampus), "INTRO BUILD_CLASS HIRE_TEACHER NAME_CAMPUS");

    TestSave save = TestSave("grown").WithMoney(7501);
    save.tutorial = {};
    TestGame campus(grown);
    // The save is filled in after the game is made, because it takes the time from that game's
    // clock.
    save.competitions = {
        {{0, 0, 180, "local", {"Science"}, 1000, 2000, 0.5f, 0, 2, {}, 0}}, static_cast<int>(campus.clock.unixTime)};
    campus.Start(save);
    campus.Wait(1);
    EXPECT_EQ(DueIn(campus), "NAME_CAMPUS STAT_LIMIT VAULT_FULL GRADUATE ENERGY LIBRARY");
    // Leaves exactly 7500, whatever was earned during the wait: from 7501 it spends 1. That is the
    // highest amount at which VAULT_FULL is not due, and the other lessons must stay as they were.
    EXPECT_TRUE(campus.Get<CurrencyService>().SpendMoney(campus.Money() - 7500, "", eCurrencyConcept::Hack));
    EXPECT_EQ(DueIn(campus), "NAME_CAMPUS STAT_LIMIT GRADUATE ENERGY LIBRARY");
}

TEST(TutorialStartsTest, ALessonHearsWhatThePlayerDoes)
{
    TestFolder profile;
    Class game(profile, {NAME_CAMPUS});
    TestSave save("grown");
    save.tutorial = {};
    save.City().investigations.InvestigationSaveModels = {{.Id = "I_EDITOR_SCHEDULE", .Level = 1}};
    game.Start(save);
    game.Wait(1);

    game.Get<EnergyMenuController>().ShowMenu();
    game.Wait(1);
    // Only the last event can be read back, so each check has to follow its action directly.
    EXPECT_EQ(game.LastHeard(), "UI/OPEN/ENERGYMENU");
    game.Back();
    EXPECT_EQ(game.LastHeard(), "UI/CLOSE/ENERGYMENU");
    game.Get<ScheduleMenuController>().ShowMenu();
    game.Wait(1);
    game.Tap("EditorButton");
    EXPECT_EQ(game.LastHeard(), "OPEN_SCHEDULE_EDITOR_SUBMENU");
    // Once for the editor and once for the schedule beneath it, so that the next tap reaches the
    // campus.
    game.Back();
    game.Back();

    game.TapBuilding("T_FACULTY_PHILOSOPHY");
    EXPECT_EQ(game.LastHeard(), "UI/OPEN/BUILDMENU");
    game.TapFloorOf("T_CLASSROOM_THEORY_PHILOSOPHY_1");
    EXPECT_EQ(game.LastHeard(), "UI/OPEN/GENERICZONEMENU");
    game.Tap("TeacherTabulationButton");
    EXPECT_EQ(game.LastHeard(), "UI/ZONE_MENU_SWITCH/TEACHER");
    // Back to the tab with the tiles. This switch is not among the events listed above, so the
    // graph would not move for it.
    game.Tap("ClassRoomTabulationButton");
    game.Get<GenericZoneMenuController>().View().Tiles().SelectElement("T_CLASSROOM_THEORY_PHILOSOPHY_1_BOARD");
    EXPECT_EQ(game.LastHeard(), "UI/SUBZONE_SELECTED/T_CLASSROOM_THEORY_PHILOSOPHY_1_BOARD");

    // Starting and finishing the building are separate events. The job is ended by hand below, so
    // the test need not wait for it.
    game.Zone("T_GYM").Build().LevelUp();
    EXPECT_EQ(game.LastHeard(), "ZONE_BUILD_START/T_GYM");
    game.Zone("T_GYM").Build().FinishBuildingProcess();
    EXPECT_EQ(game.LastHeard(), "ZONE_BUILT/T_GYM");
    game.Get<WorkersSystem>().Hire(eWorkerType::Janitor);
    EXPECT_EQ(game.LastHeard(), "WORKER/HIRED");
}

TEST(TutorialStartsTest, LaterLessonsWaitForTheirOccasion)
{
    TestFolder profile;
    Class game(profile);
    game.StartBeforeLaterLessons();

    const auto openMenu = [&] {
        game.Get<EnergyMenuController>().ShowMenu();
        game.Wait(1);
    };
    // Here the closing is the occasion: with nothing open any more, the game looks for a lesson
    // that is due.
    const auto visitMenu = [&] {
        openMenu();
        game.Back();
    };
    const auto earn = [&] { game.Get<CurrencyService>().AddMoney(501, "", eCurrencyConcept::Hack); };
    // Leaves the menu open on purpose, so the lesson has to hold back although the money is there.
    const auto earnInMenu = [&] {
        openMenu();
        earn();
    };
    const auto build = [&] { game.Raise("T_GYM"); };
    const auto changeEnergy = [&] { game.Get<EnergyService>().LevelUp(); };
    const auto passDay = [&] {
        // Raises the event for a new day directly instead of playing through one.
        game.Get<TimeService>().onGameDayElapsed(0);
        game.Wait(5.5); // the caps fly first
    };
    const auto research = [&] { game.Wait(5); };
    // The cases share one game, so their order counts. Research comes first, because it ends once
    // and the long waits of later cases would use it up. Money in a menu comes last, because its
    // menu stays open. Where a lesson does not start, it may still be due: NAME_CAMPUS is due on a
    // grown campus all along, but a new building is not its occasion.
    const struct
    {
        const char* occasion;
        std::function<void()> happen;
        eTavrinTutorial lesson;
        bool starts;
    } cases[] = {{"research", research, SCHEDULE, true}, {"money", earn, VAULT_FULL, true},
        {"money", earn, LIBRARY, false}, {"a menu", visitMenu, LIBRARY, true}, {"a menu", visitMenu, STAT_LIMIT, true},
        {"a building", build, STAT_LIMIT, true}, {"a building", build, LIBRARY, true},
        {"a building", build, NAME_CAMPUS, false}, {"energy", changeEnergy, ENERGY, true},
        {"a day", passDay, LIBRARY, false}, {"a day", passDay, GRADUATE, true},
        {"money in a menu", earnInMenu, VAULT_FULL, false}};
    for (const auto& [occasion, happen, lesson, starts] : cases)
    {
        // The lesson is planned before the occasion, so that the service is already listening when
        // it comes.
        game.PlanNow(lesson);
        happen();
        EXPECT_EQ(game.Running(), starts ? NameOf(lesson) : "") << occasion;
    }
}

TEST(TutorialStartsTest, WhatComesDueWhileTheStoreAsksWaitsUntilNothingIsOpen)
{
    TestFolder profile;
    Class game(profile);
    game.StartBeforeLaterLessons();
    // The same occasions as in the test before, but now each falls while a purchase is waiting for
    // the store's answer.
    const std::pair<eTavrinTutorial, std::function<void()>> cases[] = {
        {SCHEDULE, [&] { game.Wait(5); }},
        {VAULT_FULL, [&] { game.Get<CurrencyService>().AddMoney(501, "", eCurrencyConcept::Hack); }},
        {STAT_LIMIT, [&] { game.Raise("T_GYM"); }},
        {LIBRARY, [&] { game.Raise("T_GYM"); }},
        {ENERGY, [&] { game.Get<EnergyService>().LevelUp(); }},
        {GRADUATE,
            [&] {
                game.Get<TimeService>().onGameDayElapsed(0);
                game.Wait(5.5);
            }},
    };
    for (const auto& [lesson, happen] : cases)
    {
        SCOPED_TRACE(NameOf(lesson));
        game.PlanNow(lesson);
        // The purchase is left unanswered while the occasion comes and passes.
        game.Tap("ShopButton");
        game.Tap("StarterPack/BuyButton");
        happen();
        game.Wait(0.5);
        EXPECT_EQ(game.Running(), "");
        game.Tap("StoreCancelButton");
        game.Wait(0.5);
        // The cancelled purchase leaves a popup on top of the shop. It takes two steps back to
        // have nothing open, and the lesson must not start after the first.
        EXPECT_EQ(game.OpenMenus(), "ShopMenu BinaryChoicePopup");
        game.Back();
        EXPECT_EQ(game.Running(), "");
        game.Back();
        // The occasion is long over by now, so it must have been remembered or looked for again
        // when the last menu closed.
        EXPECT_EQ(game.Running(), NameOf(lesson));
    }
}

TEST(TutorialStartsTest, ALessonWaitsForAMenuThatAnotherMakesRoomFor)
{
    TestSave save = TestSave("grown").WithMoney(7000);
    save.tutorial = {};
    TestFolder profile;
    Class game(profile);
    game.Start(save);
    game.Wait(1);
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"BoosterButton", "MultiplyMenu/ShopButton", "ShopMenu"},
        {"BuildAdviceButton", "GoButton", "InvestigationMenu InvestigationInfoPopup"},
    };
    // Each way from one menu to the next is tried twice: with the money coming just before the tap
    // that leads on, and just after it.
    for (const auto& [button, leadsOn, next] : cases)
        for (const bool isMoving : {false, true})
        {
            SCOPED_TRACE(testing::Message() << next << isMoving);
            game.PlanNow(VAULT_FULL);
            // Takes back what the round before has earned, for example 7501 - 7000 = 501, so that
            // the money below crosses the limit anew each time.
            EXPECT_TRUE(game.Get<CurrencyService>().SpendMoney(game.Money() - 7000, "", eCurrencyConcept::Hack));
            game.Tap(button);
            if (isMoving)
                game.player.Tap(leadsOn);
            game.Get<CurrencyService>().AddMoney(501, "", eCurrencyConcept::Hack);
            if (!isMoving)
                game.player.Tap(leadsOn);
            game.Wait(0.6);
            // For a moment between the two menus nothing may be open, and the lesson must not slip
            // in there.
            EXPECT_EQ(game.OpenMenus(), next);
            EXPECT_EQ(game.Running(), "");
            // One way ends with a single menu and the other with a popup over a menu, so the
            // number of steps back differs.
            while (!game.OpenMenus().empty())
                game.Back();
            EXPECT_EQ(game.Running(), "VAULT_FULL");
        }
}

TEST(TutorialStartsTest, ANewCampusGetsNobodyUntilALessonHasCalledTheFirst)
{
    TestFolder profile;
    {
        // This first game only leaves a saved campus behind, so that the next one has a time away
        // to make up for.
        TestGame game(profile);
        game.Start();
        game.Quit();
    }
    // HIRE_TEACHER stands first, so it is the one to start, although INTRO is due on a new campus
    // too.
    Class game(profile, {HIRE_TEACHER, INTRO});
    // A day lasts 360 seconds and a year two days, so 3600 seconds are ten days, or five years.
    game.clock.unixTime += 3600; // five years
    game.Start();
    game.CloseWelcome();
    game.Wait(1);
    EXPECT_EQ(game.Get<StudentSystem>().Students().size(), 0u);
    EXPECT_EQ(game.Running(), "HIRE_TEACHER");
    // Another lesson run to its end does not open the campus: the year after it still brings
    // nobody.
    game.Get<TutorialsService>().StartTutorial("INTRO");
    game.Finish(INTRO);
    EXPECT_EQ(game.StudentsAfterTheYear(), 0u);

    // The last step of HIRE_TEACHER is what lets the first students in.
    game.CompleteStep(HIRE_TEACHER, 2);
    const size_t first = game.StudentsAfterTheYear();
    EXPECT_GT(first, 0u);
    // Removes the students who have come, so that a count of 0 after the next year can only mean
    // that no new ones were added.
    game.Get<StudentSystem>().Dispose();
    game.Get<TutorialsService>().StartTutorial("INTRO");
    game.player.Tap(vec2(1));
    EXPECT_EQ(game.StudentsAfterTheYear(), 0u); // nobody comes while the player follows a lesson
    const auto& statistics = game.Get<TavrinStatisticsFacade>();
    // The year has moved on although nobody came: the first students now count for last year, and
    // this year stands at 0.
    EXPECT_EQ(statistics.GetEnrolledStudentsLastYear(), static_cast<int>(first));
    EXPECT_EQ(statistics.GetEnrolledStudentsThisYear(), 0);
}

TEST(TutorialStartsTest, TheHudAndTheWelcomeGiveWayToALessonThatRunsAlready)
{
    TestFolder profile;
    Class game(profile);
    TestSave save("grown");
    save.accounting = {.tavrinGrant = 100};
    // Imported before the clock is moved, so that the 600 seconds lie between the save and the
    // start and would normally bring up the welcome.
    ImportSave(game.services, save);
    game.clock.unixTime += 600;
    game.Plan({INTRO});
    // Stops as soon as the game is playing, which is early enough to begin a lesson before the
    // welcome. There is no game object at first, hence the check for it.
    ASSERT_TRUE(game.PlayUntil([&] { return game.application.Game() && game.application.Game()->IsPlaying(); }));
    game.Get<TutorialsService>().StartTutorial("INTRO");
    game.Start();
    game.Wait(2);
    EXPECT_FALSE(game.Get<TavrinUISystem>().MainMenu()->IsVisible());
    EXPECT_EQ(game.OpenMenus(), "");
    // The money is checked as well, since no menu was shown in which the player could have
    // collected it.
    EXPECT_GE(game.Money(), 254'000);
    game.Finish(INTRO);
    game.Wait(1);
    EXPECT_TRUE(game.Get<TavrinUISystem>().MainMenu()->IsVisible());
}

TEST(TutorialStartsTest, NothingThatHappensDuringTheStartBeginsALessonBeforeTheWelcome)
{
    for (const eTavrinTutorial lesson : {SCHEDULE, VAULT_FULL})
    {
        SCOPED_TRACE(NameOf(lesson));
        TestFolder profile;
        Class game(profile, {lesson});
        // 8000 is above the 7500 of VAULT_FULL, so that lesson is due from the beginning and any
        // income could set it off.
        TestSave save = TestSave("grown").WithMoney(8000);
        save.tutorial = {};
        save.accounting = {.tavrinGrant = 100};
        // Each lesson gets an occasion that falls into the start itself: at 1158 the full hour is
        // two minutes away, and the research ends 600 seconds into an absence of 7200.
        if (lesson == VAULT_FULL)
            save.gameTime = 1158; // the hour's money comes behind the splash screen
        else
            save.City().investigations.InvestigationSaveModels = {{.Id = "I_EDITOR_SCHEDULE",
                .TimeFinishLevelUp = static_cast<int>(game.clock.unixTime) + 600,
                .IsLeveling = true}};
        ImportSave(game.services, save);
        game.clock.unixTime += 7200; // twenty days
        game.Start();
        game.Wait(2);
        // The occasion has passed by now, and still the welcome must come first, with no lesson
        // under it.
        EXPECT_EQ(game.OpenMenus(), "WelcomeMenu");
        EXPECT_EQ(game.Running(), "");
        game.CloseWelcome();
        // Research that ended during the absence is reported in a menu of its own after the
        // welcome, and the lesson waits for that one too.
        if (lesson == SCHEDULE)
            game.Tap("CompletedOfflineMenu/AcceptButton");
        game.Wait(1);
        EXPECT_EQ(game.Running(), NameOf(lesson));
    }
}

TEST(TutorialStartsTest, ALessonWaitsUntilThePlayerHasReadAllThatCameWithTheWelcome)
{
    TestFolder profile;
    Class game(profile, {LIBRARY});
    TestSave save("grown");
    save.tutorial = {};
    // A building that is finished by the time the player returns puts a second menu behind the
    // welcome.
    save.City().zones["T_GYM"].buildJob = BuildJobSaveModel{.duration = 1e6, .speedLevel = 1};
    ImportSave(game.services, save);
    game.clock.unixTime += 600;
    game.Start();
    game.CloseWelcome();
    game.Wait(1);
    EXPECT_EQ(game.OpenMenus(), "CompletedOfflineMenu");
    // Closing the welcome is not enough, although LIBRARY is due and would start if nothing else
    // were open.
    EXPECT_EQ(game.Running(), "");
    game.Tap("CompletedOfflineMenu/AcceptButton");
    game.Wait(1);
    EXPECT_EQ(game.Running(), "LIBRARY");
}

TEST(TutorialStartsTest, LocksHoldTheClockAndTheHudAndGoWithTheLesson)
{
    TestFolder profile;
    Class game(profile, {INTRO});
    game.Start();
    game.Wait(1);
    auto& helper = game.Get<TavrinTutorialsHelper>();
    const auto isHudVisible = [&] { return game.Get<TavrinUISystem>().MainMenu()->IsVisible(); };
    const int time = game.Get<TimeService>().GameTime();
    auto& booster = game.Get<VideoProfitsService>();
    booster.Load({600});
    // Locked twice but released once further down, after which the clock must run: locks are not
    // counted.
    helper.EnableTutorialLock(eTutorialLock::TIME_FLOW);
    helper.EnableTutorialLock(eTutorialLock::TIME_FLOW);
    helper.EnableTutorialLock(eTutorialLock::MAIN_MENU);
    // A tap is needed for time to go on at all, so from here on it is the lock alone that holds
    // the clock.
    game.TapBuilding("T_FACULTY_PHILOSOPHY");
    game.Back();
    game.Wait(5);
    EXPECT_EQ(game.Get<TimeService>().GameTime(), time);
    // The wait alone would have brought 600 down to 595, so more than 598 shows that the booster
    // stood still with the clock.
    EXPECT_GT(booster.GetProfitsRemainingTime(), 598); // nothing went on before the first tap
    EXPECT_FALSE(isHudVisible());
    helper.DisableTutorialLock(eTutorialLock::TIME_FLOW);
    game.Wait(5);
    EXPECT_GT(game.Get<TimeService>().GameTime(), time);
    // Five seconds without the lock leave 595 at most.
    EXPECT_LT(booster.GetProfitsRemainingTime(), 596);

    // The lock on the main menu was not released by hand, so it is the end of the lesson that has
    // to lift it and bring back the HUD.
    game.Finish(INTRO);
    game.Wait(1);
    EXPECT_TRUE(isHudVisible());
    EXPECT_FALSE(helper.IsLockedByTutorial(eTutorialLock::MAIN_MENU));
}

TEST(TutorialStartsTest, ALessonThatLockedEverythingStartsAgainAfterAWhileAway)
{
    TestFolder profile;
    Class game(profile, {INTRO});
    game.Start();
    game.Wait(1);
    game.Get<InputService>().LockInput("Nothing");
    game.Get<TavrinTutorialsHelper>().EnableTutorialLock(eTutorialLock::TIME_FLOW);
    // The lesson is left in the middle with its locks still set, and the absence is long enough
    // for a welcome.
    game.PutAway(120);
    game.Start();
    game.CloseWelcome();
    game.Wait(1);
    EXPECT_EQ(game.Running(), "INTRO");
    // The graph used here sets no locks itself, so one found now would be left over from before
    // the absence.
    EXPECT_FALSE(game.Get<TavrinTutorialsHelper>().IsLockedByTutorial(eTutorialLock::TIME_FLOW));
}

TEST(TutorialStartsTest, TheScheduleRepeatsItsLessonAndNobodyIsAskedForAReviewMeanwhile)
{
    TestFolder profile;
    Class game(profile, {SCHEDULE});
    game.services.Get<Settings>().Get<GameSettings>().URL_GOOGLE_PLAY = "https://example.com";
    // Two faculties not built yet, so that the same occasion can come twice: once during the
    // lesson and once after it.
    TestSave save = TestSave("grown").WithLevel("T_FACULTY_MATHEMATICS", 0).WithLevel("T_FACULTY_ECONOMICS", 0);
    save.City().investigations.InvestigationSaveModels = {{.Id = "I_EDITOR_SCHEDULE", .Level = 1}};
    game.Start(save);
    game.Wait(1);
    EXPECT_EQ(game.Running(), ""); // it is completed
    game.Tap("ScheduleButton");
    game.Look("schedule-with-lesson");
    // Asked for by the player, the lesson runs again even though it is completed.
    game.Tap("TutorialButton");
    EXPECT_EQ(game.Running(), "SCHEDULE");

    game.Raise("T_FACULTY_MATHEMATICS");
    game.Wait(1);
    EXPECT_EQ(game.OpenMenus(), "ScheduleMenu");
    game.Finish(SCHEDULE);
    // The same deed as before, now without a lesson, does bring the question. That shows it was
    // the lesson that held it back the first time, not some other condition.
    game.Raise("T_FACULTY_ECONOMICS");
    game.Wait(1);
    EXPECT_EQ(game.OpenMenus(), "ScheduleMenu ChoicePopup");
}
} // namespace Quendel
