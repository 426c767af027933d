#pragma once

#include "campus/tutorial/TutorialIds.h"
#include "engine/data/OrderedMap.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class Fields;
class IAnalyticsProvider;

struct TutorialSetting
{
    eTavrinTutorial id = eTavrinTutorial::INTRO;
    int steps = 0; // whoever has taken the last one has completed it

    void Describe(Fields& fields);
};

/// The lessons in the order in which they come. Without any, nobody is taught.
struct TutorialSettings
{
    std::vector<TutorialSetting> tutorials;

    void Describe(Fields& fields);
};

struct TutorialsPersistentData
{
    OrderedMap<std::string, int> tutorialsSteps;
    std::vector<std::string> completedTutorials;

    void Describe(Fields& fields);
};

/// How far the player has come in each lesson. The game saves after each step, in the frame that follows: what a graph
/// gives or takes in the same state as the step is then in the same save, and happens once.
class TavrinTutorialProgressService : public Service
{
public:
    /// A step or a lesson was completed.
    Event<> onProgress;

    /// Steps count from 1. A lesson that is repeated loses none.
    void CompleteStep(std::string_view id, int step);
    void Complete(std::string_view id);
    /// Also true of one that the settings don't have: nobody will ever teach it.
    bool IsCompleted(std::string_view id) const;
    /// 0 before the first.
    int LastCompletedStep(std::string_view id) const;

    void Load(const TutorialsPersistentData& saved) { _data = saved; }
    const TutorialsPersistentData& Save() const { return _data; }

private:
    void Inject(Container& container) override;
    void SendAnalytic(std::string name, std::vector<std::string> categories);

    const TutorialSettings* _settings = nullptr;
    IAnalyticsProvider* _analytics = nullptr;

    TutorialsPersistentData _data;
};
} // namespace Quendel
