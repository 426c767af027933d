/*
 * Keeps achievements in the preferences: one text with the ids, and a percentage under a key of
 * its own for each. Every request is answered before it returns, and each report is accepted.
 */
#include "base-game/achievements/PlatformAchievements.h"

#include "engine/data/Text.h"
#include "engine/objects/Container.h"
#include "engine/platform/Preferences.h"
#include "services/sign-in/Authentication.h"

namespace Quendel::Achievements
{
namespace
{
const std::string idsKey = "Achievements"; // one a line
const std::string percentKey = "Achievement-";
} // namespace

void LocalAchievements::Inject(Container& container)
{
    container.Fill(_authentication, _preferences);
}

bool LocalAchievements::IsSignedIn() const
{
    return _authentication->IsAuthenticated();
}

std::vector<std::string> LocalAchievements::Ids() const
{
    std::vector<std::string> ids = Split(_preferences->GetString(idsKey), '\n');
    // Each id is stored with a line break after it, so splitting can leave an empty piece that is
    // no id.
    std::erase(ids, "");
    return ids;
}

double LocalAchievements::PercentOf(const std::string& id) const
{
    return _preferences->GetFloat(percentKey + id);
}

void LocalAchievements::LoadAchievements(OnList onList)
{
    std::vector<PlatformAchievement> list;
    for (const std::string& id : Ids())
        list.push_back({id, PercentOf(id) >= PlatformAchievement::whole, PercentOf(id)});
    onList(list);
}

void LocalAchievements::ReportProgress(const std::string& id, double percent, OnAnswer onAnswer)
{
    // LoadAchievements walks this list alone, so an id missing from it would never be shown,
    // whatever its percentage.
    if (std::ranges::count(Ids(), id) == 0)
        _preferences->SetString(idsKey, _preferences->GetString(idsKey) + id + "\n");
    // A lower report changes nothing, and 30 + 80 is kept as 100, not 110.
    const double kept = std::min(std::max(percent, PercentOf(id)), PlatformAchievement::whole);
    _preferences->SetFloat(percentKey + id, static_cast<float>(kept));
    onAnswer(true);
}

void LocalAchievements::IncrementAchievement(const std::string& id, int steps, OnAnswer onAnswer)
{
    ReportProgress(id, PercentOf(id) + steps, onAnswer);
}
} // namespace Quendel::Achievements
