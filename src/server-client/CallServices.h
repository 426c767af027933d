#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
struct CoreServerSettings;
struct GameSettings;
class IAnalyticsProvider;
struct KernelSettings;
class MessageBusController;
class ServerTimeController;
class WebCallJsonEngine;

/// What every call needs. The factory hands it over, which leaves Inject to each call's own class.
struct CallServices : Service
{
    WebCallJsonEngine* callEngine = nullptr;
    IAnalyticsProvider* analytics = nullptr;
    MessageBusController* messageBus = nullptr;
    ServerTimeController* serverTime = nullptr;
    const CoreServerSettings* serverSettings = nullptr;
    const GameSettings* gameSettings = nullptr;
    const KernelSettings* kernelSettings = nullptr;

private:
    void Inject(Container& container) override;
};
} // namespace Quendel
