#pragma once

#include "engine/objects/Service.h"
#include "engine/sound/Speaker.h"
#include "engine/time/Tweens.h"

#include <map>

namespace Quendel
{
class Fields;
class Files;
class Preferences;
class Random;

/// What music and sounds share: a volume from 0 to 1, and a mute switch that the device keeps.
class AudioService : public Service
{
public:
    /// 1 until another is saved.
    float SavedVolume() const;
    void SetSavedVolume(float volume);
    bool IsMuted() const { return SavedVolume() <= 0; }
    void SetMuted(bool muted);

    float Volume() const { return _volume; }
    /// Stays 0 while it is muted.
    void SetVolume(float volume);

    /// In decibels: 0 at volume 1, about -14 at 0.5.
    static float Attenuation(float volume);

protected:
    AudioService(ISpeaker::Channel channel, const char* volumeKey) : _channel(channel), _volumeKey(volumeKey) {}

    void Inject(Container& container) override;
    void Awake() override { SetVolume(SavedVolume()); }

    ISpeaker* _speaker = nullptr;

private:
    Preferences* _preferences = nullptr;
    ISpeaker::Channel _channel;
    const char* _volumeKey;
    float _volume = 1;
};

struct MusicSettings
{
    /// The playlist: names from sound/songs.txt.
    std::vector<std::string> songs;

    void Describe(Fields& fields);
};

/// Plays the playlist round and round, from a random place. A song that is replaced fades out, and the new one in.
/// `<PlayMusic/>` starts it with a scene.
class MusicService : public AudioService
{
public:
    MusicService() : AudioService(ISpeaker::Music, "MusicVolume") {}

    /// The next song of the playlist.
    void PlayMusic();
    /// The playlist goes on after it.
    void PlayMusicOneShot(const std::string& song);
    void PauseMusic();
    void ResumeMusic();
    void StopMusic();

private:
    void Inject(Container& container) override;
    void Awake() override;
    void PlaySong(const std::string& song, float volume);
    Tween Fade(float from, float to);

    const MusicSettings* _settings = nullptr;
    Tweens* _tweens = nullptr;
    Random* _random = nullptr;
    size_t _songIndex = 0;
    Tween _nextSongTimer;
    Tween _crossFade;
};

/// Plays the short sounds of sound/sounds.txt by name; Sounds.h has the usual ones.
class SoundService : public AudioService
{
public:
    SoundService() : AudioService(ISpeaker::Effects, "EffectsVolume") {}

    void PlaySound(std::string_view soundName);
    /// Sets only what is heard, muted or not.
    void SetSoundsVolume(float volume) { _speaker->SetLevel(ISpeaker::Effects, Attenuation(volume)); }

private:
    void Inject(Container& container) override;
    void ReadClips(const Files& files);

    std::map<std::string, bool, std::less<>> _isLoud; // by the name of each clip
};
} // namespace Quendel
