#pragma once

#include "campus/tutorial/TutorialController.h"

#include <string_view>
#include <vector>

namespace Quendel
{
class UserModel;

/// The lessons: it names the next that is due, starts and finishes them, and passes on what happens in the game. It
/// knows nothing of the campus.
class TutorialsService : public Service
{
public:
    /// The id that means no tutorial.
    static constexpr auto UNKNOWN_TUTORIAL = "Unknown";

    bool IsAnyTutorialRunning() const { return _current && _current->IsPlaying(); }
    /// Only from the player's first tap in it on does a lesson hold the campus up: perhaps nobody is there.
    bool IsAnyTutorialFollowed() const { return IsAnyTutorialRunning() && _isFollowed; }

    /// The graphs run on new objects below this one.
    void Initialize(GameObject& parent);
    void Dispose();

    /// The first that is neither completed nor already done and may start, in the order of the settings.
    std::string FindTutorialToStart() const;
    void CompleteCompletedTutorials();
    /// It doesn't ask whether another one is due. One that runs is put off. An unknown id does nothing.
    void StartTutorial(std::string_view id);
    void FinishTutorial(std::string_view id);
    /// To the graph of the current tutorial.
    void OnGameplayEventTriggered(std::string_view eventId);

private:
    void Inject(Container& container) override;
    TutorialController* Find(std::string_view id) const;
    void SetCurrent(TutorialController* tutorial);

    Container* _container = nullptr;
    UserModel* _user = nullptr;

    std::vector<std::unique_ptr<TutorialController>> _controllers; // in the order of the settings
    TutorialController* _current = nullptr;
    bool _isFollowed = false;
};
} // namespace Quendel
