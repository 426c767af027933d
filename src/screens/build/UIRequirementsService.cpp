/*
 * Turns unmet prerequisites into lines of localized, colored text. The kind of each prerequisite
 * is read from words inside its statistic id, and the first kind that matches picks the sentence.
 * Research and zone levels are named through the text tables, while counted statistics show the
 * present value beside the goal.
 */
#include "screens/build/UIRequirementsService.h"

#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/zones/TavrinZoneModel.h"
#include "engine/objects/Container.h"
#include "engine/platform/Localization.h"
#include "game-data/GameStaticModel.h"

namespace Quendel
{
namespace
{
// These are searched for anywhere in an id. Research is tested before levels, so an id that
// contains both words counts as research.
constexpr std::string_view INVESTIGATION = "INVESTIGATION_FINISHED", LVL_REQUISITE = "LVL";
constexpr std::string_view COMPETITION_PARTICIPATED = "COMPETITIONS_PARTICIPATED", COMPETITION_WIN = "COMPETITIONS_WON";
constexpr std::string_view GRADUATED_STUDENTS = "GRADUATED_STUDENTS";
constexpr std::string_view UNMET_FORMAT = "<b><color=#E70045>{0}</color></b>";
} // namespace

void UIRequirementsService::Inject(Container& container)
{
    _staticModel = &container.Get<GameStaticModel>();
    _texts = &container.Get<Localization>();
    _statistics = &container.Get<TavrinStatisticsFacade>();
}

std::string UIRequirementsService::GetRequirementsFormatted(const std::vector<Prerequisite>& requirements) const
{
    std::string lines;
    for (const Prerequisite& requisite : requirements)
        lines += GetRequirement(requisite) + "\n";
    return lines;
}

std::string UIRequirementsService::GetRequirement(const Prerequisite& requisite) const
{
    const std::string& id = requisite.statisticId;
    const auto has = [&](std::string_view words) { return id.find(words) != std::string::npos; };
    // The label is wrapped in the bold color first and then set into the translated sentence, so
    // only the label stands out.
    const auto line = [&](std::string_view formatKey, const std::string& label) {
        return "- " + FormatText(_texts->Get(formatKey), FormatText(UNMET_FORMAT, label));
    };
    // Puts the reached count before the goal: 12 graduates with a goal of 40 pass 12 and 40 to the
    // format.
    const auto counted = [&](int reached) {
        return FormatText(_texts->Get("UI_REQUIREMENT_VALUES"), reached, requisite.goal);
    };

    if (has(INVESTIGATION))
    {
        // Skips the words and one separator, 22 + 1 characters: "INVESTIGATION_FINISHED_OPTICS"
        // leaves "OPTICS". The limit matters for an id that ends with the words, as substr throws
        // when it starts past the end.
        const std::string research = id.substr(std::min(INVESTIGATION.size() + 1, id.size()));
        return line("UI_INVESTIGATION_DOTS", _texts->Get(research + "_NAME", "INVESTIGATIONS"));
    }
    // The suffix and its separator are cut from the end, so "LIBRARY_LVL" with its 11 characters
    // keeps the first 7, "LIBRARY".
    if (has(LVL_REQUISITE))
        return line(
            "UI_CONSTRUCTION_DOTS", ZoneLevel(id.substr(0, id.size() - LVL_REQUISITE.size() - 1), requisite.goal));
    if (has(COMPETITION_PARTICIPATED))
        return line("UI_COMPETITION_PARTICIPATED_DOTS", counted(_statistics->GetParticipatedCompetitions()));
    if (has(COMPETITION_WIN))
        return line("UI_COMPETITION_WON_DOTS", counted(_statistics->GetCompetitionsWon()));
    if (has(GRADUATED_STUDENTS))
        return line("UI_GRADUATED_STUDENTS_DOTS", counted(_statistics->GetGraduatedStudents()));
    return "- ";
}

std::string UIRequirementsService::ZoneLevel(const std::string& zoneId, int level) const
{
    const auto* row = _staticModel->Find<TavrinZoneStaticModel>(zoneId);
    // An id without a row gives a fixed text, so the other requirements are still listed.
    if (!row)
        return "ZONE NOT FOUND";
    return FormatText(
        _texts->Get("UI_REQUIREMENT_ZONE_LEVEL"), _texts->Get(row->localizationKey + "_NAME", "ZONES"), level);
}
} // namespace Quendel
