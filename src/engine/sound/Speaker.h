#pragma once

#include <optional>
#include <string>

namespace Quendel
{
class Container;

/// Where sound comes out: one song, and short sounds on top of it. The names are those of content/sound/, from which
/// the build computes the waves. The game plays through MusicService and SoundService.
class ISpeaker
{
public:
    enum Channel
    {
        Music,
        Effects,
    };

    virtual ~ISpeaker() = default;

    /// 0 is full.
    virtual void SetLevel(Channel channel, float decibels) = 0;

    /// Replaces the song, and plays it once. Returns its seconds; none if it can't be heard.
    virtual std::optional<float> PlaySong(const std::string& name) = 0;
    /// Not while it is paused.
    virtual bool IsSongPlaying() const = 0;
    virtual void SetSongPaused(bool paused) = 0;
    virtual void StopSong() = 0;

    /// The song steps back while a loud one plays.
    virtual void PlaySound(const std::string& name, bool loud) = 0;
};

/// The machine's sound device if the container's clock is real. Otherwise a speaker that opens and loads nothing.
void InstallSpeaker(Container& container);
} // namespace Quendel
