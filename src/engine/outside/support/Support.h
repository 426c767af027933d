#pragma once

#include "engine/data/Json.h"
#include "engine/objects/Event.h"

#include <map>

namespace Quendel
{
/// The help desk. The engine binds LocalSupport under it, which has no use for all that has a body here.
class ISupport
{
public:
    virtual ~ISupport() = default;

    virtual void Install(const std::string& /*apiKey*/, const std::string& /*domain*/, const std::string& /*appId*/,
        const JsonValue& /*options*/)
    {}
    /// Who asks, and where an answer reaches them.
    virtual void Login(const std::string& /*identifier*/, const std::string& /*name*/) {}
    virtual void RegisterDeviceToken(const std::string& /*token*/) {}
    virtual void HandlePush(const std::map<std::string, std::string>& /*data*/) {}

    /// The questions of one section, or all of them if it is empty.
    virtual void ShowFaqs(const std::string& section, const JsonValue& options) = 0;
    virtual void ShowConversation(const JsonValue& options) = 0;

    Event<std::string /*message*/> sessionBegan;
    Event<std::string /*message*/> sessionEnded;
    Event<> conversationEnded;
    Event<int> unreadMessagesCounted;
    Event<bool /*isActive*/> conversationChecked;
};
} // namespace Quendel
