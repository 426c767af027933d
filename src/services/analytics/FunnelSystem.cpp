/*
 * Looks up the name of the player's funnel, using the number in the user's data as an index into
 * the names from the settings.
 */
#include "services/analytics/FunnelSystem.h"

#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"
#include "server-client/UserModel.h"

namespace Quendel
{
void FunnelSettings::Describe(Fields& fields)
{
    fields("funnelNames", funnelNames);
}

void FunnelSystem::Inject(Container& container)
{
    _settings = &container.Get<Settings>().Get<FunnelSettings>();
    _userModel = &container.Get<UserModel>();
}

bool FunnelSystem::HasFunnel() const
{
    // With two names, 0 and 1 pass while -1 and 2 do not. FunnelId relies on this before it
    // indexes.
    return _userModel->funnel >= 0 && _userModel->funnel < std::ssize(_settings->funnelNames);
}

std::string FunnelSystem::FunnelId() const
{
    return HasFunnel() ? _settings->funnelNames[_userModel->funnel] : "";
}
} // namespace Quendel
