/*
 * Connects a reply to the shared models. Inject fetches them from the container, and Describe then
 * binds each reply key listed in _fills to its model, so Inject has to come first: Describe
 * dereferences the pointers unchecked.
 */
#include "services/calls/ModelCall.h"

#include "core-runtime/bus/MessageBus.h"
#include "engine/objects/Container.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "game-data/rankings/RankingController.h"
#include "server-client/UserModel.h"

namespace Quendel
{
ModelCall::ModelCall(std::string command, std::vector<Fills> fills, Session session)
    : CallBase(std::move(command), session), _fills(std::move(fills))
{}

void ModelCall::Inject(Container& container)
{
    container.Fill(_user, _staticModel, _dynamicModel, _rankings, _messageBus);
}

void ModelCall::Describe(Fields& fields)
{
    for (const Fills filled : _fills)
        switch (filled)
        {
        case Fills::player: fields("player", *_user); break;
        // Both keys fill the one UserModel.
        case Fills::model: fields("model", *_user); break;
        case Fills::dynamicData: fields("dynamicData", *_dynamicModel); break;
        case Fills::gameData: fields("gameData", *_staticModel); break;
        case Fills::rankingData: fields("rankingData", *_rankings); break;
        }
}

// WithPrizes calls this before the base's OnTerminatedOk. An empty list is published as well.
void ModelCall::PublishPrizes(const std::vector<GachaPrizesModel>& prizes)
{
    _messageBus->Notify(EventGachaCallSuccessful{prizes});
}
} // namespace Quendel
