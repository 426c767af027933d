/*
 * Defines the server calls for buildings. A shared base offers the setters for the request and
 * declares the fields that are read from the reply; most calls only add an address through
 * WithCommand. Setters must run before the call is sent.
 */
#pragma once

#include "services/calls/ModelCall.h"

namespace Quendel
{
struct CallBuildingsBase : PlayerCall
{
    using PlayerCall::PlayerCall;

    // Sent as text, not as a number: 5 goes out as "Time":"5".
    void SetTime(int time) { AddAsText("Time", time); }
    void SetId(const std::string& id) { AddParameter("Id", id); }

    std::string message;
    std::string buildingId;

    void Describe(Fields& fields) override
    {
        // Adds its own fields and then hands on to the base. Without that last step the reply's
        // player data would no longer be read.
        PlayerCall::Describe(fields("message", message)("buildingId", buildingId));
    }
};

struct CallNewBuildingBase : CallBuildingsBase
{
    using CallBuildingsBase::CallBuildingsBase;

    void SetStaticId(const std::string& id) { AddParameter("templateId", id); }
};

// Written out as a type because its reply carries a field that the other calls lack.
struct CallCollect : CallBuildingsBase
{
    CallCollect() : CallBuildingsBase("/BuildingService/Collect") {}

    int productionValue = 0;

    void Describe(Fields& fields) override { CallBuildingsBase::Describe(fields("productionValue", productionValue)); }
};

using CallBoost = WithCommand<CallBuildingsBase, "/BuildingService/Boost">;
using CallCancelLevelUp = WithCommand<CallBuildingsBase, "/BuildingService/CancelLevelUp">;
using CallCreate = WithCommand<CallNewBuildingBase, "BuildingService/Create">;
using CallCreateInstantly = WithCommand<CallNewBuildingBase, "/BuildingService/CreateInstantly">;
using CallCreateMainBuilding = WithCommand<CallBuildingsBase, "/BuildingService/CreateMainBuilding">;
using CallFinishLevelUp = WithCommand<CallBuildingsBase, "/BuildingService/FinishLevelUp">;
using CallFinishLevelUpInstantly = WithCommand<CallBuildingsBase, "/BuildingService/FinishLevelUpInstantly">;
using CallLevelUp = WithCommand<CallBuildingsBase, "/BuildingService/LevelUp">;
using CallLevelUpInstantly = WithCommand<CallBuildingsBase, "/BuildingService/LevelUpInstantly">;
using CallProduce = WithCommand<CallBuildingsBase, "/BuildingService/Produce">;
} // namespace Quendel
