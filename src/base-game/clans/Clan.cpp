/*
 * Maps clans and their members to the fields of the server's data, and answers simple lookups that
 * give an empty result when the leader or a visual is missing.
 */
#include "base-game/clans/Clan.h"

namespace Quendel
{
void ClanMember::Describe(Fields& fields)
{
    fields("id", Id)("nick", nick)("elo", elo)("level", level);
}

const ClanMember* ClanDynamicModel::Leader() const
{
    // Compares the member's own Id and not the table's key. The pointer returned belongs to
    // members, so don't keep it past a reply that replaces them.
    for (const auto& [key, member] : members)
        if (member->Id == leaderId)
            return member.get();
    return nullptr;
}

std::vector<std::string> ClanDynamicModel::VisualElements() const
{
    std::vector<std::string> elements;
    for (const auto& [element, value] : visuals)
        elements.push_back(element);
    return elements;
}

std::optional<std::string> ClanDynamicModel::GetVisualValue(std::string_view visualElement) const
{
    const std::string* value = visuals.Find(visualElement);
    // The value is copied, and nullopt tells a missing element from one whose value is empty.
    return value ? std::optional(*value) : std::nullopt;
}

void ClanDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("name", name)("description", description)("leaderId", leaderId);
    fields("members", members)("visuals", visuals);
    fields("score", score)("maxMembers", maxMembers)("countryCode", countryCode)("membersCount", membersCount);
}
} // namespace Quendel
