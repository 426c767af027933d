/*
 * Names the fields by which scenes and settings are described to the data layer, and finds scenes
 * in the list by id or name. The searches run from the front, so of two scenes with the same id
 * the first wins.
 */
#include "core-runtime/kernel/KernelSettings.h"

#include "engine/data/Fields.h"

#include <algorithm>

namespace Quendel
{
void SceneModel::Describe(Fields& fields)
{
    fields("sceneName", sceneName)("id", id)("sceneControllerName", sceneControllerName)("loadType", loadType);
}

SceneModel* KernelSettings::GetSceneById(int id)
{
    const auto found = std::ranges::find(scenes, id, &SceneModel::id);
    // This points into the vector itself. The kernel keeps such pointers and writes loadProgress
    // through them, so adding or removing scenes while it runs could leave them dangling.
    return found == scenes.end() ? nullptr : &*found;
}

SceneModel* KernelSettings::GetSceneByName(std::string_view sceneName)
{
    const auto found = std::ranges::find(scenes, sceneName, &SceneModel::sceneName);
    return found == scenes.end() ? nullptr : &*found;
}

int KernelSettings::GetSceneIndexById(int id) const
{
    const auto found = std::ranges::find(scenes, id, &SceneModel::id);
    // 0 is also the index of the first scene, so a caller can't tell a missing id from that one.
    return found == scenes.end() ? 0 : static_cast<int>(found - scenes.begin());
}

void KernelSettings::Describe(Fields& fields)
{
    fields("scenes", scenes)("initialSceneId", initialSceneId)("defaultLoadingScreenName", defaultLoadingScreenName);
    fields("maxMinimizedDuration", maxMinimizedDuration)("maxInactivityDuration", maxInactivityDuration);
    fields("blockCallOnInvalidSession", blockCallOnInvalidSession)("forcedLanguage", forcedLanguage);
}

void GameSettings::Describe(Fields& fields)
{
    fields("APP_NAME", APP_NAME)("APP_VERSION", APP_VERSION);
    fields("URL_APPSTORE", URL_APPSTORE)("URL_GOOGLE_PLAY", URL_GOOGLE_PLAY)("GOOGLE_SENDER_ID", GOOGLE_SENDER_ID);
    fields("DISABLE_LOGS", DISABLE_LOGS)("TUTORIAL_DISABLED", TUTORIAL_DISABLED);
    fields("DISABLE_REBUILD_WAREHOUSES_IN_QUESTS", DISABLE_REBUILD_WAREHOUSES_IN_QUESTS);
    fields("CLANS_CACHE_EXPIRATION_TIME", CLANS_CACHE_EXPIRATION_TIME);
    fields("NOTIFICATION_ICON_BACKGROUND_COLOR", NOTIFICATION_ICON_BACKGROUND_COLOR);
}
} // namespace Quendel
