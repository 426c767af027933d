/*
 * Drives the campus through its phases, from New over Loading and Initialized to Started, and then
 * ticks its systems each frame. InitializeForLoading comes before the city loads, Initialize after
 * it, and StartGame last. The phase decides what may happen: until Started, Update does nothing
 * and no event of the platform leads to a save. A pause is kept apart from it in _isPlaying, so a
 * paused game still saves. The systems share no state here; they are fetched from the container at
 * each use.
 */
#include "campus-game/GameSystem.h"

#include "campus-game/GemsJobs.h"
#include "campus-game/TavrinAwayTimeService.h"
#include "campus/accounting/Accounting.h"
#include "campus/away/CompletedAwayNoticeSystem.h"
#include "campus/cards/CardsService.h"
#include "campus/competitions/CompetitionService.h"
#include "campus/draft/DraftService.h"
#include "campus/population/PeoplePlacement.h"
#include "campus/quests/QuestSystem.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/schedule/Schedule.h"
#include "campus/shop/PurchasesService.h"
#include "campus/spins/TeacherSpins.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentSystem.h"
#include "campus/tram/Tram.h"
#include "campus/tutorial/InputService.h"
#include "campus/tutorial/TavrinTutorialsHelper.h"
#include "campus/tutorial/TutorialsService.h"
#include "campus/video/VideoService.h"
#include "campus/vip/Vip.h"
#include "campus/workers/WorkersSystem.h"
#include "core-runtime/kernel/RestartManager.h"
#include "core-runtime/time/TimeService.h"
#include "core-runtime/timed-jobs/TimedJobs.h"
#include "engine/time/Frames.h"
#include "game-data/save/NotedCalls.h"
#include "game-data/save/SaveService.h"
#include "screens/hud/TavrinHeader.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/camera/CameraService.h"
#include "world/city/CitySystem.h"
#include "world/people/PeopleSystem.h"
#include "world/selection/SelectService.h"
#include "world/walk/UnitWalkSystem.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
const Registered<GameSystem> gameSystem;

void GameSystem::Install(Container& container)
{
    // Lets others, such as CityListener, ask the container for this very component.
    container.BindInstance(*this);
}

void GameSystem::Awake()
{
    Frames& frames = Get<Frames>();
    // Three ways to leave, each with its own kind of save. Regaining the focus or coming back from
    // a pause does nothing here.
    frames.focused.Call(this, [this](bool focused) {
        if (!focused)
            OnLoseFocus();
    });
    frames.paused.Call(this, [this](bool paused) {
        if (paused && HasStarted())
            Get<SaveService>().SaveBeforePause();
    });
    frames.quitting.Call(this, [this] {
        if (HasStarted())
            Get<SaveService>().SaveBeforeQuit();
    });
}

void GameSystem::InitializeForLoading()
{
    // Makes a second call harmless, which Initialize relies on.
    if (_phase != Phase::New)
        return;
    Get<CitySystem>().Initialize();
    Get<CameraService>().Initialize();
    Get<TavrinScheduleService>().Initialize();
    Get<UnitWalkSystem>().Initialize(0);
    Get<UnitWalkSystem>().personalSpace = PeoplePlacement::personalSpace;
    Get<PeopleSystem>().Initialize(object);
    Get<InvestigationSystem>().Initialize();
    // Set last: if a system throws above, the phase stays New and the next call begins again from
    // the top.
    _phase = Phase::Loading;
}

void GameSystem::Initialize()
{
    if (IsInitialized())
        return;
    // Does the first half for a caller that has skipped it, and returns at once for one that has
    // not.
    InitializeForLoading();
    Get<TavrinStatisticsFacade>().Initialize();
    Get<GemsController>().Initialize(Get<NotedCalls>(), Get<GemsJobs>());
    Get<SelectService>().Initialize();
    Get<TramService>().Initialize();
    Get<TavrinDraftService>().Initialize();
    Get<CardsService>().Initialize();
    Get<VideoService>().Initialize();
    Get<TavrinQuestSystem>().Initialize();
    Get<TavrinGachaSpinSystem>().Initialize();
    Get<WorkersSystem>().Initialize();
    Get<CompletedAwayNoticeSystem>().Initialize();
    Get<TutorialsService>().Initialize(object);
    Get<AccountingService>().GenerateReport(); // any before it saw a campus half loaded
    _phase = Phase::Initialized;
}

void GameSystem::StartGame()
{
    // What is on starts now: in its last minute it would else never start, and so never end for those who do it.
    Get<TavrinScheduleService>().OnGameMinuteElapsed(Get<TimeService>().GameTime());
    Get<TavrinHeader>().OnGameStart();
    Get<CompetitionService>().SubscribeToEvents();
    Get<PurchasesService>().OnGameStart();
    Get<NotedCalls>().RepeatAll();
    Get<TavrinDraftService>().SubscribeToEvents();
    // Set without a look at the phase before, so the caller must have run Initialize. From here on
    // Update ticks and saves go through.
    _phase = Phase::Started;
    _isPlaying = true;
}

void GameSystem::Update(float seconds)
{
    if (!HasStarted())
        return;
    Get<TavrinAwayTimeService>().Tick(); // a pause is no time away
    if (!_isPlaying)
        return;
    // Goes to the zones and the booster alone. After 30 seconds away, a frame of 0.02 hands them
    // 30.02, while the clock and the walkers get 0.02.
    const float withTimeAway = seconds + Get<RestartManager>().ShortTimeAway();
    // The helper is asked about its lock only while a tutorial is followed. The lock stops the
    // clock and the booster; people, camera, zones and timed jobs move on.
    const bool isClockHeld = Get<TutorialsService>().IsAnyTutorialFollowed() &&
        Get<TavrinTutorialsHelper>().IsLockedByTutorial(eTutorialLock::TIME_FLOW);
    Get<UnitWalkSystem>().Tick(seconds);
    if (!isClockHeld)
        Get<TimeService>().Tick(seconds);
    Get<StudentSystem>().Tick();
    Get<PeopleSystem>().Tick(seconds);
    Get<CameraService>().Tick(seconds);
    Get<ZonesSystem>().Tick(withTimeAway);
    Get<TavrinUISystem>().Tick(seconds);
    Get<TimedJobsSystem>().Tick(seconds);
    if (!isClockHeld) // the booster raises what the hours bring
        Get<VideoService>().Tick(withTimeAway);
    Get<VipService>().Tick(seconds);
    Get<InvestigationSystem>().Tick();
}

void GameSystem::Dispose()
{
    // The services live as long as the scene, so whatever needs them has to come before its
    // destruction.
    Get<InputService>().UnlockInput(); // a lesson may have locked it, and the splash screen comes next
    Get<UnitWalkSystem>().Reset(); // the pathfinder would still answer those who have asked for a way
    object.Parent()->Destroy(); // the scene
}

void GameSystem::OnLoseFocus()
{
    if (HasStarted())
        Get<SaveService>().Save();
}
} // namespace Quendel
