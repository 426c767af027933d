#include "engine/sound/Speaker.h"

#include "engine/objects/Container.h"
#include "engine/sound/DeviceSpeaker.h"
#include "engine/time/Clock.h"

namespace Quendel
{
namespace
{
class SilentSpeaker : public Service, public ISpeaker
{
    void SetLevel(Channel, float) override {}
    std::optional<float> PlaySong(const std::string&) override { return std::nullopt; }
    bool IsSongPlaying() const override { return false; }
    void SetSongPaused(bool) override {}
    void StopSong() override {}
    void PlaySound(const std::string&, bool) override {}
};
} // namespace

void InstallSpeaker(Container& container)
{
    if (container.Get<Clock>().IsReal())
        container.Bind<DeviceSpeaker, ISpeaker>();
    else
        container.Bind<SilentSpeaker, ISpeaker>();
}
} // namespace Quendel
