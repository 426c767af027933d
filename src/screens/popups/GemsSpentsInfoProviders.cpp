/*
 * Lets the popup that sells time read, name and finish a construction or a research through one
 * interface. The providers keep only a Ref to the zone or research and read it anew on each call,
 * so the time they give is the current one. TimeLeft and Finish accept an owner that is gone; the
 * naming methods don't check and need it alive.
 */
#include "screens/popups/GemsSpentsInfoProviders.h"

#include "campus/research/InvestigationSystem.h"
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
    // The level tells this job from the next one of the same zone: north at level 2 gives "zone
    // north 2".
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

InvestigationGemsSpentsInfoProvider::InvestigationGemsSpentsInfoProvider(InvestigationController& research)
    : _research(&research)
{}

int InvestigationGemsSpentsInfoProvider::TimeLeft() const
{
    return _research && _research->Model().IsLeveling ? _research->TimeProgress() : 0;
}

std::string InvestigationGemsSpentsInfoProvider::Job() const
{
    return "research " + _research->Model().Id() + " " + std::to_string(_research->Model().Level);
}

void InvestigationGemsSpentsInfoProvider::Finish()
{
    if (_research && _research->Model().IsLeveling)
        _research->FinishLevelUp();
}

std::string InvestigationOtherGemsSpentsInfoProvider::Icon() const
{
    return _research->Model().StaticModel.icon;
}

std::string InvestigationOtherGemsSpentsInfoProvider::ElementName() const
{
    return _research->Name();
}
} // namespace Quendel
