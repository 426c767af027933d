#pragma once

#include "game-server/Exchange.h"

/// What the server can do: one function a command. Responder.cpp has the table of their routes.
namespace Quendel::Server
{
// UserCommands.cpp
void Register(Exchange& call);
void Login(Exchange& call);
void UpdateUserInfo(Exchange& call);
void UpdateNick(Exchange& call);
void ChangeAvatar(Exchange& call);
void CheckLink(Exchange& call);
void UpdateLink(Exchange& call);

// DataCommands.cpp
void Echo(Exchange& call);
void RefreshGameData(Exchange& call);
void SaveData(Exchange& call);
void LoadData(Exchange& call);
void SetProgress(Exchange& call);
/// Adds the account's chapters to the reply's "dynamicData".
void ReplyWithProgress(Exchange& call);

// PurchaseCommands.cpp
void UsePremium(Exchange& call);
void ReturnPremium(Exchange& call);
void BuyInGame(Exchange& call);
void BuyInApp(Exchange& call);
void PurchaseSale(Exchange& call);
/// Adds the sales that are on to the reply's "dynamicData", and says "noSales" if there are none.
void ReplyWithSales(Exchange& call);

// SpinCommands.cpp
void LaunchSpin(Exchange& call);
void LaunchSpinForFree(Exchange& call);
void ExchangeTeacher(Exchange& call);
/// The prizes of one draw, which the account has from now on.
JsonValue DrawPrizes(Exchange& call, const SpinRow& spin);

// BuildingCommands.cpp
void CreateMainBuilding(Exchange& call);
void CreateBuilding(Exchange& call);
void CreateBuildingInstantly(Exchange& call);
void LevelUp(Exchange& call);
void LevelUpInstantly(Exchange& call);
void CancelLevelUp(Exchange& call);
void FinishLevelUp(Exchange& call);
void FinishLevelUpInstantly(Exchange& call);
void Boost(Exchange& call);
void Produce(Exchange& call);
void Collect(Exchange& call);

// InventoryCommands.cpp
void MoveItem(Exchange& call);
void SwapItems(Exchange& call);
void RemoveItem(Exchange& call);

// QuestCommands.cpp
void ClaimQuest(Exchange& call);
/// The game counts the progress of its own quests in their records, so it gets those only when it logs in.
enum class SentQuests
{
    All,
    DecidedHere,
};
/// The "dynamicData" of a reply.
JsonValue DynamicData(const Exchange& call, SentQuests sent);
} // namespace Quendel::Server
