/*
 * Chooses the controller and model class for each zone and binds the services that the zones work
 * with. The factory finds the zone's static row by its template id, picks a maker by the row's
 * controllerType and hands the new controller over to the caller, who owns it.
 */
#include "campus/zones/CampusZones.h"

#include "campus/zones/CanteenController.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ProgressViews.h"
#include "campus/zones/Rector.h"
#include "campus/zones/ZonePersistence.h"
#include "campus/zones/ZoneRequirements.h"
#include "campus/zones/ZoneStatistics.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
// Gives all pairs of controller and model the same signature, so that they fit into one table of
// function pointers. The controller takes ownership of its model.
template <class Controller, class Model = TavrinZoneModel>
std::unique_ptr<ZoneController> Make(const std::string& id, const TavrinZoneStaticModel& row, Container& services)
{
    return std::make_unique<Controller>(std::make_unique<Model>(id, row), services);
}

/// The campus's classes in place of the world's plain ones. Each section has a campus row for each plain row.
class CampusZoneFactory : public Service, public IZoneControllerFactory
{
public:
    std::unique_ptr<ZoneController> Create(const std::string& id, const std::string& templateId) override
    {
        using namespace TavrinZonesConstants;
        // Filled once, at the first call. The keys are views, so the text of the constants must
        // outlive the table.
        static const std::map<std::string_view, decltype(&Make<TavrinZoneController>)> makers{
            {CANTEEN_TYPE, Make<CanteenController>},
            {FACULTY_TYPE, Make<FacultyController>},
            {CLASSROOM_TYPE, Make<ClassRoomController, ClassRoomModel>},
            {BATHROOM_TYPE, Make<BathroomController>},
        };
        // The row goes by the template and the zone by its own id, so several zones can share one
        // row.
        const TavrinZoneStaticModel& row = _staticModel->Require<TavrinZoneStaticModel>(templateId);
        const auto special = makers.find(row.controllerType);
        // A type without an entry gets the plain campus zone. Only a kind with a class of its own,
        // or a model of its own as the classroom has, needs a line in the table.
        const auto make = special == makers.end() ? Make<TavrinZoneController> : special->second;
        return make(id, row, *_services);
    }

private:
    void Inject(Container& container) override
    {
        _services = &container;
        container.Fill(_staticModel);
    }

    Container* _services = nullptr;
    GameStaticModel* _staticModel = nullptr;
};
} // namespace

void InstallCampusZones(Container& container)
{
    container.Bind<ZonesSystem>();
    container.Bind<GarbageSystem>();
    container.Bind<CampusZoneFactory, IZoneControllerFactory>();
    container.Bind<TavrinZonePersistenceService>();
    container.Bind<TimedJobDurationProvider, ITimedJobDurationProvider>();
    container.Bind<ZoneRequirementsService>();
    container.Bind<TavrinCommonService>();
    container.Bind<ZoneStatistics>();
    container.Bind<RectorService>();
    InstallProgressViews(container);
}
} // namespace Quendel
