#pragma once

#include "engine/objects/Service.h"
#include "game-data/quests/Quest.h"

#include <optional>

namespace Quendel
{
/// Measures the goals of quests. A check is a name such as "CHECK_BUILDING_LEVEL", and its parameter the id of what is
/// measured.
class QuestGoals : public Service
{
public:
    /// The target is a total, also for a goal whose progress is shown from its start. An unknown check fails.
    bool CheckGoal(std::string_view checkType, const std::string& parameter, int target) const;
    /// For a LOCAL goal, what has been added since the initial value. An unknown check measures 0.
    int GetCurrentProgress(
        std::string_view checkType, Quest::EContext context, const std::string& parameter, int initial) const;

private:
    void Inject(Container& container) override { _services = &container; }
    std::optional<int> Measure(std::string_view checkType, const std::string& parameter) const;

    Container* _services = nullptr; // each check takes what it measures
};
} // namespace Quendel
