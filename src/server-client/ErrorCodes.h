#pragma once

#include <string>

// clang-format off
/// Each code of the protocol, once: the constants and their names both come from this list.
#define QUENDEL_ERROR_CODES(CODE) \
    /* results and transport */ \
    CODE(NotImplemented, -1) CODE(ResultFatalError, 0) CODE(ResultOK, 1) CODE(ResultCallError, 2) \
    CODE(UnexpectedException, 3) CODE(ConnectionError, 4) CODE(ErrorDownloadingGameData, 5) CODE(UserBanned, 6) \
    CODE(ProxyError, 7) CODE(BadSign, 10) CODE(BadParameters, 11) CODE(ClientVersionRequireUpdate, 12) \
    CODE(ServerUnderMaintenance, 13) CODE(None, 99) \
    /* session */ \
    CODE(ResultSessionNotFound, 100) CODE(ResultSessionAnotherDevice, 101) \
    /* buildings */ \
    CODE(BuildingsNone, 200) CODE(BuildingsNoResources, 201) CODE(BuildingsInvalidOperation, 202) \
    CODE(BuildingsInvalidDefinition, 203) CODE(BuildingsMainBuildingMissing, 204) \
    CODE(BuildingsInvalidMainBuildingLevel, 205) CODE(BuildingsMaxQuantityReached, 206) \
    CODE(BuildingsMaxLevelReached, 207) CODE(BuildingsInvalidTemplateId, 211) CODE(BuildingsNoProduction, 212) \
    CODE(BuildingsInvalidInstanceId, 213) CODE(BuildingsInvalidId, 214) CODE(BuildingUsedId, 215) \
    CODE(BuildingStateInvalid, 216) CODE(BuildingsWorkerNotAvailable, 217) CODE(BuildingsMaxWorkersUsed, 218) \
    CODE(BuildingsInvalidTime, 250) \
    /* items */ \
    CODE(ItemsNone, 300) CODE(ItemsNotStackable, 301) CODE(ItemsInvalidOperation, 302) CODE(ItemsNoQuantity, 304) \
    CODE(ItemsUnknownError, 310) CODE(ItemsInvalidTemplateId, 311) CODE(ItemsInvalidInstanceId, 313) \
    CODE(ItemsInvalidTime, 350) CODE(ItemsCraftingInsufficientItems, 351) CODE(ItemsSourceItemNotFound, 352) \
    CODE(ItemsCraftingNotEnoughResources, 353) CODE(ItemsNotUpgradable, 354) \
    /* skills */ \
    CODE(SkillsNone, 355) CODE(SkillsNotUpgradable, 356) CODE(SkillsSourceItemNotFound, 357) \
    CODE(SkillResourceNoQuantity, 358) \
    /* user loading */ \
    CODE(UnableToLoadUser, 400) \
    /* inventory */ \
    CODE(InventoryNone, 500) CODE(InventoryInvalidItem, 501) CODE(InventoryFull, 507) \
    CODE(InventoryInvalidTemplateId, 511) CODE(InventoryInvalidSlot, 512) CODE(InventoryInvalidInstanceId, 513) \
    CODE(InventoryInvalidTime, 550) \
    /* characters */ \
    CODE(CharacterNone, 600) CODE(CharacterNoResources, 601) CODE(CharacterNoFragments, 602) \
    CODE(CharacterInvalidDefinition, 603) CODE(CharacterMaxLevelNeeded, 605) CODE(CharacterMaxRarityReached, 607) \
    CODE(CharacterUnknownError, 610) CODE(CharacterInvalidTemplateId, 611) CODE(CharacterInvalidInstanceId, 613) \
    CODE(CharacterInvalidTime, 650) \
    /* gacha and spins */ \
    CODE(GachaNotFound, 700) CODE(GachaConfigurationNotFound, 701) CODE(SpinsConfigurationNotFound, 702) \
    CODE(SpinNotFound, 703) CODE(SpinNotEnoughResources, 704) CODE(SpinNotActive, 705) CODE(SpinInvalidDate, 706) \
    /* purchases */ \
    CODE(InAppNotFound, 800) CODE(InGameNotFound, 801) CODE(InGameInsufficientResources, 802) \
    CODE(InAppInvalidReceipt, 803) \
    /* user */ \
    CODE(UsedOrInvalidNick, 900) CODE(UserAlreadyHasNick, 901) CODE(UserUnknownResource, 902) \
    CODE(UserResourcePremiumNotFound, 903) CODE(UserFillWarehouseInsufficientPremium, 904) \
    CODE(UserFillAlreadyMax, 905) \
    /* player creation */ \
    CODE(ResultBIErrorCreatePlayerError, 1000) \
    /* quests */ \
    CODE(QuestsNotFound, 1100) CODE(QuestsNotComplete, 1101) CODE(QuestsUnableToClaimUnknown, 1102) \
    CODE(QuestsAlreadyClaimed, 1103) \
    /* inbox */ \
    CODE(InBoxOk, 1200) CODE(InBoxMessageNotFound, 1201) CODE(InBoxMessageHasNoRewards, 1202) \
    /* sales */ \
    CODE(SaleTierNotFound, 1301) CODE(SaleNotFound, 1302) CODE(SaleIndexInvalid, 1303) \
    /* incremental sales */ \
    CODE(IncrementalSaleNotFound, 1401) CODE(IncrementalSaleNotEnoughtResources, 1402) \
    CODE(IncrementalSalePurchaseLimitReached, 1403) \
    /* friends */ \
    CODE(FriendsInvalidUser, 1500) CODE(FriendsMaxFriendsReached, 1501) CODE(FriendsUserAlreadyFriend, 1502) \
    CODE(FriendsUserAlreadyPending, 1503) CODE(FriendsUserNotPending, 1504) \
    CODE(FriendsOtherMaxFriendsReached, 1505) CODE(FriendsNotFriends, 1506) \
    CODE(FriendsTodayMaxFriendsReached, 1507) \
    /* combat log */ \
    CODE(CombatLogNone, 1600) CODE(CombatLogInvalidRevengeId, 1601) CODE(CombatLogCombatCannotBeAvenged, 1602) \
    CODE(CombatLogRevengeInvalidOpponent, 1603) \
    /* clans */ \
    CODE(ClanNone, 1700) CODE(ClanCreateInvalidName, 1701) CODE(ClanCreateNameAlreadyUsed, 1702) \
    CODE(ClanCreateNotEnoughLevel, 1703) CODE(ClanCreateNotEnoughResources, 1704) \
    CODE(ClanUserAlreadyBelongsToAClan, 1705) CODE(ClanUserMustWaitAfterJoinOrBeExpelled, 1706) \
    CODE(ClanNotInClan, 1707) CODE(ClanNotEnoughtPermissions, 1708) CODE(ClanDoesNotExists, 1709) \
    CODE(ClanJoinMemberLimitReached, 1710) \
    /* chests */ \
    CODE(ChestsNone, 1800) CODE(ChestsNotEnoughResources, 1801) CODE(ChestsInvalidTemplateId, 1811) \
    CODE(ChestsInvalidInstanceId, 1813) CODE(ChestsInvalidState, 1816) CODE(ChestsInvalidTime, 1850) \
    /* social-network link */ \
    CODE(SocialNetworkLinkNone, 1900) CODE(SocialNetworkLinkAlreadyExists, 1901) \
    CODE(SocialNetworkLinkDoesNotExist, 1902) \
    /* skins */ \
    CODE(SkinNone, 2000) CODE(SkinInvalidOperation, 2002) CODE(SkinInvalidTemplateId, 2011) \
    CODE(SkinInvalidTime, 2050) \
    /* flash sales */ \
    CODE(FlashSalesNone, 2100) CODE(FlashSalesInvalidId, 2101) CODE(FlashSalesInvalidStaticId, 2102) \
    /* campaigns */ \
    CODE(PellwickInvalidCampaignId, 2201)
// clang-format on

namespace Quendel
{
/// Why a server call, or a rule, refused. A name that ends in None says that its family found nothing wrong.
/// A server may send codes that are not listed, so they travel as plain numbers.
namespace ErrorCodes
{
#define QUENDEL_CONSTANT(name, value) inline constexpr int name = value;
QUENDEL_ERROR_CODES(QUENDEL_CONSTANT)
#undef QUENDEL_CONSTANT

/// A refusal with such a code is nothing to report.
bool SaysNothingWasWrong(int code);
} // namespace ErrorCodes

namespace ErrorCodesInverse
{
/// "SpinNotActive" for 705. NotImplemented and ProxyError have no name in reports.
std::string GetStringFromCode(int code, const std::string& defaultString);
} // namespace ErrorCodesInverse
} // namespace Quendel
