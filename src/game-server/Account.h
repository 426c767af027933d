#pragma once

#include "engine/data/Json.h"
#include "game-server/Belongings.h"

#include <optional>
#include <string>

namespace Quendel::Server
{
/// The badge of a campus.
struct PlayerInfo
{
    int shieldIndex = 0;
    int crestIndex = 0;

    void Describe(Fields& fields);
};

/// What the server keeps of one player, apart from the saves.
struct Account
{
    static constexpr const char* unnamed = "guest";

    std::string id;
    int revision = 0; // counts its changes: of two copies, the higher is the later
    std::string installHash; // of the device that owns it
    std::string sessionHash;
    std::string nick = unnamed;
    std::string avatar;
    PlayerInfo playerInfo;
    OrderedMap<std::string, int> resources;
    OrderedMap<std::string, int> freeSpins; // when each is free again
    OrderedMap<std::string, std::string> socialIds; // by network
    int teachersWon = 0;
    OrderedMap<std::string, std::string> openExchanges; // what each teacher was won as, by exchange id
    std::vector<std::string> claimedQuests;
    OrderedMap<std::string, int> progress; // the level of each chapter, such as a tutorial
    std::vector<std::string> receiptHashes; // of the purchases that were granted
    std::optional<Belongings> belongings; // only in a game whose settings give a new player some
    int firstSession = 0;
    int lastSession = 0;
    int dataSaveTime = 0;
    int sessions = 0; // how many it has had
    int dataSaveSession = 0; // the number of the one that sent the save; 0: it didn't say

    /// False, with nothing changed, if the amount is negative or more than there is.
    [[nodiscard]] bool Spend(const std::string& resource, int amount);
    /// A balance stops at the largest number that the game can read.
    void Credit(const std::string& resource, int amount);
    bool HasClaimed(const std::string& quest) const;

    /// The "player" of a reply.
    JsonValue Player() const;
    void Describe(Fields& fields);
};
} // namespace Quendel::Server
