#pragma once

#include "server-client/CallBase.h"

namespace Quendel
{
/// For who wants to know only whether a call worked: `friends.SendGift(nick, {this, onSuccess, onFailure});`
/// Each part may be missing. Neither callback runs without an owner, or once that is gone.
struct CallOutcome
{
    Referable* owner = nullptr;
    std::function<void()> onSuccess;
    std::function<void(int errorCode)> onFailure;

    /// Sends the call, and tells how it ended.
    void Follow(CallBase& call) const
    {
        call.Call(owner, onSuccess, [onFailure = onFailure](CallBase& failed) {
            if (onFailure)
                onFailure(failed.errorCode);
        });
    }
};
} // namespace Quendel
