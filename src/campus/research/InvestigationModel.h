#pragma once

#include "campus/bonuses/BonusSystem.h"
#include "campus/statistics/Prerequisites.h"

namespace Quendel
{
/// The tabs of the research menu, in their order.
enum class eInvestigationType
{
    Studies,
    Economy,
    Employees,
};

inline std::vector<std::string_view> Names(eInvestigationType)
{
    return {"Studies", "Economy", "Employees"};
}

/// A row of the static data's "investigations". Its lists are per level, from level 1.
struct TavrinInvestigationStaticModel
{
    std::string Id;
    std::string Bonus; // a row of "bonuses"
    std::vector<int> LevelUpCost; // as many as there are levels
    std::vector<int> LevelUpTime; // real seconds; 0 is at once
    std::vector<std::string> Parents; // they lock nothing: only the prerequisites do
    Prerequisites prerequisites;
    std::string type;
    int rowIndex = 0; // in its tab
    std::string icon;
    eInvestigationType tab = eInvestigationType::Studies; // the type, in any letter case; worked out when it is read

    void Describe(Fields& fields);
};

struct InvestigationSaveModel
{
    std::string Id;
    int Level = 0;
    int TimeFinishLevelUp = 0;
    bool IsLeveling = false;

    void Describe(Fields& fields);
};

struct InvestigationSystemSaveModel
{
    std::vector<InvestigationSaveModel> InvestigationSaveModels;

    void Describe(Fields& fields);
};

struct InvestigationModel : IBonusLevelProvider
{
    explicit InvestigationModel(const TavrinInvestigationStaticModel& row) : StaticModel(row) {}

    const TavrinInvestigationStaticModel& StaticModel;
    int Level = 0;
    int TimeFinishLevelUp = 0; // on the server's clock
    bool IsLeveling = false;

    const std::string& Id() const { return StaticModel.Id; }
    int GetCurrentLevel() const override { return Level; }
    int MaxLevel() const { return static_cast<int>(StaticModel.LevelUpCost.size()); }
    bool IsUnlocked() const { return Level > 0; }
    bool IsAtMaxLevel() const { return Level >= MaxLevel(); }

    // Of reaching a level. Beyond the table its last entry holds.
    int LevelUpTime(int level) const;
    double UpgradeCost(int level) const;
    double LevelUpCost() const { return UpgradeCost(Level + 1); }
    /// Of the next level. None, and an error, where ids and goals don't pair up.
    std::vector<Prerequisite> GetPrerequisites() const;

    void Load(const InvestigationSaveModel& saved);
    void StartLeveling(int time);
    void LevelUp();
};
} // namespace Quendel
