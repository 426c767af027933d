#pragma once

#include "campus/tutorial/TutorialIds.h"
#include "engine/objects/Service.h"

#include <set>
#include <span>

namespace Quendel
{
class TutorialsService;

/// Decides which tutorial may start at which moment, and holds the locks of the one that runs.
class TavrinTutorialsHelper : public Service
{
public:
    // Each starts at most the one that is due next, and only if it is among the allowed ones and no other runs.

    /// The last step of the start-up. Before it the others start none: the player sees the splash screen, or reads the
    /// welcome.
    bool TryStartAnyTutorial();
    bool TryStartTutorial(eTavrinTutorial tutorial) { return TryStartTutorial(std::span(&tutorial, 1)); }
    bool TryStartTutorialAfterMenuCloses();

    void EnableTutorialLock(eTutorialLock lock) { _tutorialLocks.insert(lock); }
    void DisableTutorialLock(eTutorialLock lock) { _tutorialLocks.erase(lock); }
    void DisableAllTutorialLocks() { _tutorialLocks.clear(); }
    bool IsLockedByTutorial(eTutorialLock lock) const { return _tutorialLocks.contains(lock); }

private:
    void Inject(Container& container) override;
    bool TryStartTutorial(std::span<const eTavrinTutorial> allowed);

    TutorialsService* _tutorials = nullptr;
    bool _isStartUpOver = false;
    std::set<eTutorialLock> _tutorialLocks;
};
} // namespace Quendel
