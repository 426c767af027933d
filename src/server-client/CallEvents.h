#pragma once

#include <string>

namespace Quendel
{
class CallBase;

// What the bus hears of server calls. The call lives at least as long as the delivery.

/// Before the success callback.
struct OnCallBaseOk
{
    CallBase* CallObject = nullptr;
};

/// The session is open on another device.
struct OnCallAnotherDeviceError
{
    CallBase* CallObject = nullptr;
};

/// Once for each attempt.
struct CallStartedEvent
{
    CallBase* Call = nullptr;
};

/// A reply was read, and is no error worth a report.
struct CallSuccessEvent
{
    CallBase* Call = nullptr;
    std::string Reply;
};

/// The server refused, or the connection failed.
struct CallServerErrorEvent
{
    CallBase* Call = nullptr;
    std::string ErrorId;
    int ErrorCode = 0;
    std::string Reply;
};

/// The call could not be signed, its reply could not be read, or a callback threw.
struct CallClientErrorEvent
{
    std::string Exception;
    CallBase* Call = nullptr;
    std::string Reply;
};

/// A web page came instead of a reply.
struct CallProxyErrorEvent
{
    CallBase* Call = nullptr;
    std::string ErrorId = "PROXY_ERROR";
    int ErrorCode = 4; // ConnectionError
    std::string Reply = "Your ISP or proxy is blocking the connection to the game servers.";
};
} // namespace Quendel
