/*
 * Turns what happens on the campus and in its menus into tutorial progress: either a text event
 * for the running lesson, sent through Trigger, or an attempt to start a lesson, made through
 * TryStart. Awake subscribes to the signals it follows itself, and the public handlers are called
 * by others. Where one occasion can serve both ends, IsAnyTutorialRunning decides which. Work that
 * must wait for a later frame or some seconds goes on in a routine.
 */
#include "campus-game/GameplayEventsListener.h"

#include "campus-game/GameSystem.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/tutorial/InputService.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "campus/tutorial/TavrinTutorialsHelper.h"
#include "campus/tutorial/TutorialsService.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Text.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Localization.h"
#include "engine/time/Routine.h"
#include "game-data/save/SaveService.h"
#include "screens/competitions/CompetitionAssignPeopleMenu.h"
#include "screens/schedule/ScheduleMenu.h"
#include "screens/zone/GenericZoneMenu.h"
#include "ui/shell/TavrinUISystem.h"

namespace Quendel
{
const Registered<GameplayEventsListener> gameplayEventsListener;

using namespace TutorialFsmEvents;

void GameplayEventsListener::Install(Container& container)
{
    container.BindInstance(*this);
}

void GameplayEventsListener::Awake()
{
    // Makes a callback that drops whatever arguments a signal passes, so signals of different
    // shapes can share it. It keeps the pointer and not the text, so the event must be a string
    // that outlives the subscription.
    const auto triggers = [this](const char* event) { return [this, event](auto&&...) { Trigger(event); }; };

    Get<TavrinUISystem>().onMenuOpen.Call(
        this, [this](Menu* menu) { Trigger(MENU_OPEN_FORMAT, ToUpper(menu->object.name)); });
    Get<TavrinUISystem>().onMenuClosed.Call(this, [this](Menu* menu) { OnMenuClosed(*menu); });
    Get<ScheduleMenuController>().onEditorScheduleOpened.Call(this, triggers(SCHEDULE_EDITOR_OPEN));
    Get<ScheduleMenuController>().onTutorialScheduleButtonClicked.Call(
        this, [this] { Get<TutorialsService>().StartTutorial(NameOf(eTavrinTutorial::SCHEDULE)); });
    Get<GenericZoneMenuController>().onSubZoneSelectedInMenu.Call(
        this, [this](ZoneController& zone) { Trigger(UI_SUBZONE_SELECTED_FORMAT, zone.Id()); });
    Get<GenericZoneMenuController>().onZoneMenuTabSwitch.Call(
        this, [this](const std::string& tab) { Trigger(ZONE_MENU_SWITCH_FORMAT, tab); });
    Get<WorkersSystem>().onWorkerHired.Call(this, triggers(WORKER_HIRED));
    Get<CompetitionAssignPeopleMenuController>().onGraduateSlotSelected.Call(this, triggers(GRADUATE_SLOT_SELECTED));
    Get<CompetitionAssignPeopleMenuController>().onGraduateSelected.Call(this, triggers(GRADUATE_SELECTED));
    Get<CompetitionSystem>().onCompetitionStarted.Call(this, triggers(COMPETITION_STARTED));
    // No check for a full vault is made here; each amount added is just an occasion to try the
    // lesson.
    Get<CurrencyService>().OnAmountAdded().Call(this, [this](auto&&...) { TryStart(eTavrinTutorial::VAULT_FULL); });
    Get<TavrinTutorialProgressService>().onProgress.Call(this, &GameplayEventsListener::OnProgress);
}

void GameplayEventsListener::Trigger(std::string_view format, std::string_view value)
{
    Get<TutorialsService>().OnGameplayEventTriggered(FormatText(format, value));
}

bool GameplayEventsListener::TryStart(eTavrinTutorial tutorial)
{
    return Get<TavrinTutorialsHelper>().TryStartTutorial(tutorial);
}

void GameplayEventsListener::OnMenuClosed(const Menu& menu)
{
    // A running lesson may be waiting for this very closing; without one, the closing is a chance
    // to start the next.
    if (Get<TutorialsService>().IsAnyTutorialRunning())
        Trigger(MENU_CLOSED_FORMAT, ToUpper(menu.object.name));
    else
        Run(TeachAfterMenus());
}

/// The one that has closed may make room for another.
Routine GameplayEventsListener::TeachAfterMenus()
{
    // After a frame, the other listeners of the same closing have had their turn.
    co_await NextFrame();
    Get<TavrinTutorialsHelper>().TryStartTutorialAfterMenuCloses();
}

void GameplayEventsListener::OnZoneBuildStarted(const ZoneController& zone)
{
    Trigger(ZONE_BUILD_START_FORMAT, zone.Id());
}

void GameplayEventsListener::OnZoneBuildFinished(const ZoneController& zone)
{
    // One finished zone starts one lesson at most: LIBRARY is tried only when STAT_LIMIT did not
    // start.
    if (Get<TutorialsService>().IsAnyTutorialRunning())
        Trigger(ZONE_BUILT_FORMAT, zone.Id());
    else if (!TryStart(eTavrinTutorial::STAT_LIMIT))
        TryStart(eTavrinTutorial::LIBRARY);
}

void GameplayEventsListener::OnGameDayElapsed()
{
    Run(TeachOfGraduates());
}

/// Once their caps have flown, and the year's summary has gone.
Routine GameplayEventsListener::TeachOfGraduates()
{
    co_await Seconds(5);
    TryStart(eTavrinTutorial::GRADUATE);
}

void GameplayEventsListener::OnProgress()
{
    // Several signals in quick succession share one routine, and so one save: the flag stays up
    // from the routine's first step until its wait is over.
    if (!_isProgressNew)
        Run(FollowProgress());
}

/// Once the graph has done all that belongs to the step.
Routine GameplayEventsListener::FollowProgress()
{
    _isProgressNew = true;
    co_await NextFrame();
    // Lowered before the work below, so that progress which that work causes gets a routine of its
    // own. The early return can't leave the flag standing either.
    _isProgressNew = false;
    if (!Get<GameSystem>().IsInitialized())
        co_return;
    // Locks are lifted only between lessons, as a running one may still need them. The save
    // follows in both cases.
    if (!Get<TutorialsService>().IsAnyTutorialRunning())
        HandBack();
    Get<SaveService>().Save();
}

/// Whatever the last lesson held back or hid.
void GameplayEventsListener::HandBack()
{
    Get<TavrinTutorialsHelper>().DisableAllTutorialLocks();
    Get<InputService>().UnlockInput();
    // An open menu is left alone; the main menu only fills an empty screen.
    if (!Get<TavrinUISystem>().TopMostMenu())
        Get<TavrinUISystem>().ShowMainMenu();
}
} // namespace Quendel
