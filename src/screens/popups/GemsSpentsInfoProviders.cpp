#include "screens/popups/GemsSpentsInfoProviders.h"

#include "campus/zones/TavrinZoneController.h"

namespace Quendel
{
ZoneGemsSpentsInfoProvider::ZoneGemsSpentsInfoProvider(TavrinZoneController& zone) : _zone(&zone) {}

int ZoneGemsSpentsInfoProvider::TimeLeft() const
{
    return _zone ? static_cast<int>(_zone->Build().RemainingTime()) : 0;
}

std::string ZoneGemsSpentsInfoProvider::Job() const
{
    return "zone " + _zone->Id() + " " + std::to_string(_zone->Level());
}

void ZoneGemsSpentsInfoProvider::Finish()
{
    if (_zone)
        _zone->Build().FinishBuildingProcess();
}

std::string ZoneOtherGemsSpentsInfoProvider::ElementName() const
{
    return _zone->HasParent() ? _zone->Parent()->Name() + ", " + _zone->Name() : _zone->Name();
}
} // namespace Quendel
