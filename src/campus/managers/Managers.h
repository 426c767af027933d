#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <string>
#include <vector>

namespace Quendel
{
class Fields;
class GameStaticModel;
class ManagerView;
class SaveService;

/// A row of the static data's "managers".
struct ManagerStaticModel
{
    std::string id;
    std::string type; // one of ManagersService's
    std::string subtype; // no rule reads it
    float value = 0; // 0.25 is a quarter more

    void Describe(Fields& fields);
};

struct ManagerServicePersistentModel
{
    std::vector<std::string> unlockedManagers;

    void Describe(Fields& fields);
};

/// The managers come with the shop's packs and stay for good. Those of a type add up.
class ManagersService : public Service
{
public:
    static constexpr std::string_view PROFITS_TYPE = "Profits"; // raises the grant and the zones' extra income
    static constexpr std::string_view CURRENCY_CAPACITY_TYPE = "Capacity"; // raises the vault
    static constexpr std::string_view OFFLINE_TYPE = "Offline"; // no rule reads it

    Event<> onManagerHired;

    /// Shows the figures of those who are hired, and hides the others. After Load.
    void InitializeScene(const std::vector<ManagerView*>& views);

    /// Saves the game. Does nothing for an unknown id, or one that is hired already.
    void HireManager(const std::string& id);
    bool HasManager(const std::string& id) const;
    int TotalManagerHired() const { return static_cast<int>(_hired.size()); }

    float GetUnlockedManagerBonusByType(std::string_view type) const;
    int GetUnlockedManagerCountByType(std::string_view type) const;
    /// If all were hired.
    float GetManagerMaxBonusByType(std::string_view type) const;

    /// An id whose row is gone is kept, and counts for nothing.
    void Load(const ManagerServicePersistentModel& saved);
    ManagerServicePersistentModel Save() const { return {_hired}; }

private:
    void Inject(Container& container) override;
    /// None if the id has no row, or one of another type.
    const ManagerStaticModel* FindOfType(const std::string& id, std::string_view type) const;
    void ShowViews();

    GameStaticModel* _staticModel = nullptr;
    SaveService* _save = nullptr;

    std::vector<std::string> _hired;
    std::vector<Ref<ManagerView>> _views;
};

/// The managers' sums, each 0 without any: "Total" of those who are hired, "Max" of all there are.
class ManagerMultipliersService : public Service
{
public:
    float GetTotalProfitsMultiplier() const { return Total(ManagersService::PROFITS_TYPE); }
    float GetMaxProfitsMultiplier() const { return Max(ManagersService::PROFITS_TYPE); }
    int GetTotalProfitsPercent() const { return static_cast<int>(GetTotalProfitsMultiplier() * 100); }
    int GetMaxProfitsPercent() const { return static_cast<int>(GetMaxProfitsMultiplier() * 100); }

    float GetTotalResourcesCapacityMultiplier() const { return Total(ManagersService::CURRENCY_CAPACITY_TYPE); }
    float GetMaxResourcesCapacityMultiplier() const { return Max(ManagersService::CURRENCY_CAPACITY_TYPE); }

    int GetTotalExtraOfflineTime() const { return static_cast<int>(Total(ManagersService::OFFLINE_TYPE)); }
    int GetMaxExtraOfflineTime() const { return static_cast<int>(Max(ManagersService::OFFLINE_TYPE)); }

private:
    void Inject(Container& container) override;
    float Total(std::string_view type) const { return _managers->GetUnlockedManagerBonusByType(type); }
    float Max(std::string_view type) const { return _managers->GetManagerMaxBonusByType(type); }

    ManagersService* _managers = nullptr;
};

void InstallManagers(Container& container);
} // namespace Quendel
