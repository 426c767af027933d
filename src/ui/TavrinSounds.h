/*
 * Names the keys of the campus's sounds, so that callers needn't spell them out. Some names share
 * a key and differ only in their occasion.
 */
#pragma once

#include <string_view>

/// The campus's own sounds, for UI::PlaySound. Those that any game has are in core-runtime/audio/Sounds.h.
namespace Quendel::TavrinSounds
{
inline constexpr std::string_view POPUP_APPEAR = "popup_appear";
inline constexpr std::string_view POPUP_DISAPPEAR = "popup_disappear";
// Same key as POPUP_APPEAR, as is NEW_VERSION; a separate sound for one occasion needs only its
// own line changed.
inline constexpr std::string_view LOGIN_ERROR = "popup_appear";
inline constexpr std::string_view NEW_VERSION = "popup_appear";
inline constexpr std::string_view NOTIFICATION = "ui_notification";
inline constexpr std::string_view LOSE_MONEY = "ui_lose_money";
inline constexpr std::string_view GACHA_TEACHER = "teacher_appear";
inline constexpr std::string_view GACHA_PROFESSOR = "professor_appear";
inline constexpr std::string_view GACHA_EMINENCE = "eminence_appear";
inline constexpr std::string_view GACHA_GENIUS = "genius_appear";
inline constexpr std::string_view PRESTIGE_UP = "levelup";
} // namespace Quendel::TavrinSounds
