// The save on a desktop, with a wrong clock, and after damage.

#include "TestGame.h"

#include "app/DataFolder.h"
#include "campus/workers/WorkersSystem.h"
#include "engine/TestProgram.h"
#include "engine/data/Json.h"
#include "engine/network/TestWebServer.h"
#include "engine/platform/Preferences.h"
#include "game-data/save/LocalSave.h"
#include "game-server/LocalGameServer.h"
#include "game-server/Records.h"
#include "server-client/CoreServerSettings.h"

#include <chrono>
#include <filesystem>
#include <future>

namespace Quendel
{
namespace
{
namespace fs = std::filesystem;

// Relative to the profile. The tests add endings to it: .previous is the save before, .new the one
// being written, and .damaged an unreadable one put aside.
const std::string saveFile = "Save/LocalSave.json";
const std::string site = "T_FACULTY_MATHEMATICS";
constexpr double year = 365 * 86400.;

/// The grown campus, with a construction of seven minutes just begun.
TestSave Building()
{
    TestSave save("grown");
    // Seven minutes outlast the few seconds that a test plays but not an hour away, so IsBuilding
    // tells whether an absence was counted.
    save.City().zones[site].buildJob = BuildJobSaveModel{.duration = 420, .speedLevel = 1};
    return save;
}

bool IsBuilding(TestGame& game)
{
    return game.Zone(site).Build().IsBuilding();
}

// The reference is into the game's own model: it still serves after Quit, but must not outlive the
// game.
GamePersistentModel& Root(TestGame& game)
{
    return *game.Get<SaveService>().GetPersistentModel<GamePersistentModel>();
}

class NothingIsLostTest : public testing::Test
{
protected:
    /// Plays a moment, so many seconds after the first start, and quits. Returns the time of day that it saved.
    int PlayAt(double seconds)
    {
        TestGame game(profile);
        game.clock.frame = 0.1;
        game.clock.unixTime += seconds;
        // A .previous file shows that an earlier run has saved, so this one loads what it finds.
        // Otherwise it begins with the campus under construction, also after a test has removed
        // the Save folder.
        fs::exists(Path(".previous")) ? game.Start() : game.Start(Building());
        // Read before the wait, so it is the time that came from the save, with nothing played on
        // top. The construction already reflects the time away.
        loadedTime = Root(game).gameTime;
        wasBuilding = IsBuilding(game);
        game.Wait(1);
        game.Quit();
        return Root(game).gameTime;
    }

    std::string Path(const std::string& ending = "") const { return files.PathOf(saveFile + ending); }

    TestFolder profile;
    Files files{ContentFolder(), profile.path};
    int loadedTime = 0;
    bool wasBuilding = false;
};

TEST_F(NothingIsLostTest, AfterAFlippedBitTheSaveAtQuitComesBackFromTheServer)
{
    PlayAt(0);
    int saved = PlayAt(10); // the throttle would hold this one back
    for (const int eighth : {0, 3, 7})
    {
        std::string bytes = files.ReadSaved(saveFile).value();
        // Flips one bit at the start, at three eighths and at seven eighths of the file: in 800
        // bytes, at 0, 300 and 700. Damage anywhere has to be noticed, even where the JSON stays
        // readable.
        bytes[bytes.size() * eighth / 8] ^= 4;
        files.WriteSaved(saveFile, bytes);
        // PlayAt runs first, then exchange stores its result and returns the old one. So before is
        // what the previous run saved, and this run must have loaded just that.
        const int before = std::exchange(saved, PlayAt(20 + eighth));
        EXPECT_EQ(loadedTime, before);
    }
}

TEST_F(NothingIsLostTest, WithoutItsFileAndTheServersCopyTheSaveBeforeComesBack)
{
    const int before = PlayAt(0);
    PlayAt(10);
    // With both copies of the second run gone, only .previous is left, and it holds the first
    // run's save.
    fs::remove(Path());
    fs::remove_all(profile.path + "/server");
    PlayAt(20);
    EXPECT_EQ(loadedTime, before);
}

TEST_F(NothingIsLostTest, ACampusCopiedOverTheFolderOfAKilledGameIsTheOneThatComes)
{
    const int saved = PlayAt(0);
    const auto account = [](const TestFolder& folder) {
        // Reads the preferences with an engine alone, as a whole game would begin to play and save
        // in the folder.
        return TestEngine({.saved = folder.path}).services.Get<Preferences>().GetString("lpid");
    };
    const TestFolder other, copy;
    {
        TestGame game(other);
        game.Start();
        fs::copy(other.path, copy.path, fs::copy_options::recursive); // what a kill would leave
    }
    // Overwrites what both folders have, but files that only the running game had made stay in the
    // copy. Those leftovers must not make the records look damaged.
    fs::copy(profile.path, copy.path, fs::copy_options::recursive | fs::copy_options::overwrite_existing);

    EXPECT_EQ(account(copy), account(profile));
    TestGame game(copy);
    game.Start();
    EXPECT_EQ(Root(game).gameTime, saved);
    EXPECT_FALSE(fs::exists(copy.path + "/server/records.sqlite.damaged"));
}

/// In a process of its own, and not as root, whom no file is closed to.
[[noreturn]] void WriteRecords(const std::string& path, bool asTheGameDoes)
{
    constexpr uid_t nobody = 65534;
    if (getuid() == 0)
    {
        // Ownership has to change before the user does, since an ordinary user can't give files
        // away. Exit code 2 tells a failed preparation from 1, a refused write, and 0, a
        // successful one.
        for (const auto& entry : fs::recursive_directory_iterator(path))
            (void)!chown(entry.path().c_str(), nobody, nobody);
        if (chown(path.c_str(), nobody, nobody) != 0 || setresuid(nobody, nobody, nobody) != 0)
            _exit(2);
    }
    try
    {
        // Held until the records are written: with this folder object a read-only file becomes
        // writable, without it the write fails.
        const auto folder = asTheGameDoes ? std::make_unique<DataFolder>(Options{.data = path}) : nullptr;
        Server::Records records(Files("", path));
        records.DespiteDamage([&] { records.NextDraw(); });
    }
    catch (const std::runtime_error&)
    {
        _exit(1);
    }
    // Ends the child at once, without the exit handlers it inherited from the test program.
    _exit(0);
}

TEST_F(NothingIsLostTest, RecordsFromAReadOnlyBackupAreNoDamagedOnesAndTheGameCanWriteThem)
{
    PlayAt(0);
    const std::string records = profile.path + "/server/records.sqlite";
    fs::permissions(records, fs::perms::owner_read);
    // The refused write has to come first, because the second call leaves the file writable.
    EXPECT_EXIT(WriteRecords(profile.path, false), testing::ExitedWithCode(1), "");
    EXPECT_EXIT(WriteRecords(profile.path, true), testing::ExitedWithCode(0), "");
    EXPECT_FALSE(fs::exists(records + ".damaged"));
}

TEST_F(NothingIsLostTest, WhenNothingCanBeBroughtBackThePlayerIsToldWhereTheOldFileLies)
{
    files.WriteSaved(saveFile, "scribble");
    TestGame game(profile);
    game.TeachLessons();
    game.Start();
    game.Wait(1);
    // A stray tap must not dismiss the notice, or the player would never read where the old file
    // went.
    game.player.Tap(vec2(20)); // on the campus, as the player thought
    game.Wait(1);
    EXPECT_TRUE(game.player.Sees("Your save is damaged"));
    EXPECT_TRUE(game.player.Sees(Path(".damaged")));
    EXPECT_EQ(files.ReadSaved(saveFile + ".damaged"), "scribble");
    // The first lesson's dialog waits until the notice has been confirmed.
    EXPECT_FALSE(game.player.Find("DialogPopup"));
    game.Tap("ConfirmButton");
    game.Wait(1);
    EXPECT_TRUE(game.player.Find("DialogPopup"));
}

TEST_F(NothingIsLostTest, AFileThatCannotBeOpenedIsLeftAloneAndNoOtherCampusBegins)
{
    const int saved = PlayAt(0);
    fs::rename(Path(), Path(".real"));
    // A folder under the save's name exists but can't be read as a file, not even by root.
    fs::create_directory(Path());
    {
        TestGame game(profile);
        game.log.expectsErrors = true;
        ASSERT_TRUE(game.PlayUntil([&] { return game.player.Sees(Path()); }));
        game.Wait(2);
        EXPECT_FALSE(game.application.IsPlayable());
        game.Quit();
    }
    // Still a folder: neither the start nor the quit has put a new save in its place.
    ASSERT_TRUE(fs::is_directory(Path()));
    fs::remove(Path());
    fs::rename(Path(".real"), Path());
    PlayAt(10);
    EXPECT_EQ(loadedTime, saved);
    EXPECT_FALSE(fs::exists(Path(".damaged")));
}

TEST_F(NothingIsLostTest, TheSaveBeforeAPauseReachesTheServerAndASilentServerHoldsUpNoQuit)
{
    TestGame game(profile);
    game.Start(Building());
    game.frames.SetPaused(true);
    EXPECT_TRUE(game.log.Has("Saved save data to remote server."));

    std::promise<void> ended;
    // Takes the request but holds its answer back until the promise is kept, so the quit has to
    // give up by itself.
    const TestWebServer silent([waiting = ended.get_future().share()](const std::string&) {
        waiting.wait();
        return "";
    });
    game.settings.Get<CoreServerSettings>().UseServer(silent.url);
    const auto start = std::chrono::steady_clock::now();
    game.Quit();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(8));
    // A second attempt would double the wait, so there must be just one request.
    EXPECT_EQ(silent.Requests().size(), 1u);
    // Has to come before the server is destroyed, while its handler still waits for this.
    ended.set_value();
}

TEST_F(NothingIsLostTest, AnHourMinimisedBeforeTheQuitCountsAsTimeAway)
{
    {
        TestGame game(profile);
        game.Start(Building());
        game.frames.SetPaused(true);
        game.clock.unixTime += 3600;
        game.Quit();
    }
    // Only ten seconds after the quit. The construction of 420 seconds can be over only if the
    // minimised hour counts.
    PlayAt(3610);
    EXPECT_FALSE(wasBuilding);
}

TEST_F(NothingIsLostTest, AnHourOfTheMachinesSleepCountsAsTimeAwayAndWhatWasPlayedBeforeItStays)
{
    TestGame game(profile);
    game.clock.frame = 0.1;
    game.Start(Building());
    const int timeAtStart = Root(game).gameTime;
    game.Wait(5);
    // The clock leaps between two frames, as it does when a machine wakes.
    game.clock.unixTime += 3600;
    game.frames.RunOne();
    game.Start();
    EXPECT_FALSE(IsBuilding(game));
    // The five seconds played before the sleep must be in the save that the campus comes back
    // with.
    EXPECT_GT(Root(game).gameTime, timeAtStart);
}

TEST_F(NothingIsLostTest, AWrongClockCostsOnlyItsOwnAbsenceAndNeverBringsBackAnOlderCopy)
{
    for (const double wrong : {3 * year, 40 * year, -60 * year})
    {
        SCOPED_TRACE(wrong / year);
        // Without these folders PlayAt begins the construction anew, so each wrong clock starts
        // from the same state.
        fs::remove_all(profile.path + "/Save");
        fs::remove_all(profile.path + "/server");
        PlayAt(wrong);
        const int saved = PlayAt(wrong + 10);
        ASSERT_TRUE(wasBuilding);
        int unsent = 0;
        {
            TestGame game(profile); // the clock is right again, and the server doesn't get this start's save
            game.Start();
            // Setting the clock right must neither add nor take away played time.
            EXPECT_EQ(Root(game).gameTime, saved);
            game.Wait(1);
            // The server is left with a copy stamped by the wrong clock. For a clock that ran
            // ahead that stamp is the later one, so going by time alone would bring back the older
            // campus.
            game.Get<LocalGameServer>().Stop();
            game.Quit();
            unsent = Root(game).gameTime;
        }
        PlayAt(3600);
        EXPECT_EQ(loadedTime, unsent);
        // With the clock right, absences count again, and an hour finishes the construction.
        EXPECT_FALSE(wasBuilding);
    }
}

TEST_F(NothingIsLostTest, ASaveWithoutItsTimeOrWithAnUnknownCityOrBuildingLoadsAndKeepsThatBuilding)
{
    // Leaves a properly stamped save behind, which must not win over the ones below whose time is
    // null, zero or negative.
    PlayAt(0);
    for (const JsonValue& timestamp : {JsonValue(), JsonValue(0), JsonValue(-5)})
    {
        TestGame game(profile);
        TestSave save = Building().WithLevel("T_OBSERVATORY", 3);
        save.gameTime = 915;
        save.currentCityLevel = 7;
        JsonValue json = ToJsonValue<GamePersistentModel>(save);
        json["timestamp"] = timestamp;
        // Written straight to the local file, as saving through the game would stamp it properly.
        game.services.Create<LocalSave>()->Write(json.Dump());
        game.Start();
        // Without a usable time no absence is counted: the game time stays exactly 915 and the
        // construction goes on.
        EXPECT_EQ(Root(game).gameTime, 915);
        EXPECT_TRUE(IsBuilding(game));
        game.Quit();
        EXPECT_EQ(Root(game).cities[1].zones["T_OBSERVATORY"].level, 3);
    }
}

TEST_F(NothingIsLostTest, ALostFacultyDoesNotTakeItsRoomsAlongAndLostPeopleLeaveANewGamesJanitor)
{
    const std::string room = "T_CLASSROOM_THEORY_MATHEMATICS_1";
    // The room outlives a faculty at level 0, and its level must still be there after the next
    // save.
    TestSave save = TestSave("grown").WithLevel(site, 0).WithLevel(room, 3);
    save.City().peoplePersistentModel = {};
    TestGame game(profile);
    game.Start(save);
    game.Quit();
    EXPECT_EQ(Root(game).cities[1].zones[room].level, 3);
    EXPECT_EQ(game.Get<WorkersSystem>().GetWorkersHiredCount(eWorkerType::Janitor), 1);
}

TEST_F(NothingIsLostTest, ASaveThatFailsIsToldOnceAndEndsAHeadlessRunWithAFailure)
{
    PlayAt(0);
    // Every write to /dev/full fails as on a full disk. Saves go to .new first, so each of them
    // fails here.
    fs::create_symlink("/dev/full", Path(".new"));
    {
        TestGame game(profile);
        game.log.expectsErrors = true;
        game.Start();
        for (const bool isFirst : {true, false})
        {
            // Losing the focus makes the game save. The second failure must stay silent, and
            // closing the popup in between makes sure that the first isn't seen twice.
            game.frames.SetFocused(false);
            game.frames.SetFocused(true);
            game.Wait(1);
            EXPECT_EQ(game.player.Find("BinaryChoicePopup") && game.player.Sees("The game can’t save"), isFirst);
            if (isFirst)
                game.Back();
        }
    }
    // The game above is gone by now, so the failure comes from the save and not from a folder in
    // use.
    EXPECT_EQ(WEXITSTATUS(TestProgram({"campus", "--headless", "--seconds", "1", "--data", profile.path}).End()), 1);
}

TEST_F(NothingIsLostTest, ASecondGameOnTheSameFolderEndsAndAKilledOneLeavesNoLock)
{
    const auto status = [](const std::string& folder) {
        return WEXITSTATUS(TestProgram({"campus", "--headless", "--seconds", "1", "--data", folder}).End());
    };
    TestProgram first({"campus", "--headless", "--data", profile.path});
    // Waits at most 30 seconds, 3000 times 10 ms, for a file that shows the first game has taken
    // the folder.
    for (int waited = 0; waited < 3000 && !fs::exists(profile.path + "/preferences.db"); ++waited)
        usleep(10'000);
    EXPECT_EQ(status(profile.path), 1);
    // A kill leaves no time to tidy up, so the next start succeeds only if the lock ends with its
    // process. End gives the raw wait status, which for a killed process is the signal's number.
    EXPECT_EQ(first.End(SIGKILL), SIGKILL);
    EXPECT_EQ(status(profile.path), 0);
    // No folder can be made beneath a regular file, so this start has to fail as well.
    EXPECT_EQ(status(profile.path + "/preferences.db/folder"), 1);
}
} // namespace
} // namespace Quendel
