/*
 * Turns each finished zone or research into text as soon as it is reported and keeps it in one of
 * two lists until the next Initialize. Later changes to the zone or research don't reach its
 * notice.
 */
#include "campus/away/CompletedAwayNoticeSystem.h"

#include "campus/research/InvestigationSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/objects/Container.h"
#include "engine/platform/Localization.h"

namespace Quendel
{
void CompletedAwayNoticeSystem::Inject(Container& container)
{
    container.Fill(_texts);
}

void CompletedAwayNoticeSystem::Initialize()
{
    _zonesBuiltOffline.clear();
    _investigationsDoneOffline.clear();
}

void CompletedAwayNoticeSystem::CreateCompletedZone(const TavrinZoneController& zone)
{
    std::string name = zone.Name();
    // Walks from the zone outwards, so a Blackboard inside Classroom 1 reads "Blackboard,
    // Classroom 1".
    for (const TavrinZoneController* around = zone.Parent(); around; around = around->Parent())
        name += ", " + around->Name();
    _zonesBuiltOffline.push_back(Notice(name, zone.Level()));
}

void CompletedAwayNoticeSystem::CreateCompletedInvestigation(const InvestigationController& research)
{
    _investigationsDoneOffline.push_back(Notice(research.Name(), research.Model().Level));
}

CompletedOfflineNotice CompletedAwayNoticeSystem::Notice(const std::string& name, int level) const
{
    return {name + ".", FormatText(_texts->Get("CM_LEVEL_FORMAT", "COMMON"), level)};
}
} // namespace Quendel
