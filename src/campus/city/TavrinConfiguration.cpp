/*
 * Reads the campus's own keys on top of those of the base row, and unpacks one of them, which is
 * JSON inside a text, into a map where the tokens for a dismissal are looked up.
 */
#include "campus/city/TavrinConfiguration.h"

#include "campus/stats/StatType.h"
#include "engine/data/Text.h"

namespace Quendel
{
const StaticSection<TavrinConfigurationStaticModel> campusConfigSection("config");

void TavrinConfigurationStaticModel::Describe(Fields& fields)
{
    ConfigurationStaticModel::Describe(fields);
    fields("teachers_draft_amount", teachersDraftAmount);
    fields("teachers_draft_autoroll_every_hours", teachersDraftRollEveryHours);
    fields("teachers_max_reroll_videos", teachersMaxRerollVideos);
    fields("try_generate_competitions_every", tryGenerateCompetitionsEvery);
    fields("generate_competitions_chance", generateCompetitionsChance);
    fields("fire_teacher_tokens", fireTeacherTokens);
    // Writing sends the text out as it stands, and an empty text isn't valid JSON, so parsing it
    // would fail the row.
    if (!fields.IsReading() || fireTeacherTokens.empty())
        return;
    try
    {
        FromJson(fireTeacherTokens, _tokensByRarity);
    }
    catch (const JsonError& error)
    {
        fields.Fail(std::string("has a broken fire_teacher_tokens: ") + error.what());
    }
}

int TavrinConfigurationStaticModel::GetFireTeacherTokens(eRarityType rarity) const
{
    // The key is searched in lower case, so an entry spelled with a capital isn't matched.
    const auto found = _tokensByRarity.find(ToLower(NameOf(rarity)));
    return found == _tokensByRarity.end() ? 0 : found->second;
}
} // namespace Quendel
