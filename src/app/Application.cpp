/*
 * Runs the game from its first scene to the line of JSON that sums it up. The constructor applies
 * the options, loads the scenes and hooks StopIfDone to the end of each frame. From then on the
 * engine's frames have control: StopIfDone adds up the time and asks them to quit, and Run, once
 * they return, reads the same counters to tell a finished run from a failed one. Game() looks for
 * the game only on demand, so the other methods call it before they touch _game.
 */
#include "app/Application.h"

#include "campus-game/GameSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "core-runtime/kernel/Kernel.h"
#include "core-runtime/logging/Debug.h"
#include "core-runtime/tasks/Task.h"
#include "core-runtime/time/TimeService.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "engine/physics/Physics.h"
#include "game-data/save/SaveService.h"
#include "server-client/CoreServerSettings.h"
#include "world/people/PeopleSystem.h"
#include "world/walk/UnitWalkSystem.h"
#include "world/zones/ZonesSystem.h"

#include <cmath>

namespace Quendel
{
namespace
{
/// Of play. Waiting for the server doesn't count without a window.
constexpr double longestStartUp = 60;

void DescribeCampus(Container& services, JsonValue& summary)
{
    const auto isBuilt = [](const ZoneController& zone) { return zone.IsBuilt(); };
    summary["people"] = static_cast<int>(services.Get<PeopleSystem>().Count());
    summary["zones"] = static_cast<int>(services.Get<ZonesSystem>().Find<ZoneController>(isBuilt).size());
    summary["money"] = services.Get<CurrencyService>().MoneyAmount();
    summary["gameTime"] = services.Get<TimeService>().GameTime();
}
} // namespace

Application::Application(Engine& engine, Options options) : _engine(engine), _options(std::move(options))
{
    if (!_options.server.empty())
        engine.settings.Get<CoreServerSettings>().UseServer(_options.server);
    // At 30 real seconds for a game hour, 2 game hours make 60 campus seconds. Without the option
    // this stays empty, and StopIfDone keeps no campus count.
    if (_options.gameHours)
        _campusSecondsWanted = *_options.gameHours * engine.settings.Get<TimeSettings>().realSecondsForGameHour;
    if (_options.headless)
        engine.settings.Get<TutorialSettings>().tutorials.clear(); // the clock would wait for a pupil's tap
    Scene& first = engine.scenes.Load(_options.scene.empty() ? "Boot" : _options.scene);
    if (_options.debug && !Debug::isDebugBuild)
        throw std::runtime_error("this build has no overlay; ./play --debug makes one that has");
    if (_options.debug && first.FindBelow<Kernel>())
    {
        Scene& overlay = engine.scenes.Load("Overlay", &first);
        if (_options.scene.empty())
            engine.scenes.Load("CampusOverlay", &overlay);
    }
    engine.frames.On(Frames::End, this, [this](float seconds) { StopIfDone(seconds); });
}

GameSystem* Application::Game()
{
    // With a scene named in the options this stays null, so callers must allow for that. A game
    // already found is returned at once, so the steps below run once for each new game.
    if (_game || !_options.scene.empty())
        return _game;
    _game = _engine.scenes.Root().FindBelow<GameSystem>();
    if (!_game)
        return nullptr;
    Container& services = _game->object.Services();
    services.Get<SaveService>().onSaveFailed.Call(this, [this](const std::string& path) { _unwrittenSave = path; });
    if (_options.headless && _options.screenshot.empty())
    {
        services.Get<UnitWalkSystem>().isSeen = false;
        services.Get<Physics>().noticesBodies = false; // all that it changes is the light on people
    }
    return _game;
}

bool Application::IsPlayable()
{
    // Game() must come first, because it sets the _game that the rest relies on.
    return Game() && _game->IsPlaying() && !_game->object.Services().Get<Kernel>().ChangingMainScene();
}

void Application::Run()
{
    _engine.frames.Run();
    // This goes before the next check, since IsStuck is also true of a start-up that took too
    // long, and the message would blame the clock. It also catches a run that was quit before the
    // campus was playable.
    if (AwaitsCampus())
        FailToStart();
    if (IsStuck())
        throw std::runtime_error("the campus's clock stood still before the game hours had passed");
    if (!_unwrittenSave.empty())
        throw std::runtime_error("the game could not always be saved to " + _unwrittenSave);
}

bool Application::IsStuck() const
{
    if (AwaitsCampus())
        return _engine.frames.Seconds() > longestStartUp;
    return _options.headless && _options.gameHours && _stillSeconds > longestStartUp;
}

void Application::FailToStart() const
{
    std::vector<std::string> unfinished;
    for (const Task* task : _engine.scenes.Root().FindAll<Task>())
        if (task->IsRunning())
            unfinished.push_back(task->object.name);
    const std::string where = unfinished.empty() ? "" : ", it waits for " + Join(unfinished, " and ");
    throw std::runtime_error("the game did not start" + where + "; --verbose shows how far it got");
}

void Application::PlayUntilPlayable()
{
    // The limit counts from the call: begun at 5 seconds of play, the wait fails once they exceed
    // 65.
    for (const double end = _engine.frames.Seconds() + longestStartUp; !IsPlayable(); _engine.frames.RunOne())
        if (_engine.frames.Seconds() > end)
            FailToStart();
}

void Application::StopIfDone(float seconds)
{
    const GameSystem* game = Game(); // a restart brings a new one
    // Once true this stays true, because AwaitsCampus is false from then on.
    if (AwaitsCampus())
        _wasPlayable = IsPlayable();
    if (_campusSecondsWanted)
    {
        const bool clockRuns = !_options.scene.empty() || (game && game->IsPlaying());
        // A single frame with a running clock sets the still time back to 0, so _stillSeconds
        // measures one unbroken halt and not the sum of several.
        _campusSeconds += clockRuns ? seconds : 0;
        _stillSeconds = clockRuns ? 0 : _stillSeconds + seconds;
    }

    // The campus count has to exceed its goal: with 60 wanted and frames of half a second, it ends
    // at 60.5.
    const bool timeIsUp = (_options.seconds && _engine.frames.Seconds() >= *_options.seconds) ||
        (_campusSecondsWanted && _campusSeconds > *_campusSecondsWanted);
    // Time that is up too early waits for the campus, so --headless with --seconds 0 still plays
    // until it is playable. IsStuck ends a wait that leads nowhere.
    if ((timeIsUp && !AwaitsCampus()) || IsStuck())
        _engine.frames.Quit();
}

std::string Application::Summary(double secondsTaken)
{
    JsonValue summary;
    if (Game() && _game->IsInitialized())
        DescribeCampus(_game->object.Services(), summary);
    summary["frames"] = _engine.frames.Count();
    summary["seconds"] = std::round(secondsTaken * 1000) / 1000;
    return summary.Dump();
}
} // namespace Quendel
