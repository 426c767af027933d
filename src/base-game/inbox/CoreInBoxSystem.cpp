/*
 * Sends the inbox's calls to the server and answers questions about the messages from the inbox
 * record in the GameDynamicModel. Each request makes a fresh call, fills in the message id if it
 * has one, and leaves the outcome to the caller's handlers. The getters read the record anew each
 * time and take a missing inbox for an empty one.
 */
#include "base-game/inbox/CoreInBoxSystem.h"

#include "engine/data/Log.h"
#include "game-data/GameDynamicModel.h"
#include "server-client/CallFactory.h"

namespace Quendel
{
void CoreInBoxSystem::Inject(Container& container)
{
    container.Fill(_gameDynamicModel, _callFactory);
}

void CoreInBoxSystem::Refresh(Referable* owner, CallHandler onOk, CallHandler onFail)
{
    _callFactory->Create<CallInBoxRefresh>()->Call(owner, onOk, onFail);
}

void CoreInBoxSystem::Claim(const std::string& messageId, Referable* owner, CallHandler onOk, CallHandler onFail)
{
    const auto call = _callFactory->Create<CallInBoxClaim>();
    call->SetMessageId(messageId);
    call->Call(owner, onOk, onFail);
}

void CoreInBoxSystem::Delete(const std::string& messageId, Referable* owner, CallHandler onOk, CallHandler onFail)
{
    const auto call = _callFactory->Create<CallInBoxDelete>();
    call->SetMessageId(messageId);
    call->Call(owner, onOk, onFail);
}

std::vector<std::string> CoreInBoxSystem::GetMessagesIds() const
{
    std::vector<std::string> ids;
    if (const auto& inbox = _gameDynamicModel->inbox)
        for (const auto& [id, message] : inbox->messages)
            ids.push_back(id);
    return ids;
}

std::vector<std::string> CoreInBoxSystem::GetSortedMessagesIds() const
{
    std::vector<std::string> ids = GetMessagesIds();
    // The ids come from the same inbox, so GetMessage finds each of them. Messages that expire
    // together keep the inbox's order.
    std::ranges::stable_sort(ids, {}, [this](const std::string& id) { return GetMessage(id)->expiration; });
    return ids;
}

int CoreInBoxSystem::GetMessageCount() const
{
    // This is the count that the record carries, not the number of entries in its messages.
    const auto& inbox = _gameDynamicModel->inbox;
    return inbox ? inbox->message_count.Get() : 0;
}

const Inbox::Message* CoreInBoxSystem::GetMessage(const std::string& messageId) const
{
    const auto& inbox = _gameDynamicModel->inbox;
    // Without an inbox the answer is null and nothing is logged.
    if (!inbox)
        return nullptr;
    const Inbox::Message* message = inbox->messages.Find(messageId);
    if (!message)
        LogError("#InBox# The InBoxModel does not contains a message with key: " + messageId);
    return message;
}
} // namespace Quendel
