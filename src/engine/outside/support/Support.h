#pragma once

#include <string>

namespace Quendel
{
/// Where the player gets help. The engine binds LocalSupport under it.
class ISupport
{
public:
    virtual ~ISupport() = default;

    /// Who asks, and where an answer reaches them.
    virtual void SetUserId(const std::string& /*id*/) {}
    virtual void SetPushToken(const std::string& /*token*/) {}

    /// The questions of one section, or all of them if it is empty.
    virtual void ShowFaqs(const std::string& section) = 0;
    virtual void ShowConversation() = 0;
};
} // namespace Quendel
