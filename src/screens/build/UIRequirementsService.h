#pragma once

#include "campus/statistics/Prerequisites.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class GameStaticModel;
class Localization;
class TavrinStatisticsFacade;

/// Puts into words what a level of a zone or a research needs first.
class UIRequirementsService : public Service
{
public:
    /// A line for each, and a line break after every one.
    std::string GetRequirementsFormatted(const std::vector<Prerequisite>& requirements) const;
    /// "- Graduates: 12/40". Of a statistic that it doesn't know, only the dash.
    std::string GetRequirement(const Prerequisite& requisite) const;

private:
    void Inject(Container& container) override;
    std::string ZoneLevel(const std::string& zoneId, int level) const;

    const GameStaticModel* _staticModel = nullptr;
    const Localization* _texts = nullptr;
    const TavrinStatisticsFacade* _statistics = nullptr;
};
} // namespace Quendel
