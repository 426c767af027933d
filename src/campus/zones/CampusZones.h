#pragma once

namespace Quendel
{
class Container;

/// Binds the zones and garbage systems with the campus's classes, the zones' saving and their level-up rules, and the
/// rector.
///
/// They need GameStaticModel, MessageBus, TimeService, TimedJobsSystem and the city; the level-up rules also the purse
/// and the statistics. TestCampus.h shows the calls with which a game starts, runs and saves them.
void InstallCampusZones(Container& container);
} // namespace Quendel
