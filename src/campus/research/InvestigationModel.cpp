#include "campus/research/InvestigationModel.h"

#include "campus/statistics/Prerequisites.h"
#include "engine/data/EnumUtils.h"
#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "game-data/GameStaticModel.h"
#include "world/zones/ZoneModel.h"

#include <algorithm>

namespace Quendel
{
const StaticSection<TavrinInvestigationStaticModel> investigationsSection("investigations");

void TavrinInvestigationStaticModel::Describe(Fields& fields)
{
    fields("Id", Id)("Bonus", Bonus)("LevelUpCost", LevelUpCost)("LevelUpTime", LevelUpTime)("Parents", Parents);
    fields("prerequisites_raw", prerequisites_raw)("prerequisitesGoalsToLevelUpRAW", prerequisitesGoalsToLevelUpRAW);
    fields("type", type)("rowIndex", rowIndex)("icon", icon);
    if (!fields.IsReading())
        return;
    PrerequisitesToLevelUp = ParsePrerequisites(prerequisites_raw);
    PrerequisitesGoalsToLevelUp = RoundGoals(prerequisitesGoalsToLevelUpRAW);

    if (const auto named = FindEnum<eInvestigationType>(type))
        tab = *named;
    else if (!type.empty())
        fields.Fail("needs the type Studies, Economy or Employees");
}

void InvestigationSaveModel::Describe(Fields& fields)
{
    fields("Id", Id)("Level", Level)("TimeFinishLevelUp", TimeFinishLevelUp)("IsLeveling", IsLeveling);
}

void InvestigationSystemSaveModel::Describe(Fields& fields)
{
    fields("InvestigationSaveModels", InvestigationSaveModels);
}

int InvestigationModel::LevelUpTime(int level) const
{
    return GetValueFromArray(StaticModel.LevelUpTime, level);
}

double InvestigationModel::UpgradeCost(int level) const
{
    return GetValueFromArray(StaticModel.LevelUpCost, level);
}

std::vector<std::string> InvestigationModel::GetRequisites(int level) const
{
    return GetValueFromArray(StaticModel.PrerequisitesToLevelUp, level);
}

std::vector<int> InvestigationModel::GetRequisitesGoals(int level) const
{
    return GetValueFromArray(StaticModel.PrerequisitesGoalsToLevelUp, level);
}

bool InvestigationModel::HasRequisites(int level) const
{
    return NamesAnyStatistic(GetRequisites(level));
}

std::vector<ZoneRequisite> InvestigationModel::GetLevelPrerequisites(int level) const
{
    const auto& ids = StaticModel.PrerequisitesToLevelUp;
    const auto& goals = StaticModel.PrerequisitesGoalsToLevelUp;
    std::vector<ZoneRequisite> pairs;
    if (ids.empty())
        return pairs;
    if (level < 0 || level >= std::ssize(ids) || level >= std::ssize(goals))
        LogError("#Investigation# - Trying to access to non existing level prerequisites.");
    else if (ids[level].size() != goals[level].size())
        LogError("#Investigation# - The preresquisites lenght must coincide.");
    else
        for (size_t i = 0; i < ids[level].size(); ++i)
            pairs.push_back({ids[level][i], goals[level][i]});
    return pairs;
}

std::vector<std::vector<ZoneRequisite>> InvestigationModel::GetPrerequisites() const
{
    std::vector<std::vector<ZoneRequisite>> levels;
    if (StaticModel.PrerequisitesToLevelUp.size() != StaticModel.PrerequisitesGoalsToLevelUp.size())
        LogError("#Investigation# - The preresquisites level must coincide.");
    else
        for (int level = 0; level < std::ssize(StaticModel.PrerequisitesToLevelUp); ++level)
            levels.push_back(GetLevelPrerequisites(level));
    return levels;
}

void InvestigationModel::Load(const InvestigationSaveModel& saved)
{
    Level = std::clamp(saved.Level, 0, MaxLevel());
    IsLeveling = saved.IsLeveling && !IsAtMaxLevel();
    TimeFinishLevelUp = std::max(saved.TimeFinishLevelUp, 0);
}

void InvestigationModel::StartLeveling(int time)
{
    TimeFinishLevelUp = time + LevelUpTime(Level + 1);
    IsLeveling = true;
}

void InvestigationModel::LevelUp()
{
    ++Level;
    IsLeveling = false;
}
} // namespace Quendel
