#pragma once

#include "ui/buttons/TavrinButton.h"
#include "ui/menus/MenuController.h"

namespace Quendel
{
/// A screen or popup of the campus. It comes and goes with a sound, and with the MenuAnimation of its object or else a
/// fade. A click on its optional part `backgroundCloseButton` closes it.
class TavrinMenu : public Menu
{
public:
    /// Nobody has asked for it. A tap beside it leaves it open, and so does one on it that was meant for what it
    /// covers.
    bool opensByItself = false;

    void Initialize() final;
    void Dispose() final;

    /// The header lies over it.
    bool ShowHeader() const { return _showHeader; }
    /// None for a menu that has no controller.
    virtual MenuControllerBase* FindController() { return nullptr; }

    // These reach the menu on top of the stack. The time is hour * 100 + minute.
    virtual void OnGameDayElapsed(int /*unifiedTime*/) {}
    virtual void OnGameHourElapsed(int /*unifiedTime*/) {}
    virtual void OnGameMinuteElapsed(int /*unifiedTime*/) {}
    /// The server has taken the gems, and the waiting popup is gone: the menu that asked may finish its action.
    virtual void OnGemsSpendSuccess() {}

protected:
    /// Who overrides it calls it too.
    void Describe(Fields& fields) override;

    Tween ShowInternal() override;
    Tween HideInternal() override;
    void ShowInstantlyInternal() override;
    void HideInstantlyInternal() override;

private:
    void SubscribeToOwnEvents() final;

    Ref<Button> _backgroundCloseButton;
    bool _showHeader = false;
};

/// The view of a screen that has a controller. Standing in a scene, it binds that controller there.
template <class ControllerType>
class MenuView : public TavrinMenu
{
protected:
    ControllerType& Controller() { return object.Services().template Get<ControllerType>(); }

private:
    void Install(Container& container) final { container.Bind<ControllerType>(); }
    MenuControllerBase* FindController() final { return &Controller(); }
};
} // namespace Quendel
