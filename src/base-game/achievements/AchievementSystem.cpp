/*
 * Translates the game's achievement ids into the platform's and passes unlocks and steps on to it.
 * Once the platform accepts, an event goes on the bus and the list is loaded again; the queries
 * read that list and never ask the platform for progress themselves.
 */
#include "base-game/achievements/AchievementSystem.h"

#include "core-runtime/bus/MessageBus.h"
#include "engine/objects/Container.h"

namespace Quendel::Achievements
{
void InstallAchievements(Container& container)
{
    container.Bind<LocalAchievements, IPlatformAchievements>();
    container.Bind<AndroidAchievementSystem, AchievementSystem>();
}

void AchievementSystem::Inject(Container& container)
{
    container.Fill(_platform, _achievementsContainer, _messageBus);
}

std::string AchievementSystem::NativeIdOf(std::string_view id) const
{
    // One empty result covers a signed-out player, an empty id and an id the table doesn't know,
    // so callers have a single case to test.
    return _platform->IsSignedIn() && !id.empty() ? _achievementsContainer->GetAchivementNativeId(id) : "";
}

IPlatformAchievements::OnAnswer AchievementSystem::IfAccepted(std::function<void()> action)
{
    // The action holds a bare pointer to the system, so the Ref has to be tested before it runs:
    // an answer may come after the system is gone.
    return [self = Ref<AchievementSystem>(this), action](bool isAccepted) {
        if (self && isAccepted)
            action();
    };
}

bool AchievementSystem::Unlock(const std::string& id)
{
    const AchievementEvent achievement{id, NativeIdOf(id)};
    if (achievement.NativeId.empty())
        return false;
    _platform->ReportProgress(achievement.NativeId, PlatformAchievement::whole, IfAccepted([=, this] {
        _messageBus->Notify(AchievementUnlockedEvent{achievement});
        RefreshAchievements();
    }));
    return true;
}

bool AchievementSystem::AddProgress(const std::string& id, int progressDelta)
{
    const AchievementEvent achievement{id, NativeIdOf(id)};
    if (achievement.NativeId.empty())
        return false;
    SendProgress(id, progressDelta, IfAccepted([=, this] {
        _messageBus->Notify(AchievementProgressUpdatedEvent{achievement, progressDelta});
        // The new percentage is known only from the reloaded list. Steps of 30 and 80 are listed
        // as 100 by the local service, and only then does the unlock follow.
        RefreshAchievements([=, this] {
            if (GetProgress(id) >= PlatformAchievement::whole)
                Unlock(id);
        });
    }));
    return true;
}

void AchievementSystem::RefreshAchievements(std::function<void()> onSuccess)
{
    if (!_platform->IsSignedIn())
        return;
    _platform->LoadAchievements([self = Ref<AchievementSystem>(this), onSuccess](const auto& list) {
        // No list means that loading failed, and the previous one stays.
        if (!self || !list)
            return;
        self->_achievements = *list;
        if (onSuccess)
            onSuccess();
    });
}

const PlatformAchievement* AchievementSystem::FindAchievement(std::string_view id) const
{
    const std::string nativeId = NativeIdOf(id);
    const auto found = std::ranges::find(_achievements, nativeId, &PlatformAchievement::id);
    // Signing out does not clear the list; the empty native id is what hides it.
    return nativeId.empty() || found == _achievements.end() ? nullptr : &*found;
}

bool AchievementSystem::IsUnlocked(std::string_view id) const
{
    const PlatformAchievement* achievement = FindAchievement(id);
    return achievement && achievement->completed;
}

double AchievementSystem::GetProgress(std::string_view id) const
{
    const PlatformAchievement* achievement = FindAchievement(id);
    return achievement ? achievement->percentCompleted : 0;
}

void AndroidAchievementSystem::SendProgress(
    const std::string& id, int progressDelta, IPlatformAchievements::OnAnswer onAnswer)
{
    _platform->IncrementAchievement(NativeIdOf(id), progressDelta, onAnswer);
}

void iOSAchievementSystem::SendProgress(
    const std::string& id, int progressDelta, IPlatformAchievements::OnAnswer onAnswer)
{
    double& percent = _reported[id];
    // Counts on from the higher of the last sent and the listed value. With 10 listed, 30 steps
    // send 40; 5 more send 45 even if the list still says 10.
    percent = std::min(std::max(percent, GetProgress(id)) + progressDelta, PlatformAchievement::whole);
    _platform->ReportProgress(NativeIdOf(id), percent, onAnswer);
}
} // namespace Quendel::Achievements
