#include "campus-game/CityListener.h"

#include "ui/shell/TavrinUISystem.h"
#include "world/garbage/Garbage.h"

namespace Quendel
{
void CityListener::BeforeCitySceneLoaded(CityController& city)
{
    Get<GarbageSystem>().LoadGarbage(city.Model().staticModel.id);
    Get<TavrinUISystem>().Initialize();
}
} // namespace Quendel
