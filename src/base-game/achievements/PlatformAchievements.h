#pragma once

#include "engine/objects/Service.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Quendel
{
class IAuthenticationSystem;
class Preferences;

namespace Achievements
{
struct PlatformAchievement
{
    static constexpr double whole = 100;

    std::string id;
    bool completed = false;
    double percentCompleted = 0;
};

/// The platform's achievements service. It answers at once, later, or never.
class IPlatformAchievements
{
public:
    using OnAnswer = std::function<void(bool isAccepted)>;
    using OnList = std::function<void(const std::optional<std::vector<PlatformAchievement>>& list)>;

    virtual ~IPlatformAchievements() = default;

    virtual bool IsSignedIn() const = 0;
    virtual void LoadAchievements(OnList onList) = 0;
    virtual void ReportProgress(const std::string& id, double percent, OnAnswer onAnswer) = 0;
    virtual void IncrementAchievement(const std::string& id, int steps, OnAnswer onAnswer) = 0;
};

/// A desktop has no such service. For a player whom the settings sign in, this keeps the percentages in the
/// preferences; they only rise, and each achievement has a hundred steps.
class LocalAchievements : public Service, public IPlatformAchievements
{
public:
    bool IsSignedIn() const override;
    void LoadAchievements(OnList onList) override;
    void ReportProgress(const std::string& id, double percent, OnAnswer onAnswer) override;
    void IncrementAchievement(const std::string& id, int steps, OnAnswer onAnswer) override;

private:
    void Inject(Container& container) override;
    std::vector<std::string> Ids() const;
    double PercentOf(const std::string& id) const;

    IAuthenticationSystem* _authentication = nullptr;
    Preferences* _preferences = nullptr;
};
} // namespace Achievements
} // namespace Quendel
