#pragma once

namespace Quendel
{
class Container;

/// Binds the city, zones and garbage systems with the campus's classes, the zones' saving and their level-up rules.
///
/// They need GameStaticModel, MessageBus, TimeService and TimedJobsSystem; the level-up rules also an
/// IZoneRequirementsProvider. TestCampus.h shows the calls with which a game starts, runs and saves them.
void InstallCampusZones(Container& container);
} // namespace Quendel
