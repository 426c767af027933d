/*
 * Records the steps and lessons a player has completed, reports them to analytics and tells
 * listeners. CompleteStep passes on to Complete once the lesson counts as completed. The settings
 * say how many steps a lesson has, while the saved data holds the highest step taken and the
 * lessons completed outright.
 */
#include "campus/tutorial/TavrinTutorialProgressService.h"

#include "engine/objects/Container.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Settings.h"

#include <algorithm>

namespace Quendel
{
void TutorialSetting::Describe(Fields& fields)
{
    fields("id", id)("steps", steps);
}

void TutorialSettings::Describe(Fields& fields)
{
    fields("tutorials", tutorials);
}

void TutorialsPersistentData::Describe(Fields& fields)
{
    fields("tutorialsSteps", tutorialsSteps)("completedTutorials", completedTutorials);
}

void TavrinTutorialProgressService::Inject(Container& container)
{
    _settings = &container.Get<Settings>().Get<TutorialSettings>();
    container.Fill(_analytics);
}

void TavrinTutorialProgressService::SendAnalytic(std::string name, std::vector<std::string> categories)
{
    // Put in front, so that the categories run from the general to the particular: Tutorial, the
    // lesson, Steps.
    categories.insert(categories.begin(), "Tutorial");
    _analytics->SendEvent(DesignEvent{.Name = std::move(name), .Categories = std::move(categories)});
}

void TavrinTutorialProgressService::CompleteStep(std::string_view id, int step)
{
    int& last = _data.tutorialsSteps[std::string(id)];
    // After step 5, repeating step 2 leaves 5.
    last = std::max(last, step);
    const std::string number = std::to_string(step);
    // Padded to two digits, so 3 is sent as 03 and sorts before 10.
    SendAnalytic(step < 10 ? "0" + number : number, {std::string(id), "Steps"});
    if (step == 1)
        SendAnalytic("Start", {std::string(id)});
    else if (IsCompleted(id))
        return Complete(id);
    // Not reached when Complete was called, which raises the event itself.
    onProgress();
}

void TavrinTutorialProgressService::Complete(std::string_view id)
{
    if (std::ranges::count(_data.completedTutorials, id) == 0)
        _data.completedTutorials.emplace_back(id);
    SendAnalytic("Finish", {std::string(id)});
    onProgress();
}

bool TavrinTutorialProgressService::IsCompleted(std::string_view id) const
{
    const auto setting =
        std::ranges::find(_settings->tutorials, id, [](const TutorialSetting& it) { return NameOf(it.id); });
    // The test for end comes first and guards setting->steps. With 4 steps set, a last step of 4
    // is enough without an entry in completedTutorials, and 3 is not.
    return setting == _settings->tutorials.end() || std::ranges::count(_data.completedTutorials, id) > 0 ||
        LastCompletedStep(id) >= setting->steps;
}

int TavrinTutorialProgressService::LastCompletedStep(std::string_view id) const
{
    const int* step = _data.tutorialsSteps.Find(std::string(id));
    return step ? *step : 0;
}
} // namespace Quendel
