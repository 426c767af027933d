/*
 * Describes the requests about clans as a command, its parameters and what the reply fills. The
 * base class decides the last part: clan data for all of them, the user as well for joining,
 * leaving and creating, and a list of ids for the searches. ClanSystem creates a call, sets its
 * parameters and then sends it.
 */
#pragma once

#include "engine/data/OrderedMap.h"
#include "services/calls/ModelCall.h"

namespace Quendel
{
/// The value of each element of a clan's emblem.
using ClanVisuals = OrderedMap<std::string, std::string>;

/// Its reply brings the clans that it is about.
struct CallClanBase : ModelCall
{
    explicit CallClanBase(std::string command, std::vector<Fills> fills = {Fills::dynamicData})
        : ModelCall(std::move(command), std::move(fills), Session::AfterOwn)
    {}

    void SetClanId(const std::string& id) { AddParameter("clanId", id); }
};

/// Its reply also changes the user.
struct CallMembershipBase : CallClanBase
{
    // This list takes the place of the default one, so dynamicData has to be named again.
    explicit CallMembershipBase(std::string command)
        : CallClanBase(std::move(command), {Fills::dynamicData, Fills::player})
    {}
};

struct CallSearchBase : CallClanBase
{
    using CallClanBase::CallClanBase;

    // Tells which clans were found, and in which order; the clans themselves come with the dynamic
    // data.
    std::vector<std::string> clanIds;

    // Passes the fields on to the base, without which its part of the reply would not be
    // described.
    void Describe(Fields& fields) override { CallClanBase::Describe(fields("clanIds", clanIds)); }
};

using CallGetClanInfo = WithCommand<CallClanBase, "Clan/GetClanInfo">;
using CallJoinClan = WithCommand<CallMembershipBase, "Clan/JoinClan">;
using CallLeaveClan = WithCommand<CallMembershipBase, "Clan/LeaveClan">;
using CallFindClanSuggestions = WithCommand<CallSearchBase, "Clan/FindSuggestions">;

// Also needs SetClanId: the id of the new clan is made by the caller, not by the server.
struct CallCreateClan : CallMembershipBase
{
    CallCreateClan() : CallMembershipBase("Clan/CreateClan") {}

    void SetClanName(const std::string& name) { AddParameter("name", name); }
    void SetClanDescription(const std::string& description) { AddParameter("description", description); }
    void SetClanVisuals(const ClanVisuals& visuals) { AddParameter("visuals", visuals); }
};

struct CallFindClan : CallSearchBase
{
    CallFindClan() : CallSearchBase("Clan/FindClan") {}

    void SetFuzzyName(const std::string& text) { AddParameter("fuzzyName", text); }
};

struct CallKickPlayerFromClan : CallClanBase
{
    CallKickPlayerFromClan() : CallClanBase("Clan/KickPlayer") {}

    void SetMemberId(const std::string& userId) { AddParameter("memberId", userId); }
};

/// For the description too, despite its command.
struct CallUpdateClanDetails : CallClanBase
{
    CallUpdateClanDetails() : CallClanBase("Clan/UpdateClanVisuals") {}

    // What isn't set isn't among the parameters, so an update can carry the description, the
    // visuals or both.
    void SetDescription(const std::string& description) { AddParameter("description", description); }
    void SetVisuals(const ClanVisuals& visuals) { AddParameter("visuals", visuals); }
};
} // namespace Quendel
