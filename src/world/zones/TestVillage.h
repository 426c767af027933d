#pragma once

#include "core-runtime/time/TimeService.h"
#include "engine/TestEngine.h"
#include "engine/data/Json.h"
#include "game-data/GameStaticModel.h"
#include "world/people/PeopleSystem.h"
#include "world/zones/ZoneView.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
/// Plain zones for tests. A HOUSE has three levels, of which the first is built at once; a ROOM has two.
/// The scenery "Hut" has one slot at its first look and two at its second; "Bare" has nothing.
class TestVillage : public TestEngine
{
public:
    explicit TestVillage(const std::string& moreTemplates = "")
        : TestEngine({.templates = moreTemplates + R"(
            <Template id="Bare"><Object/></Template>
            <Template id="Hut_00"><Object/></Template>
            <Template id="Hut_01"><ModelRenderer><BaseSlotView id="stool"/></ModelRenderer></Template>
            <Template id="Hut_02"><Object><Object><BaseSlotView id="bench"/></Object><BaseSlotView id="bed"/></Object></Template>
            <Template id="Hut_Building"><Object><BaseSlotView id="ladder"/></Object></Template>
            <Template id="House"><ZoneView templateId="HOUSE" prefabPrefix="Hut"/></Template>
            <Template id="Room"><ZoneView templateId="ROOM" prefabPrefix="Bare"/></Template>)"})
    {
        services.Bind<GameStaticModel>();
        services.Bind<TimeService>();
        services.Bind<TimedJobsSystem>();
        InstallPeople(services);
        services.Bind<ZonesSystem>();
        SetStaticData(R"({"zones": {
            "HOUSE": {"id": "HOUSE", "type": "House", "max_level": 3, "build_duration": [0, 30], "job_duration": [10, 4],
                      "visual_levels": [1, 2, 2]},
            "ROOM": {"id": "ROOM", "type": "Room", "max_level": 2, "build_duration": [5]}}})");
    }

    void SetStaticData(const std::string& json) { FromJson(json, services.Get<GameStaticModel>()); }

    /// Loads a scene of these elements, and makes its zones.
    Scene& Settle(const std::string& elements)
    {
        Scene& scene = Load(elements);
        Zones().CreateZonesOf(scene);
        return scene;
    }

    ZonesSystem& Zones() { return services.Get<ZonesSystem>(); }
    ZoneController& Zone(std::string_view id) { return *Ref<ZoneController>(Zones().Find(id)); }
};
} // namespace Quendel
