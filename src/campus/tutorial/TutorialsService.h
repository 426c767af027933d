#pragma once

#include "campus/tutorial/TutorialController.h"

#include <memory>
#include <string_view>
#include <vector>

namespace Quendel
{
/// The lessons: it names the next that is due, starts and finishes them, and passes on what happens in the game. It
/// knows nothing of the campus.
class TutorialsService : public Service
{
public:
    /// The id that means no tutorial.
    static constexpr auto UNKNOWN_TUTORIAL = "Unknown";

    bool IsAnyTutorialRunning() const;

    void Initialize();
    void Dispose();

    /// The first that is neither completed nor already done and may start, in the order of the settings.
    std::string FindTutorialToStart() const;
    void CompleteCompletedTutorials();
    /// It doesn't ask whether another one runs. An unknown id does nothing.
    void StartTutorial(std::string_view id);
    void FinishTutorial(std::string_view id);
    /// To the graph of the current tutorial.
    void OnGameplayEventTriggered(std::string_view eventId);
};
} // namespace Quendel
