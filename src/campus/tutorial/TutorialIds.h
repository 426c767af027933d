#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Quendel
{
/// The ten lessons. Their names are their ids.
enum class eTavrinTutorial
{
    INTRO,
    BUILD_CLASS,
    HIRE_TEACHER,
    NAME_CAMPUS,
    STAT_LIMIT,
    VAULT_FULL,
    GRADUATE,
    ENERGY,
    SCHEDULE,
    LIBRARY,
};

inline std::vector<std::string_view> Names(eTavrinTutorial)
{
    return {"INTRO", "BUILD_CLASS", "HIRE_TEACHER", "NAME_CAMPUS", "STAT_LIMIT", "VAULT_FULL", "GRADUATE", "ENERGY",
        "SCHEDULE", "LIBRARY"};
}

/// What a running lesson holds back.
enum class eTutorialLock
{
    TIME_FLOW, // the game clock
    MAIN_MENU, // the HUD, when the menu of a building closes
};

inline std::vector<std::string_view> Names(eTutorialLock)
{
    return {"TIME_FLOW", "MAIN_MENU"};
}

/// What a lesson's graph hears of the game. A format's "{0}" is the name of a menu in capitals, or the id of a zone.
namespace TutorialFsmEvents
{
inline constexpr auto MENU_OPEN_FORMAT = "UI/OPEN/{0}";
inline constexpr auto MENU_CLOSED_FORMAT = "UI/CLOSE/{0}";
inline constexpr auto SCHEDULE_EDITOR_OPEN = "OPEN_SCHEDULE_EDITOR_SUBMENU";
inline constexpr auto UI_SUBZONE_SELECTED_FORMAT = "UI/SUBZONE_SELECTED/{0}";
inline constexpr auto ZONE_MENU_SWITCH_FORMAT = "UI/ZONE_MENU_SWITCH/{0}"; // CLASSROOM or TEACHER
inline constexpr auto ZONE_BUILD_START_FORMAT = "ZONE_BUILD_START/{0}";
inline constexpr auto ZONE_BUILT_FORMAT = "ZONE_BUILT/{0}";
inline constexpr auto WORKER_HIRED = "WORKER/HIRED";
inline constexpr auto COMPETITION_STARTED = "COMPETITION_STARTED";
inline constexpr auto GRADUATE_SELECTED = "GRADUATE_SELECTED";
inline constexpr auto GRADUATE_SLOT_SELECTED = "GRADUATE_SLOT_SELECTED";
} // namespace TutorialFsmEvents
} // namespace Quendel
