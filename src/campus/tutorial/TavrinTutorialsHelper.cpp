/*
 * Picks the moment at which a tutorial may begin. Each public way in hands a list of allowed
 * tutorials to one private check, which asks the tutorials service for the single one that is due
 * and starts it if the list holds it. Nothing starts until TryStartAnyTutorial has been called,
 * since only that call raises _isStartUpOver.
 */
#include "campus/tutorial/TavrinTutorialsHelper.h"

#include "campus/tutorial/TutorialsService.h"
#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/outside/store/LocalStore.h"
#include "ui/dialog/DialogService.h"
#include "ui/menus/UISystem.h"

#include <algorithm>
#include <array>

namespace Quendel
{
void TavrinTutorialsHelper::Inject(Container& container)
{
    container.Fill(_dialog, _store, _tutorials, _ui);
}

bool TavrinTutorialsHelper::TryStartAnyTutorial()
{
    using enum eTavrinTutorial;
    static constexpr std::array all{
        INTRO, BUILD_CLASS, HIRE_TEACHER, NAME_CAMPUS, STAT_LIMIT, VAULT_FULL, GRADUATE, ENERGY, SCHEDULE, LIBRARY};
    _isStartUpOver = true;
    return TryStartTutorial(all);
}

bool TavrinTutorialsHelper::TryStartTutorialAfterMenuCloses()
{
    using enum eTavrinTutorial;
    static constexpr std::array allowed{STAT_LIMIT, VAULT_FULL, GRADUATE, ENERGY, SCHEDULE, LIBRARY};
    return TryStartTutorial(allowed);
}

bool TavrinTutorialsHelper::IsAnythingOpen() const
{
    return !_ui->IsIdle() || _dialog->IsVisible() || _dialog->IsAsking() || _store->IsSelling();
}

bool TavrinTutorialsHelper::TryStartTutorial(std::span<const eTavrinTutorial> allowed)
{
    if (!_isStartUpOver || IsAnythingOpen())
        return false;
    if (_tutorials->IsAnyTutorialRunning())
    {
        LogInfo("NOPE, a tutorial is running.");
        return false;
    }
    const std::string due = _tutorials->FindTutorialToStart();
    // Only the due tutorial is compared: with BUILD_CLASS due, a closing menu starts nothing, even
    // if ENERGY could start too. When none is due, the service's "Unknown" matches no name.
    if (std::ranges::none_of(allowed, [&](eTavrinTutorial tutorial) { return NameOf(tutorial) == due; }))
        return false;
    LogInfo("#Tutorial# Tutorial " + due + " should start.");
    _tutorials->StartTutorial(due);
    return true;
}
} // namespace Quendel
