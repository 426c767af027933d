// The way from the splash screen to the first playable frame, and back. scenes/Game.xml and Boot.xml give the order.

#include "campus-game/GameSystem.h"
#include "campus-game/PersistentModelGeneratorService.h"
#include "campus-game/TavrinAwayTimeService.h"
#include "campus/admission/StudentSpawnService.h"
#include "campus/away/AwayBalance.h"
#include "campus/away/AwaySimulator.h"
#include "campus/population/PeoplePlacement.h"
#include "campus/save/GamePersistentModel.h"
#include "campus/students/StudentSystem.h"
#include "campus/tutorial/TavrinTutorialsHelper.h"
#include "campus/tutorial/TutorialsService.h"
#include "campus/video/VideoService.h"
#include "campus/workers/WorkersSystem.h"
#include "core-runtime/audio/Audio.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/tasks/Task.h"
#include "core-runtime/utilities/SceneFinder.h"
#include "engine/objects/Scenes.h"
#include "engine/platform/Settings.h"
#include "game-data/GameStaticModel.h"
#include "screens/splash/SplashScreen.h"
#include "screens/splash/SplashTasks.h"
#include "screens/welcome/WelcomeMenu.h"
#include "server-client/ErrorCodes.h"
#include "services/login/LoginEvents.h"
#include "ui/TavrinSounds.h"
#include "ui/UITools.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/away/Away.h"
#include "world/city/CitySystem.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
namespace
{
/// The campus's popups come with a sound, and it has none for a server under maintenance.
class TaskTavrinRefreshSplashScreen : public TaskRefreshSplashScreen
{
    void ForceUpdate() override
    {
        TaskRefreshSplashScreen::ForceUpdate();
        UI::PlaySound(*this, TavrinSounds::NEW_VERSION);
    }
    void ShowLoginError(const LoginErrorEvent& error) override
    {
        if (error.errorCode == ErrorCodes::ServerUnderMaintenance)
            return;
        TaskRefreshSplashScreen::ShowLoginError(error);
        UI::PlaySound(*this, TavrinSounds::LOGIN_ERROR);
    }
};

class TaskLoadVolumeData : public Task
{
    void Inject(Container& container) override { container.Fill(_sound, _music); }
    void DoStart() override
    {
        _sound->SetVolume(_sound->SavedVolume());
        _music->SetVolume(_music->SavedVolume());
        Complete();
    }

    SoundService* _sound = nullptr;
    MusicService* _music = nullptr;
};

/// However the load ends, the save service then holds the best there is, and the campus is restored from that.
class TaskLoadGame : public Task, public ISaveDataEventListener
{
    void Inject(Container& container) override { container.Fill(_save, _blocks, _bus); }
    void DoStart() override
    {
        _save->Initialize();
        _save->Load(this);
    }
    void OnSaveDataLoadFinished(GamePersistentModelBase&) override { Restore(); }
    void OnSaveDataLoadFailed() override
    {
        // A new campus, or an earlier one, would only hide the player's own, which is in a file that can't be opened or
        // on a server that doesn't answer.
        if (const auto& file = _save->UnopenedFile())
            _bus->Notify(LoginErrorEvent{.errorCode = ErrorCodes::UnableToLoadUser, .unopenedFile = *file});
        else if (_save->IsRemoteSaveAwaited())
            _bus->Notify(LoginErrorEvent{.errorCode = ErrorCodes::ConnectionError});
        else
            Restore();
    }
    void Restore()
    {
        _blocks->LoadBlocksBeforeCity();
        Complete();
    }

    SaveService* _save = nullptr;
    PersistentModelGeneratorService* _blocks = nullptr;
    MessageBusController* _bus = nullptr;
};

bool HoldsAnybody(const PeoplePersistentModel& people)
{
    return !people.generalWorkersHired.empty() || !people.teacherPersistentModels.empty() ||
        !people.studentPersistentModels.empty();
}

class TaskLoadCurrentCity : public Task
{
    void Inject(Container& container) override { container.Fill(_game, _cities, _save, _staticModel); }
    void DoStart() override { Run(LoadCity()); }

    /// Those that the load itself might never ask for. Without its row, every student would be left out of the save.
    void RequireRows() const
    {
        _staticModel->Require<PeopleStaticModel>(StudentSpawnService::TEMPLATE);
        _staticModel->Require<ConfigurationStaticModel>("config");
    }

    Routine LoadCity()
    {
        RequireRows();
        _game->InitializeForLoading();
        GamePersistentModel& root = *_save->GetPersistentModel<GamePersistentModel>();
        int& level = root.currentCityLevel;
        if (!_cities->FindCity(level))
            level = 1;
        const bool hasPeople = root.cities.contains(level) && HoldsAnybody(root.cities[level].peoplePersistentModel);
        co_await _cities->LoadCity(level, &_game->object);
        if (!_cities->CurrentLoadedCity())
            co_return;
        if (!hasPeople)
            _game->object.Services().Get<WorkersSystem>().EnsureMinWorkersAreHired();
        Complete();
    }

    GameSystem* _game = nullptr;
    CitySystem* _cities = nullptr;
    SaveService* _save = nullptr;
    GameStaticModel* _staticModel = nullptr;
};

/// Research and competitions end by the server's clock, with the first frame.
class TaskSimulateOffline : public Wiring<Task>
{
    void DoStart() override
    {
        if (Get<TavrinAwayTimeService>().CalculateTimeAwayStartTime() != 0)
            PassTimeAway(std::max<int64_t>(Get<AwayService>().CalculateLimitedTimeAway(), 0));
        Complete();
    }

    void PassTimeAway(int64_t seconds)
    {
        auto& welcome = Get<WelcomeMenuController>();
        welcome.hasToShow = false;
        Get<AwayBalanceService>().Book(); // that of a welcome which was still open
        if (seconds >= Get<Settings>().Get<TavrinAwaySettings>().minimunSecondsToSimulate)
            welcome.SetData(Get<TavrinAwaySimulatorService>().SimulateGame(seconds));
        Get<TavrinAwayTimeService>().Tick();
        Get<AwayCanteenSimulatorSubService>().Simulate();
        Get<ZonesSystem>().Tick(static_cast<float>(seconds));
        Get<VideoService>().Tick(static_cast<float>(seconds));
    }
};

class TaskSpawnStudentsInWorld : public Task
{
    void Inject(Container& container) override { container.Fill(_students); }
    void DoStart() override
    {
        _students->SpawnStudentsInWorld();
        Complete();
    }

    StudentSystem* _students = nullptr;
};

class TaskPlacePeople : public Task
{
    void Inject(Container& container) override { container.Fill(_placement); }
    void DoStart() override
    {
        _placement->PlacePeople();
        Complete();
    }

    PeoplePlacement* _placement = nullptr;
};

class TaskUnloadStartScene : public Task
{
    void Describe(Fields& fields) override
    {
        Task::Describe(fields);
        fields("sceneName", _sceneName);
    }
    void Inject(Container& container) override { container.Fill(_scenes); }
    void DoStart() override { Run(Unload()); }
    /// A restart gets a new one: this splash screen may be half gone, and would leave the next loading in sight.
    void OnDisable() override
    {
        if (_leaving)
            _leaving->Destroy();
    }

    Routine Unload()
    {
        if (const Ref<Scene> scene = FindScene(_scenes->Root(), _sceneName))
        {
            co_await Seconds(0.1); // the campus's first pictures take longest, and are made behind the splash screen
            _leaving = scene;
            if (auto* splashScreen = scene->FindBelow<SplashScreen>())
                for (const Tween hiding = splashScreen->Hide(); hiding;)
                    co_await NextFrame();
            scene->Destroy();
        }
        Complete();
    }

    Scenes* _scenes = nullptr;
    Ref<Scene> _leaving;
    std::string _sceneName;
};

class TaskShowMainMenu : public Task
{
    void Inject(Container& container) override { container.Fill(_ui, _tutorials); }
    void DoStart() override
    {
        if (_tutorials->IsAnyTutorialRunning())
            return Complete();
        _ui->ShowMainMenu(ForThisStart([this] { Complete(); }));
    }

    TavrinUISystem* _ui = nullptr;
    TutorialsService* _tutorials = nullptr;
};

/// It lasts until the player has closed the welcome, and what opened with it.
class TaskTryShowWelcomeMenu : public Task
{
    void Inject(Container& container) override { container.Fill(_ui, _welcome, _tutorials); }
    void DoStart() override
    {
        if (!_welcome->hasToShow)
            return Complete();
        if (_tutorials->IsAnyTutorialRunning())
        {
            _welcome->ApplyResult();
            return Complete();
        }
        _ui->onMenuClosed.Call(this, [this](Menu*) {
            if (_ui->TopMostMenu())
                return;
            _ui->onMenuClosed.Forget(this);
            Complete();
        });
        _welcome->Show();
    }

    TavrinUISystem* _ui = nullptr;
    WelcomeMenuController* _welcome = nullptr;
    TutorialsService* _tutorials = nullptr;
};

/// Once the player has read or answered whatever else is open, such as the note on a damaged save.
class TaskTryStartTutorial : public Task
{
    void Inject(Container& container) override { container.Fill(_tutorials); }
    void DoStart() override { Run(Teach()); }

    Routine Teach()
    {
        do
            co_await NextFrame();
        while (_tutorials->IsAnythingOpen());
        _tutorials->TryStartAnyTutorial();
        Complete();
    }

    TavrinTutorialsHelper* _tutorials = nullptr;
};

/// Tells the game system something, if there is one: a restart may come before its scene is loaded.
class GameSystemTask : public Task
{
    virtual void Tell(GameSystem& game) = 0;

    void Inject(Container& container) override { container.Fill(_scenes); }
    void DoStart() override
    {
        if (auto* game = _scenes->Root().FindBelow<GameSystem>())
            Tell(*game);
        Complete();
    }

    Scenes* _scenes = nullptr;
};

class TaskInitializeGame : public GameSystemTask
{
    void Tell(GameSystem& game) override { game.Initialize(); }
};

class TaskStartGame : public GameSystemTask
{
    void Tell(GameSystem& game) override { game.StartGame(); }
};

/// For the `inactivityTasks` of a game that shall stand still while nobody touches it.
class TaskPauseGame : public GameSystemTask
{
    void Tell(GameSystem& game) override { game.Pause(); }
};

class TaskCleanGame : public GameSystemTask
{
    void Tell(GameSystem& game) override
    {
        game.OnLoseFocus(); // a machine that falls asleep gives no time to save
        game.Dispose();
    }
};

const Registered<TaskTavrinRefreshSplashScreen> taskTavrinRefreshSplashScreen;
const Registered<TaskLoadVolumeData> taskLoadVolumeData;
const Registered<TaskLoadGame> taskLoadGame;
const Registered<TaskLoadCurrentCity> taskLoadCurrentCity;
const Registered<TaskInitializeGame> taskInitializeGame;
const Registered<TaskSimulateOffline> taskSimulateOffline;
const Registered<TaskSpawnStudentsInWorld> taskSpawnStudentsInWorld;
const Registered<TaskPlacePeople> taskPlacePeople;
const Registered<TaskStartGame> taskStartGame;
const Registered<TaskUnloadStartScene> taskUnloadStartScene;
const Registered<TaskShowMainMenu> taskShowMainMenu;
const Registered<TaskTryShowWelcomeMenu> taskTryShowWelcomeMenu;
const Registered<TaskTryStartTutorial> taskTryStartTutorial;
const Registered<TaskPauseGame> taskPauseGame;
const Registered<TaskCleanGame> taskCleanGame;
} // namespace
} // namespace Quendel
