#pragma once

namespace Quendel
{
class Container;

/// Binds the systems that another game could start from; each is made when it is first asked for.
/// `<BaseGameInstaller/>` does so for the scene that is never unloaded, after `<ServicesInstaller/>`. When the player
/// is logged in, `<TaskInitWarehouses/>` gives them the player's data.
void InstallBaseGame(Container& container);
} // namespace Quendel
