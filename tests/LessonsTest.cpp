// A newcomer is led by the lessons, whatever comes between.

#include "TestNewcomer.h"

#include "campus/competitions/CompetitionSystem.h"
#include "campus/draft/DraftSystem.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/tutorial/TavrinTutorialsHelper.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/Rector.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/data/Random.h"
#include "screens/build/BuildMenu.h"
#include "screens/teachers/TeachersMenu.h"
#include "world/camera/CameraService.h"

#include <set>

namespace Quendel
{
namespace
{
constexpr glm::ivec2 portrait{540, 960}, landscape{1280, 720};

// Plays one game at a time in one profile folder. Seed and screen size are read when a game is
// opened, so a test has to set them before it calls Open.
struct LessonsTest : testing::Test
{
    /// Also again, some seconds later. A game that hasn't quit was killed.
    void Open(const GamePersistentModel* save = nullptr, bool isTaught = true)
    {
        // Taken before the old game is destroyed, because it reads that game's clock. The new
        // clock is then moved to at least five seconds later, so time never runs backwards across
        // a restart. With no old game it is 0 and the new clock stays as it is.
        const double left = game ? game->clock.unixTime + 5 : 0;
        game.reset();
        game = std::make_unique<TestGame>(profile, Options{.seed = seed});
        game->clock.frame = 0.1;
        game->clock.unixTime = std::max(game->clock.unixTime, left);
        game->screen.size = size;
        if (isTaught)
            game->TeachLessons();
        // Without a save the game starts from the profile folder, so a second Open carries on with
        // what the game before it has stored there.
        save ? game->Start(*save) : game->Start();
        game->Wait(0.5);
    }

    /// Until this lesson is over. `visit` is called once for each place in it and those before it.
    void Follow(eTavrinTutorial last, const std::function<void()>& visit = [] {})
    {
        // The empty place counts as visited from the start, so `visit` isn't called in the pauses
        // when no lesson shows.
        std::set<std::string> visited{""};
        for (int act = 0; act < 1200; ++act)
        {
            // Made anew on each turn, because `visit` may have replaced the game that the last one
            // referred to.
            Newcomer newcomer(*game);
            const std::string place = newcomer.Place();
            // Both conditions are needed: the place is also empty in a pause between steps, and a
            // lesson may be marked as completed while something of it still shows.
            if (place.empty() && game->Get<TavrinTutorialProgressService>().IsCompleted(NameOf(last)))
                return;
            SCOPED_TRACE(place);
            // On the first sight of a place only `visit` runs. The next turn reads the place again
            // before acting, since an interruption may have moved the player to another step.
            if (visited.insert(place).second)
                visit();
            else
            {
                game->Look(std::to_string(size.x) + " " + std::to_string(100 + act) + " " + place);
                newcomer.Act();
            }
        }
        ADD_FAILURE() << "stuck at " << Newcomer(*game).Place();
    }

    size_t StudentsInClass()
    {
        // Only seats for learning count, and only when somebody is in them, so students who are
        // still on their way or elsewhere in the room are left out.
        const auto sits = [](const SlotController& slot) {
            return TypeOf(slot) == eSlotType::Learn && slot.IsPersonInSlot();
        };
        return game->Zone(firstRoom).Slots().FindSlots(sits).size();
    }

    /// Nothing of the lessons is left but what they have taught.
    void ExpectAFreePlayer()
    {
        game->Wait(1);
        EXPECT_FALSE(game->Get<FilteredInputModule>().IsFilterEnabled());
        EXPECT_FALSE(game->Get<TavrinTutorialsHelper>().IsLockedByTutorial(eTutorialLock::TIME_FLOW));
        EXPECT_FALSE(game->Get<TavrinTutorialsHelper>().IsLockedByTutorial(eTutorialLock::MAIN_MENU));
        EXPECT_FALSE(Newcomer(*game).PointedAt());
        EXPECT_FALSE(game->player.Find("DialogBackgroundButton"));
    }
    void ExpectTheFirstClass(size_t students = 14)
    {
        ExpectAFreePlayer();
        EXPECT_GT(game->Money(), 1500); // of 3,000; the board and the room were paid once
        EXPECT_EQ(game->Zone(firstBoard).Level(), 1);
        EXPECT_EQ(game->Zone(secondRoom).Level(), 1);
        EXPECT_EQ(game->Get<StudentSystem>().Students().size(), students);
    }

    // Declared before the game, so that it is destroyed after it and the folder outlasts the game
    // that uses it.
    TestFolder profile;
    int seed = 1;
    glm::ivec2 size = portrait;
    std::unique_ptr<TestGame> game;
};

struct FirstLessonsTest : LessonsTest, testing::WithParamInterface<int>
{};
INSTANTIATE_TEST_SUITE_P(Seeds, FirstLessonsTest, testing::Range(1, 21));

TEST_P(FirstLessonsTest, LeadANewcomerToStudentsInClass)
{
    seed = GetParam();
    for (const glm::ivec2 shape : {portrait, landscape})
    {
        size = shape;
        // Each round gets an empty profile by trading paths with a folder of its own. The game is
        // destroyed before the paths are traded back, so it never sees the wrong folder, and the
        // next Open finds no old game whose clock it would have to continue.
        TestFolder fresh;
        std::swap(profile.path, fresh.path);
        Open();
        Follow(eTavrinTutorial::NAME_CAMPUS);
        EXPECT_LT(game->frames.Seconds(), 240);
        ExpectTheFirstClass();
        EXPECT_TRUE(game->PlayUntil([this] { return StudentsInClass() >= 10; }));
        game.reset();
        std::swap(profile.path, fresh.path);
    }
}

// Something that happens to the player in the middle of a lesson. `happen` is a plain function
// pointer, so its lambdas can't capture and get the test as an argument. `students` is how many
// the campus should have once the lessons are over.
struct Interruption
{
    const char* name;
    void (*happen)(LessonsTest& test);
    size_t students = 14;
};
std::ostream& operator<<(std::ostream& out, const Interruption& it)
{
    return out << it.name;
}

/// Taps everywhere but where the player should, and presses Back.
void BeRude(LessonsTest& test)
{
    // The seed is fixed and the generator is made anew in each call, so every place gets the same
    // 25 taps and a failure can be repeated.
    Random random(7);
    for (int tap = 0; tap < 25; ++tap)
    {
        test.game->player.Tap(vec2(random.Number(), random.Number()) * vec2(test.size));
        test.game->player.PressKey(Key::Back);
        test.game->Wait(0.1);
    }
}

struct InterruptedLessonsTest : LessonsTest, testing::WithParamInterface<Interruption>
{};
INSTANTIATE_TEST_SUITE_P(Each, InterruptedLessonsTest,
    testing::Values(Interruption{"Kill", [](LessonsTest& test) { test.Open(); }},
        Interruption{"Minimise",
            [](LessonsTest& test) {
                // The same TestGame goes back to its splash after the absence and is started
                // again, whereas Kill and Quit replace it through Open.
                test.game->PutAway(120);
                EXPECT_TRUE(test.game->PlayUntil([&] { return test.game->player.Find("Splash") != nullptr; }));
                test.game->Start();
            },
            24}, // a year ends after the first students have come, and the next fill the seats
        Interruption{"Quit",
            [](LessonsTest& test) {
                test.game->Quit();
                // The hour is added only while the campus has no students. With some there, the
                // years gone by would change the number that the test expects at the end. Open
                // carries the later time over to the new game.
                if (test.game->Get<StudentSystem>().Students().empty())
                    test.game->clock.unixTime += 3600; // five years, which bring nobody
                test.Open();
            }},
        Interruption{"Wait", [](LessonsTest& test) { test.game->Wait(60); }}, Interruption{"Rude", &BeRude}),
    [](const auto& it) { return it.param.name; });

TEST_P(InterruptedLessonsTest, GoOnAtEveryStep)
{
    Open();
    // Each place is interrupted only once, even if a restart throws the player back to an earlier
    // one. That is why Follow still gets to the end with an interruption at every step.
    Follow(eTavrinTutorial::NAME_CAMPUS, [this] { GetParam().happen(*this); });
    ExpectTheFirstClass(GetParam().students);
}

TEST_F(LessonsTest, WhoLeavesWhileTheDeanExplainsGemsKeepsWhatWasBuilt)
{
    // Two places, each left by minimising and by quitting, make four rounds. At both of them the
    // board is already built and the second room is paid for.
    for (const char* place : {"BUILD_CLASS ExplainGems", "BUILD_CLASS ExplainPrice"})
        for (const bool isMinimised : {false, true})
        {
            SCOPED_TRACE(place);
            TestFolder fresh;
            std::swap(profile.path, fresh.path);
            Open();
            while (Newcomer(*game).Place() != place)
                Newcomer(*game).Act();
            // Noted before leaving, so that a refund or a second payment for the room would show
            // as a difference of more than 100 afterwards.
            const double money = game->Money();
            if (isMinimised)
            {
                game->PutAway(61);
                EXPECT_TRUE(game->PlayUntil([&] { return game->player.Find("Splash") != nullptr; }));
                game->Start();
            }
            else
            {
                game->Quit();
                Open();
            }
            EXPECT_EQ(game->Zone(firstBoard).Level(), 1);
            EXPECT_TRUE(game->Zone(secondRoom).IsBuilding() || game->Zone(secondRoom).Level() == 1);
            EXPECT_NEAR(game->Money(), money, 100);
            Follow(eTavrinTutorial::NAME_CAMPUS);
            ExpectTheFirstClass();
            game.reset();
            std::swap(profile.path, fresh.path);
        }
}

// Plays the same campus twice for the same time, once with the lesson waiting for the player and
// once without lessons, and compares what has become of it.
struct UntouchedLessonsTest : LessonsTest, testing::WithParamInterface<eTavrinTutorial>
{
    /// What two days make of the campus when nobody touches it, and so a year.
    std::pair<double, size_t> MoneyAndStudents(bool isTaught)
    {
        TestFolder fresh;
        std::swap(profile.path, fresh.path);
        // Relies on the order of the enum. Lessons before STAT_LIMIT are reached by playing a new
        // game from its start, the later ones by opening a grown save.
        if (GetParam() < eTavrinTutorial::STAT_LIMIT)
        {
            Open();
            // A place is the lesson's name followed by a step, as in "BUILD_CLASS ExplainGems", so
            // finding the name at position 0 means that this lesson has begun. Both runs are
            // taught up to here and differ only after the reopening.
            while (Newcomer(*game).Place().find(NameOf(GetParam())) != 0)
                Newcomer(*game).Act();
            game->Quit();
            Open(nullptr, isTaught);
        }
        else
        {
            TestSave save("grown");
            // Taking the name off the completed list makes this one lesson due again, while the
            // others in the save stay done.
            std::erase(save.tutorial.completedTutorials, NameOf(GetParam()));
            save.City().investigations.InvestigationSaveModels = {{.Id = "I_EDITOR_SCHEDULE", .Level = 1}};
            Open(&save, isTaught);
        }
        game->Wait(SECONDS);
        // Guards the comparison: the taught run must still stand in the lesson after the whole
        // wait, and the other must not be in it at all. Otherwise both runs could be alike for the
        // wrong reason.
        EXPECT_EQ(Newcomer(*game).Place().find(NameOf(GetParam())) == 0, isTaught);
        const std::pair result(game->Money(), game->Get<StudentSystem>().Students().size());
        game.reset();
        std::swap(profile.path, fresh.path);
        return result;
    }

    static constexpr double SECONDS = 750;
};
INSTANTIATE_TEST_SUITE_P(Each, UntouchedLessonsTest,
    testing::Values(eTavrinTutorial::INTRO, eTavrinTutorial::BUILD_CLASS, eTavrinTutorial::HIRE_TEACHER,
        eTavrinTutorial::NAME_CAMPUS, eTavrinTutorial::STAT_LIMIT, eTavrinTutorial::VAULT_FULL,
        eTavrinTutorial::GRADUATE, eTavrinTutorial::ENERGY, eTavrinTutorial::SCHEDULE, eTavrinTutorial::LIBRARY),
    [](const auto& it) { return std::string(NameOf(it.param)); });

TEST_P(UntouchedLessonsTest, LetTheCampusGoOn)
{
    const auto [money, students] = MoneyAndStudents(true);
    const auto [moneyWithout, studentsWithout] = MoneyAndStudents(false);
    EXPECT_NEAR(money, moneyWithout, 0.02 * moneyWithout);
    // Up to HIRE_TEACHER the lesson itself decides when students come, so only the money can be
    // compared there.
    if (GetParam() > eTavrinTutorial::HIRE_TEACHER) // which calls the first
        EXPECT_EQ(students, studentsWithout);
}

struct LaterLessonsTest : LessonsTest, testing::WithParamInterface<eTavrinTutorial>
{};
INSTANTIATE_TEST_SUITE_P(Each, LaterLessonsTest,
    testing::Values(eTavrinTutorial::STAT_LIMIT, eTavrinTutorial::VAULT_FULL, eTavrinTutorial::GRADUATE,
        eTavrinTutorial::ENERGY, eTavrinTutorial::SCHEDULE, eTavrinTutorial::LIBRARY),
    [](const auto& it) { return std::string(NameOf(it.param)); });

TEST_P(LaterLessonsTest, IsFollowedToItsEndOnAGrownCampus)
{
    TestSave save("grown");
    std::erase(save.tutorial.completedTutorials, NameOf(GetParam()));
    save.City().investigations.InvestigationSaveModels = {{.Id = "I_EDITOR_SCHEDULE", .Level = 1}};
    for (const glm::ivec2 shape : {portrait, landscape})
    {
        size = shape;
        TestFolder fresh;
        std::swap(profile.path, fresh.path);
        Open(&save);
        game->Wait(1); // the first contests come with the first second
        // Some lessons don't begin by themselves on this save. Opening a menu and closing it again
        // gives them the occasion.
        if (Newcomer(*game).Place().empty())
        {
            game->Tap("EnergyPlusButton");
            game->Back();
        }
        // Only the first five letters are compared, "GRADU" for GRADUATE, so the rest of the
        // place's name may differ from the enum's. It makes sure that the wanted lesson has come
        // up before it is followed.
        EXPECT_EQ(Newcomer(*game).Place().substr(0, 5), NameOf(GetParam()).substr(0, 5));
        Follow(GetParam());
        ExpectAFreePlayer();
        game.reset();
        std::swap(profile.path, fresh.path);
    }
}

TEST_F(LessonsTest, TheFirstGraduatesThrowTheirCapsBeforeTheDeanSpeaksOfThem)
{
    TestSave save("grown");
    std::erase(save.tutorial.completedTutorials, "GRADUATE");
    save.graduates->graduates.clear();
    save.gameTime = 2350;
    save.City().calendarPersistentModel.CurrentDay = 1; // the year's last
    // The ways to disturb the moment between the caps and the lesson: not at all, a short absence,
    // a quit and a kill. The last two reopen without the save, so the game goes on from its
    // profile and doesn't begin the year's end anew.
    const std::function<void()> interruptions[] = {[] {}, [this] { game->PutAway(20); },
        [this] {
            game->Quit();
            Open();
        },
        [this] { Open(); }};
    size_t tried = 0;
    // Tries seeds until each interruption has had its turn. A seed without a suitable first
    // contest uses none up, and the check after the loop fails if 60 seeds weren't enough.
    for (seed = 1; seed <= 60 && tried < std::size(interruptions); ++seed)
    {
        TestFolder fresh;
        std::swap(profile.path, fresh.path);
        Open(&save);
        ASSERT_TRUE(game->PlayUntil([this] { return game->player.Find("Caps/FlyingIcon") != nullptr; }));
        game->Wait(1.5);
        EXPECT_TRUE(game->player.Find("Caps/FlyingIcon"));
        // While the caps are still in the air no lesson may show, neither a dialog nor an arrow.
        EXPECT_EQ(Newcomer(*game).Place(), "");
        if (game->Get<CompetitionSystem>().FindFirstContest()) // the dean waits for a fair one
        {
            interruptions[tried++]();
            EXPECT_TRUE(game->PlayUntil([this] { return Newcomer(*game).Place() == "GRADUATE Contests"; }, 15))
                << tried;
        }
        game.reset();
        std::swap(profile.path, fresh.path);
    }
    EXPECT_EQ(tried, std::size(interruptions));
}

TEST_F(LessonsTest, WhatIsFinishedInALessonIsAnnouncedOnceAfterItAndCoversNothingThatItPointsAt)
{
    TestSave save("grown");
    std::erase(save.tutorial.completedTutorials, "SCHEDULE");
    Open(&save);
    std::string banner, banners;
    const auto watch = [&](double seconds) {
        for (const double end = game->frames.Seconds() + seconds; game->frames.Seconds() < end; game->Wait(0.1))
        {
            const bool shows = game->player.Find("QuestAchievedWidget");
            const std::string text = shows ? game->player.TextOf("QuestAchievedWidget") : "";
            // The exchange stands on the left, so the remembered text is updated even when no
            // banner shows. A text that stays is noted once, but one that goes away and comes back
            // is noted twice, which is how a repeated announcement would be caught.
            if (text != std::exchange(banner, text) && shows)
                banners += text + ". ";
        }
    };
    game->Get<InvestigationSystem>().Find("I_EDITOR_SCHEDULE")->FinishLevelUp(); // a task too
    // Acts through the dialogs until the arrow points at something. That is the moment when a
    // banner could cover the button to be tapped.
    for (int act = 0; act < 20 && !Newcomer(*game).PointedAt(); ++act)
        Newcomer(*game).Act();
    ASSERT_EQ(Newcomer(*game).Place(), "SCHEDULE Clock");
    watch(10);
    EXPECT_EQ(banners, "");
    game->Tap("ScheduleButton");
    EXPECT_EQ(game->OpenMenus(), "ScheduleMenu");
    Follow(eTavrinTutorial::SCHEDULE);
    game->Tap("ApplyButton");
    game->Back();
    EXPECT_EQ(game->OpenMenus(), "");
    // Both banners are due only now, after the lesson and with the menu closed: the task first,
    // then the list that it completes.
    watch(15);
    EXPECT_EQ(banners, "Task done Research your own timetable. Whole list done Bright minds: +10 tokens. ");
}

TEST_F(LessonsTest, TheDeanPaysOneEntryFeeHoweverOftenThePlayerLeaves)
{
    TestSave save("grown");
    std::erase(save.tutorial.completedTutorials, "GRADUATE");
    // Has to run after every Open, because a restarted game needs the same push to bring the
    // lesson up again.
    const auto begin = [&] {
        game->Wait(1); // the first contests come with the first second
        game->Tap("EnergyPlusButton");
        game->Back();
    };
    Open(&save);
    begin();
    int visits = 0;
    Follow(eTavrinTutorial::GRADUATE, [&] {
        game->Wait(0.5);
        // The game is killed at the first four new places and left alone from the fifth on. If
        // each entry were paid again, the money would end far from the amount expected below.
        if (++visits > 4)
            return;
        Open();
        begin();
    });
    EXPECT_NEAR(game->Money(), 250'000, 6000); // some hours have passed
}

TEST_F(LessonsTest, TheFirstEntryIsFreeWithAFullVaultToo)
{
    TestSave save = TestSave("grown").WithMoney(1e9);
    std::erase(save.tutorial.completedTutorials, "GRADUATE");
    Open(&save);
    // The save holds far more than the vault's limit, so the surplus is spent to start with
    // exactly a full one. The money has to end within 1 of that limit although one competition was
    // entered.
    const double before = game->Get<CurrencyService>().MaxCurrency();
    EXPECT_TRUE(game->Get<CurrencyService>().SpendMoney(game->Money() - before, "", eCurrencyConcept::Hack));
    game->Wait(1); // the first contests come with the first second
    game->Tap("EnergyPlusButton");
    game->Back();
    Follow(eTavrinTutorial::GRADUATE);
    EXPECT_EQ(game->Get<TavrinStatisticsFacade>().GetParticipatedCompetitions(), 1);
    EXPECT_NEAR(game->Money(), before, 1);
}

TEST_F(LessonsTest, TheFirstContestIsFairAndMayNeedSeveralGraduates)
{
    TestSave save("grown");
    std::erase(save.tutorial.completedTutorials, "GRADUATE");
    std::set<size_t> places;
    for (seed = 1; seed <= 60 && places.size() < 3; ++seed)
    {
        TestFolder fresh;
        std::swap(profile.path, fresh.path);
        Open(&save);
        game->Wait(1); // the first contests come with the first second
        auto& competitions = game->Get<CompetitionSystem>();
        const Ref<CompetitionController> first = competitions.FindFirstContest();
        // The insertion succeeds only for a number of stats not seen before, so the lesson is
        // played once for each of 1, 2 and 3, and other seeds are skipped quickly. The contest is
        // held from before the lesson, so the checks afterwards look at the same one.
        if (first && places.insert(first->Model().mainStats.size()).second)
        {
            game->Tap("EnergyPlusButton");
            game->Back();
            Follow(eTavrinTutorial::GRADUATE);
            EXPECT_TRUE(first->HasStarted());
            EXPECT_LE(first->Model().difficulty, 1);
        }
        game.reset();
        std::swap(profile.path, fresh.path);
    }
    EXPECT_EQ(places, (std::set<size_t>{1, 2, 3}));
}

TEST_F(LessonsTest, TheTimetableIsExplainedToWhoeverWantsItAndEndsWithAPlanToApply)
{
    TestSave save("grown");
    std::erase(save.tutorial.completedTutorials, "SCHEDULE");
    save.City().investigations.InvestigationSaveModels = {{.Id = "I_EDITOR_SCHEDULE", .Level = 1}};
    for (const bool wants : {false, true})
    {
        TestFolder fresh;
        std::swap(profile.path, fresh.path);
        Open(&save);
        game->Wait(1);
        game->Look("schedule-offer");
        game->player.PressKey(Key::Back);
        EXPECT_EQ(game->OpenMenus(), ""); // a question about leaving would lie under this one
        if (!wants)
            game->Tap("NoButton");
        Follow(eTavrinTutorial::SCHEDULE);
        ExpectAFreePlayer();
        // Who declines is left without a menu, and who accepts ends in the timetable with a plan
        // still to apply. In both cases the button must be gone at the end, for the second player
        // after one tap on it.
        EXPECT_EQ(game->OpenMenus(), wants ? "ScheduleMenu" : "");
        if (wants)
            game->Tap("ApplyButton");
        EXPECT_FALSE(game->player.Find("ApplyButton"));
        game.reset();
        std::swap(profile.path, fresh.path);
    }
}

TEST_F(LessonsTest, WhenEverybodyRefusesTheArrowShowsWhereToFindOthers)
{
    Open();
    while (Newcomer(*game).Place() != "HIRE_TEACHER Offer")
        Newcomer(*game).Act();
    // The offers are made on the candidates directly and not through the menu, so the open menu
    // has to be refreshed by hand before it can show the tab of those who refused.
    for (DraftCandidateController* candidate : game->Get<DraftSystem>().GetCandidates(eTavrinPeopleType::Teacher))
        candidate->MakeOffer(1);
    game->Get<TeachersMenuController>().View().Refresh(false);
    game->Wait(1);
    ASSERT_TRUE(game->player.Find("OfferRejectedTab"));
    Follow(eTavrinTutorial::NAME_CAMPUS);
    ExpectTheFirstClass();
}

TEST_F(LessonsTest, TheDeanSpeaksWhileTheFirstStudentsComeIn)
{
    for (const glm::ivec2 shape : {portrait, landscape})
    {
        size = shape;
        TestFolder fresh;
        std::swap(profile.path, fresh.path);
        Open();
        while (Newcomer(*game).Place() != "HIRE_TEACHER Welcome")
            Newcomer(*game).Act();
        ASSERT_TRUE(game->PlayUntil([this] { return game->player.Sees("Look, here"); }, 2));
        game->Wait(2); // it is half typed by now
        game->Look("first-students-" + std::to_string(shape.x));
        EXPECT_FALSE(game->player.Find("DialogPopup/Veil"));
        int inView = 0;
        for (const StudentController* student : game->Get<StudentSystem>().Students())
        {
            const vec3 place = student->View()->transform.WorldPosition();
            const vec2 seen(game->Get<CameraService>().GetCamera().WorldToViewportPoint(place));
            // Viewport coordinates run from 0 to 1 across the screen. A student counts anywhere in
            // its width but only between 0.4 and 0.9 of its height: (0.5, 0.6) is in view, (0.5,
            // 0.2) is not.
            inView += student->View()->IsActive() && seen.x > 0 && seen.x < 1 && seen.y > 0.4f && seen.y < 0.9f;
        }
        EXPECT_GT(inView, 2);
        // Together with the students in view this shows that they are still walking in. Ten seated
        // is what another test takes for a class that has filled.
        EXPECT_LT(StudentsInClass(), 10);
        game.reset();
        std::swap(profile.path, fresh.path);
    }
}

TEST_F(LessonsTest, TheArrowLeadsOutOfAMenuThatLiesOverTheNextStep)
{
    Open();
    // The place alone isn't enough: the dialog has to be gone as well, since its background would
    // take the tap meant for the shop button.
    while (Newcomer(*game).Place() != "HIRE_TEACHER Offer" || game->player.Find("DialogBackgroundButton"))
        Newcomer(*game).Act();
    game->Tap("GemsPlusButton");
    game->Wait(3);
    ASSERT_TRUE(game->player.Find("ShopMenu"));
    game->Look("lesson-under-shop");
    // With the shop on top the arrow must still point at something, and following it once must
    // close the shop.
    EXPECT_TRUE(Newcomer(*game).PointedAt());
    Newcomer(*game).Act();
    game->Wait(1);
    EXPECT_FALSE(game->player.Find("ShopMenu"));
    Follow(eTavrinTutorial::NAME_CAMPUS);
    ExpectTheFirstClass();
}

TEST_F(LessonsTest, ALibraryThatOpensBehindAnotherMenuTeachesOnceThatIsClosed)
{
    TestSave save("grown");
    std::erase(save.tutorial.completedTutorials, "LIBRARY");
    // Level 0 takes the library off the campus, so that it can be raised while the shop is open.
    // Its lesson has to hold back until that menu is closed.
    save.WithLevel("T_LIBRARY", 0);
    Open(&save);
    game->Tap("ShopButton");
    game->Raise("T_LIBRARY");
    game->Wait(1);
    EXPECT_EQ(Newcomer(*game).Place(), "");
    game->Back();
    EXPECT_EQ(Newcomer(*game).Place(), "LIBRARY Open");
    Follow(eTavrinTutorial::LIBRARY);
    ExpectAFreePlayer();
}

TEST_F(LessonsTest, AFacultyThatIsClosedTooEarlyIsPointedAtAgain)
{
    Open();
    for (const std::string place : {"BUILD_CLASS Classroom", "BUILD_CLASS SecondRoom", "HIRE_TEACHER Classroom"})
    {
        SCOPED_TRACE(place);
        while (Newcomer(*game).Place() != place || game->player.Find("DialogBackgroundButton"))
            Newcomer(*game).Act();
        // Closes the menu through its controller, whatever the lesson allows the player to tap.
        // Within eight acts the arrow must then have led back into it.
        game->Get<BuildMenuController>().HideMenu();
        game->Wait(1);
        EXPECT_EQ(game->OpenMenus(), "");
        for (int act = 0; act < 8 && game->OpenMenus().empty(); ++act)
            Newcomer(*game).Act();
        EXPECT_EQ(game->OpenMenus(), "BuildMenu");
    }
    Follow(eTavrinTutorial::NAME_CAMPUS);
    ExpectTheFirstClass();
}

TEST_F(LessonsTest, TheCampusGetsItsRectorWhateverThePlayerDoesAtThePortraits)
{
    Open();
    const auto hasRector = [this] { return game->Get<RectorService>().HasRectorSelected(); };
    const auto goTo = [this](const std::string& place) {
        for (int act = 0; act < 200 && Newcomer(*game).Place() != place; ++act)
            Newcomer(*game).Act();
        // A failed assertion in a lambda leaves only the lambda, so the test goes on with its next
        // check. The limit of 200 acts keeps a step that never comes from hanging it.
        ASSERT_EQ(Newcomer(*game).Place(), place);
    };
    goTo("NAME_CAMPUS Rector");
    game->Back();
    EXPECT_FALSE(hasRector());
    // Leaving the portraits without a choice must not skip the step: it has to come up again, and
    // going on from there must settle the rector.
    goTo("NAME_CAMPUS Rector");
    goTo("NAME_CAMPUS ExplainBanner");
    EXPECT_TRUE(hasRector());
    Open(); // after a kill
    EXPECT_TRUE(hasRector());
    goTo("NAME_CAMPUS Banner");
    Follow(eTavrinTutorial::NAME_CAMPUS);
    ExpectTheFirstClass();
}

TEST_F(LessonsTest, ACampusThatWasLeftWithoutARectorIsAskedForOne)
{
    TestSave save("grown");
    // An index of 0 means that no rector is chosen. Nothing is taken off the completed lessons
    // here, so this alone has to bring the question back.
    save.City().rector.index = 0;
    Open(&save);
    EXPECT_EQ(Newcomer(*game).Place(), "NAME_CAMPUS ExplainRector");
    Follow(eTavrinTutorial::NAME_CAMPUS);
    EXPECT_TRUE(game->Get<RectorService>().HasRectorSelected());
    ExpectAFreePlayer();
}

TEST_F(LessonsTest, ATeacherWhoIsGoneAgainIsHiredAnew)
{
    Open();
    while (Newcomer(*game).Place() != "HIRE_TEACHER Classroom")
        Newcomer(*game).Act();
    // At this step the teacher has already been hired, so the lesson has to notice the loss and
    // lead through hiring again.
    game->Get<WorkersSystem>().Fire(eWorkerType::Teacher);
    Follow(eTavrinTutorial::NAME_CAMPUS);
    ExpectTheFirstClass();
}
} // namespace
} // namespace Quendel
