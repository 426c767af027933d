#pragma once

#include "engine/objects/Service.h"

#include <string>
#include <vector>

namespace Quendel
{
class InvestigationController;
class Localization;
class TavrinZoneController;

/// A construction or a research that ended while the player was away, in the player's words.
struct CompletedOfflineNotice
{
    std::string title; // "Blackboard, Classroom 1."
    std::string level; // "Level 3"
};

/// All that was finished since the game started, in that order. It is read once, as the welcome closes.
class CompletedAwayNoticeSystem : public Service
{
public:
    using Notices = std::vector<CompletedOfflineNotice>;

    /// Forgets what the load itself has finished.
    void Initialize();

    void CreateCompletedZone(const TavrinZoneController& zone);
    void CreateCompletedInvestigation(const InvestigationController& research);

    bool AnyBuildingCompleted() const { return !_zonesBuiltOffline.empty(); }
    bool AnyInvestigationCompleted() const { return !_investigationsDoneOffline.empty(); }
    const Notices& GetZonesBuiltOffline() const { return _zonesBuiltOffline; }
    const Notices& GetInvestigationsDoneOffline() const { return _investigationsDoneOffline; }

private:
    void Inject(Container& container) override;
    CompletedOfflineNotice Notice(const std::string& name, int level) const;

    Localization* _texts = nullptr;
    Notices _zonesBuiltOffline;
    Notices _investigationsDoneOffline;
};
} // namespace Quendel
