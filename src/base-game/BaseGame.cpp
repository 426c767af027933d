/*
 * Offers the base game to scene files as two components. BaseGameInstaller binds the systems to
 * the container, where they wait until something asks for them, and then wakes the one that can't
 * wait. OwnFiles points the file service at another game's folder, and belongs before whatever
 * reads tables or settings. Both do their work in Install, so the order of the elements in the
 * scene matters.
 */
#include "base-game/BaseGame.h"

#include "base-game/Warehouses.h"
#include "base-game/achievements/AchievementSystem.h"
#include "base-game/buildings/BuildingSystem.h"
#include "base-game/buildings/BuildingsEventsDispatcher.h"
#include "base-game/chests/ChestSystem.h"
#include "base-game/clans/ClanSystem.h"
#include "base-game/combat-log/CombatLogSystem.h"
#include "base-game/goals/GoalSystem.h"
#include "base-game/inbox/CoreInBoxSystem.h"
#include "base-game/items/ItemSystem.h"
#include "base-game/quests/QuestGoals.h"
#include "base-game/quests/QuestsSystem.h"
#include "base-game/sales/SalesSystem.h"
#include "base-game/seasons/SeasonSystem.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Files.h"
#include "game-data/characters/Character.h"
#include "game-data/statistics/Statistics.h"
#include "rules/buildings/BuildingsController.h"
#include "services/spins/GachaSpinSystem.h"
#include "world/graphs/GraphLibrary.h"

namespace Quendel
{
namespace
{
/// A game lists here the ids that its store has given to its achievements.
struct ExampleAchievementsContainer : Service, Achievements::IAchievementsContainer
{
    std::string GetAchivementNativeId(std::string_view id) const override
    {
        // One sample id is known; each other id gives an empty text.
        return id == "ACHIEVEMENT_01" ? "example.achievement.01" : "";
    }
};
} // namespace

void InstallBaseGame(Container& container)
{
    InstallWarehouses(container);
    container.Bind<BuildingsController>();
    container.Bind<BuildingSystem>();
    container.Bind<BuildingsEventsDispatcher>();
    container.Bind<CharacterFactory>();
    container.Bind<ItemSystem>();
    container.Bind<SalesSystem>();
    container.Bind<ChestSystem>();
    container.Bind<GachaSpinSystem>();
    container.Bind<CoreInBoxSystem>();
    container.Bind<Frameworks::StatisticsSystem>();
    container.Bind<QuestGoals>();
    container.Bind<QuestsSystem>();
    container.Bind<GraphLibrary>();
    InstallSeasons(container);
    InstallClans(container);
    InstallCombatLog(container);
    Achievements::InstallAchievements(container);
    // Bound under the interface, so those who ask for achievements' ids needn't know this class. A
    // game with its own list changes the binding here.
    container.Bind<ExampleAchievementsContainer, Achievements::IAchievementsContainer>();
    Goals::InstallGoals(container);
    container.Bind<Goals::DummyDimensionBypassService, Goals::IDimensionBypassService>();
}

namespace
{
class BaseGameInstaller : public Component
{
    void Install(Container& container) override { InstallBaseGame(container); }
    // Merely bound, the quests would be made at the first request for them and miss the replies
    // before it. Install must have run by now, as it makes them known to the container.
    void Awake() override { object.Services().Get<QuestsSystem>(); } // it listens to every reply
};

/// The first element of another game's first scene: `<OwnFiles folder="example"/>`. Its tables and settings are then
/// those of content/example/, and its account and all else that it saves lie apart.
class OwnFiles : public Component
{
    void Describe(Fields& fields) override { fields("folder", _folder); }
    void Install(Container& container) override { container.Get<Files>().EnterGame(_folder); }

    std::string _folder;
};

// The classes sit in an unnamed namespace, so no other source file can name them; scenes reach
// them through these registrations.
const Registered<BaseGameInstaller> baseGameInstaller;
const Registered<OwnFiles> ownFiles;
} // namespace
} // namespace Quendel
