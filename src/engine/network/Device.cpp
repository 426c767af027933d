#include "engine/network/Device.h"

#include "engine/data/Crypto.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "engine/time/Clock.h"

#include <ctime>

#include <sys/utsname.h>

namespace Quendel
{
namespace
{
const std::string installIdName = "install_id"; // of the preference and of the file
constexpr size_t installIdBytes = 16;

bool IsInstallId(const std::string& text)
{
    return text.size() == 2 * installIdBytes && text.find_first_not_of("0123456789abcdef") == std::string::npos;
}

utsname System()
{
    utsname system{};
    uname(&system);
    return system;
}
} // namespace

void Device::Inject(Container& container)
{
    container.Fill(_clock, _files, _preferences);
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
    std::string id = _preferences->GetString(installIdName);
    const std::string copy = ReadCopyOfId();
    if (!IsInstallId(id))
        id = IsInstallId(copy) ? copy : Crypto::ToHex(Crypto::RandomBytes(installIdBytes));
    _preferences->SetString(installIdName, id);
    if (copy != id)
        WriteCopyOfId(id);
    return id;
}

std::string Device::ReadCopyOfId() const
{
    try
    {
        return _files->ReadSaved(installIdName).value_or("");
    }
    catch (const std::exception&)
    {
        LogException("reading the install id's copy");
        return "";
    }
}

void Device::WriteCopyOfId(const std::string& id) const
{
    try
    {
        _files->WriteSaved(installIdName, id);
    }
    catch (const std::exception&)
    {
        LogException("keeping a copy of the install id");
    }
}

int Device::UtcOffsetSeconds() const
{
    return UtcOffsetSecondsAt(static_cast<int64_t>(_clock->UnixTime()));
}

int Device::UtcOffsetSecondsAt(int64_t unixTime)
{
    const auto time = static_cast<time_t>(unixTime);
    tm local{};
    tzset();
    localtime_r(&time, &local);
    return static_cast<int>(local.tm_gmtoff);
}
} // namespace Quendel
