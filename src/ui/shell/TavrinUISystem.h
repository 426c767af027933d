#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BaseWidget;

/// The UI system of the campus. It initialises the menus of its container with their controllers, keeps the header
/// over those that want it, passes the clock on, and asks before the game quits.
///
///     <TavrinUISystem>
///       <Hud id="mainMenu"/>
///       <Header id="topBar"/>                        a BaseWidget there is initialised and ticked
///       <MenuArea> <EnergyMenu/> … </MenuArea>       brings the shared popups
///     </TavrinUISystem>
class TavrinUISystem : public UISystem
{
public:
    /// At the end of its show or hide.
    Event<Menu*> onMenuOpen;
    Event<Menu*> onMenuClosed;

    /// The one under the top menu, or none.
    Menu* NextMenuInStack() const;

    // Days and hours reach the main menu and the top menu, minutes only the top menu.
    void OnGameDayElapsed(int unifiedTime);
    void OnGameHourElapsed(int unifiedTime);
    void OnGameMinuteElapsed(int unifiedTime);

private:
    void Install(Container& container) override;
    void AdjustForNotch() override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void TickInternal(float deltaTime) override;
    void OnMenuShowStarted(Menu& menu) override { RaiseHeaderFor(&menu); }
    void OnMenuShowFinished(Menu& menu) override { onMenuOpen(&menu); }
    void OnMenuHideFinished(Menu& menu) override;
    void ShowCloseGamePopup() override;

    void RaiseHeaderFor(Menu* menu);
    void SetHeaderOrder(int order);

    Ref<BaseWidget> _header;
};
} // namespace Quendel
