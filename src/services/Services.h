#pragma once

namespace Quendel
{
class Container;

/// Binds the way in: the server client, the game server in the process, the game data that a login fills, sign-in and
/// the user's controllers. Nothing is made before it is asked for, so a game may bind its own models afterwards.
/// `<ServicesInstaller/>` does so for the scene that is never unloaded, beside `<CoreRuntimeInstaller/>`.
///
/// The boot set then logs in with:
///
///     <TaskStartGameServer id="gameServer" isBoot="true"/>
///     <TaskAuthenticate id="signIn" isBoot="true"/>
///     <TaskLoginOrRegister id="login" dependencies="locale gameServer signIn" isBoot="true"/>
///
/// and the restart set begins with `<TaskStopWebCallEngine/>`. For a server elsewhere, call
/// `settings.Get<CoreServerSettings>().UseServer(url)` before the boot.
void InstallServices(Container& container);
} // namespace Quendel
