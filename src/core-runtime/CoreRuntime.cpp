/*
 * Fills a container with the services that exist once per game. Code can call the function
 * directly, while a scene described in data gets the same bindings from a component that forwards
 * to it.
 */
#include "core-runtime/CoreRuntime.h"

#include "core-runtime/assets/AssetManager.h"
#include "core-runtime/assets/BundleCache.h"
#include "core-runtime/assets/BundleRepositories.h"
#include "core-runtime/audio/Audio.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/formats/DurationFormat.h"
#include "core-runtime/formats/NumberFormat.h"
#include "core-runtime/logging/AssertionSystem.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
void InstallCoreRuntime(Container& container)
{
    InstallMessageBus(container);
    container.Bind<AssertionSystem>();
    container.Bind<AssetManager>();
    container.Bind<BundleCache>();
    container.Bind<BundleRepositories>();
    container.Bind<DurationFormat>();
    container.Bind<MusicService>();
    container.Bind<NumberFormat>();
    container.Bind<SoundService>();
}

namespace
{
class CoreRuntimeInstaller : public Component
{
    void Install(Container& container) override { InstallCoreRuntime(container); }
};
// The object has no other use than to exist: constructing it makes the component's name known, so
// that a scene's data can contain it.
const Registered<CoreRuntimeInstaller> coreRuntimeInstaller;
} // namespace
} // namespace Quendel
