/*
 * Four requests to the server, each with its command, the parameters its setters add and the reply
 * keys its Describe binds to fields. Parameters have to be set before the call goes out.
 */
#pragma once

#include "services/calls/ModelCall.h"

namespace Quendel
{
/// Asks whether the server is there.
struct CallEcho : CallBase
{
    // The register and login calls pass Session::Absent too, and it is their reply that brings the
    // session.
    CallEcho() : CallBase("echo", Session::Absent) {}

    void SetVoice(const std::string& voice) { AddParameter("voice", voice); }

    std::string message;

    void Describe(Fields& fields) override { fields("message", message); }
};

// Has no Describe of its own, so ModelCall reads "dynamicData" into the shared GameDynamicModel.
struct CallProgressSet : ModelCall
{
    CallProgressSet() : ModelCall("Progress/Set", {Fills::dynamicData}, Session::AfterOwn) {}

    void SetChapter(const std::string& chapter) { AddParameter("chapter", chapter); }
    void SetCurrentLevel(int level) { AddParameter("current_level", level); }
};

struct CallAddMessage : CallBase
{
    CallAddMessage() : CallBase("/ChatService/AddMessage") {}

    void SetChannel(const std::string& channel) { AddParameter("channel", channel); }
    void SetMessage(const std::string& message) { AddParameter("message", message); }
};

struct CallGetHistory : CallBase
{
    CallGetHistory() : CallBase("/ChatService/GetHistory") {}

    void SetChannel(const std::string& channel) { AddParameter("channel", channel); }

    std::vector<std::string> chat_history;

    void Describe(Fields& fields) override { fields("chat_history", chat_history); }
};
} // namespace Quendel
