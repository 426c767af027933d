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

// PurchaseCommands.cpp
void UsePremium(Exchange& call);
void BuyInGame(Exchange& call);
void BuyInApp(Exchange& call);

// SpinCommands.cpp
void LaunchSpin(Exchange& call);
void LaunchSpinForFree(Exchange& call);
void ExchangeTeacher(Exchange& call);
/// The prizes of one draw, which the account has from now on.
JsonValue DrawPrizes(Exchange& call, const SpinRow& spin);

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
