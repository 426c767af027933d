/*
 * Turns each friend action into a call: the factory creates it, setters add nick and message id,
 * and CallOutcome::Follow takes it from there with the caller's callbacks. Parameters are set
 * before Follow in each method.
 */
#include "services/friends/FriendsSystem.h"

#include "server-client/CallFactory.h"

namespace Quendel
{
void FriendsSystem::Inject(Container& container)
{
    container.Fill(_callFactory);
}

// Serves the calls about a single friend; Call must have a SetFullNick.
template <class Call>
std::shared_ptr<Call> FriendsSystem::CreateFor(const std::string& fullNick)
{
    const auto call = _callFactory->Create<Call>();
    call->SetFullNick(fullNick);
    return call;
}

void FriendsSystem::InviteFriend(const std::string& fullNick, const CallOutcome& outcome)
{
    // The temporary shared_ptr lives to the end of this statement, so the reference stays valid
    // while Follow runs.
    outcome.Follow(*CreateFor<FriendCalls::CallInvite>(fullNick));
}

void FriendsSystem::AcceptFriend(const std::string& fullNick, const std::string& messageId, const CallOutcome& outcome)
{
    const auto call = CreateFor<FriendCalls::CallAccept>(fullNick);
    call->SetMessageId(messageId);
    outcome.Follow(*call);
}

void FriendsSystem::CancelFriend(const std::string& fullNick, const std::string& messageId, const CallOutcome& outcome)
{
    const auto call = CreateFor<FriendCalls::CallCancel>(fullNick);
    call->SetMessageId(messageId);
    outcome.Follow(*call);
}

void FriendsSystem::DeleteFriends(const std::vector<std::string>& friendsFullNicks, const CallOutcome& outcome)
{
    // Takes a whole list of nicks, so CreateFor does not fit.
    const auto call = _callFactory->Create<FriendCalls::CallRemove>();
    call->SetFriendsNicks(friendsFullNicks);
    outcome.Follow(*call);
}

void FriendsSystem::RefreshFriends(const CallOutcome& outcome)
{
    outcome.Follow(*_callFactory->Create<FriendCalls::CallRefresh>());
}

void FriendsSystem::SendGift(const std::string& fullNick, const CallOutcome& outcome)
{
    outcome.Follow(*CreateFor<FriendCalls::CallSendGift>(fullNick));
}
} // namespace Quendel
