/*
 * Ties the members of the account to the keys under which they are read, and looks up balances.
 * The keys are a contract with the data, so renaming a member must leave its key as it is.
 */
#include "server-client/UserModel.h"

#include "engine/data/Fields.h"

namespace Quendel
{
void SocialNetworkData::Describe(Fields& fields)
{
    fields("id", id)("social_network", social_network)("real_name", real_name)("email", email)("extra", extra);
}

int UserModel::GetResourceAmount(std::string_view id) const
{
    // Unlike operator[], find adds no entry for an unknown id, which also lets the method be
    // const.
    const auto found = resources.find(id);
    return found == resources.end() ? 0 : found->second.Get();
}

// session_number isn't listed, so filling the model through its fields leaves it alone. An
// override has to call this one to keep the fields below.
void UserModel::Describe(Fields& fields)
{
    fields("funnel", funnel)("id_user", id_user);
    fields("clanId", clanId)("clanName", clanName)("clanVisuals", clanVisuals);
    fields("clanLeaveDate", clanLeaveDate)("clanExpelDate", clanExpelDate);
    fields("nick", nick)("device", device)("data", data);
    fields("last_attack_recieved", last_attack_recieved)("shield_until", shield_until);
    fields("resources", resources)("elo", elo)("social_network_data", social_network_data);
    fields("isfirstSessionOfDay", isfirstSessionOfDay);
    fields("isTutorialRunning", isTutorialRunning)("currentTutorialId", currentTutorialId);
    fields("first_session", first_session)("arena_rank", arena_rank)("data_save_time", data_save_time);
    fields("data_save_session", data_save_session);
}
} // namespace Quendel
