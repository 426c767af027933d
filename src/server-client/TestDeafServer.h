#pragma once

#include "engine/network/TestWebServer.h"
#include "server-client/CoreServerSettings.h"

namespace Quendel
{
/// From now on the game gets no reply to any call, though its server acts on each, unless it isn't to hear them either.
class TestDeafServer
{
public:
    explicit TestDeafServer(CoreServerSettings& settings, bool serverActs = true)
        : _settings(settings),
          _address(settings.BaseAddress()),
          _between([serverActs, port = std::stoi(Split(_address, ':').back())](const std::string& request) {
              if (serverActs)
                  TestConnection::Exchange(port, request);
              return std::string();
          })
    {
        settings.UseServer(_between.url);
    }

    /// The game talks to its server again.
    void Reconnect() const { _settings.UseServer(_address); }

private:
    CoreServerSettings& _settings;
    std::string _address;
    TestWebServer _between;
};
} // namespace Quendel
