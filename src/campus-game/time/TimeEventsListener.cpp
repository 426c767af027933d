#include "campus-game/time/TimeEventsListener.h"

#include "campus-game/game-system/GameSystem.h"
#include "ui/shell/TavrinUISystem.h"
#include "world/garbage/Garbage.h"

namespace Quendel
{
void TimeEventsListener::Inject(Container& container)
{
    container.Fill(_game, _garbage, _ui);
}

void TimeEventsListener::OnGameDayElapsed(int unifiedTime)
{
    if (!_game->IsInitialized())
        return;
    _garbage->OnGameDayElapsed();
    _ui->OnGameDayElapsed(unifiedTime);
}

void TimeEventsListener::OnGameHourElapsed(int unifiedTime)
{
    if (_game->IsInitialized())
        _ui->OnGameHourElapsed(unifiedTime);
}

void TimeEventsListener::OnGameMinuteElapsed(int unifiedTime)
{
    if (!_game->IsInitialized())
        return;
    _garbage->OnGameMinuteElapsed(unifiedTime);
    _ui->OnGameMinuteElapsed(unifiedTime);
}
} // namespace Quendel
