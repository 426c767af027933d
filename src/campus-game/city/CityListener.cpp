/*
 * Before a campus scene loads, loads the garbage for that city's id and then initializes the
 * interface.
 */
#include "campus-game/city/CityListener.h"

#include "engine/objects/Container.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/garbage/Garbage.h"

namespace Quendel
{
void CityListener::Inject(Container& container)
{
    container.Fill(_garbage, _ui);
}

void CityListener::BeforeCitySceneLoaded(CityController& city)
{
    _garbage->LoadGarbage(city.Model().staticModel.id);
    _ui->Initialize();
}
} // namespace Quendel
