#pragma once

namespace Quendel
{
class Container;

/// Binds the city, zones and garbage systems with the campus's classes, the zones' saving and their level-up rules,
/// builders, prestige and the rector.
///
/// They need GameStaticModel, MessageBus, TimeService and TimedJobsSystem; the level-up rules also the purse, the
/// statistics and the user. TestCampus.h shows the calls with which a game starts, runs and saves them.
void InstallCampusZones(Container& container);
} // namespace Quendel
