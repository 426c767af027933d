/*
 * Declares the friend calls and the service that sends them. The calls form a small ladder:
 * PlayerCall reads the player and dynamic data, CallFriendBase adds a nick, and CallAnswerBase a
 * message id. WithCommand then turns a rung into a concrete call by giving it a command.
 */
#pragma once

#include "services/calls/CallOutcome.h"
#include "services/calls/ModelCall.h"

namespace Quendel
{
class CallFactory;

namespace FriendCalls
{
// Built on CallBase and not on PlayerCall, so its reply fills none of the shared models.
struct CallInvite : CallBase
{
    CallInvite() : CallBase("Friends/Invite") {}

    void SetFullNick(const std::string& nick) { AddParameter("nick", nick); }
};

struct CallFriendBase : PlayerCall
{
    using PlayerCall::PlayerCall;

    void SetFullNick(const std::string& nick) { AddParameter("nick", nick); }
};

// Accepting and cancelling both name the message as well as the friend.
struct CallAnswerBase : CallFriendBase
{
    using CallFriendBase::CallFriendBase;

    void SetMessageId(const std::string& id) { AddParameter("message_id", id); }
};

struct CallRemove : PlayerCall
{
    CallRemove() : PlayerCall("Friends/Delete") {}

    // One "nicks" parameter holds the whole list, in place of a "nick" per call.
    void SetFriendsNicks(const std::vector<std::string>& nicks) { AddParameter("nicks", nicks); }
};

using CallAccept = WithCommand<CallAnswerBase, "Friends/Accept">;
using CallCancel = WithCommand<CallAnswerBase, "Friends/Cancel">;
using CallRefresh = WithCommand<PlayerCall, "Friends/Refresh">;
using CallSendGift = WithCommand<CallFriendBase, "Friends/SendGift">;
} // namespace FriendCalls

/// What a player does with friends. The replies change the friends of the GameDynamicModel.
class FriendsSystem : public Service
{
public:
    void InviteFriend(const std::string& fullNick, const CallOutcome& outcome);
    void AcceptFriend(const std::string& fullNick, const std::string& messageId, const CallOutcome& outcome);
    void CancelFriend(const std::string& fullNick, const std::string& messageId, const CallOutcome& outcome);
    void DeleteFriends(const std::vector<std::string>& friendsFullNicks, const CallOutcome& outcome);
    void RefreshFriends(const CallOutcome& outcome);
    void SendGift(const std::string& fullNick, const CallOutcome& outcome);

private:
    void Inject(Container& container) override;

    // Defined in the .cpp, so it can be instantiated there alone.
    template <class Call>
    std::shared_ptr<Call> CreateFor(const std::string& fullNick);

    CallFactory* _callFactory = nullptr;
};
} // namespace Quendel
