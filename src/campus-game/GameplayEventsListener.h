#pragma once

#include "campus-game/Wiring.h"
#include "campus/tutorial/TutorialIds.h"
#include "engine/objects/Component.h"

#include <string_view>

namespace Quendel
{
class Menu;
class ZoneController;

/// What happens in the game moves the running lesson on, or starts the next. The lists of this folder call it where the
/// order matters; for the rest it listens itself.
class GameplayEventsListener : public Wiring<Component>
{
public:
    void OnZoneBuildStarted(const ZoneController& zone);
    void OnZoneBuildFinished(const ZoneController& zone);
    void OnEnergyValueChanged() { TryStart(eTavrinTutorial::ENERGY); }
    void OnGameDayElapsed();
    void OnInvestigationFinished() { TryStart(eTavrinTutorial::SCHEDULE); }

private:
    void Install(Container& container) override;
    void Awake() override;

    void OnMenuClosed(const Menu& menu);
    Routine TeachAfterMenus();
    Routine TeachOfGraduates();
    void OnProgress();
    Routine FollowProgress();
    void HandBack();

    /// To the running lesson. A format's "{0}" is the value.
    void Trigger(std::string_view format, std::string_view value = "");
    bool TryStart(eTavrinTutorial tutorial);

    bool _isProgressNew = false;
};
} // namespace Quendel
