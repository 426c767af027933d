#pragma once

#include "campus/schedule/ScheduleType.h"
#include "engine/data/Fields.h"

namespace Quendel
{
/// The bell with which each activity starts.
struct ScheduleSoundSettings
{
    struct ScheduleSoundInfo
    {
        eScheduleType type = eScheduleType::unknown;
        std::string sound;

        void Describe(Fields& fields) { fields("type", type)("sound", sound); }
    };

    std::vector<ScheduleSoundInfo> sounds;

    /// Empty if it has none.
    std::string_view FindSound(eScheduleType type) const
    {
        for (const ScheduleSoundInfo& info : sounds)
            if (info.type == type)
                return info.sound;
        return {};
    }

    void Describe(Fields& fields) { fields("sounds", sounds); }
};
} // namespace Quendel
