#pragma once

#include "base-game/achievements/PlatformAchievements.h"

#include <map>

namespace Quendel
{
class MessageBus;

namespace Achievements
{
/// The game's table of its achievements.
class IAchievementsContainer
{
public:
    virtual ~IAchievementsContainer() = default;
    /// Empty if the platform has none for this id of the game.
    virtual std::string GetAchivementNativeId(std::string_view id) const = 0;
};

// On the bus when the platform has accepted it.
struct AchievementEvent
{
    std::string Id;
    std::string NativeId;
};

struct AchievementUnlockedEvent : AchievementEvent
{};

struct AchievementProgressUpdatedEvent : AchievementEvent
{
    int ProgressDelta = 0;
};

/// The platform's achievements under the game's own ids. While the player is not signed in, there are none.
class AchievementSystem : public Service
{
public:
    /// True if the platform was asked; what it refuses is not tried again.
    bool Unlock(const std::string& id);
    /// The same. An achievement that reaches 100 percent is then unlocked.
    bool AddProgress(const std::string& id, int progressDelta);
    void RefreshAchievements(std::function<void()> onSuccess = {});

    // As the platform last listed them.
    bool IsUnlocked(std::string_view id) const;
    double GetProgress(std::string_view id) const;
    /// Valid until the next refresh.
    const PlatformAchievement* FindAchievement(std::string_view id) const;

protected:
    virtual void SendProgress(const std::string& id, int progressDelta, IPlatformAchievements::OnAnswer onAnswer) = 0;
    /// Empty also if the player is not signed in.
    std::string NativeIdOf(std::string_view id) const;

    IPlatformAchievements* _platform = nullptr;

private:
    void Inject(Container& container) override;
    void Awake() override { RefreshAchievements(); }
    /// An answer that does this if the platform agreed, and the system is still there.
    IPlatformAchievements::OnAnswer IfAccepted(std::function<void()> action);

    IAchievementsContainer* _achievementsContainer = nullptr;
    MessageBus* _messageBus = nullptr;
    std::vector<PlatformAchievement> _achievements;
};

/// For a platform that counts steps.
class AndroidAchievementSystem : public AchievementSystem
{
    void SendProgress(const std::string& id, int progressDelta, IPlatformAchievements::OnAnswer onAnswer) override;
};

/// For a platform that knows only percentages: a step is one percent.
class iOSAchievementSystem : public AchievementSystem
{
    void SendProgress(const std::string& id, int progressDelta, IPlatformAchievements::OnAnswer onAnswer) override;

    std::map<std::string, double> _reported; // the list lags behind two steps in a row
};

/// Binds the system that counts steps, over this machine's own service. The game binds an IAchievementsContainer.
void InstallAchievements(Container& container);
} // namespace Achievements
} // namespace Quendel
