#pragma once

#include <functional>
#include <string>

namespace Quendel
{
/// Something that takes its time, and that gems can finish at once.
struct GemsJob
{
    /// In the save while its payment has no answer: this job, and not the next one of its owner.
    std::string id;
    /// As it is now. At 0 or less the job is done.
    std::function<int()> secondsLeft;
    /// Does nothing if it has ended by itself.
    std::function<void()> finish;
};
} // namespace Quendel
