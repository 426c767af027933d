/*
 * Clears the incremental sales and their warehouse together, before the base class ends the call,
 * so that neither keeps what the other has lost.
 */
#include "base-game/sales/SalesCalls.h"

#include "engine/objects/Container.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/store/Sales.h"

namespace Quendel
{
void CallIncrementalSales::Inject(Container& container)
{
    PlayerCall::Inject(container);
    container.Fill(_player, _warehouse);
}

void CallIncrementalSales::OnTerminatedOk()
{
    if (noIncrementalSales)
    {
        _player->incrementalSales.Clear();
        _warehouse->Clear();
    }
    PlayerCall::OnTerminatedOk();
}
} // namespace Quendel
