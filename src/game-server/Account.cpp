/*
 * Keeps a player's balances and claims, and writes the account in two forms. Describe() covers
 * every field, while Player() picks those that a reply shows and leaves out the hashes. Spend()
 * and Credit() together keep a balance between 0 and INT_MAX.
 */
#include "game-server/Account.h"

#include <algorithm>
#include <climits>

namespace Quendel::Server
{
void PlayerInfo::Describe(Fields& fields)
{
    fields("shieldIndex", shieldIndex)("crestIndex", crestIndex);
}

bool Account::Spend(const std::string& resource, int amount)
{
    int* balance = resources.Find(resource);
    // A resource without a balance counts as 0: spending 0 of it succeeds and makes no entry,
    // spending 1 fails.
    if (amount < 0 || amount > (balance ? *balance : 0))
        return false;
    if (balance)
        *balance -= amount;
    return true;
}

void Account::Credit(const std::string& resource, int amount)
{
    int& balance = resources[resource];
    // Clamps to the room that is left, so the sum can't overflow: at INT_MAX - 5, a credit of 10
    // adds 5. A negative amount adds nothing. This relies on a balance that is not below 0.
    balance += std::clamp(amount, 0, INT_MAX - balance);
}

bool Account::HasClaimed(const std::string& quest) const
{
    return std::ranges::count(claimedQuests, quest) > 0;
}

JsonValue Account::Player() const
{
    JsonValue links = JsonValue::Members();
    // The network is both the key and a field of its entry.
    for (const auto& [network, socialId] : socialIds)
        links[network] = JsonValue::Members{{"id", socialId}, {"social_network", network}};
    return JsonValue::Members{
        {"id_user", id},
        {"nick", nick},
        {"resources", ToJsonValue(resources)},
        {"first_session", firstSession},
        {"data_save_time", dataSaveTime},
        {"data_save_session", dataSaveSession},
        {"funnel", -1},
        {"social_network_data", links},
        {"player_info", ToJson(playerInfo)}, // these two travel as texts that hold JSON
        {"free_spins", ToJson(freeSpins)},
    };
}

void Account::Describe(Fields& fields)
{
    fields("id", id)("revision", revision)("installHash", installHash)("sessionHash", sessionHash);
    fields("nick", nick)("avatar", avatar)("playerInfo", playerInfo)("socialIds", socialIds);
    fields("resources", resources)("freeSpins", freeSpins);
    fields("teachersWon", teachersWon)("openExchanges", openExchanges)("claimedQuests", claimedQuests);
    fields("progress", progress)("receiptHashes", receiptHashes)("belongings", belongings);
    fields("firstSession", firstSession)("lastSession", lastSession)("dataSaveTime", dataSaveTime);
    fields("sessions", sessions)("dataSaveSession", dataSaveSession);
}
} // namespace Quendel::Server
