/*
 * Runs the audio services against a fake speaker and simulated time, so that minutes of music pass
 * at once. Hall is both the speaker and the owner of the engine: the services write their levels
 * and songs into it, and Play advances the frames and hands back what was started meanwhile. The
 * last two tests read the game's own sound files and playlist.
 */
#include "core-runtime/audio/Audio.h"

#include "core-runtime/CoreRuntime.h"
#include "core-runtime/audio/Sounds.h"
#include "engine/TestEngine.h"
#include "engine/data/Text.h"

namespace Quendel
{
namespace
{
/// A game whose songs are all ten seconds long, and that notes what it plays.
struct Hall : ISpeaker
{
    explicit Hall(const std::string& saved = "") : engine({.saved = saved})
    {
        engine.settings.Get<MusicSettings>().songs = {"a", "b", "c"};
        // Bound before the services are fetched, so that they are given this speaker.
        engine.services.RebindInstance<ISpeaker>(*this);
        InstallCoreRuntime(engine.services);
        engine.services.Fill(music, sounds);
    }

    void SetLevel(Channel channel, float decibels) override { levels[channel] = decibels; }
    std::optional<float> PlaySong(const std::string& name) override
    {
        played += name;
        // The song ends a little before the 10 seconds it reports. When the timer fires nothing is
        // playing, and the next song starts without a cross-fade.
        songEnd = engine.frames.Seconds() + 9.9;
        paused = false;
        return 10;
    }
    bool IsSongPlaying() const override { return !paused && engine.frames.Seconds() < songEnd; }
    void SetSongPaused(bool value) override { paused = value; }
    void StopSong() override { songEnd = 0; }
    void PlaySound(const std::string& name, bool loud) override { played += name + (loud ? "! " : " "); }

    std::string Play(double seconds)
    {
        engine.frames.Play(seconds);
        return std::exchange(played, "");
    }

    TestEngine engine;
    MusicService* music = nullptr;
    SoundService* sounds = nullptr;
    std::string played;
    // Attenuation never exceeds 0, so a 1 here means that no level was set yet.
    float levels[2] = {1, 1};
    double songEnd = 0;
    bool paused = false;
};
} // namespace

TEST(AudioTest, ThePlaylistGoesRoundAndWaitsDuringAPause)
{
    Hall hall;
    hall.engine.Load("<PlayMusic/>");
    // Songs start at 0, 10, 20 and 30 seconds, which makes four. The fourth then has 5 seconds
    // left.
    const std::string round = hall.Play(35);
    ASSERT_EQ(round.size(), 4u);
    EXPECT_NE(std::string("abcabc").find(round), std::string::npos) << round;

    hall.music->PauseMusic();
    EXPECT_EQ(hall.Play(10), "");
    hall.music->ResumeMusic();
    EXPECT_EQ(hall.Play(4.5), "");
    // 5.5 seconds after resuming, the remaining 5 are over. The fifth song of a list of three is
    // the second again.
    EXPECT_EQ(hall.Play(1), round.substr(1, 1));
}

TEST(AudioTest, AReplacedSongFadesOutAndTheNewOneIn)
{
    Hall hall;
    hall.music->PlayMusicOneShot("x");
    EXPECT_EQ(hall.Play(9.5), "x");
    hall.music->PlayMusicOneShot("y");
    // The fade began at 9.5, and the timer of x would have fired at 10.
    EXPECT_EQ(hall.Play(0.95), "") << "the end of x, during the fade, starts nothing";
    EXPECT_LT(hall.music->Volume(), 0.1);
    EXPECT_EQ(hall.Play(0.1), "y");
    EXPECT_LT(hall.music->Volume(), 0.2);
    hall.Play(1);
    EXPECT_EQ(hall.levels[ISpeaker::Music], 0);
    // y started at about 10.5, so its successor comes at about 20.5 and the one after that at
    // 30.5. This span ends near 21.
    EXPECT_EQ(hall.Play(9.5).size(), 1u) << "the playlist goes on";
}

TEST(AudioTest, StoppedDuringAFadeItStaysSilent)
{
    Hall hall;
    hall.music->PlayMusic();
    hall.music->PlayMusic();
    EXPECT_TRUE(hall.engine.log.Has("#Audio# Music is already playing. Crossfading to play "));
    hall.Play(0.5);
    hall.music->StopMusic();
    EXPECT_EQ(hall.Play(30), "");
    hall.music->PlayMusic();
    // The broken-off fade had left the volume near a half; a song that starts from silence sets it
    // back to 1.
    EXPECT_EQ(hall.music->Volume(), 1);
}

TEST(AudioTest, MutingOutlastsFadesAndTheGame)
{
    const TestFolder saved;
    // This game ends with the statement, so the next one can know of the muting only from the
    // folder.
    Hall(saved.path).music->SetMuted(true);

    Hall hall(saved.path);
    hall.music->PlayMusic();
    hall.music->PlayMusic();
    hall.Play(3);
    EXPECT_NEAR(hall.levels[ISpeaker::Music], -138.16, 0.01);
    // Each service saves under a key of its own, so muting the music leaves the effects alone.
    EXPECT_EQ(hall.levels[ISpeaker::Effects], 0);

    hall.music->SetMuted(false);
    EXPECT_EQ(hall.levels[ISpeaker::Music], 0);
    hall.sounds->SetVolume(0.5);
    EXPECT_NEAR(hall.levels[ISpeaker::Effects], -13.84, 0.01);
}

TEST(AudioTest, SoundsPlayByTheirExactName)
{
    Hall hall;
    hall.sounds->PlaySound(Sounds::Click);
    hall.sounds->PlaySound("LevelUp");
    hall.sounds->PlaySound("levelup");
    EXPECT_EQ(hall.played, "ui_button_click levelup! ");
    EXPECT_TRUE(hall.engine.log.Has("#Audio# No audio clip with name LevelUp found in sound settings."));
}

TEST(AudioTest, EverySongOfThePlaylistIsInTheScore)
{
    TestEngine engine;
    const std::string score = engine.files.Read("sound/songs.txt");
    // The real playlist, as no Hall has replaced it here.
    const std::vector<std::string>& songs = engine.settings.Get<MusicSettings>().songs;
    EXPECT_FALSE(songs.empty());
    // The line break before and the space after make the whole name match, not just a part of a
    // longer one.
    for (const std::string& song : songs)
        EXPECT_NE(score.find("\nsong " + song + " "), std::string::npos) << song;
}
} // namespace Quendel
