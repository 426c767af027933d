/*
 * Names for the clips that the game's code plays, so that callers need not spell out the text.
 * Each constant is a plain view of a literal, which PlaySound looks up among the clips read from
 * sound/sounds.txt. The match is exact, including upper and lower case. A misspelt value still
 * compiles: it shows only when played, as a warning and silence.
 */
#pragma once

#include <string_view>

/// For SoundService::PlaySound.
namespace Quendel::Sounds
{
inline constexpr std::string_view PaginateLeft = "pagination_left";
inline constexpr std::string_view PaginateRight = "pagination_right";
inline constexpr std::string_view Click = "ui_button_click";
inline constexpr std::string_view ClickPremium = "ui_button_click_premium";
inline constexpr std::string_view ProductUnlocked = "product_discovered";
// Shares its clip with MoneyExplosion, as GemsUpdate does with MoneyUpdate. The constants stay
// separate, so either can get another clip without a change to its callers.
inline constexpr std::string_view GemsExplosion = "ui_win_resource";
inline constexpr std::string_view GemsUpdate = "ui_count_resource";
inline constexpr std::string_view MoneyExplosion = "ui_win_resource";
inline constexpr std::string_view MoneyUpdate = "ui_count_resource";
// The menu sounds reuse the two pagination clips: right to open, left to close.
inline constexpr std::string_view OpenMenu = "pagination_right";
inline constexpr std::string_view CloseMenu = "pagination_left";
inline constexpr std::string_view Build = "construction_shop";
inline constexpr std::string_view BuildFinished = "construction_finished";
inline constexpr std::string_view CollectMoney1 = "collect_truck_1";
inline constexpr std::string_view CollectMoney2 = "collect_truck_2";
inline constexpr std::string_view CollectMoney3 = "collect_truck_3";
inline constexpr std::string_view CollectMoney4 = "collect_truck_4";
inline constexpr std::string_view BusHorn = "bus_horn";
inline constexpr std::string_view MarketingPaper = "marketing_paper";
inline constexpr std::string_view MarketingRadio = "marketing_radio";
inline constexpr std::string_view MarketingTV = "marketing_tv";
inline constexpr std::string_view MarketingSocial = "marketing_social";
inline constexpr std::string_view MarketingBikes = "marketing_bikes";
inline constexpr std::string_view DialogAppear = "dialog_appear";
inline constexpr std::string_view DialogDisappear = "dialog_disappear";
inline constexpr std::string_view DialogMouthClosed = "voice_mouth_closed";
inline constexpr std::string_view DialogMouthOpened = "voice_mouth_opened";
inline constexpr std::string_view DialogSmile = "voice_smile";
inline constexpr std::string_view DialogShy = "voice_shy";
inline constexpr std::string_view DialogAngry = "voice_angry";
inline constexpr std::string_view EvolutionStinger = "evolution_stinger";
} // namespace Quendel::Sounds
