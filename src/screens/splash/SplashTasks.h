#pragma once

#include "core-runtime/tasks/Task.h"

namespace Quendel
{
class LoginErrorPopup;
class NewVersionPopup;
class SplashScreen;
struct LoginErrorEvent;

/// Refreshes the splash screen and enters the first scene. From the moment its scene is there, it also answers a failed
/// login with a popup. Its scene has the template `StartScreens`:
///
///     <TaskRefreshSplashScreen splashScreen="splash" loginErrorPopup="loginError" newVersionPopup="newVersion"/>
class TaskRefreshSplashScreen : public Task
{
protected:
    void Describe(Fields& fields) override;
    void DoStart() override;

    virtual void ForceUpdate();
    virtual void ShowLoginError(const LoginErrorEvent& error);

private:
    void Awake() override;
    void OnLoginError(const LoginErrorEvent& event);

    Ref<SplashScreen> _splashScreen;
    Ref<NewVersionPopup> _newVersionPopup;
    Ref<LoginErrorPopup> _loginErrorPopup;
};

/// Hides the splash screen of whichever scene has one, and completes a second later.
class TaskHideSplashScreen : public Task
{
    void DoStart() override;
    Routine HideAndWait();
};
} // namespace Quendel
