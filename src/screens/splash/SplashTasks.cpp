/*
 * Connects the boot to the splash screen: one task refreshes it and asks for the first scene,
 * another hides it when the boot gets that far. The first also listens for failed logins and
 * answers each with one of two popups. It listens from Awake on, so a login that fails before the
 * task starts is answered too.
 */
#include "screens/splash/SplashTasks.h"

#include "core-runtime/bus/MessageBus.h"
#include "screens/splash/SplashScreen.h"
#include "server-client/ErrorCodes.h"
#include "services/login/LoginEvents.h"
#include "ui/start/LoginPopups.h"

namespace Quendel
{
namespace
{
const Registered<TaskRefreshSplashScreen> taskRefreshSplashScreen;
const Registered<TaskHideSplashScreen> taskHideSplashScreen;

void Present(Menu& popup)
{
    // A popup that has the focus is up already, so a second error in a row doesn't show it again.
    if (!popup.HasFocus())
        popup.Show();
    popup.GainFocus();
}
} // namespace

void TaskRefreshSplashScreen::Describe(Fields& fields)
{
    Task::Describe(fields);
    fields("splashScreen", _splashScreen)("newVersionPopup", _newVersionPopup)("loginErrorPopup", _loginErrorPopup);
}

void TaskRefreshSplashScreen::Awake()
{
    // Both popups are initialised and hidden before the subscription, so that an error finds them
    // ready.
    for (Menu* popup : std::initializer_list<Menu*>{_newVersionPopup, _loginErrorPopup})
    {
        popup->Initialize();
        popup->HideInstantly();
    }
    object.Services().Get<MessageBusController>().Subscribe<LoginErrorEvent>(
        this, &TaskRefreshSplashScreen::OnLoginError);
}

void TaskRefreshSplashScreen::DoStart()
{
    // Refresh comes first, so that the screen is initialised and follows the scene's progress from
    // the start of its loading.
    _splashScreen->Refresh();
    _splashScreen->OnEnterButtonClick();
    Complete();
}

void TaskRefreshSplashScreen::OnLoginError(const LoginErrorEvent& event)
{
    if (event.errorCode == ErrorCodes::ClientVersionRequireUpdate)
        ForceUpdate();
    else if (event.errorCode != ErrorCodes::None)
        ShowLoginError(event);
}

void TaskRefreshSplashScreen::ForceUpdate()
{
    Present(*_newVersionPopup);
}

void TaskRefreshSplashScreen::ShowLoginError(const LoginErrorEvent& error)
{
    _loginErrorPopup->SetData(error.errorCode);
    // The file is named after SetData, and only if the event carries one.
    if (!error.unopenedFile.empty())
        _loginErrorPopup->BlameFile(error.unopenedFile);
    Present(*_loginErrorPopup);
}

void TaskHideSplashScreen::DoStart()
{
    Run(HideAndWait());
}

Routine TaskHideSplashScreen::HideAndWait()
{
    // The search starts at the root, because the splash may belong to another scene than this
    // task.
    const Ref<SplashScreen> splashScreen = object.Services().Get<Scenes>().Root().FindBelow<SplashScreen>();
    while (splashScreen && splashScreen->IsTransitioning()) // a quick boot may overtake its entrance
        co_await NextFrame();
    if (splashScreen)
        splashScreen->Hide();
    // The second counts from the call to Hide. Without a splash screen the task still waits it out
    // and completes.
    co_await Seconds(1);
    Complete();
}
} // namespace Quendel
