#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <map>
#include <string>

namespace Quendel
{
struct PushMessage
{
    std::string from;
    std::map<std::string, std::string> data;
};

/// Messages that a server sends to this device. No push service knows a desktop, so the engine raises neither event:
/// there is never a token. A test raises them itself.
class PushMessaging : public Service
{
public:
    Event<std::string> tokenReceived;
    Event<PushMessage> messageReceived;
};
} // namespace Quendel
