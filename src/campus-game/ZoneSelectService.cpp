/*
 * Remembers the selected building and lets go of it, with a save, once a menu has closed and no
 * other is left on top.
 */
#include "campus-game/ZoneSelectService.h"

#include "campus/zones/TavrinZoneController.h"
#include "game-data/save/SaveService.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/selection/SelectService.h"

namespace Quendel
{
void ZoneSelectService::Inject(Container& container)
{
    container.Fill(_save);
    container.Get<TavrinUISystem>().onMenuClosed.Call(this, [this, &ui = container.Get<TavrinUISystem>()](Menu*) {
        if (!ui.TopMostMenu())
            Deselect();
    });
}

void ZoneSelectService::Select(TavrinZoneController& zone)
{
    _edificeSelected = &zone;
    zone.SetSelected(true);
}

void ZoneSelectService::Deselect()
{
    if (!_edificeSelected)
        return;
    // The member is emptied before SetSelected runs, so a nested Deselect would return at the
    // check above and not save twice.
    std::exchange(_edificeSelected, nullptr)->SetSelected(false);
    _save->Save();
}

bool ZoneSelectService::IsEdificeSelected() const
{
    return _edificeSelected != nullptr;
}

void InstallSelection(Container& container)
{
    container.Bind<SelectService>();
    container.Bind<ZoneSelectService>();
}
} // namespace Quendel
