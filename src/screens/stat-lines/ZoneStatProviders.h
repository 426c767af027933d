#pragma once

#include "screens/stat-lines/StatProvider.h"

namespace Quendel
{
class TavrinZoneController;

// A zone's lines speak of it together with the zones in it. The lists leave out those that have nothing to say.

namespace BuildingsStatProviderGenerator
{
/// For the build menu: what matters for this kind of building, and all that its first level brings.
StatProviders GenerateBuildingStats(TavrinZoneController& zone);
} // namespace BuildingsStatProviderGenerator

namespace StatsProviderGenerator
{
/// For the zone menu. It warns of more lines than a panel has room for.
StatProviders GenerateZoneStats(TavrinZoneController& zone);

std::shared_ptr<StatProvider> CreateZoneTotalExtraIncomeStatProvider(TavrinZoneController& faculty);
std::shared_ptr<StatProvider> CreateZoneTotalExtraStatProvider(TavrinZoneController& faculty);
std::shared_ptr<StatProvider> CreateZoneTotalCapacityStatProvider(TavrinZoneController& faculty);
} // namespace StatsProviderGenerator
} // namespace Quendel
