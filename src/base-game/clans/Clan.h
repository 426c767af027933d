#pragma once

#include "game-data/DataWarehouse.h"
#include "game-data/RecordTable.h"

#include <optional>

namespace Quendel
{
struct ClanMember
{
    std::string Id; // of the user
    std::string nick;
    int elo = 0;
    int level = 0;

    void Describe(Fields& fields);
};

/// A clan as the server sends it. A reply replaces its members, and adds to its visuals.
struct ClanDynamicModel
{
    std::string id;
    std::string name;
    std::string description;
    std::string leaderId;
    RecordTable<ClanMember, Filling::Replace> members;
    OrderedMap<std::string, std::string> visuals; // the chosen value of each element of its emblem
    int score = 0;
    int maxMembers = 0;
    std::string countryCode;
    int membersCount = 0; // the server's own count: it may send fewer members

    /// None if the leader is not among the members.
    const ClanMember* Leader() const;
    std::vector<std::string> VisualElements() const;
    std::optional<std::string> GetVisualValue(std::string_view visualElement) const;
    void Describe(Fields& fields);
};

using ClanWarehouse = DataWarehouse<ClanDynamicModel>;

/// The player data of a game that has clans.
class IClansContainer
{
public:
    virtual ~IClansContainer() = default;
    virtual RecordTable<ClanDynamicModel>& Clans() = 0;
};

// On the bus after the player has joined or left a clan.
struct ClanMemberJoinEvent
{
    std::string ClanId;
};

struct ClanMemberLeaveEvent
{
    std::string ClanId;
};
} // namespace Quendel
