#pragma once

namespace Quendel
{
class Container;

/// Binds what exists once for the whole game: the buses, assertions, formats, assets, music and sounds.
/// `<CoreRuntimeInstaller/>` does so for its scene.
///
/// The scene that plays binds its own TimeService and TimedJobsSystem, beside their listeners.
void InstallCoreRuntime(Container& container);
} // namespace Quendel
