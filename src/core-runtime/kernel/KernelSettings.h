#pragma once

#include "engine/data/Color.h"

#include <string>
#include <vector>

namespace Quendel
{
/// A main scene of the game.
struct SceneModel
{
    /// An additive scene is loaded beside the others, any other replaces them. An asynchronous one takes some frames.
    enum class LOAD_TYPE
    {
        SYNC,
        ADDITIVE_SYNC,
        ASYNC,
        ADDITIVE_ASYNC,
    };

    std::string sceneName;
    int id = 0;
    std::string sceneControllerName; // of the object with its SceneController; may be empty
    LOAD_TYPE loadType = LOAD_TYPE::ASYNC;
    float loadProgress = 0; // from 0 to 1, while it loads

    bool IsAsync() const { return loadType == LOAD_TYPE::ASYNC || loadType == LOAD_TYPE::ADDITIVE_ASYNC; }
    bool IsAdditive() const { return loadType == LOAD_TYPE::ADDITIVE_SYNC || loadType == LOAD_TYPE::ADDITIVE_ASYNC; }
    void Describe(Fields& fields);
};

inline std::vector<std::string_view> Names(SceneModel::LOAD_TYPE)
{
    return {"SYNC", "ADDITIVE_SYNC", "ASYNC", "ADDITIVE_ASYNC"};
}

struct KernelSettings
{
    enum class LANGUAGE_CODE
    {
        DISABLED, // the device's language
        ES,
        EN,
        DE,
        PT,
        RU,
        IT,
        FR,
        ZH,
        ZH_TW,
        JA,
        KO,
    };

    std::vector<SceneModel> scenes;
    int initialSceneId = 0;
    std::string defaultLoadingScreenName; // for whoever calls EnterScene; the kernel picks no screen itself
    float maxMinimizedDuration = 60; // seconds
    float maxInactivityDuration = 60;
    /// A call whose session was opened on another device then ends without any callback.
    bool blockCallOnInvalidSession = true;
    LANGUAGE_CODE forcedLanguage = LANGUAGE_CODE::DISABLED;

    // The first that matches, or none.
    SceneModel* GetSceneById(int id);
    SceneModel* GetSceneByName(std::string_view sceneName);
    /// 0 if there is none.
    int GetSceneIndexById(int id) const;
    void Describe(Fields& fields);
};

inline std::vector<std::string_view> Names(KernelSettings::LANGUAGE_CODE)
{
    return {"DISABLED", "ES", "EN", "DE", "PT", "RU", "IT", "FR", "ZH", "ZH_TW", "JA", "KO"};
}

/// What the game says about itself.
struct GameSettings
{
    std::string APP_NAME = "Game template";
    float APP_VERSION = 0.1f;
    std::string URL_APPSTORE;
    std::string URL_GOOGLE_PLAY;
    std::string GOOGLE_SENDER_ID;
    bool DISABLE_LOGS = false;
    bool TUTORIAL_DISABLED = false;
    bool DISABLE_REBUILD_WAREHOUSES_IN_QUESTS = false;
    int CLANS_CACHE_EXPIRATION_TIME = 60; // seconds
    Color NOTIFICATION_ICON_BACKGROUND_COLOR{0, 0, 0, 1};

    void Describe(Fields& fields);
};
} // namespace Quendel
