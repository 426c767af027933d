#pragma once

#include "campus/tutorial/TutorialIds.h"
#include "engine/objects/Service.h"

#include <set>
#include <span>

namespace Quendel
{
class DialogService;
class LocalStore;
class TutorialsService;
class UISystem;

/// Decides which tutorial may start at which moment, and holds the locks of the one that runs.
class TavrinTutorialsHelper : public Service
{
public:
    // Each starts at most the one that is due next, and only if it is among the allowed ones, no other runs and nothing
    // is open. One that has missed its moment comes when the last menu closes.

    /// The last step of the start-up. Before it the others start none: the player sees the splash screen, or reads the
    /// welcome.
    bool TryStartAnyTutorial();
    bool TryStartTutorial(eTavrinTutorial tutorial) { return TryStartTutorial(std::span(&tutorial, 1)); }
    bool TryStartTutorialAfterMenuCloses();
    /// A menu, a question or somebody who speaks: a lesson would take the player's taps away from it.
    bool IsAnythingOpen() const;

    void EnableTutorialLock(eTutorialLock lock) { _tutorialLocks.insert(lock); }
    void DisableTutorialLock(eTutorialLock lock) { _tutorialLocks.erase(lock); }
    void DisableAllTutorialLocks() { _tutorialLocks.clear(); }
    bool IsLockedByTutorial(eTutorialLock lock) const { return _tutorialLocks.contains(lock); }

private:
    void Inject(Container& container) override;
    bool TryStartTutorial(std::span<const eTavrinTutorial> allowed);

    DialogService* _dialog = nullptr;
    LocalStore* _store = nullptr;
    TutorialsService* _tutorials = nullptr;
    UISystem* _ui = nullptr;
    bool _isStartUpOver = false;
    std::set<eTutorialLock> _tutorialLocks;
};
} // namespace Quendel
