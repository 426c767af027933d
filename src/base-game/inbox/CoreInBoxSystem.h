#pragma once

#include "game-data/inbox/Inbox.h"
#include "services/calls/RewardCalls.h"

namespace Quendel
{
class CallFactory;

/// The player's messages on the server. Only the replies change them; watch `message_count` of the player's inbox to
/// hear of that.
class CoreInBoxSystem : public Service
{
public:
    // The handlers may take the call: a claim's is a CallInBoxClaim, which has the prizes.
    void Refresh(Referable* owner, CallHandler onOk = {}, CallHandler onFail = {});
    void Claim(const std::string& messageId, Referable* owner, CallHandler onOk = {}, CallHandler onFail = {});
    void Delete(const std::string& messageId, Referable* owner, CallHandler onOk = {}, CallHandler onFail = {});

    std::vector<std::string> GetMessagesIds() const;
    /// The first to expire comes first.
    std::vector<std::string> GetSortedMessagesIds() const;
    int GetMessageCount() const;
    /// Valid until the next reply. An id that the inbox lacks is logged, and gives none.
    const Inbox::Message* GetMessage(const std::string& messageId) const;

private:
    void Inject(Container& container) override;

    GameDynamicModel* _gameDynamicModel = nullptr;
    CallFactory* _callFactory = nullptr;
};
} // namespace Quendel
