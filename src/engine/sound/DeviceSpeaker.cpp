#include "engine/sound/DeviceSpeaker.h"

#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/time/Frames.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <future>
#include <map>
#include <set>
#include <span>
#include <thread>
#include <utility>

#include <dlfcn.h>
#include <unistd.h>

namespace Quendel
{
namespace
{
constexpr int soundsAtOnce = 8;
constexpr double secondsBeforeRepeat = 0.07;
constexpr float duckedDecibels = -4.5f;
constexpr float secondsToDuck = 0.05f;
constexpr float secondsToRecover = 0.5f;

int MixerVolume(float decibels)
{
    return static_cast<int>(std::lround(MIX_MAX_VOLUME * std::pow(10.f, decibels / 20)));
}

void Ignore(const char*, int, const char*, int, const char*, ...) {}

/// Without a sound card ALSA prints eight lines of its own; SDL's error says the same in one.
void SilenceAlsa()
{
    using Report = void (*)(const char* file, int line, const char* function, int error, const char* format, ...);
    if (void* setReport = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))
        reinterpret_cast<int (*)(Report)>(setReport)(Ignore);
}

/// Keeps the sum of many sounds below 0.9, and changes nothing below the knee. It runs on the mixer's thread.
void RoundOffPeaks(void*, Uint8* bytes, int count)
{
    constexpr float knee = 0.6f;
    constexpr float room = 0.3f;
    for (float& sample : std::span(reinterpret_cast<float*>(bytes), static_cast<size_t>(count) / sizeof(float)))
        if (std::abs(sample) > knee)
            sample = std::copysign(knee + room * std::tanh((std::abs(sample) - knee) / room), sample);
}
} // namespace

struct DeviceSpeaker::Mixer
{
    struct Sound
    {
        Mix_Chunk* wave = nullptr;
        double lastStart = -1;
    };

    ~Mixer()
    {
        FreeSong();
        for (const auto& [name, sound] : sounds)
            Mix_FreeChunk(sound.wave);
        Mix_CloseAudio();
        Mix_Quit();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void FreeSong() { Mix_FreeMusic(std::exchange(song, nullptr)); }

    void ReportOnce(const std::string& path)
    {
        if (reported.insert(path).second)
            LogWarning(path + " can't be played (" + Mix_GetError() + "). ./play makes it from content/sound/.");
    }

    bool IsLoudSoundPlaying() const
    {
        for (int channel = 0; channel < soundsAtOnce; ++channel)
            if (isLoud[channel] && Mix_Playing(channel))
                return true;
        return false;
    }

    Mix_Music* song = nullptr;
    std::map<std::string, Sound> sounds;
    std::set<std::string> reported;
    bool isLoud[soundsAtOnce] = {};
};

DeviceSpeaker::DeviceSpeaker()
{
    char* program = SDL_GetBasePath();
    folder = std::string(program ? program : "") + "sounds/";
    SDL_free(program);
}

/// A device that takes no more data never closes. The game ends all the same, and the device with it: whatever else is
/// done at the end of a process might wait for it too.
DeviceSpeaker::~DeviceSpeaker()
{
    if (!_mixer)
        return;
    std::promise<void> closed;
    const std::future<void> isClosed = closed.get_future();
    std::thread([mixer = std::move(_mixer), closed = std::move(closed)]() mutable {
        mixer.reset();
        closed.set_value();
    }).detach();
    if (isClosed.wait_for(std::chrono::seconds(1)) == std::future_status::timeout)
        on_exit([](int status, void*) { _exit(status); }, nullptr);
}

void DeviceSpeaker::Inject(Container& container)
{
    container.Fill(_frames);
    _frames->paused.Call(this, &DeviceSpeaker::OnGamePaused);
    _frames->On(Frames::End, this, [this](float seconds) { Update(seconds); });
}

bool DeviceSpeaker::Open()
{
    if (std::exchange(_triedToOpen, true))
        return _mixer != nullptr;

    SilenceAlsa();
    // In floats, sums above 1 last until RoundOffPeaks. The last argument keeps that format whatever the device's is.
    if (Mix_OpenAudioDevice(44100, AUDIO_F32SYS, 2, 1024, nullptr, 0) != 0)
    {
        LogWarning(std::string("There is no sound device, so the game stays silent: ") + Mix_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    _mixer = std::make_unique<Mixer>();
    Mix_AllocateChannels(soundsAtOnce);
    Mix_SetPostMix(RoundOffPeaks, nullptr);
    Apply();
    return true;
}

void DeviceSpeaker::Apply()
{
    if (!_mixer)
        return;
    Mix_VolumeMusic(MixerVolume(_decibels[Music] + _ducking * duckedDecibels));
    Mix_Volume(-1, MixerVolume(_decibels[Effects]));
    if (_songPaused || _gamePaused)
        Mix_PauseMusic();
    else
        Mix_ResumeMusic();
}

void DeviceSpeaker::SetLevel(Channel channel, float decibels)
{
    _decibels[channel] = decibels;
    Apply();
}

void DeviceSpeaker::OnGamePaused(bool paused)
{
    _gamePaused = paused;
    Apply();
}

void DeviceSpeaker::Update(float seconds)
{
    const float change = _mixer && _mixer->IsLoudSoundPlaying() ? seconds / secondsToDuck : -seconds / secondsToRecover;
    const float ducking = std::clamp(_ducking + change, 0.f, 1.f);
    if (ducking != std::exchange(_ducking, ducking))
        Apply();
}

std::optional<float> DeviceSpeaker::PlaySong(const std::string& name)
{
    if (!Open())
        return std::nullopt;
    const std::string path = folder + name + ".ogg";
    _mixer->FreeSong();
    if (SDL_RWops* file = SDL_RWFromFile(path.c_str(), "rb"))
        _mixer->song = Mix_LoadMUS_RW(file, true);
    if (!_mixer->song || Mix_PlayMusic(_mixer->song, 1) != 0)
    {
        _mixer->ReportOnce(path);
        return std::nullopt;
    }
    SetSongPaused(false);
    return static_cast<float>(Mix_MusicDuration(_mixer->song));
}

bool DeviceSpeaker::IsSongPlaying() const
{
    return _mixer && !_songPaused && Mix_PlayingMusic();
}

void DeviceSpeaker::SetSongPaused(bool paused)
{
    _songPaused = paused;
    Apply();
}

void DeviceSpeaker::StopSong()
{
    if (_mixer)
        _mixer->FreeSong();
}

void DeviceSpeaker::PlaySound(const std::string& name, bool loud)
{
    if (MixerVolume(_decibels[Effects]) == 0 || !Open()) // the song doesn't step back for what nobody hears
        return;
    const std::string path = folder + name + ".ogg";
    Mixer::Sound& sound = _mixer->sounds[name];
    if (!sound.wave)
        sound.wave = Mix_LoadWAV(path.c_str());
    if (!sound.wave)
        return _mixer->ReportOnce(path);
    if (_frames->Seconds() - sound.lastStart < secondsBeforeRepeat)
        return;
    if (const int channel = Mix_PlayChannel(-1, sound.wave, 0); channel >= 0)
    {
        sound.lastStart = _frames->Seconds();
        _mixer->isLoud[channel] = loud;
    }
}
} // namespace Quendel
