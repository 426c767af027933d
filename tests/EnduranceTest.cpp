// Whatever is done to the game, it starts again, loses nothing that it saved, and keeps the sanitizers silent.

#include "TestGame.h"

#include "campus/save/GamePersistentModel.h"
#include "core-runtime/time/TimeService.h"
#include "engine/TestProgram.h"
#include "engine/look/Figure.h"

#include <chrono>
#include <set>
#include <thread>

namespace Quendel
{
namespace
{
/// How many people are somewhere else after so many seconds.
int CountWalkers(TestGame& game, double seconds)
{
    // Each figure is kept with the place where it stood at first, and all later distances are
    // measured from there.
    std::vector<std::pair<Ref<Figure>, vec3>> before;
    for (Figure* figure : game.scenes.Root().FindAll<Figure>(Which::All)) // a teacher who rests is hidden
        before.emplace_back(figure, figure->transform.WorldPosition());
    // Holds indices, so whoever is far away in several seconds counts once, and whoever walks off
    // and comes back still counts.
    std::set<size_t> walkers;
    for (double waited = 0; waited < seconds; ++waited)
    {
        game.Wait(1);
        for (size_t i = 0; i < before.size(); ++i)
            if (glm::distance(before[i].first->transform.WorldPosition(), before[i].second) > 2)
                walkers.insert(i);
    }
    return static_cast<int>(walkers.size());
}

/// Saves every game minute, and says the clock's time as it loads, before each save and after it.
void SaveForEver(const TestFolder& profile)
{
    profile.HoldOthers();
    TestGame game(profile);
    // A game hour takes 15 seconds, so a quarter of a second is one game minute, and each frame
    // brings a new time to save.
    game.clock.frame = 0.25;
    // dprintf writes straight to the descriptor. With a buffered stream, the last lines would die
    // with the process.
    const auto say = [](const char* what, int time) { dprintf(STDOUT_FILENO, "%s %d\n", what, time); };
    game.Start();
    say("loaded", game.Get<SaveService>().GetPersistentModel<GamePersistentModel>()->gameTime);
    for (;; game.frames.RunOne())
    {
        // Said before the save begins: a kill may fall after the file is written but before
        // "saved" is out, and the reader must then accept this time too.
        say("saving", game.Get<TimeService>().GameTime());
        // Losing the focus is what makes the game save.
        game.frames.SetFocused(false);
        game.frames.SetFocused(true);
        say("saved", game.Get<TimeService>().GameTime());
    }
}
} // namespace

TEST(EnduranceTest, KilledAtAnyMomentItStartsAgainWithItsLastSave)
{
    using namespace std::chrono;
    const auto start = steady_clock::now();
    // A trial in a folder of its own measures how long a start takes, so that the early kills can
    // be spread over that span without touching the real profile.
    TestFolder trial;
    TestProgram([&] { SaveForEver(trial); }).ReadLine();
    const auto untilLoaded = steady_clock::now() - start;

    TestFolder profile;
    // A fixed seed gives the same waits in every run.
    Random random(1);
    // The times that the next start may show. An untouched profile begins at 12:00.
    std::set<std::string> mayLoad{"1200"};
    int loads = 0;
    for (int round = 0; round <= 20; ++round)
    {
        TestProgram game([&] { SaveForEver(profile); });
        // Rounds 0, 1, 4, 5 and so on up to 17 are killed while they start, ten in all. The other
        // eleven, the last among them, are first allowed to load.
        const bool duringStart = round < 20 && round % 4 < 2; // the first two hit the registration
        std::string line = duringStart ? "" : game.ReadLine();
        std::this_thread::sleep_for(random.Number() * (duringStart ? untilLoaded : 300ms));
        // Any other ending means that the game crashed, or that a sanitizer stopped it, before the
        // signal came.
        ASSERT_EQ(game.End(SIGKILL), SIGKILL) << "it ended by itself in round " << round;

        // The pipe still holds what the game said before it died, and these lines tell what may be
        // on the disk.
        for (line = line.empty() ? game.ReadLine() : line; !line.empty(); line = game.ReadLine())
        {
            const std::vector<std::string> words = Words(line);
            ASSERT_EQ(words.size(), 2u) << line;
            if (words[0] == "loaded")
            {
                ASSERT_TRUE(mayLoad.contains(words[1])) << line << " in round " << round;
                ++loads;
            }
            // After "loaded" or "saved" the disk holds just that time; "saving" only adds one. So
            // "saved 1203" and "saving 1204" leave both 1203 and 1204 possible.
            if (words[0] != "saving")
                mayLoad.clear();
            mayLoad.insert(words[1]);
        }
    }
    // The eleven rounds that waited for their first line have loaded for certain; those killed
    // during the start may or may not have.
    EXPECT_GE(loads, 11);
    EXPECT_FALSE(mayLoad.contains("1200"));
}

TEST(EnduranceTest, ItCanBeQuitOrRestartedInAnyFrameOfTheBoot)
{
    TestFolder profile;
    for (int frames = 0; frames < 100; ++frames)
    {
        TestGame game(profile);
        game.clock.frame = 0.1; // the splash screen's animations take fewer frames so
        // Only the first round imports the save; the later ones find it in the profile.
        if (frames == 0)
            ImportSave(game.services, TestSave("grown"));
        for (int i = 0; i < frames; ++i)
            game.frames.RunOne();
        const bool wasPlayable = game.application.IsPlayable();
        // Odd rounds put the half-started game away for long enough to restart it, even ones quit
        // straight away.
        if (frames % 2 == 1)
        {
            const Ref<GameSystem> before = game.application.Game();
            // True when a new game is loading and no splash screen covers it, which the player
            // should not get to see.
            const auto loadsInSight = [&] {
                const GameSystem* loading = game.application.Game();
                return loading && loading != before && !loading->IsInitialized() && !game.player.Find("Splash");
            };
            game.PutAway(60);
            EXPECT_TRUE(game.PlayUntil([&] { return loadsInSight() || game.application.IsPlayable(); }));
            EXPECT_FALSE(loadsInSight()) << "after " << frames << " frames";
            game.Start();
        }
        game.Quit();
        // The boot fitted into this many frames, so each earlier frame has had its turn.
        if (wasPlayable)
            return;
    }
    FAIL() << "the boot never ended";
}

TEST(EnduranceTest, AfterAWholeDayAndThirtyRestartsEverybodyStillWalks)
{
    TestFolder profile;
    TestGame game(profile);
    game.clock.frame = 0.1;
    game.Start(TestSave("grown"));
    // One game day, at 15 seconds an hour.
    game.Wait(24 * 15);
    const double money = game.Money();

    // Just under the limit: after 59 seconds away the game goes on, after 60 it starts anew.
    game.PutAway(59);
    EXPECT_FALSE(game.player.Find("Splash"));
    for (int restart = 0; restart < 30; ++restart)
    {
        // Some restarts happen with a menu open, which must not leave anything behind.
        if (restart % 10 == 0)
            game.TapBuilding("T_GYM");
        game.PutAway(60);
        ASSERT_TRUE(game.PlayUntil([&] { return game.player.Find("Splash") != nullptr; }));
        game.Start();
        if (restart % 10 == 9)
            game.CloseWelcome();
    }
    EXPECT_GE(game.Money(), money);
    // Dropping the last digit of the time leaves ten minutes to hit, from 12:00 to 12:09.
    const auto isNoon = [&] { return game.Get<TimeService>().GameTime() / 10 == 120; }; // nobody idles until evening
    ASSERT_TRUE(game.PlayUntil(isNoon, 24 * 15));
    EXPECT_EQ(game.Counts(), "144 / 144 students, 15 gems, 1/1 builders");
    // 120 seconds are eight game hours. The 162 are the 144 students and the 18 others on the
    // campus.
    EXPECT_EQ(CountWalkers(game, 120), 162);
    game.TapBuilding("T_GYM");
    EXPECT_EQ(game.player.TextOf("GenericZoneInfoWidget/LevelLabel"), "Level 2");
}

TEST(EnduranceTest, TheSameSeedGivesTheSameGame)
{
    const auto play = [](int seed) {
        // A new folder for each run, or the second would go on from the first one's save.
        TestFolder profile;
        TestGame game(profile, {.seed = seed});
        ImportSave(game.services, TestSave("grown").WithStudents(297));
        game.clock.frame = 0.05;
        game.Wait(20);
        std::string outcome = game.application.Summary(0);
        for (const Figure* figure : game.scenes.Root().FindAll<Figure>())
            outcome += " " + NumberText(figure->transform.WorldPosition().x);
        return outcome;
    };
    const std::string first = play(7);
    EXPECT_EQ(play(7), first);
    // Shows that the outcome depends on the seed at all; otherwise the equality above would prove
    // nothing.
    EXPECT_NE(play(8), first);
}
} // namespace Quendel
