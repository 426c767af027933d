/*
 * Moves the state of the game's features into the save and back. Three lists name the blocks, and
 * the BlockStep passed in decides whether a line saves or loads. Saving walks all three in one go,
 * while loading is split: LoadBlocksBeforeCity comes first, and TryLoadPersistentModel follows
 * once a city is loaded. Times saved by a clock that ran ahead are corrected before the first
 * block is handed out.
 */
#include "campus-game/PersistentModelGeneratorService.h"

#include "campus-game/BlockStep.h"
#include "campus-game/TavrinAwayTimeService.h"
#include "campus/accounting/Accounting.h"
#include "campus/admission/Admission.h"
#include "campus/away/AwayBalance.h"
#include "campus/money/CurrencyService.h"
#include "campus/quests/QuestSystem.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/save/GamePersistentModel.h"
#include "campus/schedule/Schedule.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "campus/workers/TeachingManagement.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Json.h"
#include "game-data/save/NotedCalls.h"
#include "screens/hud/ResourcesEffectsService.h"

#include <algorithm>

namespace Quendel
{
namespace
{
void LoadGameTime(TimeService& time, int gameTime)
{
    // Hours and minutes share one number, so a damaged value can hold a minute that doesn't exist:
    // 1275 splits into 12 and 75 and is set as 1259. The clamp turns 2400 into 2359, and negative
    // values into 0.
    const auto [hour, minute] = TimeService::ConvertFromUnifiedTime(std::clamp(gameTime, 0, 2359));
    time.SetGameTime(TimeService::ConvertToUnifiedTime(hour, std::min(minute, 59)));
    time.Tick(0); // so that all it derives follows
}

/// If the clock was ahead when the game was saved, and has been set right: what was left then is left now. Whatever the
/// save keeps of the server's clock has its line here.
void MoveBackTo(int now, GamePersistentModel& root)
{
    TavrinCityPersistentModel* city = root.cities.Find(root.currentCityLevel);
    // Played until 5000 with the clock now at 4400, the save is 600 ahead. A research due at 5300
    // moves to 4700, and still has 300 to go. Without a saved city, or with a timestamp of 0,
    // nothing moves.
    const int ahead = city && city->timestamp > 0 ? root.PlayedUntil() - now : 0;
    if (ahead <= 0)
        return;
    city->timestamp = now;
    // A time of 0 stays 0; shifted like the others, it would turn negative.
    const auto moveBack = [ahead](int& time) { time -= time > 0 ? ahead : 0; };
    for (InvestigationSaveModel& research : city->investigations.InvestigationSaveModels)
        moveBack(research.TimeFinishLevelUp);
    if (root.competitions)
    {
        moveBack(root.competitions->lastGenerationTimestamp);
        for (CompetitionPersistentModel& competition : root.competitions->competitions)
        {
            moveBack(competition.startTimestamp);
            moveBack(competition.endTimestamp);
        }
    }
    if (root.draft)
        for (auto& [type, time] : root.draft->lastRollTime)
            moveBack(time);
}
} // namespace

// Every block of the save, in the order of loading. BlockStep.h shows the forms that a line can take.

void PersistentModelGeneratorService::EachBlockBeforeCity(GamePersistentModel& root, BlockStep step)
{
    step(Get<TeachingManagementService>(), root.classHardness, &TeachingManagementService::Balance,
        &TeachingManagementService::SetBalance);
    step(Get<StatisticsSystem>(), root.statistics);
    step(Get<ManagersService>(), root.managers);
    step(Get<StudentAdmissionService>(), root.cutoff);
    step(Get<DraftPersistentGeneratorService>(), root.draft);
    step(Get<GraduatePersistentGeneratorService>(), root.graduates);
    step(Get<CompetitionPersistentGeneratorService>(), root.competitions);
    step(Get<TavrinQuestSystem>(), root.unannouncedQuests);
    step(Get<NotedCalls>(), root.notedCalls);
}

void PersistentModelGeneratorService::EachBlockOfCity(TavrinCityPersistentModel& city, BlockStep step)
{
    step(Get<CurrencyService>(), city.currency);
    step(Get<CalendarService>(), city.calendarPersistentModel);
    step(Get<PeoplePersistenceService>(), city.peoplePersistentModel);
    step(Get<TavrinZonePersistenceService>(), city.zones);
    step(Get<SchedulePersistenceService>(), city.schedulePersistentModel);
    step(Get<InvestigationSystem>(), city.investigations);
    step(Get<EnergyService>(), city.energy);
    step(Get<RectorService>(), city.rector);
}

void PersistentModelGeneratorService::EachBlockAfterCity(GamePersistentModel& root, BlockStep step)
{
    // LoadGameTime stands in for a plain setter, so that the value is repaired and the clock's
    // derived state follows it.
    step(Get<TimeService>(), root.gameTime, &TimeService::GameTime, LoadGameTime);
    step(Get<VideoProfitsService>(), root.videoProfits);
    step(Get<TavrinTutorialProgressService>(), root.tutorial);
    step(Get<AccountingService>(), root.accounting, &AccountingService::Save, nullptr);
    step(Get<AwayBalanceService>(), root.awayBalance);
}

std::unique_ptr<GamePersistentModelBase> PersistentModelGeneratorService::CreateNewPersistentModel()
{
    return std::make_unique<GamePersistentModel>();
}

void PersistentModelGeneratorService::GeneratePersistentModel()
{
    // Must come before the blocks are collected, or money still on its way to the counter would be
    // missing from the currency block.
    Get<ResourcesEffectsService>().CreditFlyingMoney();
    GamePersistentModel& root = Root();
    TavrinCityPersistentModel city;
    EachBlockBeforeCity(root, BlockStep::Saving());
    EachBlockOfCity(city, BlockStep::Saving());
    EachBlockAfterCity(root, BlockStep::Saving());

    city.timestamp = root.timestamp = Get<TavrinAwayTimeService>().PlayedUntil();
    // Replaces only the entry of the current level; cities saved at other levels stay as they are.
    // Saving needs a loaded city, since its level is the key.
    root.cities[Get<CitySystem>().CurrentLoadedCity()->Model().level] = std::move(city);
}

bool PersistentModelGeneratorService::HoldsGame(const GamePersistentModelBase& model) const
{
    // Compared as JSON, so whatever a city writes to the save counts without being listed here. A
    // model with no cities, or with none that differs from a new one, holds no game.
    const JsonValue nothing = ToJsonValue(TavrinCityPersistentModel());
    return std::ranges::any_of(static_cast<const GamePersistentModel&>(model).cities,
        [&](const auto& city) { return ToJsonValue(city.second) != nothing; });
}

void PersistentModelGeneratorService::LoadBlocksBeforeCity()
{
    GamePersistentModel& root = Root();
    if (root.timestamp == 0) // the zeros of a root that was never saved are not the player's choices
    {
        // The services' own starting values go into the root, so that the loading step below hands
        // them back instead of zeros.
        root.classHardness = Get<TeachingManagementService>().Balance();
        root.cutoff = Get<StudentAdmissionService>().CutOff();
    }
    // Has to precede the loading steps: draft and competitions are handed out right below, and the
    // city's research later from the same root.
    MoveBackTo(Get<TimeService>().RealTime(), root);
    EachBlockBeforeCity(root, BlockStep::Loading());
}

bool PersistentModelGeneratorService::TryLoadPersistentModel()
{
    const CityModel& loaded = Get<CitySystem>().CurrentLoadedCity()->Model();
    const TavrinCityPersistentModel* saved = Root().cities.Find(loaded.level);
    const TavrinCityPersistentModel initial(loaded.staticModel.initialMoney);
    // A copy, so filling in the starting money below doesn't alter the saved model itself.
    TavrinCityPersistentModel city = saved ? *saved : initial;
    // Both must be 0: a player with nothing left but a lifetime amount of 300 keeps the 0 and gets
    // no starting money again.
    if (city.currency.amount == 0 && city.currency.lifetimeAmount == 0) // the block is missing
        city.currency = initial.currency;
    EachBlockOfCity(city, BlockStep::Loading());
    EachBlockAfterCity(Root(), BlockStep::Loading());
    return saved != nullptr;
}

GamePersistentModel& PersistentModelGeneratorService::Root()
{
    // Needs the save service to hold a model already, as the result is used unchecked.
    return *Get<SaveService>().GetPersistentModel<GamePersistentModel>();
}
} // namespace Quendel
