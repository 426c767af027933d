/*
 * Supplies what two of the account calls take from the container rather than from their caller,
 * and reports a changed avatar to the analytics when the call has ended well.
 */
#include "services/user/AccountCalls.h"

#include "engine/objects/Container.h"
#include "engine/outside/analytics/Analytics.h"
#include "server-client/UserModel.h"

namespace Quendel
{
void CallChangeAvatar::Inject(Container& container)
{
    container.Fill(_analytics);
}

void CallChangeAvatar::OnTerminatedOk()
{
    _analytics->SendEvent(DesignEvent{"PLAYER:AVATAR_CHANGE"});
    CallBase::OnTerminatedOk();
}

void CallUserUpdateToken::Inject(Container& container)
{
    AddParameter("id_user", container.Get<UserModel>().id_user);
    AddParameter("session", ""); // keeps its place
    AddParameter("platform", "ANDROID");
}
} // namespace Quendel
