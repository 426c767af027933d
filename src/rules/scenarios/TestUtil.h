#pragma once

#include <chrono>

namespace Quendel::TestUtil
{
/// For setting the rules' clock to a date. A local time counts as it stands, with no regard to its zone, and a part of
/// a second is cut off towards 1970.
template <class Clock, class Duration>
int64_t UnixTimestampFromDateTime(std::chrono::time_point<Clock, Duration> dateTime)
{
    return std::chrono::duration_cast<std::chrono::seconds>(dateTime.time_since_epoch()).count();
}
} // namespace Quendel::TestUtil
