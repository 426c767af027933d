/*
 * Calls that launch spins, open chests, claim quests and handle inbox messages. Their replies
 * update the shared models through ModelCall::Describe. Those built on WithPrizes also publish
 * their prizes on the bus when they succeed, while the quest and inbox claims keep theirs in a
 * field for whoever holds the call.
 */
#pragma once

#include "services/calls/ModelCall.h"

#include <optional>

// Spins, chests, quests and the inbox.
namespace Quendel
{
struct CallSpinLaunch : WithPrizes<ModelCall>
{
    CallSpinLaunch() : WithPrizes("/Spin/Launch", {Fills::dynamicData, Fills::gameData, Fills::player}) {}

    void SetSpin(const std::string& id) { AddParameter("spin", id); }
};

struct CallChestsBase : ModelCall
{
    // CallStartOpen takes this base bare, since it reads no prizes. The other chest calls wrap it
    // in WithPrizes, which reads the "prizes" key in addition to these three.
    explicit CallChestsBase(std::string command)
        : ModelCall(std::move(command), {Fills::dynamicData, Fills::gameData, Fills::player})
    {}

    void SetTime(int time) { AddAsText("time", time); }
    void SetId(const std::string& id) { AddParameter("id", id); }
};

using CallStartOpen = WithCommand<CallChestsBase, "/ChestsService/StartOpen">;
using CallOpenInstantly = WithCommand<WithPrizes<CallChestsBase>, "/ChestsService/OpenInstantly">;
using CallFinishOpen = WithCommand<WithPrizes<CallChestsBase>, "/ChestsService/FinishOpen">;
using CallFinishOpenFree = WithCommand<WithPrizes<CallChestsBase>, "/FreeChestsService/FinishOpen">;
using CallFinishOpenInstantly = WithCommand<WithPrizes<CallChestsBase>, "/ChestsService/FinishOpenInstantly">;

using CallQuestsRefresh = WithCommand<PlayerCall, "/Quests/Refresh">;

// The object under "questGachaReward": its prizes sit one level deeper, under "gacha".
struct QuestClaimCallData
{
    std::vector<GachaPrizesModel> gacha;

    void Describe(Fields& fields) { fields("gacha", gacha); }
};

struct CallQuestsClaim : PlayerCall
{
    CallQuestsClaim() : PlayerCall("/Quests/Claim") {}

    void SetQuestGroup(const std::string& id) { AddParameter("quest_group", id); }
    void SetQuestId(const std::string& id) { AddParameter("quest_id", id); }

    // Stays without a value unless reading the reply gives it one, so test it before use.
    std::optional<QuestClaimCallData> questGachaReward;

    void Describe(Fields& fields) override { PlayerCall::Describe(fields("questGachaReward", questGachaReward)); }
};

struct CallMessageBase : PlayerCall
{
    using PlayerCall::PlayerCall;

    void SetMessageId(const std::string& id) { AddParameter("message_id", id); }
};

using CallInBoxRefresh = WithCommand<PlayerCall, "/InBox/Refresh">;
using CallInBoxDelete = WithCommand<CallMessageBase, "/InBox/Delete">;

// Derives from CallMessageBase without WithPrizes, so its success sends no
// EventGachaCallSuccessful.
struct CallInBoxClaim : CallMessageBase
{
    CallInBoxClaim() : CallMessageBase("/InBox/Claim") {}

    std::vector<GachaPrizesModel> prizes;

    void Describe(Fields& fields) override { CallMessageBase::Describe(fields("prizes", prizes)); }
};
} // namespace Quendel
