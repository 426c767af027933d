#pragma once

#include "engine/sound/Speaker.h"

#include <vector>

namespace Quendel
{
/// Notes the short sounds, for a test: `engine.services.RebindInstance<ISpeaker>(speaker);`
struct TestSpeaker : ISpeaker
{
    void SetLevel(Channel, float) override {}
    std::optional<float> PlaySong(const std::string&) override { return {}; }
    bool IsSongPlaying() const override { return false; }
    void SetSongPaused(bool) override {}
    void StopSong() override {}
    void PlaySound(const std::string& name, bool) override { sounds.push_back(name); }

    std::vector<std::string> sounds;
};
} // namespace Quendel
