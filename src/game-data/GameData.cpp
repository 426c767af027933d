#include "game-data/GameData.h"

#include "engine/objects/Container.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "game-data/characters/Character.h"
#include "game-data/rankings/RankingController.h"

namespace Quendel
{
void InstallGameData(Container& container)
{
    container.Bind<GameStaticModel, IBundleCatalog>();
    container.Bind<GameDynamicModel>();
    container.Bind<RankingController>();
    container.Bind<CharacterWarehouse>();
}
} // namespace Quendel
