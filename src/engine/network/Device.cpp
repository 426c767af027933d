#include "engine/network/Device.h"

#include "engine/Clock.h"
#include "engine/Container.h"
#include "engine/Crypto.h"
#include "engine/Preferences.h"

#include <ctime>

#include <sys/utsname.h>

namespace Quendel
{
namespace
{
utsname System()
{
    utsname system{};
    uname(&system);
    return system;
}
} // namespace

void Device::Inject(Container& container)
{
    container.Fill(_clock, _preferences);
}

std::string Device::Name() const
{
    return System().sysname;
}

std::string Device::Model() const
{
    return System().machine;
}

std::string Device::UniqueId()
{
    const std::string key = "install_id";
    if (_preferences->GetString(key).empty())
        _preferences->SetString(key, Crypto::ToHex(Crypto::RandomBytes(16)));
    return _preferences->GetString(key);
}

int Device::UtcOffsetSeconds() const
{
    const auto now = static_cast<time_t>(_clock->UnixTime());
    tm local{};
    tzset();
    localtime_r(&now, &local);
    return static_cast<int>(local.tm_gmtoff);
}
} // namespace Quendel
