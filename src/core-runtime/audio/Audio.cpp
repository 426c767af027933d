/*
 * Turns requests for music and sounds into calls on the speaker, with each volume passing through
 * SetVolume, which holds it at 0 while muted. Music keeps itself going: PlaySong sets a timer for
 * the length of the song, and the timer calls PlayMusic, which picks the next one. Songs that
 * replace a playing one go through a cross-fade. The timer and the fade are therefore killed,
 * paused and resumed together with the song.
 */
#include "core-runtime/audio/Audio.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
constexpr float fadeSeconds = 1;
constexpr double loudFrom = -18; // LUFS

/// Starts the playlist with its scene, or its `song` if it has `useCustomSong`.
class PlayMusic : public Component
{
    void Describe(Fields& fields) override { fields("useCustomSong", _useCustomSong)("song", _song); }
    void Inject(Container& container) override { container.Fill(_music); }

    void Start() override
    {
        if (_useCustomSong)
            _music->PlayMusicOneShot(_song);
        else
            _music->PlayMusic();
    }

    MusicService* _music = nullptr;
    bool _useCustomSong = false;
    std::string _song;
};
// Nothing refers to this object, but it must stay: it makes the component known, so that a scene
// can hold it.
const Registered<PlayMusic> playMusic;
} // namespace

void AudioService::Inject(Container& container)
{
    container.Fill(_speaker, _preferences);
}

float AudioService::SavedVolume() const
{
    return _preferences->GetFloat(_volumeKey, 1);
}

void AudioService::SetSavedVolume(float volume)
{
    _preferences->SetFloat(_volumeKey, volume);
}

void AudioService::SetMuted(bool muted)
{
    // Saved first, because SetVolume asks IsMuted, which reads the saved value. Unmuting gives
    // full volume, not the one from before.
    SetSavedVolume(muted ? 0 : 1);
    SetVolume(SavedVolume());
}

void AudioService::SetVolume(float volume)
{
    _volume = IsMuted() ? 0 : volume;
    _speaker->SetLevel(_channel, Attenuation(_volume));
}

float AudioService::Attenuation(float volume)
{
    // The floor of 0.001 keeps the logarithm finite: volume 0 gives 20 · ln(0.001), about -138.16.
    return 20 * std::log(std::lerp(0.001f, 1.f, std::clamp(volume, 0.f, 1.f)));
}

void MusicSettings::Describe(Fields& fields)
{
    fields("songs", songs);
}

void MusicService::Inject(Container& container)
{
    AudioService::Inject(container);
    container.Fill(_tweens, _random);
    _settings = &container.Get<Settings>().Get<MusicSettings>();
}

void MusicService::Awake()
{
    AudioService::Awake();
    // PlayMusic adds one and wraps before it reads the list, so the first song is the one after
    // this index.
    _songIndex = static_cast<size_t>(_random->Integer(0, static_cast<int>(_settings->songs.size())));
}

void MusicService::PlayMusic()
{
    if (_settings->songs.empty())
        return;
    _songIndex = (_songIndex + 1) % _settings->songs.size();
    const std::string& song = _settings->songs[_songIndex];
    if (_speaker->IsSongPlaying())
        LogInfo("#Audio# Music is already playing. Crossfading to play " + song);
    PlayMusicOneShot(song);
}

void MusicService::PlayMusicOneShot(const std::string& song)
{
    // The old song's timer would otherwise fire during the fade and start a third song.
    _nextSongTimer.Kill();
    _crossFade.Kill();
    if (!_speaker->IsSongPlaying())
        return PlaySong(song, 1);
    // The new song starts inside the sequence, at volume 0, once the old one has faded out. So a
    // change takes two fades of a second each.
    _crossFade = _tweens->Sequence(this).Append(Fade(1, 0));
    _crossFade.AppendCallback([this, song] { PlaySong(song, 0); }).Append(Fade(0, 1));
}

Tween MusicService::Fade(float from, float to)
{
    return _tweens->Between(this, from, to, fadeSeconds, [this](float volume) { SetVolume(volume); });
}

void MusicService::PlaySong(const std::string& song, float volume)
{
    LogInfo("#Audio# Playing " + song);
    SetVolume(volume);
    // Without a length no timer is set, and the playlist does not go on by itself.
    if (const std::optional<float> length = _speaker->PlaySong(song))
        _nextSongTimer = _tweens->After(this, *length, [this] { PlayMusic(); });
}

void MusicService::PauseMusic()
{
    _speaker->SetSongPaused(true);
    _nextSongTimer.Pause();
    _crossFade.Pause();
}

void MusicService::ResumeMusic()
{
    _speaker->SetSongPaused(false);
    _nextSongTimer.Resume();
    _crossFade.Resume();
}

void MusicService::StopMusic()
{
    _speaker->StopSong();
    _nextSongTimer.Kill();
    // A fade left running would still reach its callback and start the next song.
    _crossFade.Kill();
}

void SoundService::Inject(Container& container)
{
    AudioService::Inject(container);
    ReadClips(container.Get<Files>());
}

void SoundService::ReadClips(const Files& files)
{
    for (const std::string& line : Split(files.Find("sound/sounds.txt").value_or(""), '\n'))
        if (const auto words = Words(line); words.size() > 1 && words[0] == "sound") // sound NAME … loudness -21
        {
            // The search leaves out the last word, so key[1] exists whenever the word is found. If
            // it isn't, key is the last word itself, and the clip counts as loud. With "loudness
            // -21" it does not, since -21 is below -18.
            const auto key = std::find(words.begin(), words.end() - 1, "loudness");
            _isLoud[words[1]] = key + 1 == words.end() || ParseNumber(key[1]) >= loudFrom;
        }
}

void SoundService::PlaySound(std::string_view soundName)
{
    if (const auto clip = _isLoud.find(soundName); clip != _isLoud.end())
        _speaker->PlaySound(clip->first, clip->second);
    else
        LogWarning("#Audio# No audio clip with name " + std::string(soundName) +
            " found in sound settings. Ignoring play operation.");
}
} // namespace Quendel
