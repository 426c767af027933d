#include "base-game/BaseGame.h"

#include "base-game/Warehouses.h"
#include "base-game/buildings/BuildingSystem.h"
#include "base-game/buildings/BuildingsEventsDispatcher.h"
#include "base-game/items/ItemSystem.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Files.h"
#include "game-data/characters/Character.h"
#include "rules/buildings/BuildingsController.h"

namespace Quendel
{
void InstallBaseGame(Container& container)
{
    InstallWarehouses(container);
    container.Bind<BuildingsController>();
    container.Bind<BuildingSystem>();
    container.Bind<BuildingsEventsDispatcher>();
    container.Bind<CharacterFactory>();
    container.Bind<ItemSystem>();
}

namespace
{
class BaseGameInstaller : public Component
{
    void Install(Container& container) override { InstallBaseGame(container); }
};

/// The first element of another game's first scene: `<OwnFiles folder="example"/>`. Its tables and settings are then
/// those of content/example/, and its account and all else that it saves lie apart.
class OwnFiles : public Component
{
    void Describe(Fields& fields) override { fields("folder", _folder); }
    void Install(Container& container) override { container.Get<Files>().EnterGame(_folder); }

    std::string _folder;
};

const Registered<BaseGameInstaller> baseGameInstaller;
const Registered<OwnFiles> ownFiles;
} // namespace
} // namespace Quendel
