/*
 * Reads and writes the static rows and save records of research, and holds the level, running flag
 * and finish time of one research. Load brings a record into range, StartLeveling sets the finish
 * time from a given clock value, and LevelUp raises the level and ends the run. Neither of these
 * last two checks for the last level, so the caller must.
 */
#include "campus/research/InvestigationModel.h"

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
    fields("type", type)("rowIndex", rowIndex)("icon", icon);
    prerequisites.Describe(fields);
    if (!fields.IsReading())
        return;
    // Done on reading alone, since tab is derived from type and isn't a field of its own. An empty
    // type keeps the default tab, Studies.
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

std::vector<Prerequisite> InvestigationModel::GetPrerequisites() const
{
    if (StaticModel.prerequisites.PairUpFor(Level + 1))
        return StaticModel.prerequisites.For(Level + 1);
    LogError("The research " + Id() + " needs a goal for each prerequisite of level " + std::to_string(Level + 1));
    return {};
}

void InvestigationModel::Load(const InvestigationSaveModel& saved)
{
    // Level comes first because IsAtMaxLevel reads it: with three costs a saved 9 becomes 3, and
    // the running flag is then dropped.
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
